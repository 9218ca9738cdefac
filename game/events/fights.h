/*
 * Gives each step of a fight its own type, and typed fields to the results and to the news around
 * an area's fights. The steps are bare aliases: their distinct tags are enough for the factory to
 * make them and for a receiver to tell them apart. The structs further down read their fields
 * while they are constructed.
 */
#pragma once

#include <list>

#include "game/events/base_event.h"
#include "game/events/records/fight_data.h"
#include "game/events/records/result_data.h"

// What a fight plays. Its commands read the records themselves.

using FightState = TypedEvent<BaseEvent::TypeFightState>;
using FightCast = TypedEvent<BaseEvent::TypeCast>;
using Damage = TypedEvent<BaseEvent::TypeDamage>;
using FightFinish = TypedEvent<BaseEvent::TypeFightFinish>;
using AttackWait = TypedEvent<BaseEvent::TypeAttackWait>;
using AttackNow = TypedEvent<BaseEvent::TypeAttackNow>;
using Mana = TypedEvent<BaseEvent::TypeMana>;
using OppNew = TypedEvent<BaseEvent::TypeOppNew>;
using PairChange = TypedEvent<BaseEvent::TypePairChange>;
using OppWait = TypedEvent<BaseEvent::TypeOppWait>;
using ObsNew = TypedEvent<BaseEvent::TypeObsNew>;
using TrgNew = TypedEvent<BaseEvent::TypeTrgNew>;
using ViewChange = TypedEvent<BaseEvent::TypeViewChange>;
using AddAnim = TypedEvent<BaseEvent::TypeAddAnim>;
using PersListChange = TypedEvent<BaseEvent::TypePersListChange>;
using PersListState = TypedEvent<BaseEvent::TypePersListState>;
using PersListRemove = TypedEvent<BaseEvent::TypePersListRemove>;
using Resurrect = TypedEvent<BaseEvent::TypeResurrect>;
using Heal = TypedEvent<BaseEvent::TypeHeal>;
using EffAdd = TypedEvent<BaseEvent::TypeEffAdd>;
using EffDrop = TypedEvent<BaseEvent::TypeEffDrop>;
using FightInfo = TypedEvent<BaseEvent::TypeFightInfo>;
using SpellCost = TypedEvent<BaseEvent::TypeSpellCost>;
using NewRound = TypedEvent<BaseEvent::TypeNewRound>;
using SpellCountChange = TypedEvent<BaseEvent::TypeSpellCountChange>;
using PersVuroduInfo = TypedEvent<BaseEvent::TypePersVuroduInfo>;
using CastSpellReply = TypedEvent<BaseEvent::TypeCastSpell>;
using SummonVuroduReply = TypedEvent<BaseEvent::TypeSummonVurodu>;

// The results are the event record itself, not a table under a key, hence WholeRow.
struct FightResults : TypedEvent<BaseEvent::TypeFightResults> {
    RECORD(FightResults)
    PROPERTY(FightResultVO, Data, core::WholeRow)
};

// Around the fights of an area.

struct AreaBotsEvent : TypedEvent<BaseEvent::TypeAreaBots> {
    RECORD(AreaBotsEvent)
    PROPERTY(AmfLongMap<AreaBotInfo>, Bots, "bots")
};

// Ids has no record key, so the general reader passes it by and the constructor in the .cpp fills
// it. A new constructor would have to do the same.
struct AreaBotsDead : TypedEvent<BaseEvent::TypeAreaBotsDead> {
    RECORD(AreaBotsDead)
    PROPERTY(long, AreaId, "areaId")
    MADE_PROPERTY(std::list<long>, Ids)
};

/// The reply to an attack on a player, or to the question how he can be attacked.
struct AssaultReply : TypedEvent<BaseEvent::TypeAssault> {
    // Serves both "assault" and "clanAssault", so the type alone doesn't tell which of the two was
    // sent.
    RECORD(AssaultReply)
    PROPERTY(AmfLongMap<Assault>, Assaults, "assaults")
};

struct FightListReply : TypedEvent<BaseEvent::TypeFightList> {
    // An empty list of fights can mean that there are none or that the request failed; look at the
    // status first.
    RECORD(FightListReply)
    FIELD(bool, status)  // false without one
    FIELD(AmfMap<AreaFight>, fights)
};

/// The reply to skinning what a fight left.
struct SkinReply : TypedEvent<BaseEvent::TypeSkin> {
    // Keyed by text, with a whole number for each item.
    RECORD(SkinReply)
    FIELD(AmfMap<long>, items)
};
