#include <gmock/gmock.h>

#include "game/area/screen/main_area_frame.h"
#include "game/area/travel/area_links.h"
#include "game/area/travel/paid_route.h"
#include "game/area/travel/sub_area_window.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/game_settings.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/model/bag.h"
#include "game/windows/quests/dialog_slots.h"
#include "tests/area/area_stage.h"

using namespace testing;

namespace {

constexpr long RoadToMoor = 1, Portal = 5, Marta = 6, Tomas = 7, Strongroom = 12, Cairn = 14;

/// Rowan in an area, who has all that he needs to travel.
class Travel : public Test {
protected:
    explicit Travel(long areaId = AreaStage::Town) { stage.arrive(areaId); }
    void SetUp() override {
        stage.settleDown();
        stage.sent();
    }
    void go(long areaLinkId) { getMainArea()->processAreaLink(areaLinkId, {}); }
    /// What the server would hear, but for the news of the player's own client.
    std::vector<std::string> sent() {
        auto commands = stage.sent();
        std::erase_if(commands, [](const std::string& it) { return it.starts_with("storeCustomData"); });
        return commands;
    }
    /// For somebody without a road stone.
    void offerStone() {
        stage.user().bag.items.clear();
        stage.screen.openTeleportItemBuyDialog(RoadToMoor, false, false, true, false);
    }

    AreaStage stage;
};

class TravelOnTheMoor : public Travel {
protected:
    TravelOnTheMoor() : Travel(AreaStage::Moor) {}
};

}  // namespace

TEST_F(Travel, WhoIsSpokenToCanBeAnsweredAtOnce) {
    stage.tap("Персонажи");
    stage.tap("Old Tomas");
    stage.run(0.3f);  // until he answers
    stage.hear("npcDialog", {{"npcId", 1}, {"items", false}, {"quests", false}});
    stage.reply("processLink");
    stage.run(0.1f);
    stage.tapAtOnce(stage.find<GUIAnswerSlot>());  // "Уйти"
    EXPECT_FALSE(stage.screen.window(MainGUI::Window::NpcDialog)->getIsOpen());
}

TEST_F(Travel, AWayIsTakenFromTheListOnceItIsOpen) {
    stage.tap("Переходы");
    stage.tap("Heather Moor");
    EXPECT_THAT(sent(), ElementsAre("processLink id=1 teleport=false"));
    EXPECT_THAT(stage.texts(), Not(Contains("Heather Moor"))) << "the list is still open";
    go(Strongroom);
    EXPECT_THAT(sent(), IsEmpty()) << "a door of another area";

    const auto* const ways =
        stage.find<GUIAreaLinksButton>([](GUIAreaLinksButton& it) { return it.getGroup() == "location"; });
    stage.arrive(AreaStage::Moor);
    stage.touch(engine::TouchPhase::Began, ways->getWorldCenter());
    stage.frame();
    stage.touch(engine::TouchPhase::Ended, ways->getWorldCenter());
    stage.run(0.1f);
    EXPECT_THAT(stage.texts(), Not(Contains("Slate Harbour"))) << "he has only just arrived";
}

TEST_F(Travel, AQuestsPointerCoversNoRequest) {
    auto* const ways =
        stage.find<GUIAreaLinksButton>([](GUIAreaLinksButton& it) { return it.getGroup() == "location"; });
    ways->setHilight("static/data/gui/icons/icon_loc_active.png");
    stage.screen.updateNotificationItemsFramePosition();
    stage.hear("friendRequest", {{"nick", "Juniper"}, {"level", 5}});
    stage.picture("areas/pointer_and_request");
    EXPECT_GE(stage.screen.window(MainGUI::Window::NotificationItems)->toWorld({}).y,
              ways->toWorld({0, float(ways->getHeight() + ways->getPointerHeight())}).y);
}

TEST_F(Travel, ATabListsItsOwnAlsoWhenTheWaysHaveJustChanged) {
    stage.arrive(AreaStage::Harbour);
    stage.settleDown();
    auto* const links = stage.find<GUIAreaLinks>();
    auto* const people =
        stage.find<GUIAreaLinksButton>([](GUIAreaLinksButton& it) { return it.getGroup() == "npc"; });
    Model::sharedInstance()->dispatchEvent(EvtAreaLinksChanged, {{"areaLinks", stage.user().areaLinks}});
    links->onWidgetAction(people, 0, GUIWidget::Click, 0);
    stage.frame();
    EXPECT_THAT(stage.texts(), Contains("Harbour mistress Ilse"));
    EXPECT_THAT(stage.texts(), Not(Contains("The strongroom")));
}

TEST_F(Travel, AFightClosesTheListOfWays) {
    stage.tap("Переходы");
    EXPECT_THAT(stage.texts(), Contains("Heather Moor"));
    stage.screen.setState(MainGUI::Fight);
    stage.run(0.1f);
    stage.screen.setState(MainGUI::Normal);
    stage.run(0.1f);
    EXPECT_THAT(stage.texts(), Not(Contains("Heather Moor")));
}

TEST(TravelOnASmallScreen, AllWaysCanBeReached) {
    AreaStage stage(MainGUI::Normal, 1024, 600);
    std::map<std::string, core::Amf> links;
    for (long id = 900; id < 915; ++id) {
        links[std::to_string(id)] = 0L;
        stage.world.areaLinks[id] = AreaLink(rows({{"id", id},
                                                   {"fromId", long(AreaStage::Town)},
                                                   {"group", "location"},
                                                   {"order", id},
                                                   {"title", "Way " + std::to_string(id)}}));
    }
    stage.hear("userInfo", {{"areaId", long(AreaStage::Town)}, {"areaLinks", rows(links)}});
    stage.settleDown();
    stage.tap("Переходы");
    stage.picture("links_600");
    auto* const list = stage.find<GUIListPanel>([](GUIListPanel& it) { return it.getScrollLength() > 100; });
    ASSERT_TRUE(list);
    const engine::Point top = list->toWorld({50, float(list->getHeight())});
    EXPECT_LE(top.y, 600 - stage.screen.getTopPanelHeight());
    list->setScrollPosition(list->getScrollLength());
    stage.frame();
    stage.picture("links_600_end");
    stage.sent();
    stage.tap("Way 914");
    EXPECT_THAT(stage.sent(), Contains("processLink id=914 teleport=false"));
}

TEST(TravelOnASmallScreen, TheWordsBelowALargeRoomAreRead) {
    AreaStage stage(MainGUI::Normal, 1024, 600);
    stage.arrive(AreaStage::Town);
    stage.settleDown();
    for (const char* const size : {"640,480", "640,560"}) {
        stage.world.subareas[1].size = size;
        stage.screen.openSubAreaWindow(1, 0);
        stage.load();
        stage.picture(std::string("room_") + size);
        const auto* const words =
            stage.find<GUILabel>([](GUILabel& it) { return it.getString().starts_with("A low room"); });
        ASSERT_TRUE(words);
        EXPECT_GE(words->toWorld({}).y, 0) << size;
        EXPECT_LE(stage.screen.getSubAreaWindow()->getTop(), 600) << size;
    }
}

TEST_F(Travel, WhoCantWalkPaysForTheWay) {
    stage.user().skills["agilCostMult"] = 10000;
    go(RoadToMoor);
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Недостаточно бодрости")));
    EXPECT_THAT(sent(), IsEmpty());
    stage.tap("Переместиться");
    EXPECT_THAT(sent(), ElementsAre("processLink id=1 teleport=true"));

    stage.user().gameCoins = 0;
    go(RoadToMoor);
    stage.tap("Переместиться");
    EXPECT_THAT(stage.texts(), Contains("Банк"));
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(Travel, WhoIsOnHisWayStartsNoOther) {
    for (const long wanted : {RoadToMoor, RoadToMoor, Marta, Portal}) go(wanted);
    stage.tap("Да");
    EXPECT_THAT(sent(), ElementsAre("processLink id=1 teleport=false"));
    stage.reply("processLink", {{"status", false}});
    stage.run(0.7f);  // he looks
    go(RoadToMoor);
    EXPECT_THAT(sent(), ElementsAre("processLink id=1 teleport=false"));
}

TEST_F(Travel, WhoeverIsSlowToAnswerKeepsNobody) {
    stage.world.areaLinks[Tomas].setConfirmText("Wake him?");
    for (const long wanted : {Marta, Marta, Tomas}) go(wanted);
    stage.tap("Да");
    go(RoadToMoor);
    EXPECT_THAT(sent(), ElementsAre("processLink id=6 teleport=false", "processLink id=7 teleport=false",
                                    "processLink id=1 teleport=false"));
}

TEST_F(Travel, WhoeverAnswersTooLateIsLeftBehind) {
    const GUIWidget& talk = *stage.screen.window(MainGUI::Window::NpcDialog);
    stage.hear("npcDialog", {{"npcId", 1}, {"items", false}});
    stage.arrive(AreaStage::Town);  // as after a lost line
    EXPECT_TRUE(talk.getIsOpen());
    stage.arrive(AreaStage::Moor);
    EXPECT_FALSE(talk.getIsOpen());
}

TEST_F(Travel, OneTapBuysOneRoadStoneAndGoes) {
    offerStone();
    stage.tap("Купить и переместиться");
    stage.tap("Купить и переместиться");
    EXPECT_THAT(sent(), ElementsAre(StartsWith("processStore"))) << "bought twice";
    stage.reply("processStore");
    EXPECT_THAT(sent(), ElementsAre("processLink id=1 teleport=true"));
    EXPECT_THAT(stage.texts(), Not(Contains("Купить и переместиться")));
}

/// However slow the answer is, and whatever he does with the window meanwhile.
TEST_F(Travel, OneRoadStoneIsBoughtForOneJourney) {
    offerStone();
    stage.tap("Купить и переместиться");
    stage.screen.closeTeleportItemBuyDialog();
    offerStone();
    stage.tap("Купить и переместиться");
    EXPECT_THAT(sent(), ElementsAre(StartsWith("processStore")));
    stage.reply("processStore");
    EXPECT_THAT(sent(), ElementsAre("processLink id=1 teleport=true"));
    stage.reply("processLink");

    offerStone();
    stage.tap("Купить и переместиться");
    stage.tap("Отказаться");
    offerStone();
    stage.reply("processStore");
    EXPECT_THAT(sent(), ElementsAre(StartsWith("processStore"))) << "he hasn't said yet that he goes";
    stage.tap("Переместиться");
    EXPECT_THAT(sent(), ElementsAre("processLink id=1 teleport=true"));
}

TEST_F(Travel, ARoadStoneIsBoughtAgainAfterALostLineUnlessHeHasIt) {
    offerStone();
    const core::Amf stone = rows({{"id", "5000"},
                                  {"itemTplId", stage.world.getSettings().teleportItemTplId},
                                  {"place", rows({{"bag", 1}})}});
    for (const auto& [bag, command] : std::vector<std::pair<core::Amf, std::string>>{
             {rows({}), "processStore"}, {rows({{"5000", stone}}), "processLink id=1 teleport=true"}}) {
        stage.tap("Купить и переместиться");
        stage.player["items"] = bag;
        stage.comeBack();
        sent();
        stage.tap("Купить и переместиться");
        EXPECT_THAT(sent(), ElementsAre(StartsWith(command)));
    }
}

TEST_F(Travel, AQuestionAboutAWayEndsWithTheArea) {
    go(Portal);
    EXPECT_THAT(stage.texts(), Contains("Да"));
    stage.arrive(AreaStage::Moor);
    stage.settleDown();
    EXPECT_THAT(stage.texts(), Not(Contains("Да")));
}

TEST_F(Travel, TheGreetingOfAnAreaStandsAboveAllElse) {
    stage.arrive(AreaStage::Harbour);
    stage.settleDown();
    EXPECT_THAT(stage.texts(stage.screen.getTopWidget()), Contains("Продолжить"));
    stage.picture("areas/greeting");
}

TEST_F(Travel, ThePriceFollowsTheSkillInSinglePrecision) {
    const long plain = PaidRoute::to(AreaStage::Harbour).cost;
    ASSERT_GT(plain, 0);
    for (const auto& [percent, price] :
         std::map<long, long>{{0, plain}, {50, plain / 2}, {150, plain * 3 / 2}}) {
        stage.user().skills["teleportCostMult"] = double(percent);
        EXPECT_EQ(PaidRoute::to(AreaStage::Harbour).cost, price) << percent;
    }
}

TEST_F(TravelOnTheMoor, WhatTakesTimeAsksAndIsDoneOnce) {
    go(Cairn);
    EXPECT_THAT(stage.texts(), Contains("Выполнение действия"));
    stage.clock += 4;
    stage.run(1.1f);
    EXPECT_THAT(sent(), IsEmpty());
    stage.tap("Продолжить");
    EXPECT_THAT(sent(), ElementsAre("processLink id=14 teleport=false"));
}

TEST_F(TravelOnTheMoor, AFightEndsWhatTakesTime) {
    go(Cairn);
    stage.screen.setState(MainGUI::Fight);
    stage.clock += 4;
    stage.run(1.1f);
    EXPECT_THAT(stage.texts(), Not(Contains("Выполнение действия")));
    stage.screen.setState(MainGUI::Normal);
    stage.run(1.1f);
    EXPECT_THAT(stage.texts(), Not(Contains("Продолжить")));
    EXPECT_THAT(sent(), IsEmpty());
}
