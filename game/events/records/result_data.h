#pragma once

#include <optional>
#include <string>

#include "game/core/amf_map.h"
#include "game/events/records/buff_data.h"
#include "game/events/records/money.h"

/// What a fight has brought the player.
struct FightResultVO {
    RECORD(FightResultVO)
    /// Keeps a count that is already there.
    void addDropItem(const std::string& itemId, long count) { m_DropItems.emplace(itemId, count); }

    PROPERTY(std::string, FightId, "fightId")
    PROPERTY(std::string, NextFightId, "nextFightId")
    PROPERTY(std::string, FightTitle, "fightTitle")
    PROPERTY(bool, Finish, "finish")  // else the others fight on
    PROPERTY(long, AreaId, "areaId")
    PROPERTY(bool, Pvp, "pvp")
    PROPERTY(bool, InterracialPvp, "interracialPvp")
    PROPERTY(long, WinnerTeam, "winnerTeam")
    PROPERTY(long, Dmg, "dmg")
    PROPERTY(long, Team, "team")
    PROPERTY(bool, RestoreHp, "restoreHp")
    PROPERTY(long, KillCnt, "killCnt")
    PROPERTY(long, DeathCnt, "deathCnt")
    PROPERTY(long, Exp, "exp")
    PROPERTY(long, Honor, "honor")
    PROPERTY(long, Money, "money")
    PROPERTY(bool, DecMoney, "decMoney")
    PROPERTY(bool, Resurrected, "resurrected")
    PROPERTY(AmfLongMap<long>, EliminatedBots, "eliminatedBots")
    PROPERTY(AmfMap<long>, DamagedItems, "damagedItems")
    MADE_PROPERTY(AmfLongMap<long>, DestroyedItems)
    PROPERTY(AmfLongMap<std::string>, Awards, "awards")
    PROPERTY(AmfMap<long>, Attrs, "attrs")
    PROPERTY(AmfMap<long>, DropItems, "dropItems")
    PROPERTY(AmfMap<long>, PartyItems, "partyItems")
    PROPERTY(AmfLongMap<Injury>, Injuries, "injuries")
    PROPERTY(AmfLongMap<Injury>, AppliedInjuries, "appliedInjuries")
    PROPERTY(AmfLongMap<long>, SkinnerProducts, "skinnerProducts")
    PROPERTY(double, SkinnerProductsTime, "skinnerProductsTime")  // until when they can be taken; 0: always
    PROPERTY(std::string, ToolItemId, "toolItemId")
};

/// What a harvest, a battleground and the like have brought him.
struct ProcessResultsData {
    RECORD(ProcessResultsData)
    FIELD(std::string, type)
    FIELD(std::string, id)
    FIELD(long, bgTplId)
    FIELD(std::optional<bool>, winner)  // empty where nobody wins
    FIELD(long, exp)
    FIELD(long, honor)
    FIELD(long, honor2)
    FIELD(AmfMap<long>, dropItems)
    FIELD(AmfMap<long>, damagedItems)
    FIELD(AmfMap<long>, attrs)
    FIELD(AmfLongMap<std::string>, awards)
    FIELD(std::optional<Money>, money)
};
