/*
 * Builds the dragon's ranks, attacks and settings from AMF; the settings are one record, so their
 * reader has no row shape.
 */
#include "game/data/vurodu.h"

#include "game/data/table_reader.h"

VuroduRank::VuroduRank(const core::Amf& row) { core::readRecord(*this, row); }
VuroduAttack::VuroduAttack(const core::Amf& row) { core::readRecord(*this, row); }
VuroduSettings::VuroduSettings(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfLongMap<VuroduAttack>)
TABLE_READER(AmfLongMap<VuroduRank>)
TABLE_READER(VuroduSettings)
