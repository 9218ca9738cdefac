/*
 * Fills the tables of NPCs, their offers and the offer groups from AMF, each keyed by number.
 */
#include "game/data/npcs.h"

#include "game/data/table_reader.h"

Npc::Npc(const core::Amf& row) { core::readRecord(*this, row); }
NpcItem::NpcItem(const core::Amf& row) { core::readRecord(*this, row); }
NpcItemGroup::NpcItemGroup(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfLongMap<Npc>)
TABLE_READER(AmfLongMap<NpcItemGroup>)
TABLE_READER(AmfLongMap<NpcItem>)
