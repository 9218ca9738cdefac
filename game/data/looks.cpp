/*
 * Fills the tables of looks, look groups, skin tints and skeletons from AMF, each record through
 * core::readRecord and each table keyed by number.
 */
#include "game/data/looks.h"

#include "game/data/table_reader.h"

Look::Look(const core::Amf& row) { core::readRecord(*this, row); }
LookGroup::LookGroup(const core::Amf& row) { core::readRecord(*this, row); }
SkinTint::SkinTint(const core::Amf& row) { core::readRecord(*this, row); }
SkeletonTpl::SkeletonTpl(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfLongMap<SkeletonTpl>)
TABLE_READER(AmfLongMap<Look>)
TABLE_READER(AmfLongMap<LookGroup>)
TABLE_READER(AmfLongMap<SkinTint>)
