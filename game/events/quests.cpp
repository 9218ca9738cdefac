#include "game/events/quests.h"

EVENT_READER(TaskInfo)
EVENT_READER(TaskGoalInfo)
EVENT_READER(NpcDialog)
EVENT_READER(ProcessQuestReply)
EVENT_READER(ProcessStoreReply)
