#include "game/assets/loading/load_controller.h"

#include <boost/smart_ptr/make_shared.hpp>

#include "engine/texture.h"
#include "game/assets/loading/atlas_preloaders.h"
#include "game/core/image.h"
#include "game/core/utils.h"
#include "tests/assets/files_fixture.h"
#include "tests/stage/stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Reads files and writes down what happens.
class Step : public LoadItemInterface {
public:
    using Names = std::vector<std::string>;

    Step(Names& story, const std::string& caption, const Names& names, bool canSkip = false)
        : LoadItemInterface(caption, canSkip), story(story), names(names) {}

    void initLoad() override {
        for (const std::string& name : names) addFileName(name);
    }
    void finishLoad() override { story.push_back(getLoadText() + " done"); }
    void onFileReceived(const std::string& name, engine::Data* data, bool retina) override {
        if (data->text() == "poison") throw std::runtime_error("can't digest " + name);
        story.push_back(data->text());
        LoadItemInterface::onFileReceived(name, data, retina);
    }
    void onFileError(const std::string& name) override {
        story.push_back("no " + name);
        LoadItemInterface::onFileError(name);
    }
    bool hasFailed() const override { return needsFile && story.back().starts_with("no "); }

    bool needsFile = false;

private:
    Names& story;
    const Names names;
};

class LoadingQueue : public FilesTest, protected LoadViewInterface {
protected:
    void onNextLoadItemInterface(const std::string& caption, unsigned totalFiles, bool) override {
        progress.push_back(caption + " " + std::to_string(totalFiles));
    }
    void setLoadProgress(bool& skip, unsigned totalPercent, unsigned receivedFiles) override {
        progress.push_back(std::to_string(totalPercent) + "%");
        skip = receivedFiles == skipAfter;
    }

    boost::shared_ptr<Step> step(const std::string& caption, const Step::Names& names, bool canSkip = false) {
        return boost::make_shared<Step>(story, caption, names, canSkip);
    }
    void load(const LoadController::Items& steps) {
        queue.startLoad(this, steps);
        runUntil([this] { return queue.isFinish(); });
    }
    std::string file(const std::string& name, const std::string& content) {
        write("package/assets/static/" + name, content);
        return "static/" + name;
    }

    LoadController queue;
    Step::Names story, progress;
    unsigned skipAfter = 0;
};

}  // namespace

TEST_F(LoadingQueue, RunsStepAfterStepAndShowsHowFarItIs) {
    load({step("empty", {}), step("first", {file("a", "A"), file("b", "B")}),
          step("second", {file("c", "C")})});
    EXPECT_THAT(story, ElementsAre("A", "B", "first done", "C", "second done"));
    EXPECT_THAT(progress, ElementsAre("first 2", "50%", "66%", "second 1", "100%"));
    load({});
    EXPECT_EQ(queue.getTotalLoadPercent(), 100u);
}

TEST_F(LoadingQueue, TakesTheFilesOfAFolder) {
    for (const char* name : {"atlas/a.png", "atlas/a@2x.png", "atlas/b.plist", "atlas/old/c.png", "atlas2/d"})
        file(name, "");
    Step all(story, "all", {});
    all.addFileNamesFromDirectory("static/atlas");
    all.addFileNamesFromDirectory("static/nowhere");
    EXPECT_THAT(all.getFileNames(), ElementsAre("static/atlas/a.png", "static/atlas/b.plist"));
    EXPECT_EQ(all.getTotalFilesCount(), 2u);
}

TEST_F(LoadingQueue, EndsWhateverHappensToAFile) {
    load({step("step", {"", "static/gone", "static/odd?", file("poison", "poison"), file("a", "A")})});
    EXPECT_THAT(story, testing::UnorderedElementsAre("no ", "no static/gone", "no static/odd?",
                                                     "no static/poison", "A", "step done"));
}

TEST_F(LoadingQueue, ReadsWhatCanBeSkippedInBatches) {
    Step::Names names;
    for (char c = 'a'; c < 'z'; ++c) names.push_back(file(std::string(1, c), std::string(1, c)));
    queue.startLoad(this, {step("all", names, true)});
    ResourceManager::sharedInstance()->readFile("static/mine");
    runUntil([&] { return queue.isFinish(); });
    EXPECT_EQ(answers.at(10).first, "static/mine") << "it was asked for after the first batch";
    EXPECT_EQ(story.size(), 26u);

    story.clear();
    skipAfter = 12;
    load({step("some", names, true), step("next", {file("zz", "last")})});
    ASSERT_EQ(story.size(), 15u);
    EXPECT_EQ(story[12], "some done");
    EXPECT_EQ(story[14], "next done");
}

TEST_F(LoadingQueue, ReadsNoFileTwiceAfterASkippedStep) {
    Step::Names names;
    for (char c = 'a'; c < 'd'; ++c) names.push_back(file(std::string(1, c), std::string(1, c)));
    skipAfter = 1;
    queue.startLoad(this, {step("some", names, true), step("same", {names[1], names[2], file("z", "Z")})});
    runUntil([this] { return queue.isFinish(); });
    ResourceManager::sharedInstance()->readFile("static/last");
    runUntil([this] { return answers.back().first == "static/last"; });
    EXPECT_EQ(
        std::ranges::count(answers, "static/z", &std::pair<std::string, std::optional<std::string>>::first),
        1);
}

TEST_F(LoadingQueue, WaitsForThePlayerWhenSomethingNeededIsMissing) {
    std::string reported;
    queue.setOnFailure([&](const std::string& caption) { reported = caption; });
    const auto needed = step("config", {"static/late"});
    needed->needsFile = true;
    queue.startLoad(nullptr, {needed, step("next", {file("a", "A")})});
    runUntil([&] { return !reported.empty(); });
    EXPECT_EQ(reported, "config");
    EXPECT_FALSE(queue.isFinish());

    file("late", "there");
    queue.retry();
    runUntil([&] { return queue.isFinish(); });
    EXPECT_THAT(story, ElementsAre("no static/late", "there", "config done", "A", "next done"));
}

TEST(AtlasPreloaders, MakeTheFramesOfAllAtlasesKnown) {
    Stage stage(64, 64);
    LoadController queue;
    queue.startLoad(nullptr,
                    {boost::make_shared<GuiAtlasPreloader>(), boost::make_shared<LocaleAtlasPreloader>("en"),
                     boost::make_shared<LoginAtlasPreloader>()});
    while (!queue.isFinish()) {
        ResourceManager::sharedInstance()->update(0);
        Model::sharedInstance()->dispatchAllScheduledEvents();
        stage.frame();
    }
    for (const char* atlas : {"gui", "gui2", "locale_en", "login"}) {
        const std::string name = "static/data/atlas_" + std::string(atlas);
        const auto plist = engine::adopt(Utils::dictionaryWithDataThreadSafe(
            engine::adopt(engine::Data::fromFile(name + ".plist")).get()));
        for (const std::string& frame : plist->find<engine::Dictionary>("frames")->keys()) {
            const auto* found = Image::getSpriteFrame(frame);
            ASSERT_TRUE(found) << frame;
            EXPECT_EQ(found->texture(), Image::getTexture(name + ".png")) << frame;
        }
    }
    Image::removeUnusedTextures();
    EXPECT_TRUE(Image::getTexture("static/data/atlas_gui.png"));
    ResourceManager::resetSharedInstance();
}
