#include "game/events/records/vurodu_data.h"

VuroduData::VuroduData(const core::Amf& row) { core::readRecord(*this, row); }
