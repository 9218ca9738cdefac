#include "game/assets/resources/file_request.h"

#include <gmock/gmock.h>

#include <array>
#include <chrono>

#include "engine/data.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "tests/assets/server_fixture.h"
#include "tests/stage/stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

void tell(const std::string& url, const char* content) {
    const auto data = engine::adopt(new engine::Data(content ? content : "", content ? 3 : 0));
    Model::sharedInstance()->dispatchEvent(
        EvtResourceLoaded,
        {{"url", url}, {"success", content != nullptr}, {"retina", false}, {"data", data}});
}

TEST(FileRequest, TellsAFailureOnceAndTheFileThatComesAllTheSame) {
    Stage stage(320, 240);
    std::vector<std::string> told;
    FileRequest file;
    file.ask("map.swf", [&](engine::Data* data, bool) { told.push_back(data ? data->text() : "none"); });
    tell("other.swf", "abc");
    tell("map.swf", nullptr);
    tell("map.swf", nullptr);  // somebody else has asked, too
    EXPECT_THAT(told, ElementsAre("none"));
    tell("map.swf", "map");
    tell("map.swf", "old");  // somebody else has asked again
    EXPECT_THAT(told, ElementsAre("none", "map"));

    file.ask("map.swf", [&](engine::Data*, bool) { told.push_back("late"); });
    file.forget();
    tell("map.swf", "map");
    EXPECT_EQ(told.size(), 2u);
}

/// Three people wait for a file of a server that is down.
class MissingFile : public DownloadTest {
protected:
    MissingFile() {
        publish("map.swf", "map");
        server.control("error?kind=file&times=10000");
        for (FileRequest& it : files)
            it.ask("map.swf", [this](engine::Data* data, bool) { told.push_back(data ? "map" : "none"); });
        runUntil([this] { return told.size() == files.size(); });
        pass(0.5);
        requests();
    }
    void pass(double seconds) {
        const auto end = engine::Clock::now() + std::chrono::duration<double>(seconds);
        while (engine::Clock::now() < end) {
            frame();
            engine::Clock::pass(0.1);
        }
    }

    std::vector<std::string> told;
    std::array<FileRequest, 3> files;
};

TEST_F(MissingFile, IsTriedAgainAfterGrowingPauses) {
    pass(2);
    EXPECT_FALSE(requestedFiles().empty());
    pass(600);
    const size_t tries = requestedFiles().size();
    EXPECT_TRUE(tries > 20 && tries < 50) << tries << " in ten minutes";
    server.control("calm");
    pass(60);
    EXPECT_THAT(told, ElementsAre("none", "none", "none", "map", "map", "map"));
    EXPECT_THAT(requestedFiles(), ElementsAre("map.swf")) << "for all of them";
}

TEST_F(MissingFile, ComesWithThePlayerWhoIsBackInTheGame) {
    pass(300);
    server.control("calm");
    Model::sharedInstance()->dispatchEvent(EvtGameEntered, {});
    pass(0.5);
    EXPECT_EQ(told.size(), 6u);
}

TEST_F(MissingFile, IsLeftAloneWhenNobodyWaitsAnyMore) {
    files[0].forget();
    files[1].forget();
    pass(5);
    EXPECT_FALSE(requestedFiles().empty());
    files[2].forget();
    pass(120);
    EXPECT_THAT(requestedFiles(), IsEmpty());
}

}  // namespace
