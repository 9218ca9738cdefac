#include "game/data/quests.h"

TaskType::TaskType(const core::Amf& row) { core::readRecord(*this, row); }
Task::Task(const core::Amf& row) { core::readRecord(*this, row); }
TaskGoal::TaskGoal(const core::Amf& row) { core::readRecord(*this, row); }
