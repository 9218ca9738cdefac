#include "game/data/npcs.h"

Npc::Npc(const core::Amf& row) { core::readRecord(*this, row); }
NpcItem::NpcItem(const core::Amf& row) { core::readRecord(*this, row); }
NpcItemGroup::NpcItemGroup(const core::Amf& row) { core::readRecord(*this, row); }
