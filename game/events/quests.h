#pragma once

#include "game/data/npcs.h"
#include "game/events/base_event.h"
#include "game/events/records/quest_data.h"

// Quests, and the NPCs who give them and sell things.

struct TaskInfo : TypedEvent<BaseEvent::TypeTaskInfo> {
    RECORD(TaskInfo)
    PROPERTY(TaskData, Data, core::WholeRow)
};

struct TaskGoalInfo : TypedEvent<BaseEvent::TypeTaskGoalInfo> {
    RECORD(TaskGoalInfo)
    PROPERTY(GoalData, Data, core::WholeRow)
};

struct NpcDialog : TypedEvent<BaseEvent::TypeNpcDialog> {
    RECORD(NpcDialog)
    PROPERTY(NpcDialogData, Data, core::WholeRow)
};

/// The reply to a step of a conversation.
struct ProcessQuestReply : TypedEvent<BaseEvent::TypeProcessQuest> {
    RECORD(ProcessQuestReply)
    PROPERTY(ProcessQuestData, Data, core::WholeRow)
};

/// The reply to a purchase, or to the question for an NPC's goods.
struct ProcessStoreReply : TypedEvent<BaseEvent::TypeProcessStore> {
    RECORD(ProcessStoreReply)
    PROPERTY(AmfLongMap<NpcItem>, NpcItems, "npcItems")
};
