#pragma once

#include <string>

#include "game/core/record.h"

// The rules of clans and parties, and what players do to each other.

struct ClanSettings {
    RECORD(ClanSettings)
    FIELD(double, joinCost)
    FIELD(long, minLevel)
    FIELD(long, levelCap)
    FIELD(long, guardiansId)
    FIELD(long, mainHouseId)
    FIELD(long, profHouseId)
    FIELD(double, taxInterval)  // seconds
    FIELD(long, taxAmount)
};

struct PartySettings {
    RECORD(PartySettings)
    FIELD(long, minLevel)
    FIELD(long, maxUserCnt)
    FIELD(long, maxLevelDiff)
    FIELD(long, maxRaidUserCnt)
};

struct PartyDropMode {
    RECORD(PartyDropMode)
    FIELD(long, dropMode)
    FIELD(std::string, description)
    FIELD(std::string, title)
};

struct Curse {
    RECORD(Curse)
    FIELD(long, id)
    FIELD(long, itemTplId)
    FIELD(double, order)
};

struct PunishmentType {
    RECORD(PunishmentType)
    FIELD(long, code)
    FIELD(std::string, icon)
    FIELD(std::string, title)
};

/// Also the server's record of a punishment that a player serves.
struct PunishmentTpl {
    RECORD(PunishmentTpl)
    FIELD(long, id)
    FIELD(long, type)
    FIELD(std::string, reason)
    FIELD(long, buyout)
    FIELD(long, moneyType)
};

/// How good a healer is: cures injuries up to this quality.
struct HealRank {
    RECORD(HealRank)
    FIELD(long, id)
    FIELD(long, quality)
    FIELD(long, itemTplId)
};

namespace Template {

/// A way to attack a player; it costs one piece of the item.
struct Assault {
    RECORD(Assault)
    FIELD(long, id)
    FIELD(long, itemTplId)
    FIELD(double, order)
    FIELD(long, skill)
    FIELD(std::string, title)
};

/// The same for a whole clan under its standard.
struct ClanAssault {
    RECORD(ClanAssault)
    FIELD(long, id)
    FIELD(long, itemTplId)
    FIELD(double, order)
    FIELD(long, skill)
    FIELD(std::string, title)
};

struct Injury {
    RECORD(Injury)
    FIELD(long, id)
    FIELD(long, assaultId)
    FIELD(long, itemTplId)
    FIELD(double, minTime)
    FIELD(double, maxTime)
    FIELD(double, injuryHealK)
};

/// A faction.
struct Kind {
    RECORD(Kind)
    FIELD(std::string, title)
    FIELD(std::string, code)
    FIELD(std::string, empireTitle)
    FIELD(long, startArea)
    FIELD(long, npcId)
};

}  // namespace Template
