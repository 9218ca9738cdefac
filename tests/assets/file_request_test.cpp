#include "game/assets/resources/file_request.h"

#include <gmock/gmock.h>

#include "engine/data.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "tests/assets/server_fixture.h"
#include "tests/stage/stage.h"

using testing::ElementsAre;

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

TEST_F(DownloadTest, AMissingFileIsAskedForAgainWithTheNextNewsOfThePlayer) {
    publish("map.swf", "map");
    server.control("error?kind=file&times=3");  // as often as the game tries by itself
    std::vector<std::string> told;
    FileRequest file;
    file.ask("map.swf", [&](engine::Data* data, bool) { told.push_back(data ? data->text() : "none"); });
    runUntil([&] { return told.size() == 1; });
    requests();
    for (int coins = 0; coins < 3; ++coins) Model::sharedInstance()->dispatchEvent(EvtUserEntered, {});
    runUntil([&] { return told.size() == 2; });
    EXPECT_THAT(told, ElementsAre("none", "map"));
    EXPECT_THAT(requestedFiles(), ElementsAre("map.swf")) << "once is enough";
}

}  // namespace
