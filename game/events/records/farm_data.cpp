#include "game/events/records/farm_data.h"

HeroFarmPoint::HeroFarmPoint(const core::Amf& row) { core::readRecord(*this, row); }
