#include "game/events/quests.h"

#include "game/core/events.h"
#include "game/model/updates/updates.h"
#include "game/model/user_vo.h"

namespace {

void taskInfo(UserVO& user, const TaskInfo& news) {
    user.updateTask(news.getData());
    announce(EvtTaskChanged, {{"taskId", news.getData().taskId}});
}

void taskGoalInfo(UserVO& user, const TaskGoalInfo& news) {
    const GoalData& goal = news.getData();
    user.updateGoal(goal);
    announce(EvtTaskGoalChanged, {{"goalId", goal.taskGoalId}, {"reached", goal.reached.value_or(false)}});
}

void npcDialog(UserVO& user, const NpcDialog& dialog) {
    user.updateCurrentNpc(&dialog);
    announce(EvtNpcDialog, {{"npcId", user.currentNpc.npcId}, {"items", user.currentNpc.items}});
}

void processQuest(UserVO& user, const ProcessQuestReply& reply) {
    user.updateQuestProcess(&reply);
    announce(EvtProcessQuestReply);
}

void processStore(UserVO& user, const ProcessStoreReply& reply) {
    user.onNpcItemResult(reply.getSeq(), reply.getStatus(), reply.getNpcItems());
}

}  // namespace

Updates questUpdates() {
    return {on(taskInfo), on(taskGoalInfo), on(npcDialog), on(processQuest), on(processStore)};
}
