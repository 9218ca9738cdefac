#pragma once

#include <optional>
#include <string>

#include "game/core/amf_map.h"

// What the server tells about the player's quests. Later news carry only what has changed.

struct GoalData {
    RECORD(GoalData)
    FIELD(long, taskGoalId)
    FIELD(std::optional<long>, count)
    FIELD(std::optional<bool>, reached)
};

struct TaskData {
    RECORD(TaskData)
    FIELD(long, taskId)
    FIELD(std::optional<bool>, finish)  // may be handed in
    FIELD(std::optional<bool>, finished)
    FIELD(std::optional<double>, assignTime)
    FIELD(std::optional<double>, expireTime)
    FIELD(std::optional<bool>, notActual)
    FIELD(std::optional<AmfLongMap<GoalData>>, goals)
};

struct FollowedQuestType {
    RECORD(FollowedQuestType)
    PROPERTY(long, QuestId, "questId")
    PROPERTY(std::string, Title, "title")
    PROPERTY(long, Level, "level")
    PROPERTY(bool, Reusable, "reusable")
    PROPERTY(std::string, Hint, "hint")
    PROPERTY(bool, Reached, "reached")
};

// Talking to NPCs. Quests are taken, advanced and handed in by going from point to point of a conversation.

/// A quest as an NPC offers it.
struct QuestDescription {
    RECORD(QuestDescription)
    PROPERTY(long, QuestId, "questId")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Description, "description")
    PROPERTY(long, Status, "status")
    PROPERTY(long, PointId, "pointId")  // where the conversation begins
    PROPERTY(std::string, Key, "key")
    PROPERTY(std::string, SimpleQuest, "simpleQuest")
};

/// An answer that the player can give.
struct Subpoint {
    RECORD(Subpoint)
    PROPERTY(long, SubpointId, "subpointId")
    PROPERTY(long, Order, "order")
    PROPERTY(std::string, Text, "text")
    PROPERTY(std::string, Key, "key")
};

struct QuestAward {
    FIELDS(QuestAward)
    QuestAward() : m_Count(1) {}
    explicit QuestAward(const core::Amf& row);

    PROPERTY(long, AwardId, "awardId")
    PROPERTY(long, ItemTplId, "itemTplId")
    PROPERTY(long, Count, "cnt")
};

/// What was said.
struct QuestHistoryNode {
    RECORD(QuestHistoryNode)
    PROPERTY(long, NpcId, "npcId")
    PROPERTY(std::string, Text, "text")
};

struct SimpleTaskGoal {
    RECORD(SimpleTaskGoal)
    PROPERTY(std::string, Description, "description")
    PROPERTY(std::string, Hint, "hint")
    PROPERTY(std::string, Alt, "alt")
};

/// One step of a conversation.
struct ProcessQuestData {
    RECORD(ProcessQuestData)
    FIELD(long, pointId)
    FIELD(bool, finish)
    FIELD(std::string, key)
    FIELD(std::string, text)
    FIELD(std::string, description)
    FIELD(AmfLongMap<QuestDescription>, quests)
    FIELD(AmfLongMap<QuestHistoryNode>, history)
    FIELD(AmfLongMap<QuestAward>, awards)
    FIELD(AmfLongMap<Subpoint>, subpoints)
    FIELD(bool, simpleActive)
    FIELD(Subpoint, goalPoint)
    FIELD(SimpleTaskGoal, goal)
    FIELD(std::string, questDescription)
    FIELD(std::string, clientData)
    FIELD(std::string, image)
};

/// The NPC whom the player has addressed.
struct NpcDialogData {
    RECORD(NpcDialogData)
    FIELD(long, npcId)
    FIELD(AmfLongMap<QuestDescription>, quests)
    FIELD(bool, items)  // he has goods to sell
};
