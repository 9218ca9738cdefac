// What a player does at a bed, a pond and a mine.

#include <gmock/gmock.h>

#include <set>

#include "game/data/farms.h"
#include "game/data/levels.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/user_farm_point_vo.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_cells.h"
#include "game/windows/professions/farm/farm_require_item_cell.h"
#include "game/windows/professions/farm/farm_seed_window.h"
#include "game/windows/professions/farm/miner_window.h"
#include "game/windows/professions/farm/net_window.h"
#include "game/windows/professions/farm/prof_alt.h"
#include "tests/stage/game_stage.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

enum Point : long { Bed = 4, Pond = 21, OtherPond = 22, Deposit = 11, DeepVein = 16 };
enum State : long { Grows = 1, Ripe = 2, Dead = 3 };
constexpr long Ash = 256, Mine = 102, Carrot = 252, NetItem = 441, CarrotSeed = 251;

class Farming : public testing::Test {
protected:
    explicit Farming(int height = 768) : stage(MainGUI::Normal, 1024, height) {
        stage.user().farmPoints.clear();
        stage.user().areaFarmPoints.clear();
        stage.user().activeFarmProf = 1;
        for (const auto& [id, reputation] : stage.world.reputations)
            stage.user().attrs[reputation.attr] = 100'000;
        stage.sent();
    }
    void own(long itemTplId, const char* id, long count, long durability = 10) {
        stage.hear("itemInfo", {{"id", id},
                                {"itemTplId", itemTplId},
                                {"durability", durability},
                                {"place", rows({{"bag", count}})}});
    }
    void touch(long point) {
        stage.screen.showProfAlt(point, {300, 300});
        stage.load();
    }
    const Farm& farmOf(long point) {
        return *stage.world.farms.get(stage.world.farmPoints.get(point)->farmId);
    }

    GameStage stage;
};

TEST_F(Farming, ASeedIsSownOnceHoweverOftenThePlayerTries) {
    own(CarrotSeed, "9001", 5);
    touch(Bed);
    stage.picture("farm_free");
    stage.tap(farmOf(Bed).seedMouseAction);
    stage.load();
    stage.picture("farm_seeds");
    stage.sent();
    stage.tap(stage.find<GUIFarmUseButton>());
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("startFarming")));
    EXPECT_FALSE(stage.screen.getFarmSeedWindow()->getIsOpen());

    stage.screen.showFarmSeedWindow(stage.world.farmPoints.get(Bed));
    stage.load();
    stage.tap(stage.find<GUIFarmUseButton>());
    EXPECT_THAT(stage.sent(), IsEmpty()) << "the first one isn't answered";
}

TEST_F(Farming, AnotherDeedWaitsForNoAnswer) {
    own(CarrotSeed, "9001", 5);
    own(Ash, "9003", 2);
    const auto improveAndSow = [&] {
        stage.screen.showFarmSeedWindow(stage.world.farmPoints.get(Bed));
        stage.load();
        stage.sent();
        for (const int page : {1, 0}) {
            GUIWidget* const window = stage.screen.getFarmSeedWindow();
            stage.tap(GameStage::findIn<GUITabPanel>(window)->getTabs()[page].get());
            stage.load();
            stage.tap(stage.find<GUIFarmUseButton>());
        }
        return stage.sent();
    };
    EXPECT_THAT(improveAndSow(), ElementsAre(HasSubstr("improveFarmPoint"), HasSubstr("startFarming")));
    EXPECT_THAT(improveAndSow(), IsEmpty()) << "but the same one does";
}

/// In another area, where the player can't see it.
TEST_F(Farming, AThirstyPlantCallsWhenItsTimeHasCome) {
    const auto calls = [&] { return GameStage::texts(stage.screen.getBottomPanel<GUIFrame>()); };
    stage.hear("farmPointUpdated", {{"id", Bed},
                                    {"state", Grows},
                                    {"seedId", 1},
                                    {"processTime", long(stage.clock) + 100},
                                    {"wateringTime", long(stage.clock) + 10}});
    stage.run(0.1f);
    const auto before = calls();
    stage.run(11, 1);
    EXPECT_EQ(calls().size(), before.size() + 1);
    EXPECT_THAT(calls(), Contains("1"));
    stage.picture("farm_calls");
}

TEST_F(Farming, OnlyAnAcceptedWateringCounts) {
    stage.hear("farmPointUpdated", {{"id", Bed},
                                    {"state", Grows},
                                    {"seedId", 1},
                                    {"processTime", long(stage.clock) + 100},
                                    {"wateringTime", long(stage.clock) - 1}});
    for (const bool accepted : {false, true}) {
        touch(Bed);
        stage.picture("farm_thirsty");
        stage.tap("Полить");
        EXPECT_THAT(stage.sent(), Contains(HasSubstr("waterFarmPoint")));
        stage.reply("waterFarmPoint", {{"status", accepted}});
        stage.run(0.1f);
        EXPECT_EQ(stage.user().getUserFarmPointById(Bed)->watered, accepted);
        stage.screen.window(MainGUI::Window::Alert)->close();
    }
}

TEST_F(Farming, AnOpenPopupFollowsItsPointAndStays) {
    touch(Bed);
    const int left = stage.screen.getProfAlt()->getLeft();
    stage.hear("farmPointUpdated", {{"id", Bed}, {"state", Ripe}, {"products", rows({{"252", 5}})}});
    stage.load();
    stage.picture("farm_ripe");
    EXPECT_EQ(stage.screen.getProfAlt()->getLeft(), left);
    stage.hear("farmPointUpdated", {{"id", Bed}, {"state", Ripe}, {"fightId", "7"}});
    EXPECT_THAT(stage.texts(), AllOf(Contains("Идет бой за ресурсы!"), Not(Contains("Gather"))));
    stage.hear("farmPointUpdated", {{"id", Bed}, {"state", Dead}});
    stage.load();
    stage.picture("farm_withered");
    EXPECT_EQ(stage.screen.getProfAlt()->getLeft(), left);
    stage.tap(farmOf(Bed).deadMouseAction);
    EXPECT_THAT(stage.sent(), Contains("gatherFarmPoint cleanup=true farmPointId=4"));
}

TEST_F(Farming, AHarvestCanBeClosedAsSoonAsItIsSeen) {
    stage.hear("farmPointUpdated", {{"id", Bed}, {"state", Ripe}, {"products", rows({{"252", 5}})}});
    touch(Bed);
    stage.tap(farmOf(Bed).readyMouseAction);
    stage.run(0.6f);
    stage.hear("processResults", {{"type", "farmPointGather"}, {"exp", 30}});
    stage.reply("gatherFarmPoint");
    stage.run(0.2f);
    const GUIWidget& harvest = *stage.screen.window(MainGUI::Window::ProcessResults);
    stage.tapAtOnce(GameStage::findIn<GUISetButton>(&harvest));
    EXPECT_FALSE(harvest.getIsOpen());
}

TEST_F(Farming, ANetIsSetAndARefusalToTakeItOffLeavesIt) {
    own(NetItem, "9002", 1);
    touch(Pond);
    stage.tap(farmOf(Pond).netMouseAction);
    stage.load();
    stage.picture("farm_nets");
    stage.tap(stage.find<GUIItemCell>([](GUIItemCell& cell) { return cell.itemId() == "9002"; }));
    EXPECT_THAT(stage.sent(), Contains("setNetOnFarmPoint farmPointId=21 itemId=9002"));
    stage.reply("setNetOnFarmPoint", {{"status", true}});
    stage.run(0.1f);
    ASSERT_NE(stage.user().getUserFarmPointById(Pond), nullptr);

    stage.screen.showFarmSeedWindow(stage.world.farmPoints.get(Pond));
    stage.load();
    stage.picture("farm_net_set");
    stage.tap("Снять");
    stage.reply("setNetOnFarmPoint", {{"status", false}});
    stage.run(0.1f);
    EXPECT_EQ(stage.user().getUserFarmPointById(Pond)->netItemId, "9002");
}

/// Each lies in a cell of its own.
TEST_F(Farming, ManyNetsStayOnTheirPage) {
    for (int i = 0; i < 20; ++i) own(NetItem, std::to_string(9100 + i).c_str(), 1);
    stage.screen.showNetWindow(stage.world.farmPoints.get(Pond));
    stage.load();
    auto* const nets = GameStage::findIn<GUIItemCells>(stage.screen.getNetWindow());
    auto* const pages = GameStage::findIn<GUIArrowScroll>(stage.screen.getNetWindow());
    stage.screen.getNetWindow()->onWidgetAction(pages, 0, GUIWidget::ScrollChosen, 1);
    own(CarrotSeed, "9001", 5);
    stage.run(0.1f);
    EXPECT_EQ(nets->getPage(), 1);
    EXPECT_EQ(pages->getScrollPosition(), 1);
}

TEST_F(Farming, ANetIsTakenOffWhereItLiesNow) {
    own(NetItem, "9002", 1);
    for (const Point pond : {Pond, OtherPond}) {
        stage.hear("farmPointUpdated", {{"id", pond}, {"netItemId", "9002"}});
        stage.screen.showFarmSeedWindow(stage.world.farmPoints.get(pond));
        stage.load();
        stage.tap("Снять");
        EXPECT_THAT(stage.sent(), ElementsAre("setNetOnFarmPoint farmPointId=" + std::to_string(pond)));
    }
}

TEST_F(Farming, WhatCantBeDoneIsExplainedAndNotSent) {
    own(NetItem, "9002", 1, 0);
    stage.screen.showNetWindow(stage.world.farmPoints.get(Pond));
    stage.load();
    stage.tap(stage.find<GUIItemCell>([](GUIItemCell& cell) { return cell.itemId() == "9002"; }));
    EXPECT_THAT(stage.texts(), Contains("Нельзя использовать сломанный предмет"));
    stage.screen.window(MainGUI::Window::Alert)->close();
    for (const auto& [id, reputation] : stage.world.reputations) stage.user().attrs[reputation.attr] = 0;
    touch(DeepVein);
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Не хватает")));
    EXPECT_THAT(stage.texts(), Not(Contains(farmOf(DeepVein).seedMouseAction)));
    EXPECT_THAT(stage.sent(), IsEmpty());
}

TEST_F(Farming, AMineTellsWhoDigsAndWhatToDo) {
    stage.screen.showMinerWindow(Mine);
    stage.load();
    stage.hear("areaFarmPointUpdated",
               {{"id", Deposit}, {"state", Grows}, {"seedId", 21}, {"owner", rows({{"nick", "Vasya"}})}});
    stage.load();
    stage.picture("farm_mine");
    const auto texts = stage.texts(stage.screen.getMinerWindow());
    EXPECT_THAT(texts, Contains(HasSubstr("Добывает: Vasya")));
    stage.tap("Атаковать");
    EXPECT_TRUE(stage.screen.getFarmSeedWindow()->getIsOpen());

    stage.screen.getFarmSeedWindow()->close();
    stage.hear("areaFarmPointsInfo", {{"farmPoints", rows({})}});  // after a lost line
    EXPECT_THAT(stage.texts(stage.screen.getMinerWindow()), Not(Contains(HasSubstr("Vasya"))));
}

/// He learns here how to sow.
TEST_F(Farming, TheQuestsSeedIsMarked) {
    constexpr long Newcomer = 12, Sow = 28;
    own(CarrotSeed, "9001", 5);
    stage.hear("taskInfo", {{"taskId", Newcomer},
                            {"finish", false},
                            {"finished", false},
                            {"goals", rows({{"28", rows({{"taskGoalId", Sow}, {"count", 0L}})}})}});
    stage.user().setFollowGoal(Sow);
    stage.screen.showFarmSeedWindow(stage.world.farmPoints.get(Bed));
    stage.load();
    stage.picture("farm_seed_marked");
    auto* const marker = GameStage::findIn<ActionPointer>(stage.screen.getFarmSeedWindow());
    ASSERT_TRUE(marker);
    std::set<int> heights;
    for (int i = 0; i < 10; ++i) {
        stage.run(0.1);
        heights.insert(marker->getWidgets().front()->getY());
    }
    EXPECT_GT(heights.size(), 3u) << "it swings";
}

}  // namespace
