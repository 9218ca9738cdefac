#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"

// What fighters do and what they are good at.

struct Spell {
    RECORD(Spell)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, dmgType)
    FIELD(long, firstSpellId)  // the spells of one line, weakest first
    FIELD(long, itemTplId)
    FIELD(long, nextSpellId)
    FIELD(long, order)
    FIELD(long, rank)
    FIELD(AmfLongMap<long>, upgradeCost)  // counts, by item template
};

struct SpellGroup {
    RECORD(SpellGroup)
    FIELD(long, id)
    FIELD(std::string, title)
};

/// Reached with this much mastery of a school of magic.
struct SpellRank {
    RECORD(SpellRank)
    FIELD(long, rank)
    FIELD(long, attr)
    FIELD(long, level)
};

struct PersonalSpell {
    RECORD(PersonalSpell)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, code)
    FIELD(long, itemTplId)
};

/// A school of magic.
struct DmgType {
    RECORD(DmgType)
    FIELD(long, code)
    FIELD(std::string, title)
    FIELD(long, trends)       // bits of the classes that learn it
    FIELD(std::string, attr)  // the player's mastery; empty for a school without one
    FIELD(std::string, color)
    FIELD(std::string, bgColor)
    FIELD(long, substanceItemTplId)
    FIELD(std::string, bigIcon, "bigIcon", "bigIconRetina")
};

struct FightStand {
    RECORD(FightStand)
    FIELD(long, id)
    FIELD(std::string, bonus)
    FIELD(std::string, description)
    FIELD(std::string, title)
    FIELD(long, type)
};

struct FightIcon {
    RECORD(FightIcon)
    FIELD(std::string, url)
};

struct Skill {
    RECORD(Skill)
    PROPERTY(double, Id, "id")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Code, "code")
    PROPERTY(long, GroupId, "groupId")
    PROPERTY(bool, Visibility, "visibility")
    PROPERTY(std::string, Alt, "alt")
    PROPERTY(bool, Percent, "percent")
    PROPERTY(double, ShowK, "showK")          // shown multiplied by this; 0 for as it is
    PROPERTY(double, ShowRange, "showRange")  // and as a range this wide
};

struct SkillGroup {
    RECORD(SkillGroup)
    PROPERTY(double, Id, "id")
    PROPERTY(std::string, Title, "title")
};

/// What the server counts for a player, by code.
struct Attr {
    RECORD(Attr)
    FIELD(std::string, title)
    FIELD(std::string, icon)
    FIELD(std::string, code)
    FIELD(long, groupId)
    FIELD(bool, visibility)
    FIELD(bool, visibilityExt)
};
