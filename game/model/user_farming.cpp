#include <algorithm>
#include <set>

#include "game/app/world.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/levels.h"
#include "game/model/hero_clan.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"

// Where the player gathers, and whether he is good enough for it.

namespace {

const Reputation* reputationOf(const Farm* farm) {
    const World* world = World::sharedInstance();
    const Prof* prof = farm ? world->profs.get(farm->profId) : nullptr;
    return prof ? world->reputations.get(prof->reputationId) : nullptr;
}

}  // namespace

UserFarmPointVO* UserVO::getUserFarmPointById(long id) { return farmPoints.get(id); }

UserFarmPointVO* UserVO::getAreaFarmPointById(long id) { return areaFarmPoints.get(id); }

const HeroFarmPoint* UserVO::getClanWarUserFarmPoint(long id) const {
    return clan.isAtWar() ? clan.farmPoints.get(id) : nullptr;
}

void UserVO::addUserFarmPoint(long farmPointId, const std::string& netItemId) {
    UserFarmPointVO& point = farmPoints.try_emplace(farmPointId, HeroFarmPoint(), farmPointId).first->second;
    point.netItemId = netItemId;
    point.updateStatus();
}

void UserVO::addUserFarmPoint(long farmPointId, long improveId, double improveTime) {
    UserFarmPointVO& point = farmPoints.try_emplace(farmPointId, HeroFarmPoint(), farmPointId).first->second;
    point.improveId = improveId;
    point.improveTime = improveTime;
    point.updateStatus();
}

void UserVO::removeUserFarmPoint(long id) { farmPoints.erase(id); }

std::map<long, UserVO::FarmPointsById> UserVO::getActiveUserFarmPointsByAreas() const {
    std::map<long, FarmPointsById> areas;
    for (const auto& [id, point] : farmPoints)
        if (point.article && (point.needAction || !point.fightId.empty()))
            areas[point.article->areaId].emplace(id, point);
    return areas;
}

long UserVO::getActiveUserFarmPointsCount() const {
    long count = 0;
    for (const auto& [areaId, points] : getActiveUserFarmPointsByAreas()) count += points.size();
    return count;
}

/// In a clan war the server also names what the others of his clan hold.
long UserVO::getUsedUserFarmPointsCount() const {
    return std::ranges::count_if(farmPoints, [this](const auto& point) {
        const std::string& owner = point.second.owner.nick;
        return point.second.used && (owner.empty() || owner == nick);
    });
}

long UserVO::getClanWarUsedUserFarmPointsCount() const {
    if (!clan.isAtWar()) return 0;
    std::set<long> ids;
    for (const auto& [id, point] : clan.farmPoints) ids.insert(id);
    for (const auto& [id, point] : clan.areaFarmPoints)
        if (point.owner.clan.title == clan.getTitle()) ids.insert(id);
    return std::ranges::count_if(ids, [this](long id) {
        const FarmPoint* const point = World::sharedInstance()->farmPoints.get(id);
        if (!point || !point->isClanWar()) return false;  // the player's own mines change meanwhile, too
        const UserFarmPointVO* own = farmPoints.get(id);
        const UserFarmPointVO* near = areaFarmPoints.get(id);
        return (own && own->used) || (near && near->used);
    });
}

bool UserVO::checkNewFarmPointsAvailable() const {
    const Prof* prof = World::sharedInstance()->profs.get(activeFarmProf);
    return prof && getUsedUserFarmPointsCount() < prof->maxActivePoints();
}

bool UserVO::checkFarmPointAvailable(const FarmPoint* point) const {
    return getRepAttrRemainedByFarmPoint(point) <= 0;
}

long UserVO::getQualityByFarmPoint(const FarmPoint* point) const {
    if (!point) return 0;
    const World* world = World::sharedInstance();
    const Farm* farm = world->farms.get(point->farmId);
    if (farm && farm->farmBots) {
        std::list<FarmBot> guards;
        world->getBotsByFarmPoint(point, guards);
        return guards.empty() ? 0 : guards.front().quality;
    }
    const FarmPointType* type = world->farmPointTypes.get(point->farmPointTypeId);
    return type ? type->quality : 0;
}

long UserVO::getCurQualityByFarm(const Farm* farm) const {
    const Reputation* reputation = reputationOf(farm);
    if (!reputation) return 0;
    const ReputationRank* rank = World::sharedInstance()->reputationRanks.getCurrentRank(
        reputation->id, long(getAttr(reputation->attr)));
    return rank ? rank->quality : 0;
}

long UserVO::getRepAttrRemained(const Reputation* reputation, long quality) const {
    if (!reputation) return 0;
    const ReputationRank* rank =
        World::sharedInstance()->reputationRanks.getRankByQuality(reputation->id, quality);
    return rank ? std::max(0L, rank->attrValue - long(getAttr(reputation->attr))) : 0;
}

long UserVO::getRepAttrRemainedByFarmPoint(const FarmPoint* point) const {
    const Farm* farm = point ? World::sharedInstance()->farms.get(point->farmId) : nullptr;
    return getRepAttrRemained(reputationOf(farm), getQualityByFarmPoint(point));
}
