// Notices: what the player hears of, and how he answers.
#include <gmock/gmock.h>

#include <algorithm>

#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/farms.h"
#include "game/data/interface.h"
#include "game/data/items.h"
#include "game/events/party.h"
#include "game/events/player.h"
#include "game/events/records/result_data.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/bag.h"
#include "game/model/player_services.h"
#include "game/screens/main/notifications/item_frame.h"
#include "game/screens/main/notifications/item_notices.h"
#include "game/screens/main/notifications/items_frame.h"
#include "game/screens/main/notifications/request_notices.h"
#include "tests/stage/game_stage.h"

using namespace testing;
using Notice = Gui::Notification::Item::Frame;

namespace {

BaseUser user(const std::string& nick) {
    return BaseUser(
        rows({{"nick", nick}, {"level", 7}, {"clan", rows({{"id", 3}, {"title", "Ash Watch"}})}}));
}

class Notices : public testing::Test {
protected:
    /// One of Rowan's things has expired; he hears of it ten seconds after the start.
    Notices() {
        stage.run(11, 1);
        screen.getNotificationItemsFrame()->removeAllWidgets();
    }
    std::string texts() const {
        std::string all;
        for (const std::string& line : GameStage::texts(screen.getNotificationItemsFrame()))
            all += line + "|";
        return all;
    }
    void closeNewest() {
        const auto& notices = screen.getNotificationItemsFrame()->getWidgets();
        stage.tap(GameStage::findIn<GUISpriteButton>(notices.back().get(), [](GUISpriteButton& it) {
            return it.getPath().ends_with("close_button.png");
        }));
    }
    int count() const { return screen.getNotificationItemsFrame()->getWidgetCount(); }
    void invite(const std::string& nick, const std::string& party) {
        playerServices().showPartyRequest(PartyRequestEvent(rows({{"id", party}, {"expireTime", 30}})),
                                          user(nick));
        stage.frame();
    }

    static void tell(const FightResultVO& result) {
        playerServices().dispatchFightEvent(EvtFightResults,
                                            {{"type", std::string("fightresults")}, {"vo", result}});
    }

    GameStage stage;
    MainGUI& screen = stage.screen;
};

}  // namespace

TEST_F(Notices, EachRequestIsAnsweredOnce) {
    invite("Pebble", "p1");
    invite("Pebble", "p2");
    EXPECT_EQ(count(), 1) << "the newer one counts";
    stage.sent();
    stage.tap("Согласиться");
    stage.frame();
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("p2")));
    EXPECT_EQ(count(), 0);

    playerServices().showFriendRequest(user("Moss"));
    stage.frame();
    closeNewest();
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("Moss"))) << "to close it is to decline";

    invite("Pebble", "p3");
    stage.run(31, 1);
    EXPECT_EQ(count(), 0);
    EXPECT_THAT(stage.sent(), IsEmpty()) << "it has lapsed";
}

/// The next one slides under his finger.
TEST_F(Notices, QuickTapsCloseOneAfterTheOther) {
    for (const long itemTplId : {201, 202, 203})
        screen.addNotificationItem(engine::create<Modules::Notifications::ExpiredItem::ItemFrame>(itemTplId));
    stage.run(1);
    const auto& notices = screen.getNotificationItemsFrame()->getWidgets();
    const engine::Point place =
        GameStage::findIn<GUISpriteButton>(notices.front().get(), [](GUISpriteButton& it) {
            return it.getPath().ends_with("close_button.png");
        })->getWorldCenter();
    for (int i = 0; i < 3; ++i) {
        stage.touch(engine::TouchPhase::Began, place);
        stage.frame();
        stage.touch(engine::TouchPhase::Ended, place);
        stage.run(0.3f);
    }
    EXPECT_EQ(count(), 0);
}

/// The next one has slid under his finger.
TEST_F(Notices, WhoAcceptsOnceJoinsOneParty) {
    invite("Pebble", "p1");
    invite("Moss", "p2");
    stage.run(1);
    stage.sent();
    const engine::Point place =
        GameStage::findIn<GUILabel>(screen.getNotificationItemsFrame(), [](GUILabel& it) {
            return it.getString() == "СОГЛАСИТЬСЯ";
        })->getWorldCenter();
    const auto tapOn = [&] {
        stage.touch(engine::TouchPhase::Began, place);
        stage.frame();
        stage.touch(engine::TouchPhase::Ended, place);
        stage.run(1);
    };
    tapOn();
    tapOn();
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("p1")));
    stage.run(0.6f);
    tapOn();
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("p2"))) << "he has seen it";
}

/// It pops up where he is about to tap, or slides there because another one has gone.
TEST_F(Notices, TakeNoTapThatWasOnItsWay) {
    const auto press = [&](engine::Point at) {
        stage.touch(engine::TouchPhase::Began, at);
        stage.frame();
        stage.touch(engine::TouchPhase::Ended, at);
        stage.run(0.1f);
        return stage.sent();
    };
    invite("Pebble", "p1");
    stage.sent();
    const engine::Point place =
        stage.find<GUILabel>([](GUILabel& it) { return it.getString() == "СОГЛАСИТЬСЯ"; })->getWorldCenter();
    stage.run(0.2f);
    EXPECT_THAT(press(place), IsEmpty());

    playerServices().showClanRequest(3, user("Moss"));
    stage.run(1);
    invite("Pebble", "p2");
    stage.run(0.2f);
    EXPECT_THAT(press(place), IsEmpty()) << "he would pay for a clan that he hasn't chosen";
    stage.run(1);
    EXPECT_THAT(press(place), ElementsAre("acceptClanRequest clanId=3"));
}

TEST_F(Notices, ACallIntoAnInstanceIsShownOnceAndNotTooLate) {
    playerServices().showQueueRequest(5, stage.clock - 1);
    EXPECT_EQ(count(), 0) << "the phone slept until now";
    for (int i = 0; i < 2; ++i) playerServices().showQueueRequest(5, stage.clock + 90);
    EXPECT_EQ(count(), 1);
    stage.run(91, 1);
    EXPECT_EQ(count(), 0);
}

/// He sorts his bag meanwhile, and has a minute to answer.
TEST_F(Notices, ACallIntoAnInstanceStandsOverTheOpenWindow) {
    const auto call = [&] {
        stage.hear("queueRequest", {{"id", 5L}, {"expireTime", stage.clock + 60}});
        stage.frame();
    };
    invite("Pebble", "p1");
    GUIWidget* const bank = screen.window(MainGUI::Window::Bank);
    bank->open();
    for (const bool isTouched : {false, true}) {
        call();
        if (isTouched)
            stage.tap(bank->getWorldCenter().x, bank->toWorld({0, float(bank->getHeight() - 5)}).y);
        stage.sent();
        stage.tap("Принять");
        EXPECT_THAT(stage.sent(), ElementsAre("acceptQueueRequest id=5"));
    }
    EXPECT_TRUE(bank->getIsOpen());
    stage.picture("notices/after_call");
    call();
    stage.picture("notices/call_over_window");
    stage.hear("queueDeclined", {{"id", 5L}});
    stage.frame();
    EXPECT_EQ(count(), 1) << "he has left the queue";
}

TEST_F(Notices, AnAttackOnWorkersEndsWithItsFight) {
    const long id = stage.world.farmPoints.begin()->first;
    const core::Amf thistle = rows({{"nick", "Thistle"}});
    stage.hear("farmPointUpdated", {{"id", id}, {"state", 1L}});
    for (const bool isInFight : {false, true}) {
        stage.hear("farmPointAttacked", {{"id", id}, {"pretender", thistle}});
        stage.hear("farmPointUpdated", {{"id", id}, {"state", 1L}, {"pretender", thistle}});
        stage.run(0.1f);
        EXPECT_EQ(count(), 1);
        if (isInFight) screen.setState(MainGUI::Fight);
        stage.hear("farmPointUpdated", {{"id", id}, {"state", 1L}});
        screen.setState(MainGUI::Normal);
        stage.run(0.1f);
        EXPECT_EQ(count(), 0);
    }
}

/// He may have walked there since the news came, or away.
TEST_F(Notices, WorkersAreDefendedFromWhereThePlayerIsNow) {
    const long home = stage.user().areaId;
    const auto point = std::ranges::find_if(stage.world.farmPoints,
                                            [=](const auto& it) { return it.second.areaId != home; });
    const std::string id = std::to_string(point->first);
    const auto arrive = [&](long areaId) {
        stage.hear("userInfo", {{"areaId", areaId}});
        stage.load();
        screen.hideLoader();
        stage.sent();
    };
    const core::Amf thistle = rows({{"nick", "Thistle"}});
    const auto offersWay = Contains(HasSubstr("Перемещение"));
    stage.hear("farmPointAttacked", {{"id", point->first}, {"pretender", thistle}});
    EXPECT_THAT(stage.texts(), offersWay);
    stage.picture("notices/attack_elsewhere");
    arrive(point->second.areaId);
    EXPECT_THAT(stage.texts(), Not(offersWay));
    stage.picture("notices/attack_here");
    stage.tap("ЗАЩИТИТЬ");
    EXPECT_THAT(stage.sent(), ElementsAre("defendFarmPoint farmPointId=" + id));

    stage.hear("farmPointAttacked", {{"id", point->first}, {"pretender", thistle}});
    arrive(home);
    EXPECT_THAT(stage.texts(), offersWay);
    stage.tap("ЗАЩИТИТЬ");
    EXPECT_THAT(stage.sent(), IsEmpty());
    EXPECT_TRUE(screen.getTeleportDialog<GUIWidget>()->getIsOpen());
}

TEST_F(Notices, AllCanBeAnsweredAfterAFight) {
    PlayerServices& ask = playerServices();
    const engine::intrusive_ptr<HealRequested> heal(engine::create<HealRequested>(
        rows({{"healer", rows({{"nick", "Fern"}, {"level", 9}})}, {"expireTime", 60}})));
    stage.tap("Развернуть");
    invite("Pebble", "p1");
    ask.showRaidRequest(RaidRequestEvent(rows({{"id", "r1"}, {"expireTime", 30}})), user("Pebble"));
    ask.showFriendRequest(user("Moss"));
    ask.showClanRequest(3, user("Moss"));
    ask.showHealRequest(heal.get());
    ask.showQueueRequest(5, stage.clock + 90);
    screen.addNotificationItem(
        engine::create<Modules::Notifications::Request::Trade::ItemFrame>(user("Flint")));
    ask.showMoneyIncome(12345, true);
    screen.setState(MainGUI::Fight);
    stage.run(1);
    screen.setState(MainGUI::Normal);
    stage.picture("notices/after_fight");
    stage.sent();

    const struct {
        std::string button, command;  // without a button the notice is closed
    } answers[] = {{"", ""},
                   {"", "tradeCancel"},
                   {"Принять", "acceptQueueRequest id=5"},
                   {"", "declineHealRequest nick=Fern"},
                   {"", "declineClanRequest clanId=3"},
                   {"Дружить", "acceptFriendRequest nick=Moss"},
                   {"", "declineRaidRequest raidId=r1"},
                   {"Согласиться", "acceptPartyRequest partyId=p1"}};
    for (const auto& [button, command] : answers) {
        button.empty() ? closeNewest() : stage.tap(button);
        stage.frame();
        if (command.empty()) {
            EXPECT_THAT(stage.sent(), IsEmpty());
        } else {
            EXPECT_THAT(stage.sent(), ElementsAre(command));
        }
    }
    EXPECT_EQ(count(), 0);
}

TEST_F(Notices, AllKindsCanBeRead) {
    stage.world.clanSettings.joinCost = 1500000;
    invite("Pebble", "p1");
    playerServices().showClanRequest(3, user("Moss"));
    playerServices().showQueueRequest(5, stage.clock + 90);
    const engine::intrusive_ptr<HealRequested> heal(engine::create<HealRequested>(
        rows({{"healer", rows({{"nick", "Fern"}, {"level", 9}})}, {"expireTime", 60}})));
    playerServices().showHealRequest(heal.get());
    screen.addNotificationItem(
        engine::create<Modules::Notifications::Request::Trade::ItemFrame>(user("Flint")));
    stage.picture("notices/requests");
    EXPECT_THAT(texts(), AllOf(HasSubstr("Pebble"), HasSubstr("Ash Watch"), HasSubstr("150"),
                               HasSubstr("Fern"), HasSubstr("Flint")));

    for (int i = 0; i < 5; ++i) closeNewest();
    Notification quest;
    quest.type = "quest";
    quest.clientTitle = "The smith";
    quest.timeOut = 20;
    playerServices().showNotification(&quest, "{QUESTITEM 201, 3}{QUESTITEM x, }Bring them to the smith");
    playerServices().showNotification(nullptr, "Just a text");
    playerServices().showMoneyIncome(12345, false);
    FightResultVO lost;
    lost.setFightTitle("Wolves at the gate");
    lost.setTeam(1);
    lost.setWinnerTeam(2);
    lost.setFinish(true);
    tell(lost);
    Model::sharedInstance()->scheduleEvent(EvtFarmPointAttacked, {{"id", 987654L}, {"user", user("Flint")}});
    stage.picture("notices/news");
    EXPECT_THAT(texts(), AllOf(HasSubstr("Bring them"), HasSubstr("Just a text"), HasSubstr("Wolves"),
                               HasSubstr("Неизвестная")));
}

TEST_F(Notices, AFightThatGoesOnIsNeitherWonNorLost) {
    FightResultVO left;
    left.setTeam(1);
    tell(left);
    stage.picture("notices/left_fight");
    EXPECT_THAT(texts(), AllOf(HasSubstr("Вы покинули бой"), Not(HasSubstr("Бой окончен")),
                               Not(HasSubstr("проиграли"))));
    left.setFinish(true);
    left.setWinnerTeam(1);
    tell(left);
    stage.frame();
    EXPECT_THAT(texts(), AllOf(HasSubstr("Бой окончен"), HasSubstr("Вы выиграли бой!")));
}

TEST_F(Notices, ThingsThatAreGoneBringNone) {
    const std::string id = stage.user().bag.items.begin()->first;
    const auto change = [&](const std::string& item, bool broken) {
        Model::sharedInstance()->scheduleEvent(
            EvtItemChanged, {{"itemId", item}, {"hasMore", false}, {"showBrokenNotification", broken}});
        stage.frame();
    };
    change("no such thing", true);
    EXPECT_EQ(count(), 0);
    change(id, true);
    EXPECT_EQ(count(), 1);
    stage.picture("notices/broken");
    change(id, false);
    EXPECT_EQ(count(), 0) << "it is whole again";
}

TEST_F(Notices, OnlyWhatIsNewIsWon) {
    const auto unique =
        std::ranges::find_if(stage.world.itemTpls, [](const auto& it) { return it.second.uniqueItem; });
    const auto hear = [&](const std::string& place) {
        stage.hear("itemInfo", {{"id", "9100"}, {"itemTplId", unique->first}, {"place", rows({{place, 1}})}});
    };
    hear("chest");
    screen.getNotificationItemsFrame()->removeAllWidgets();
    hear("bag");
    EXPECT_THAT(texts(), Not(HasSubstr("ВАМ ВЫПАЛ"))) << "he has taken it out of his chest";
    stage.hear("itemDrop", {{"id", "9100"}});
    hear("bag");
    EXPECT_THAT(texts(), HasSubstr("ВАМ ВЫПАЛ"));
}

TEST_F(Notices, ExpiredThingsAreToldOnce) {
    stage.user().expirableItems = {};
    stage.user().expirableItems["gone"] = 201;
    playerServices().onExpirableItemsLoaded();
    stage.frame();
    stage.frame();
    EXPECT_THAT(texts(), HasSubstr("Закончилось время жизни"));
    EXPECT_TRUE(stage.user().expirableItems.empty());
    EXPECT_EQ(count(), 1);
}

TEST_F(Notices, AThousandOfThemLeaveNothingBehind) {
    const int widgets = screen.getTotalWidgets();
    for (int i = 0; i < 1000; ++i) playerServices().showFriendRequest(user("Moss"));
    stage.frame();
    closeNewest();
    stage.frame();
    EXPECT_EQ(screen.getTotalWidgets(), widgets);
}
