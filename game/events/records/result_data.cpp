#include "game/events/records/result_data.h"

FightResultVO::FightResultVO(const core::Amf& row) { core::readRecord(*this, row); }
ProcessResultsData::ProcessResultsData(const core::Amf& row) { core::readRecord(*this, row); }
