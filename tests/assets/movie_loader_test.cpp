#include "game/assets/swf/swf_loader.h"

#include "game/assets/swf/animations_manager.h"
#include "tests/assets/server_fixture.h"
#include "tests/stage/stage.h"

namespace {

class MovieLoading : public DownloadTest {
protected:
    MovieLoading() {
        loader.setOnLoadCompleteFunc([this] { ++completed; });
    }

    static std::string movie(const std::string& name) {
        return engine::adopt(engine::Data::fromFile(MOVIES_DIR "/" + name + ".swf"))->text();
    }
    /// Until the file has come, or the news that it doesn't.
    void load(TSWFLoader& into, const std::string& name) {
        answers.clear();
        EXPECT_TRUE(into.startLoad(name));
        EXPECT_FALSE(into.startLoad(name)) << "it is on its way";
        runUntil([this] { return !answers.empty(); });
        for (int i = 0; i < 2; ++i) into.update();
    }
    bool isKept(const std::string& name) {
        TAnimationsManager::GetSharedInstance()->RemoveUnusedDefenitions();
        return TAnimationsManager::GetSharedInstance()->GetDefinitionByName(name) != nullptr;
    }

    Stage stage{100, 100};
    TSWFLoader loader;
    int completed = 0;
    const std::string town = "areas/town.swf?ux=1", moor = "areas/moor.swf?ux=1";
};

}  // namespace

TEST_F(MovieLoading, AsksAgainAfterAFailure) {
    load(loader, town);
    EXPECT_EQ(loader.getDefinition(), nullptr);
    publish("areas/town.swf", "<html>Please log in</html>");
    load(loader, town);
    EXPECT_EQ(loader.getDefinition(), nullptr);
    EXPECT_EQ(completed, 0);

    publish("areas/town.swf", movie("pictures"));
    load(loader, town);
    ASSERT_TRUE(loader.getDefinition());
    EXPECT_TRUE(loader.getDefinition()->IsPrepared());
    EXPECT_EQ(completed, 1);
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
