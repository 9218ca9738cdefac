#pragma once

#include <string>
#include <vector>

#include "game/events/records/clan_data.h"

struct ClanItemDropEvent;
struct ClanItemInfoEvent;

/// The player's clan. He is in one as long as it has an id.
struct HeroClan {
    MADE_PROPERTY(long, Id)
    MADE_PROPERTY(std::string, Title)
    MADE_PROPERTY(std::string, Icon)
    MADE_PROPERTY(std::string, BigIcon)
    MADE_PROPERTY(double, DissolveTime)
    MADE_PROPERTY(long, ClanChestSize)
    MADE_PROPERTY(Money, Money)
    MADE_PROPERTY(AmfLongMap<long>, ClanWars)
    MADE_PROPERTY(long, ClanDuels)
    MADE_PROPERTY(long, ClanAllianceId)
    MADE_PROPERTY(bool, ClanAllianceAssault)
    MADE_PROPERTY(AmfMap<ItemData>, Items)
    MADE_PROPERTY(AmfLongMap<UserHouse>, Houses)
    std::vector<BaseUser> members;
    OppClanType oppClan;  // without an id when there is no war
    AmfLongMap<Alliancer> alliance;
    // Points with something going on, over which clans fight.
    AmfLongMap<HeroFarmPoint> areaFarmPoints;  // of the current area
    AmfLongMap<HeroFarmPoint> farmPoints;

    void setHeroClan(const ClanType& clan);
    bool isAtWar() const { return m_Id && oppClan.getId() && oppClan.getIsWar(); }

    // Members are told apart by nick.
    void addClanMember(const BaseUser& user) { replaceOrAdd(members, user); }
    /// False when there was none.
    bool removeClanMember(const std::string& nick);
    /// Null when there is none.
    BaseUser* getClanMember(const std::string& nick);
    BaseUser* getAllianceMember(const std::string& nick, long clanId);
    /// An allied clan's war is over.
    void removeInWarForAlliancer(long clanId);

    // The chest.
    void onClanItemInfo(const ClanItemInfoEvent& news);
    void onClanItemDrop(const ClanItemDropEvent& news);
};
