#include "game/windows/quests/task_window.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "game/data/quests.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/task_vo.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/quests/award_list.h"
#include "game/windows/quests/task_goals.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Pair;

namespace {

constexpr long Sheep = 1, Bread = 3, Quartermaster = 5;

class TaskWindow : public testing::Test {
protected:
    /// A quest of the tables whose template passes a test, as the player's only one.
    template <class Test>
    long give(const Test& fits, bool finish) {
        long found = 0;
        for (const auto& [id, article] : stage.world.tasks) {
            if (!found && fits(article)) found = id;
        }
        stage.user().tasks.clear();
        stage.hear("taskInfo", {{"taskId", found}, {"finish", finish}, {"finished", false}});
        stage.sent();
        return found;
    }
    GUITaskWindow& window() { return *stage.screen.getTaskWindow(); }
    GUISetButton* findButton(const std::string& text) {
        return stage.find<GUISetButton>(
            [&](GUISetButton& it) { return GameStage::texts(&it) == std::vector{text}; });
    }
    void show(long taskId) {
        stage.screen.showTaskWindow(taskId);
        stage.load();
    }

    GameStage stage;
};

TEST_F(TaskWindow, OpensByItselfOnceNotAfterEachReturn) {
    const long id = give([](const Task& it) { return it.getAutoOpenFinished(); }, true);
    ASSERT_NE(id, 0);
    stage.run(0.1f);
    EXPECT_TRUE(window().getIsOpen());
    window().close();
    const std::string key = std::to_string(id);
    stage.player["tasks"] =
        rows({{"active", rows({{key, rows({{"taskId", id}, {"finish", true}, {"finished", false}})}})}});
    stage.enter();
    stage.run(0.1f);
    EXPECT_FALSE(window().getIsOpen());
}

TEST_F(TaskWindow, ARewardIsChosenKeptThroughNewsAndHandedIn) {
    const long id = give(
        [](const Task& it) {
            return it.getImpactDescription().find("selectableItems=") != std::string::npos && !it.getClan() &&
                   it.getAdditionalImpactDescription().empty();
        },
        true);
    ASSERT_NE(id, 0);
    show(id);
    stage.picture("task_ready");
    stage.tap("Забрать награду");
    EXPECT_THAT(stage.sent(), Not(Contains(HasSubstr("finishTask")))) << "nothing is chosen yet";

    auto* const award = stage.find<GUIAwardList>();
    const auto* const cell = stage.findIn<GUIItemCell>(
        award, [&](GUIItemCell& it) { return it.getDelegate() == award && !it.isEmptyCell(); });
    ASSERT_NE(cell, nullptr);
    const long chosen = cell->getItemTplId();
    stage.tap(cell);
    stage.screen.hideItemInfo();
    stage.hear("taskInfo", {{"taskId", id}, {"finish", true}});
    EXPECT_EQ(stage.find<GUIAwardList>()->getChosenAward(), chosen) << "news leave the choice alone";
    stage.tap("Забрать награду");
    EXPECT_THAT(stage.sent(),
                Contains("finishTask awardId=" + std::to_string(chosen) + " taskId=" + std::to_string(id)));
    EXPECT_FALSE(window().getIsOpen());
}

TEST_F(TaskWindow, AQuestEndsOnce) {
    const long id = give([](const Task& it) { return it.getId() == Sheep; }, true);
    const auto handIn = [&] {
        show(id);
        stage.tap("Забрать награду");
    };
    handIn();
    EXPECT_THAT(stage.sent(), Contains(HasSubstr("finishTask")));
    handIn();
    EXPECT_THAT(stage.sent(), Not(Contains(HasSubstr("finishTask")))) << "the first one isn't answered";
    stage.reply("finishTask", {{"status", false}, {"error", "Рюкзак полон"}});
    stage.screen.window(MainGUI::Window::Alert)->close();
    handIn();
    EXPECT_THAT(stage.sent(), Contains(HasSubstr("finishTask"))) << "he has made room";
}

TEST_F(TaskWindow, GivingUpMeansTheQuestThatWasAskedAboutThoughAnotherOneOpens) {
    const long id = give([](const Task& it) { return it.getCancelable(); }, false);
    ASSERT_NE(id, 0);
    show(id);
    stage.picture("task_open");
    stage.tap("Отказаться от задания");
    stage.hear("taskInfo", {{"taskId", id}, {"finished", true}});
    stage.hear("taskInfo", {{"taskId", Bread}, {"finish", false}, {"finished", false}});
    stage.run(0.5f);
    stage.sent();
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), Not(Contains(HasSubstr("cancelTask"))));
    stage.run(0.5f);
    EXPECT_EQ(window().getTaskId(), Bread) << "it wants to be seen";
}

/// He has bought the last goal, and is asked before the answer comes.
TEST_F(TaskWindow, NobodyGivesUpARewardThatHeHasJustEarned) {
    static constexpr long Cat = 9;
    const auto goal = [](bool isReached) {
        return rows({{"taskGoalId", Cat}, {"count", 1L}, {"reached", isReached}});
    };
    const auto open = [&] {
        stage.hear("taskInfo", {{"taskId", Quartermaster},
                                {"finish", true},
                                {"finished", false},
                                {"goals", rows({{std::to_string(Cat), goal(false)}})}});
        show(Quartermaster);
        const auto* const award =
            stage.find<GUIAwardList>([](GUIAwardList& it) { return it.getWorldCenter().x < 512; });
        stage.tap(stage.findIn<GUIItemCell>(
            award, [&](GUIItemCell& it) { return it.getDelegate() == award && !it.isEmptyCell(); }));
        stage.screen.hideItemInfo();
        stage.tap("Забрать награду");
        stage.sent();
    };
    open();
    stage.hear("taskGoalInfo", {{"taskGoalId", Cat}, {"count", 1L}, {"reached", true}});
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), Not(Contains(HasSubstr("finishTask"))));
    EXPECT_TRUE(window().getIsOpen()) << "he can choose it now";
    open();
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), Contains(HasSubstr("finishTask")));
}

TEST_F(TaskWindow, WhatBecomesReadyInAFightIsShownAfterItOneByOne) {
    stage.user().tasks.clear();
    stage.screen.setState(MainGUI::Fight);
    stage.world.tasks[Sheep].setAutoOpenFinished(true);
    for (const long id : {Sheep, Quartermaster})
        stage.hear("taskInfo", {{"taskId", id}, {"finish", true}, {"finished", false}});
    EXPECT_FALSE(window().getIsOpen());
    stage.screen.setState(MainGUI::Normal);
    std::vector<long> seen;
    for (int i = 0; i < 3; ++i) {
        stage.run(0.5f);
        seen.push_back(window().getTaskId());
        window().close();
    }
    EXPECT_THAT(seen, ElementsAre(Sheep, Quartermaster, 0));
}

/// The same button then means another quest.
TEST_F(TaskWindow, WhatOpensInItsPlaceIsReadBeforeItIsHandedIn) {
    give([](const Task& it) { return it.getId() == Sheep; }, true);
    stage.world.tasks[Bread].setAutoOpenFinished(true);
    show(Sheep);
    stage.run(1);
    const auto press = [&] {
        const engine::Point place = findButton("Забрать награду")->getWorldCenter();
        stage.touch(engine::TouchPhase::Began, place);
        stage.frame();
        stage.touch(engine::TouchPhase::Ended, place);
        stage.run(0.1f);
        return stage.sent();
    };
    const auto ready = rows({{"taskId", Bread}, {"finish", true}, {"finished", false}});
    stage.hear("userInfo", {{"tasks", rows({{"active", rows({{std::to_string(Bread), ready}})}})}});
    stage.run(0.1f);
    ASSERT_EQ(window().getTaskId(), Bread);
    EXPECT_THAT(press(), Not(Contains(HasSubstr("finishTask"))));
    stage.run(1);
    EXPECT_THAT(press(), Contains(HasSubstr("finishTask")));
}

/// The finger is down when they come.
TEST_F(TaskWindow, NewsTakeNoTap) {
    const long id = give([](const Task& it) { return it.getId() == Sheep; }, true);
    show(id);
    stage.run(1);  // he sees it
    const engine::Point button = findButton("Забрать награду")->getWorldCenter();
    stage.touch(engine::TouchPhase::Began, button);
    stage.frame();
    stage.hear("taskGoalInfo", {{"taskGoalId", 1L}, {"count", 3L}, {"reached", true}});
    stage.hear("taskInfo", {{"taskId", Quartermaster}, {"finish", false}, {"finished", false}});
    stage.touch(engine::TouchPhase::Ended, button);
    for (int i = 0; i < 3; ++i) stage.frame();
    EXPECT_THAT(stage.sent(), Contains(HasSubstr("finishTask")));
}

TEST(AwardList, ReadsThingsWithTheirCounts) {
    EXPECT_THAT(GUIAwardList::parseRewardItemString("501:2,502,0:5,abc,12:"),
                ElementsAre(Pair(501, 2), Pair(502, 1), Pair(12, 0)));
}

}  // namespace

namespace {

/// The fullest quest, on the smallest screen: everything can be read and pressed, also when its goals alone
/// would fit.
TEST(TaskWindowPictures, TenGoalsFitTheSmallestScreen) {
    GameStage stage(MainGUI::Normal, 1024, 600);
    std::map<long, std::vector<long>> goalsOf;
    for (const auto& [id, goal] : stage.world.taskGoals) goalsOf[goal.getTaskId()].push_back(id);
    auto [taskId, all] =
        *std::ranges::max_element(goalsOf, {}, [](const auto& entry) { return entry.second.size(); });
    std::ranges::stable_partition(all,
                                  [&](long id) { return stage.world.taskGoals.get(id)->getPrice() > 0; });
    for (const size_t count : {all.size(), size_t(4)}) {
        core::Amf goals(core::Amf::Type::Object);
        for (size_t i = 0; i < count; ++i)
            goals[std::to_string(all[i])] =
                rows({{"taskGoalId", all[i]}, {"count", 1L}, {"reached", i % 4 == 3}});
        stage.hear("taskInfo",
                   {{"taskId", taskId}, {"finish", false}, {"finished", false}, {"goals", goals}});
        stage.screen.showTaskWindow(taskId);
        stage.load();
        stage.run(0.2f);
        stage.picture("task_goals_600_" + std::to_string(count));
        const GUITaskWindow& window = *stage.screen.getTaskWindow();
        EXPECT_GE(window.getBottom(), 0);
        EXPECT_LT(window.getTop(), 600);
    }
}

}  // namespace
