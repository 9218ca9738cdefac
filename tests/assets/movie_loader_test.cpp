#include "game/assets/swf/swf_loader.h"

#include "game/assets/swf/animations_manager.h"
#include "game/core/background_tasks.h"
#include "paths.h"
#include "tests/assets/server_fixture.h"
#include "tests/stage/stage.h"

namespace {

class MovieLoading : public DownloadTest {
protected:
    MovieLoading() {
        loader.setOnLoadCompleteFunc([this] { ++completed; });
        loader.setOnLoadFailedFunc([this] { ++failed; });
    }

    static std::string movie(const std::string& name) {
        return engine::adopt(engine::Data::fromFile(MOVIES_DIR "/" + name + ".swf"))->text();
    }
    /// Until the movie can be shown, or the news that it can't be had.
    void load(TSWFLoader& into, const std::string& name) {
        const int before = completed + failed;
        EXPECT_TRUE(into.startLoad(name));
        EXPECT_FALSE(into.startLoad(name)) << "it is on its way";
        runUntil([&] {
            if (auto* tasks = BackgroundTasks::getInstance()) tasks->update(0);
            into.update();
            return completed + failed > before;
        });
        into.update();
    }
    bool isKept(const std::string& name) {
        TAnimationsManager::GetSharedInstance()->RemoveUnusedDefenitions();
        return TAnimationsManager::GetSharedInstance()->GetDefinitionByName(name) != nullptr;
    }

    Stage stage{100, 100};
    TSWFLoader loader;
    int completed = 0, failed = 0;
    const std::string town = "areas/town.swf?ux=1", moor = "areas/moor.swf?ux=1";
};

}  // namespace

TEST_F(MovieLoading, AsksAgainAfterAFailure) {
    load(loader, town);
    EXPECT_EQ(loader.getDefinition(), nullptr);
    publish("areas/town.swf", "<html>Please log in</html>");
    load(loader, town);
    EXPECT_EQ(loader.getDefinition(), nullptr);
    EXPECT_EQ(failed, 2);

    publish("areas/town.swf", movie("pictures"));
    load(loader, town);
    ASSERT_TRUE(loader.getDefinition());
    EXPECT_TRUE(loader.getDefinition()->IsPrepared());
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(failed, 2);
}

TEST_F(MovieLoading, KeepsAMovieForAllItsOwners) {
    publish("areas/town.swf", movie("pictures"));
    publish("areas/moor.swf", movie("timeline"));
    load(loader, town);
    {
        TSWFLoader other;
        other.setOnLoadCompleteFunc([this] { ++completed; });
        load(other, town);
        EXPECT_EQ(completed, 2) << "the movie was prepared already, but not for this owner";
        load(loader, moor);
        EXPECT_TRUE(isKept(town));
    }
    EXPECT_FALSE(isKept(town));
    EXPECT_TRUE(isKept(moor));
}
