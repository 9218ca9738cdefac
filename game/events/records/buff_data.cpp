#include "game/events/records/buff_data.h"

BuffData::BuffData(const core::Amf& row) { core::readRecord(*this, row); }
Injury::Injury(const core::Amf& row) { core::readRecord(*this, row); }
