#pragma once

#include "game/events/records/base_user.h"
#include "game/events/records/farm_data.h"
#include "game/events/records/item_data.h"
#include "game/events/records/money.h"

/// A house of a player or a clan.
struct UserHouse {
    RECORD(UserHouse)
    FIELD(double, rent)
    FIELD(double, bought)
    FIELD(long, size)
};

/// The clan on the other side of a war.
struct OppClanType {
    RECORD(OppClanType)
    PROPERTY(long, Id, "id")  // 0 for none
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Icon, "icon")
    PROPERTY(AmfLongMap<BaseUser>, Members, "members")
    PROPERTY(double, DissolveTime, "dissolveTime")
    PROPERTY(AmfMap<ItemData>, Items, "items")
    PROPERTY(long, ClanChestSize, "clanChestSize")
    PROPERTY(Money, Money, "money")
    PROPERTY(AmfLongMap<long>, ClanWars, "clanWars")
    PROPERTY(long, ClanDuels, "clanDuels")
    MADE_PROPERTY(bool, IsWar)  // not only declared
};

/// With whom an allied clan is at war.
struct ClanChatData {
    RECORD(ClanChatData)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, level)
    FIELD(long, kind)
    FIELD(std::string, icon)
    FIELD(long, clanAllianceId)
};

struct Alliancer {
    RECORD(Alliancer)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, Title, "title")
    PROPERTY(long, Level, "level")
    PROPERTY(long, Kind, "kind")
    PROPERTY(std::string, Icon, "icon")
    PROPERTY(long, ClanAllianceId, "clanAllianceId")
    FIELD(ClanChatData, inWar)
    FIELD(AmfLongMap<BaseUser>, members)
};

/// The player's clan with all that it has.
struct ClanType {
    RECORD(ClanType)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Icon, "icon")
    PROPERTY(std::string, BigIcon, "picture")
    PROPERTY(AmfLongMap<BaseUser>, Members, "members")
    PROPERTY(double, DissolveTime, "dissolveTime")
    PROPERTY(AmfMap<ItemData>, Items, "items")
    PROPERTY(AmfLongMap<UserHouse>, Houses, "houses")
    PROPERTY(long, ClanChestSize, "clanChestSize")
    PROPERTY(Money, Money, "money")
    PROPERTY(AmfLongMap<long>, ClanWars, "clanWars")
    PROPERTY(long, ClanDuels, "clanDuels")
    MADE_PROPERTY(OppClanType, OppClan)
    MADE_PROPERTY(long, ClanAllianceId)
    MADE_PROPERTY(bool, ClanAllianceAssault)
    PROPERTY(AmfLongMap<Alliancer>, Alliance, "alliance")
    PROPERTY(AmfLongMap<HeroFarmPoint>, AreaFarmPoints, "areaFarmPoints")
    PROPERTY(AmfLongMap<HeroFarmPoint>, FarmPoints, "farmPoints")
};
