#include "game/data/belts.h"

BeltPlace::BeltPlace(const core::Amf& row) { core::readRecord(*this, row); }
