#include "game/data/clans.h"

ClanSettings::ClanSettings(const core::Amf& row) { core::readRecord(*this, row); }
PartySettings::PartySettings(const core::Amf& row) { core::readRecord(*this, row); }
PartyDropMode::PartyDropMode(const core::Amf& row) { core::readRecord(*this, row); }
Curse::Curse(const core::Amf& row) { core::readRecord(*this, row); }
PunishmentType::PunishmentType(const core::Amf& row) { core::readRecord(*this, row); }
PunishmentTpl::PunishmentTpl(const core::Amf& row) { core::readRecord(*this, row); }
HealRank::HealRank(const core::Amf& row) { core::readRecord(*this, row); }
Template::Assault::Assault(const core::Amf& row) { core::readRecord(*this, row); }
Template::ClanAssault::ClanAssault(const core::Amf& row) { core::readRecord(*this, row); }
Template::Injury::Injury(const core::Amf& row) { core::readRecord(*this, row); }
Template::Kind::Kind(const core::Amf& row) { core::readRecord(*this, row); }
