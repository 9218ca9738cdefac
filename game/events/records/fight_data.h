#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/events/records/base_user.h"

/// A bot that stands in the player's area.
struct AreaBotInfo {
    RECORD(AreaBotInfo)
    PROPERTY(long, Id, "id")
    PROPERTY(long, AreaBotId, "areaBotId")
    PROPERTY(std::string, FightId, "fightId")  // empty for one who isn't fighting
};

/// A way to attack a player that is open now.
struct Assault {
    RECORD(Assault)
    PROPERTY(long, AssaultId, "assaultId")
    PROPERTY(bool, Status, "status")
    PROPERTY(std::string, Restricted, "restricted")
};

/// Health and mana of a fighter, each from 0 to 127, sent as one number.
struct HMState {
    HMState() = default;
    explicit HMState(const core::Amf& packed);
    MADE_PROPERTY(long, Health)
    MADE_PROPERTY(long, Mana)
};

/// Who takes part in a fight of the area.
struct PersListItem {
    RECORD(PersListItem)
    FIELD(long, id)
    FIELD(bool, bot)
    FIELD(long, botTplId)
    FIELD(BaseUser::Clan, clan)
    FIELD(long, kind)
    FIELD(std::string, nick)
    FIELD(long, level)
    FIELD(long, rank)
    FIELD(long, rank2)
    FIELD(long, team)
    FIELD(bool, dead)
    FIELD(HMState, state)
    FIELD(long, ownerId)
    FIELD(bool, unbound)
};

/// A fight that goes on in an area.
struct AreaFight {
    RECORD(AreaFight)
    FIELD(std::string, id)
    FIELD(std::string, title)
    FIELD(long, level)
    FIELD(bool, finished)
    FIELD(double, started)
    FIELD(bool, pvp)
    FIELD(long, areaId)
    FIELD(long, arenaAreaId)
    FIELD(bool, notClosable)
    FIELD(bool, assaultId)  // whether it began with an assault
    FIELD(bool, epic)
    FIELD(bool, closed)
    FIELD(long, iconId)
    FIELD(AmfLongMap<PersListItem>, persList)
};
