/*
 * Keeps the player's tasks and the goal he follows, and builds the commands of a quest talk.
 * Server news goes into tasks, may pick a goal to follow if there is none, and changes to marks or
 * the followed goal are announced by task id. In a talk, currentNpc holds the quests on offer and
 * questProcess the last accepted reply; both must be filled before an answer can be sent.
 */
#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/quests.h"
#include "game/events/quests.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/net/vesko_server.h"

// The player's quests, and his talks with those who give them.

namespace {

void announce(long taskId) { Model::sharedInstance()->scheduleEvent(EvtTaskChanged, {{"taskId", taskId}}); }

/// The quest that a goal belongs to; 0 for an unknown one.
long taskOfGoal(long goalId) {
    const TaskGoal* goal = World::sharedInstance()->taskGoals.get(goalId);
    return goal ? goal->getTaskId() : 0;
}

core::Amf questStep(long npcId, const QuestDescription& quest, long pointId) {
    core::Amf command;
    command["cmd"] = "processQuest";
    command["npcId"] = npcId;
    command["questId"] = quest.getQuestId();
    if (pointId) command["pointId"] = pointId;
    return command;
}

}  // namespace

const TaskVO* UserVO::getTaskVOById(long taskId) const { return tasks.get(taskId); }

const GoalVO* UserVO::getGoalVOById(long goalId) const {
    const TaskVO* task = tasks.get(taskOfGoal(goalId));
    return task ? task->getGoal(goalId) : nullptr;
}

// A task seen for the first time is created from the news and marked new. Only tasks still marked
// new may start being followed here.
void UserVO::updateTask(const TaskData& news) {
    TaskVO* task = tasks.get(news.taskId);
    if (task) {
        task->refreshTask(news, true);
    } else {
        task = &tasks.emplace(news.taskId, news).first->second;
        task->setNewTask(true);
    }
    if (task->getNewTask()) followNextGoal(*task);
}

void UserVO::updateGoal(const GoalData& news) {
    TaskVO* task = tasks.get(taskOfGoal(news.taskGoalId));
    // News of a goal whose task the player doesn't have is dropped.
    if (!task) return;
    task->refreshGoal(news);
    followNextGoal(*task);
}

void UserVO::setTaskNew(long taskId, bool value) {
    TaskVO* task = tasks.get(taskId);
    if (!task || task->getNewTask() == value) return;
    task->setNewTask(value);
    announce(taskId);
}

void UserVO::setTaskWasShown(long taskId, bool value) {
    TaskVO* task = tasks.get(taskId);
    if (!task || task->getWasShown() == value) return;
    task->setWasShown(value);
    // The new mark goes whichever value is set, and one event covers both changes.
    task->setNewTask(false);
    announce(taskId);
}

void UserVO::setTaskProgressState(long taskId, bool value) {
    if (TaskVO* task = tasks.get(taskId)) task->setProgressState(value);
}

long UserVO::getFollowGoal() const {
    const auto followed =
        std::ranges::find_if(tasks, [](const auto& task) { return task.second.getFollowGoal() != 0; });
    return followed == tasks.end() ? 0 : followed->second.getFollowGoal();
}

// Leaves at most one task with a followed goal. Moving from goal 12 of task 3 to goal 20 of task 5
// sets task 3 to 0 and task 5 to 20, and announces both. Goal 0 passes the first check, so it
// clears the choice and saves that.
void UserVO::setFollowGoal(long goalId) {
    if (goalId && goalId == getFollowGoal()) return;
    const long taskId = taskOfGoal(goalId);
    for (auto& [id, task] : tasks) {
        const long goal = id == taskId ? goalId : 0;
        if (task.getFollowGoal() == goal) continue;
        task.setFollowGoal(goal);
        announce(id);
    }
    // Reads the result back instead of saving goalId: a goal whose task the player lacks was set
    // nowhere and is saved as 0.
    saveCustomData(getFollowGoal(), "targetTaskGoalId");
}

void UserVO::followNextGoal(const TaskVO& task) {
    // Never displaces a goal already followed.
    if (!getFollowGoal()) setFollowGoal(task.getNextFollowGoalId());
}

long UserVO::getFirstTaskIdAndActivateFollow() {
    if (tasks.empty()) return 0;
    const auto& [id, task] = *tasks.begin();
    setFollowGoal(task.getNextFollowGoalId());
    return id;
}

void UserVO::updateCurrentNpc(const NpcDialog* dialog) {
    if (dialog) currentNpc = dialog->getData();
}

void UserVO::updateQuestProcess(const ProcessQuestReply* reply) {
    if (!reply || !reply->getStatus()) return;  // a refused answer leaves the talk where it was
    questProcess = reply->getData();
    // processQuest looks quests up in currentNpc, so a reply without quests must not wipe the
    // list.
    if (!questProcess.quests.empty()) currentNpc.quests = questProcess.quests;
}

// Returns -1, with nothing sent, when the current NPC doesn't offer the quest.
long UserVO::processQuest(long questId) {
    const QuestDescription* quest = currentNpc.quests.get(questId);
    if (!quest) return -1;
    core::Amf command = questStep(currentNpc.npcId, *quest, quest->getPointId());
    command["key"] = quest->getKey();
    command["history"] = true;
    return VeskoServer::shared()->sendAmf(command);
}

long UserVO::processQuestSubpoint(long questId, long subpointId) {
    const QuestDescription* quest = currentNpc.quests.get(questId);
    const Subpoint* answer = questProcess.subpoints.get(subpointId);
    if (!quest || !answer) return -1;
    // Unlike processQuest, the point comes from the last reply and the key from the chosen answer,
    // since the talk has moved on from the quest's starting point.
    core::Amf command = questStep(currentNpc.npcId, *quest, questProcess.pointId);
    command["subpointId"] = subpointId;
    command["key"] = answer->getKey();
    command["history"] = false;
    return VeskoServer::shared()->sendAmf(command);
}
