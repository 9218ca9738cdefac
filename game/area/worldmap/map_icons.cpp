// Professions and clans on the world map.

#include <functional>
#include <list>
#include <map>
#include <set>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/worldmap/map.h"
#include "game/chat/players/chat_users_list.h"
#include "game/core/image.h"
#include "game/data/farms.h"
#include "game/data/find.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/hero_clan.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace {

constexpr int DimOpacity = 150;
const std::string Folder = "static/data/gui/map/";

std::string stateOf(const HeroFarmPoint& point) { return world().getEnum("farmPointState", point.state); }

/// Members and allies who are online.
void forClan(const std::function<void(const BaseUser&)>& function) {
    const auto tell = [&](const BaseUser& member) {
        if (member.online) function(member);
    };
    for (const BaseUser& member : user().clan.members) tell(member);
    for (const auto& [clanId, ally] : user().clan.alliance)
        for (const auto& [id, member] : ally.members) tell(member);
}

/// The plate under a point that clans fight over: whose it is. Empty for none.
std::string plateOf(const HeroFarmPoint* own, const HeroFarmPoint* war) {
    if (own ? stateOf(*own) == "ready" : !war) return "back_grey.png";
    if (!war) return "";
    const std::string& owner = war->owner.clan.title;
    if (owner == user().clan.getTitle()) return "back_green.png";
    return owner == user().clan.oppClan.getTitle() ? "back_red.png" : "";
}

std::string crystalOf(const FarmPoint& point) {
    const FarmResource* const resource = world().farmResources.get(point.resourceId);
    const std::string color = resource ? resource->mapIconType : "";
    if (color == "blue" || color == "red") return "crystal_" + color + ".png";
    return color == "purple" ? "crystal_violet.png" : "";
}

std::string statusOf(const HeroFarmPoint* own, const HeroFarmPoint* war) {
    if ((own && stateOf(*own) == "ready") || (war && !war->fightId.empty())) return "small_bang_orange.png";
    return war && stateOf(*war) == "grow" ? "small_time_cyan.png" : "";
}

}  // namespace

void GUIMap::createProffIcons() {
    const Farm* const farm =
        user().activeFarmProf ? findBy(world().farms, &Farm::profId, user().activeFarmProf) : nullptr;
    if (!farm || !farm->code) return;

    // Whether the player is good enough for a point there.
    std::map<long, bool> areas;
    for (const auto& [id, point] : world().farmPoints)
        if (point.farmId == farm->code) areas[point.areaId] |= user().checkFarmPointAvailable(&point);
    for (const auto& [id, group] : world().farmPointGroups) {
        if (group.farmId != farm->code) continue;
        std::list<const FarmPoint*> points;
        world().getFarmPointsByGroupId(id, points);
        for (const FarmPoint* const point : points) {
            const auto area = areas.find(point->areaId);
            if (area != areas.end() && point->farmId) area->second |= user().checkFarmPointAvailable(point);
        }
    }
    const auto active = user().getActiveUserFarmPointsByAreas();
    for (const auto& [areaId, isAvailable] : areas) {
        GUILazySprite* const icon = GUILazySprite::lazySprite(farm->mapIcon, Image::m_retina);
        if (!isAvailable) icon->setSpriteOpacity(DimOpacity);
        icons->addWidget(icon);
        setSpriteAtArea(icon, areaId, 0, 18);
        if (active.contains(areaId)) addIcon("exclm.png", areaId, 10, 12);
    }
}

void GUIMap::createAllClanIcons() {
    if (!user().clan.getId()) return;
    std::set<long> areas;
    forClan([&](const BaseUser& member) { areas.insert(member.areaId); });
    if (warPage) {
        for (const auto& [id, point] : world().farmPoints) {
            if (point.farmId != world().getEnum("farm", "clanWar")) continue;
            if (areas.erase(point.areaId)) createClanMemberIcon(point.areaId, 18);
            createClanPointIcons(id, point.areaId);
        }
    }
    for (const long areaId : areas) createClanMemberIcon(areaId, 0);
}

void GUIMap::createClanPointIcons(long farmPointId, long areaId) {
    const HeroFarmPoint* const own = user().clan.farmPoints.get(farmPointId);
    const HeroFarmPoint* const war = user().clan.areaFarmPoints.get(farmPointId);
    addIcon(plateOf(own, war), areaId, 0, 18);
    addIcon(crystalOf(*world().farmPoints.get(farmPointId)), areaId, 0, 18);
    addIcon(statusOf(own, war), areaId, -10, 30);
}

/// An empty name adds nothing.
void GUIMap::addIcon(const std::string& name, long areaId, int dx, int dy) {
    if (name.empty()) return;
    GUISprite* const icon = GUISprite::spriteWithName(Folder + name);
    icons->addWidget(icon);
    setSpriteAtArea(icon, areaId, dx, dy);
}

void GUIMap::createClanMemberIcon(long areaId, int dx) {
    GUISprite* const icon = GUISprite::spriteWithName("static/data/gui/userInfo/man_green.png");
    icon->setId(int(areaId));
    icon->setDelegate(this, ClanMemberId);
    icons->addWidget(icon);
    setSpriteAtArea(icon, areaId, dx, 18);
}

void GUIMap::showClanMembers(GUIWidget* icon) {
    constexpr int Margin = 34;
    GUIChatUsersList* const list = GUIChatUsersList::usersListView(GUIChatUsersList::ClanAndAllies);
    list->onClanInfo(icon->getId());
    World::sharedInstance()->gui()->getPopup()->open(
        list, icon, getAnchorByWidget(*icon, list->getWidth() + Margin, list->getHeight() + Margin), true);
}
