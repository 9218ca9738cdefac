/*
 * Fills collections and their pages from Amf rows, for two tables keyed by number.
 */
#include "game/data/collections.h"

#include "game/data/table_reader.h"

Collection::Collection(const core::Amf& row) { core::readRecord(*this, row); }
CollectionType::CollectionType(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfLongMap<Collection>)
TABLE_READER(AmfLongMap<CollectionType>)
