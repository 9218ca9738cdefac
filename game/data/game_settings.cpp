/*
 * Fills the one AmfSettings record from its Amf row.
 */
#include "game/data/game_settings.h"

#include "game/data/table_reader.h"

AmfSettings::AmfSettings(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfSettings)
