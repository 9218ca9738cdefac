/*
 * Mirrors the clan's data for the player. A full record overwrites everything, members included,
 * and smaller news then changes single members, allies or chest items. Members lie in a vector and
 * are found by nick with a linear search.
 */
#include "game/model/hero_clan.h"

#include <algorithm>

#include "game/data/find.h"
#include "game/events/clan.h"
#include "game/events/items.h"

namespace {

/// Those where something goes on.
AmfLongMap<HeroFarmPoint> active(AmfLongMap<HeroFarmPoint> points) {
    // The points were passed by value, so the filter leaves the clan record untouched.
    std::erase_if(points, [](const auto& point) { return point.second.state == 0; });
    return points;
}

}  // namespace

void HeroClan::setHeroClan(const ClanType& clan) {
    m_Id = clan.getId();
    m_Title = clan.getTitle();
    m_Icon = clan.getIcon();
    m_BigIcon = clan.getBigIcon();
    m_DissolveTime = clan.getDissolveTime();
    m_Items = clan.getItems();
    m_ClanChestSize = clan.getClanChestSize();
    m_Money = clan.getMoney();
    m_ClanWars = clan.getClanWars();
    m_ClanDuels = clan.getClanDuels();
    oppClan = clan.getOppClan();
    m_ClanAllianceId = clan.getClanAllianceId();
    m_ClanAllianceAssault = clan.getClanAllianceAssault();
    alliance = clan.getAlliance();
    areaFarmPoints = active(clan.getAreaFarmPoints());
    farmPoints = active(clan.getFarmPoints());
    m_Houses = clan.getHouses();
    // The list is rebuilt from nothing, so pointers got earlier from getClanMember are no longer
    // valid.
    members.clear();
    for (const auto& [position, user] : clan.getMembers()) {
        BaseUser& member = members.emplace_back(user.profile());
        // These three are set on top of the profile, from the member's own entry.
        member.leader = user.leader;
        member.online = user.online;
        member.areaId = user.areaId;
    }
}

bool HeroClan::removeClanMember(const std::string& nick) {
    const auto member = std::ranges::find(members, nick, &BaseUser::nick);
    if (member == members.end()) return false;
    members.erase(member);
    return true;
}

BaseUser* HeroClan::getClanMember(const std::string& nick) {
    const auto member = std::ranges::find(members, nick, &BaseUser::nick);
    // The pointer leads into the vector: use it at once, since adding or removing a member can
    // move the others.
    return member == members.end() ? nullptr : &*member;
}

BaseUser* HeroClan::getAllianceMember(const std::string& nick, long clanId) {
    for (auto& [position, ally] : alliance) {
        if (ally.getId() != clanId) continue;
        for (auto& [id, member] : ally.members)
            if (member.nick == nick) return &member;
        // The search ends with the first ally of that id, even if the nick isn't among its
        // members.
        break;
    }
    return nullptr;
}

void HeroClan::removeInWarForAlliancer(long clanId) {
    for (auto& [position, ally] : alliance)
        if (ally.getId() == clanId) ally.inWar = {};
}

void HeroClan::onClanItemInfo(const ClanItemInfoEvent& news) {
    // An unknown item is created from the news; for a known id nothing is inserted and the stored
    // item is updated.
    const auto [item, isNew] = m_Items.try_emplace(news.id, news);
    if (!isNew) item->second.updateWithItemInfo(news);
}

// Dropping an id that the chest doesn't hold changes nothing.
void HeroClan::onClanItemDrop(const ClanItemDropEvent& news) { m_Items.erase(news.id); }
