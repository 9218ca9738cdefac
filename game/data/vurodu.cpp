#include "game/data/vurodu.h"

VuroduRank::VuroduRank(const core::Amf& row) { core::readRecord(*this, row); }
VuroduAttack::VuroduAttack(const core::Amf& row) { core::readRecord(*this, row); }
VuroduSettings::VuroduSettings(const core::Amf& row) { core::readRecord(*this, row); }
