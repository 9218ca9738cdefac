/*
 * Builds the records of spells, magic schools, fight stands, skills and counted attributes from
 * AMF rows, and instantiates their table readers. `Tables` declares those instantiations extern,
 * so a type in its list without a TABLE_READER in some source file fails to link.
 */
#include "game/data/spells.h"

#include "game/data/table_reader.h"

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

// The map type must be the one in STATIC_TABLES: Skill and Attr use AmfMap, the others AmfLongMap.
TABLE_READER(AmfLongMap<Spell>)
TABLE_READER(AmfLongMap<DmgType>)
TABLE_READER(AmfLongMap<FightStand>)
TABLE_READER(AmfMap<Skill>)
TABLE_READER(AmfLongMap<SkillGroup>)
TABLE_READER(AmfLongMap<PersonalSpell>)
TABLE_READER(AmfLongMap<SpellGroup>)
TABLE_READER(AmfLongMap<SpellRank>)
TABLE_READER(AmfLongMap<FightIcon>)
TABLE_READER(AmfMap<Attr>)
