/*
 * Fills the tables of quest types, quests and their goals from AMF, each keyed by number.
 */
#include "game/data/quests.h"

#include "game/data/table_reader.h"

TaskType::TaskType(const core::Amf& row) { core::readRecord(*this, row); }
Task::Task(const core::Amf& row) { core::readRecord(*this, row); }
TaskGoal::TaskGoal(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfLongMap<TaskType>)
TABLE_READER(AmfLongMap<Task>)
TABLE_READER(AmfLongMap<TaskGoal>)
