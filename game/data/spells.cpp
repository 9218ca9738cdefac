#include "game/data/spells.h"

Spell::Spell(const core::Amf& row) { core::readRecord(*this, row); }
SpellGroup::SpellGroup(const core::Amf& row) { core::readRecord(*this, row); }
SpellRank::SpellRank(const core::Amf& row) { core::readRecord(*this, row); }
PersonalSpell::PersonalSpell(const core::Amf& row) { core::readRecord(*this, row); }
DmgType::DmgType(const core::Amf& row) { core::readRecord(*this, row); }
FightStand::FightStand(const core::Amf& row) { core::readRecord(*this, row); }
FightIcon::FightIcon(const core::Amf& row) { core::readRecord(*this, row); }
Skill::Skill(const core::Amf& row) { core::readRecord(*this, row); }
SkillGroup::SkillGroup(const core::Amf& row) { core::readRecord(*this, row); }
Attr::Attr(const core::Amf& row) { core::readRecord(*this, row); }
