/*
 * Fills the records of clans, parties, punishments and assaults from Amf rows, each constructor
 * passing its row to core::readRecord. The TABLE_READER lines then name the types that are read as
 * whole tables.
 */
#include "game/data/clans.h"

#include "game/data/table_reader.h"

ClanSettings::ClanSettings(const core::Amf& row) { core::readRecord(*this, row); }
PartySettings::PartySettings(const core::Amf& row) { core::readRecord(*this, row); }
PartyDropMode::PartyDropMode(const core::Amf& row) { core::readRecord(*this, row); }
Curse::Curse(const core::Amf& row) { core::readRecord(*this, row); }
PunishmentType::PunishmentType(const core::Amf& row) { core::readRecord(*this, row); }
PunishmentTpl::PunishmentTpl(const core::Amf& row) { core::readRecord(*this, row); }
HealRank::HealRank(const core::Amf& row) { core::readRecord(*this, row); }
// Qualified because these four live in namespace Template; their tables need the same prefix
// below.
Template::Assault::Assault(const core::Amf& row) { core::readRecord(*this, row); }
Template::ClanAssault::ClanAssault(const core::Amf& row) { core::readRecord(*this, row); }
Template::Injury::Injury(const core::Amf& row) { core::readRecord(*this, row); }
Template::Kind::Kind(const core::Amf& row) { core::readRecord(*this, row); }

// ClanSettings and PartySettings are read as a single record each, so they stand without
// AmfLongMap; the other types are maps keyed by number.
TABLE_READER(AmfLongMap<Template::Assault>)
TABLE_READER(AmfLongMap<Template::ClanAssault>)
TABLE_READER(ClanSettings)
TABLE_READER(PartySettings)
TABLE_READER(AmfLongMap<PunishmentType>)
TABLE_READER(AmfLongMap<PunishmentTpl>)
TABLE_READER(AmfLongMap<Curse>)
TABLE_READER(AmfLongMap<Template::Injury>)
TABLE_READER(AmfLongMap<Template::Kind>)
TABLE_READER(AmfLongMap<HealRank>)
TABLE_READER(AmfLongMap<PartyDropMode>)
