#include "game/data/collections.h"

Collection::Collection(const core::Amf& row) { core::readRecord(*this, row); }
CollectionType::CollectionType(const core::Amf& row) { core::readRecord(*this, row); }
