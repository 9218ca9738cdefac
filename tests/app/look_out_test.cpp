// What the game knows and what the server holds, wherever the player is and whatever happens to his line.

#include "tests/stage/rowan.h"

#include "game/data/areas.h"
#include "game/events/records/player_data.h"
#include "game/fight/view/controls/fight_pers_control.h"
#include "game/gui/values/money.h"
#include "game/model/hero_clan.h"
#include "game/net/request.h"
#include "game/net/vesko_server.h"
#include "game/windows/economy/trade/opp_trade_frame.h"
#include "game/windows/economy/trade/trade_dialog.h"

using testing::HasSubstr;

namespace {

constexpr long ToMoor = 1;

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

TEST_F(LookOut, WaitsForABlowToLand) {
    begin();
    goTo(2);
    as("Rowan", R"({"cmd": "attackBot", "id": 101})");
    const auto button = [] { return GameStage::findIn<GUIPersAttackButton>(&gui()); };
    until(button);
    server.control("fighter?id=-1", R"({"hp": 900, "maxHp": 900})");
    touch(button());
    for (int i = 0; i < 10; ++i) ASSERT_NO_THROW(person->lookAtScreen(); person->play(0.1));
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

/// An answer that was long on its way brings what has changed again since.
TEST_F(LookOut, AgreesWhenOlderNewsComeLast) {
    begin();
    server.control("late?kind=poll&seconds=1");
    change(R"({"tasks": {"5": "active"}})");
    person->play(0.05);
    change(R"({"areaId": 7})");  // which is a goal of it
    VeskoServer::shared()->ping();
    EXPECT_NO_THROW(person->play(3));
    goTo(1);

    server.control("player?nick=Pebble", R"({"areaId": 3})");
    server.control("late?cmd=processLink&seconds=1");
    Vesko::Network::Default::Request::processLink(ToMoor, false);
    person->play(0.2);
    server.control("player?nick=Pebble", R"({"areaId": 2})");  // he is there before him
    EXPECT_NO_THROW(arrive(2); person->play(3));

    const auto obey = [this](std::initializer_list<std::pair<const char*, const char*>> deeds) {
        for (const auto& [who, what] : deeds) *who == '?' ? server.control(who + 1, what) : as(who, what);
        person->play(0.05);
    };
    obey({{"Rowan", R"({"cmd": "sendPartyRequest", "nick": "Rowan"})"},
          {"Rowan", R"({"cmd": "changePartyDropMode", "dropMode": 3})"},
          {"Rowan", R"({"cmd": "sendPartyRequest", "nick": "Birch"})"},
          {"Rowan", R"({"cmd": "tradeStart", "nick": "Fern"})"},
          {"?player?nick=Fern", R"({"money": {"1": 100}})"},
          {"?player?nick=Pebble", R"({"areaId": 1})"},
          {"?lively?on=1", ""},
          {"?clock?forward=20", ""}});
    person->play(1);
    server.control("late?kind=poll&seconds=1");
    obey({{"Birch", R"({"cmd": "acceptPartyRequest", "partyId": "party1"})"},
          {"?loot?item=202", ""},
          {"Fern", R"({"cmd": "tradeSetMoney", "amount": 90})"},
          {"Juniper", R"({"cmd": "removeFriend", "nick": "Rowan"})"},
          {"Juniper", R"({"cmd": "moneyToClan", "game": 10})"},
          {"Rowan", R"({"cmd": "vuroduRename", "nick": "Ash"})"},
          {"Thistle", R"({"cmd": "attackBot", "id": 101})"},
          {"?player?nick=Pebble", R"({"areaId": 2})"},
          {"?clock?forward=10", ""}});
    obey({{"Rowan", R"({"cmd": "removePartyMember", "nick": "Birch"})"},
          {"Fern", R"({"cmd": "tradeSetMoney", "amount": 1})"},
          {"Juniper", R"({"cmd": "sendFriendRequest", "nick": "Rowan"})"},
          {"Rowan", R"({"cmd": "acceptFriendRequest", "nick": "Juniper"})"},
          {"Juniper", R"({"cmd": "moneyToClan", "game": 10})"},
          {"Rowan", R"({"cmd": "vuroduRename", "nick": "Ember"})"},
          {"?player?nick=Pebble", R"({"areaId": 3})"},
          {"?clock?forward=30", ""},
          {"?lively?on=0", ""}});
    VeskoServer::shared()->ping();  // its answer brings them along
    EXPECT_NO_THROW(person->play(6));
    const auto* const offer = GameStage::findIn<GUIMoney>(gui().getTradeDialog()->getOppFrame());
    ASSERT_TRUE(offer);
    EXPECT_EQ(offer->getMoney(), 1);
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
