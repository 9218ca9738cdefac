#include "game/windows/quests/task_list.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "game/core/events.h"
#include "game/model/task_vo.h"
#include "game/windows/quests/quest_icon.h"
#include "tests/stage/game_stage.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

class TaskList : public testing::Test {
protected:
    std::vector<long> shown() {
        std::vector<long> ids;
        GUIFrame& rows = *tracker().getContent();
        for (int i = rows.getWidgetCount(); i-- > 0;) ids.push_back(rows.getWidget(i)->getId());
        return ids;
    }
    GUITaskList& tracker() { return *stage.screen.getTaskList(); }

    GameStage stage;
};

TEST_F(TaskList, WhatMattersNowStandsOnTopAndItsNewsAreTold) {
    stage.user().tasks.clear();
    for (const long id : {1, 2, 3})
        stage.hear("taskInfo", {{"taskId", id}, {"finish", false}, {"finished", false}});
    for (auto& [id, task] : stage.user().tasks) {
        task.setNewTask(false);
        task.setFollowGoal(0);
    }
    stage.hear("taskInfo", {{"taskId", 2}, {"finish", true}});
    ASSERT_EQ(shown().size(), 3u);
    EXPECT_EQ(shown()[0], 2);
    GUIWidget* const row = tracker().getContent()->getWidgetById(2);
    stage.run(0.5f);
    stage.picture("task_list");

    stage.hear("taskInfo", {{"taskId", 3}, {"finished", true}});
    EXPECT_EQ(shown().size(), 2u) << "a quest that is done has left";
    EXPECT_EQ(tracker().getContent()->getWidgetById(2), row) << "the others keep their marks";
}

/// The player's whole state comes again, while the screen stays.
TEST_F(TaskList, AfterALostLineTheMarksTellHowTheQuestsStandNow) {
    const auto enterWith = [this](GameStage::Row quest) {
        quest["taskId"] = 2;
        stage.hear("userInfo", {{"tasks", rows({{"active", rows({{"2", rows(quest)}})}})}});
        return stage.texts(tracker().getContent());
    };
    EXPECT_THAT(enterWith({}), IsEmpty());
    EXPECT_THAT(enterWith({{"expireTime", stage.clock + 90}}), ElementsAre(HasSubstr("1")));
}

TEST_F(TaskList, TheEyeLeavesTheMarkWithTheGoalThatWasFollowed) {
    constexpr long Newcomer = 12, Sow = 28;
    const auto signsOnTheMark = [&] {
        const auto* const mark =
            GameStage::findIn<GUIQuestIcon>(tracker().getContent()->getWidgetById(Newcomer));
        return std::ranges::count_if(mark->children(), [](const auto& it) { return it->getIsVisible(); });
    };
    stage.user().tasks.clear();
    stage.hear("taskInfo", {{"taskId", Newcomer}, {"goals", rows({{"28", rows({{"taskGoalId", Sow}})}})}});
    stage.user().setFollowGoal(Sow);
    stage.user().setTaskNew(Newcomer, false);
    stage.run(0.1f);
    const auto followed = signsOnTheMark();
    stage.hear("taskGoalInfo", {{"taskGoalId", Sow}, {"reached", true}});
    stage.run(0.1f);
    EXPECT_EQ(signsOnTheMark(), followed - 1);
}

}  // namespace
