#pragma once

#include <optional>
#include <string>

#include "game/events/party.h"
#include "game/events/records/clan_data.h"
#include "game/events/records/player_data.h"
#include "game/events/records/quest_data.h"
#include "game/events/records/queue_data.h"

/// The whole state of the player when he has entered the game, after a login or a lost line; later only what
/// has changed.
struct UserInfo : TypedEvent<BaseEvent::TypeUserInfo> {
    struct Tasks {
        RECORD(Tasks)
        FIELD(AmfLongMap<TaskData>, active)
        FIELD(AmfLongMap<TaskData>, finished)
        FIELD(AmfLongMap<TaskData>, notActual)
    };

    using Recipe = UserRecipe;

    RECORD(UserInfo)
    FIELD(std::optional<double>, agilT0)  // his stamina refills from here to there, in server time
    FIELD(std::optional<double>, agilT1)
    FIELD(std::optional<long>, areaId)
    FIELD(std::optional<AmfLongMap<long>>, areaLinks)
    FIELD(std::optional<AmfMap<long>>, attrs)
    FIELD(std::optional<AmfLongMap<long>>, book)  // spells
    FIELD(std::optional<AmfLongMap<BuffData>>, buffs)
    FIELD(std::optional<AmfMap<std::string>>, customData)  // his client's settings, each in Base64
    FIELD(std::optional<long>, exp)
    FIELD(std::optional<long>, gender)
    FIELD(std::optional<bool>, ghost)
    FIELD(std::optional<long>, honor)
    FIELD(std::optional<double>, hpT0)
    FIELD(std::optional<double>, hpT1)
    FIELD(std::optional<long>, id)
    FIELD(std::optional<long>, instAgilT0)
    FIELD(std::optional<long>, instAgilT1)
    FIELD(std::optional<AmfMap<double>>, itemSkills)
    FIELD(std::optional<AmfMap<ItemData>>, items)
    FIELD(std::optional<long>, kind)
    FIELD(std::optional<long>, level)
    FIELD(std::optional<long>, maxHp)
    FIELD(std::optional<Money>, money)
    FIELD(std::optional<std::string>, nick)
    FIELD(std::optional<AmfLongMap<long>>, parts)
    FIELD(std::optional<long>, rank)
    FIELD(std::optional<double>, registerTime)
    FIELD(std::optional<AmfMap<double>>, selfSkills)
    FIELD(std::optional<AmfMap<double>>, skills)
    FIELD(std::optional<long>, trend)
    FIELD(std::optional<GagSet>, gag)
    FIELD(std::optional<Tasks>, tasks)
    FIELD(std::optional<AmfLongMap<CalendarItem>>, calendar)
    FIELD(std::optional<Bonus>, dailyBonus)
    FIELD(std::optional<OnlineBonus>, onlineBonus)
    FIELD(std::optional<AmfLongMap<AmfLongMap<long>>>, npcItemGroups)  // what he has bought, by NPC and group
    FIELD(std::optional<AmfLongMap<long>>, autoUseItemTpls)
    FIELD(std::optional<PartyType>, party)
    FIELD(std::optional<ClanType>, clan)
    FIELD(std::optional<RaidType>, raid)
    FIELD(std::optional<AmfLongMap<FollowedQuestType>>, followedQuests)
    FIELD(std::optional<AmfLongMap<long>>, collections)
    FIELD(std::optional<AmfLongMap<Recipe>>, recipes)
    FIELD(std::optional<long>, rank2)
    FIELD(std::optional<long>, honor2)
    FIELD(std::optional<AmfLongMap<long>>, mounts)
    FIELD(std::optional<long>, activeFarmProf)
    FIELD(std::optional<long>, profChangeCnt)
    FIELD(std::optional<long>, fightId)
    FIELD(std::optional<AmfLongMap<UserHouse>>, houses)
    FIELD(std::optional<AmfMap<bool>>, clanAccess)
    FIELD(std::optional<bool>, admin)
    FIELD(std::optional<AmfLongMap<UserTracking>>, userTracking)
    FIELD(std::optional<AmfLongMap<HeroFarmPoint>>, farmPoints)
    FIELD(std::optional<AmfLongMap<QueueData>>, queueList)
    FIELD(std::optional<double>, instantKillTime)
    FIELD(std::optional<Action>, action)
    FIELD(std::optional<core::Amf>, outward)
    FIELD(std::optional<MoneyBonus>, moneyBonus)
    FIELD(std::optional<AmfLongMap<BaseUser>>, mentors)
    FIELD(std::optional<Mode>, mode)
    FIELD(std::optional<long>, botTplId)  // whose shape he has taken
    FIELD(std::optional<bool>, userState)
    FIELD(std::optional<BaseUser>, married)
    FIELD(std::optional<bool>, invis)

    /// He has just entered. Only then the server tells what his client keeps there, be it nothing.
    bool isWhole() const { return customData.has_value(); }
};
