#include "game/windows/quests/quests_window.h"

#include <gmock/gmock.h>

#include "game/model/task_vo.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

TEST(QuestsWindow, ListsTheQuestsOfAKindAndCountsDownToTheNextTime) {
    GameStage stage;
    GUIQuestsWindow& journal = *stage.screen.getQuestsWindow();
    const TaskVO& first = stage.user().tasks.begin()->second;
    journal.open();
    stage.load();
    stage.picture("quests_window");
    ASSERT_NE(stage.find<GUIQuestItem>(), nullptr);
    stage.hear("taskInfo",
               {{"taskId", first.getTaskId()}, {"finished", true}, {"assignTime", stage.clock + 90}});
    const auto* const item =
        stage.find<GUIQuestItem>([&](GUIQuestItem& it) { return it.getTaskId() == first.getTaskId(); });
    ASSERT_NE(item, nullptr);
    EXPECT_FALSE(item->getIsEnabled());
    EXPECT_THAT(stage.texts(item), Contains(HasSubstr("Доступен через")));
    stage.picture("quests_window_later");
}

}  // namespace
