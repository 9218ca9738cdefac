// What the game knows and what the server holds, wherever the player is and whatever happens to his line.

#include "tests/stage/rowan.h"

#include "game/data/areas.h"
#include "game/events/records/player_data.h"
#include "game/model/hero_clan.h"
#include "game/net/vesko_server.h"

using testing::HasSubstr;

namespace {

class LookOut : public RowanPlays {
protected:
    void begin() {
        start();
        person->lookOut();
        person->play(2);
    }
    std::string as(const std::string& nick, const std::string& command) {
        return server.control("as?nick=" + nick, command);
    }
    void loseLine() {
        server.control("event?evt=newLogin");
        person->see("Востановить");
    }
    void returnHome() {
        person->tap("Востановить");
        until([] { return VeskoServer::shared()->getSession() && !VeskoServer::shared()->isAwaiting(); });
        person->play(10);
    }
};

}  // namespace

TEST_F(LookOut, NoticesWhatTheGameHasWrong) {
    begin();
    server.control("event", R"({"evt": "userInfo", "money": {"1": 7}})");
    try {
        person->play(5);
        FAIL() << "nobody has noticed";
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), HasSubstr("gameCoins: 7, the server says"));
        EXPECT_THAT(error.what(), HasSubstr("hears evt=userInfo money")) << "the cause";
    }
}

TEST_F(LookOut, NoticesWhatTheScreenDoesntFollow) {
    begin();
    EXPECT_NO_THROW(person->lookAtScreen());
    user().gameCoins += 1234;  // and nobody hears of it
    EXPECT_THROW(person->lookAtScreen(), std::runtime_error);
}

TEST_F(LookOut, AgreesInEveryArea) {
    begin();
    for (const auto& [id, area] : world().areas) {
        SCOPED_TRACE(area.title);
        goTo(id);
        EXPECT_NO_THROW(person->play(6));
    }
}

/// Wherever he was, and whatever goes wrong on the way back.
TEST_F(LookOut, AgreesWhereverTheLineIsLost) {
    begin();
    const struct {
        const char* where;
        std::function<void()> go;
    } places[] = {
        {"on the way", [&] { change(R"({"areaId": 2})"); }},
        {"in a trade",
         [&] {
             as("Rowan", R"({"cmd": "tradeStart", "nick": "Juniper"})");
             until([] { return user().inTrade; });
         }},
        {"in a talk", [&] { as("Rowan", R"({"cmd": "processLink", "id": 7})"); }},
        {"in a fight", [&] { as("Rowan", R"({"cmd": "attackBot", "id": 101})"); }},
        {"on the arena", [] {}},
    };
    const char* const faults[] = {"refuse?error=Later", "late?kind=auth&seconds=5",
                                  "late?cmd=enter&seconds=5", "drop?cmd=enter&times=3", "error?kind=poll"};
    for (size_t i = 0; i < std::size(places); ++i) {
        SCOPED_TRACE(std::string(places[i].where) + ", " + faults[i]);
        places[i].go();
        person->play(0.1);
        loseLine();
        server.control(faults[i]);
        until([&] {
            if (sees("Востановить")) tap("Востановить");
            return VeskoServer::shared()->getSession() && !VeskoServer::shared()->isAwaiting();
        });
        server.control("calm");
        ASSERT_NO_THROW(person->play(4));
    }
}

/// He comes back to what there is now, however the server lets him in.
TEST_F(LookOut, AgreesAfterALostLineWhateverHasEndedMeanwhile) {
    begin();
    const struct {
        const char *what, *back;
        std::function<void()> before, meanwhile;
    } cases[] = {
        {"a party", "late?kind=auth&seconds=5",
         [&] {
             as("Quill", R"({"cmd": "sendPartyRequest", "nick": "Rowan"})");
             until([&] { return sees("Согласиться"); });
             tap("Согласиться");
             until([] { return user().checkParty(); });
         },
         [&] { as("Quill", R"({"cmd": "dissolveParty"})"); }},
        {"a silence", "refuse?error=Later", [&] { change(R"({"gag": {"period": 600}})"); },
         [&] { server.control("clock?forward=700"); }},
        {"a fight", "late?kind=command&seconds=5",
         [&] {
             goTo(2);
             as("Rowan", R"({"cmd": "attackBot", "id": 101})");
             until([] { return gui().isFightMode(); });
         },
         [&] {
             server.control("fighter?id=-1", R"({"hp": 1})");
             const std::string blow = R"({"cmd": "castSpell", "srcType": 6, "srcId": "3", "targetId": -1})";
             while (as("Rowan", blow).find("fightFinish") == std::string::npos)
                 server.control("clock?forward=1");
         }},
        {"his clan", "refuse?error=Unauthorized%20request", [] {},
         [&] { as("Juniper", R"({"cmd": "removeClanMember", "nick": "Rowan"})"); }},
    };
    for (const auto& it : cases) {
        SCOPED_TRACE(it.what);
        it.before();
        person->play(1);
        loseLine();
        it.meanwhile();
        server.control(it.back);
        if (std::string(it.back).starts_with("refuse")) {
            person->tap("Востановить");
            person->see("Заново войти в игру");
        }
        ASSERT_NO_THROW(returnHome());
        EXPECT_EQ(gui().getState(), MainGUI::Normal);
        gui().closeStayAloneWidgetsExcept(nullptr);
    }
    EXPECT_FALSE(user().checkParty() || user().checkClan() || user().gag.period);
}
