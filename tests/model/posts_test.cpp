#include "desktop/java_vm.h"
#include "game/data/game_settings.h"
#include "game/events/event_factory.h"
#include "game/net/message.h"
#include "tests/data/table_files.h"
#include "tests/model/small_world.h"
#include "tests/net/game_session.h"

using desktop::Activity;
using testing::ElementsAre;
using testing::IsEmpty;

class Posts : public GameSession, protected SmallWorld {};

TEST_F(Posts, FriendsReadOfWhatThePlayerHasDone) {
    ASSERT_TRUE(Activity::start());
    Activity::setAnswer("getFpAppId", "1000");
    world.settings.openGraphURI = "/og/%s/%s/%s?ns=%s&app=%s";
    const auto win = [&] {
        BaseEvent* event = EventFactory::construct(
            rows({{"evt", "socEvent"}, {"action", "beat"}, {"objectType", "boss"}, {"objectId", "7"}}));
        Activity::takeCalls();
        user.onMessage(engine::create<ServerMessage>(event, nullptr));
        return Activity::takeCalls();
    };
    EXPECT_THAT(win(), IsEmpty());
    play();
    EXPECT_THAT(win(), IsEmpty());  // he hasn't logged in there

    session().getSession()->mobileToken = "token";
    const std::string page = "http://" + server.address() + "/og/beat/boss/7?ns=";
    EXPECT_THAT(win(), ElementsAre("getFpAppId()", "fbOpenGraph(token, emberwatch_sagas, beat, boss, " +
                                                       page + "emberwatch_sagas&app=1000)"));
    world.settings.mobileFBAppName = "tales";
    EXPECT_THAT(win().back(), "fbOpenGraph(token, tales, beat, boss, " + page + "tales&app=1000)");
}
