#include "game/events/records/quest_data.h"

GoalData::GoalData(const core::Amf& row) { core::readRecord(*this, row); }
TaskData::TaskData(const core::Amf& row) { core::readRecord(*this, row); }
FollowedQuestType::FollowedQuestType(const core::Amf& row) { core::readRecord(*this, row); }
QuestDescription::QuestDescription(const core::Amf& row) { core::readRecord(*this, row); }
Subpoint::Subpoint(const core::Amf& row) { core::readRecord(*this, row); }
QuestHistoryNode::QuestHistoryNode(const core::Amf& row) { core::readRecord(*this, row); }
QuestAward::QuestAward(const core::Amf& row) { core::readRecord(*this, row); }
SimpleTaskGoal::SimpleTaskGoal(const core::Amf& row) { core::readRecord(*this, row); }
ProcessQuestData::ProcessQuestData(const core::Amf& row) { core::readRecord(*this, row); }
NpcDialogData::NpcDialogData(const core::Amf& row) { core::readRecord(*this, row); }
