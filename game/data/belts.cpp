/*
 * Fills BeltPlace from an Amf row for a table keyed by number.
 */
#include "game/data/belts.h"

#include "game/data/table_reader.h"

BeltPlace::BeltPlace(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfLongMap<BeltPlace>)
