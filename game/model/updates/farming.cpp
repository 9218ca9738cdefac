/*
 * Keeps the farm points that the player knows: his own and those of the area he sees. During a
 * clan war both kinds of updates are also copied to the clan's maps. Each change is announced
 * after it has been stored, and replies to what the player did at a point are only passed on.
 */
#include "game/events/farming.h"

#include "game/core/events.h"
#include "game/model/hero_clan.h"
#include "game/model/updates/updates.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"

namespace {

// A new id gets a UserFarmPointVO built from the news; a known one is refreshed in place and stays
// the same object.
template <class Event>
void refresh(AmfLongMap<UserFarmPointVO>& points, const Event& news) {
    const auto [point, isNew] = points.try_emplace(news.getId(), news.getFarmPoint(), news.getId());
    if (!isNew) point->second.refreshFarmPoint(news.getFarmPoint());
}

/// A war is fought over points where something goes on.
template <class Event>
void refreshInWar(const HeroClan& clan, AmfLongMap<HeroFarmPoint>& points, const Event& news) {
    if (!clan.isAtWar()) return;
    // A state of 0 takes the point out of the war's map, and erasing one that isn't there does
    // nothing.
    if (news.getFarmPoint().state)
        points[news.getId()] = news.getFarmPoint();
    else
        points.erase(news.getId());
}

void farmPointUpdated(UserVO& user, const FarmPointUpdatedEvent& news) {
    refresh(user.farmPoints, news);
    refreshInWar(user.clan, user.clan.farmPoints, news);
    announce(EvtFarmPointUpdated, {{"farmPointId", news.getId()}});
}

void areaFarmPointsInfo(UserVO& user, const AreaFarmPointsInfoEvent& news) {
    // The news hold the whole area, so points that they don't list have to go first.
    user.areaFarmPoints.clear();
    for (const auto& [id, point] : news.farmPoints) user.areaFarmPoints.try_emplace(id, point, id);
    announce(EvtFarmPointsChanged);
}

void areaFarmPointUpdated(UserVO& user, const AreaFarmPointUpdatedEvent& news) {
    refresh(user.areaFarmPoints, news);
    refreshInWar(user.clan, user.clan.areaFarmPoints, news);
    // A point of his own is a separate object, and of the area's news it takes over only the
    // fight.
    if (UserFarmPointVO* own = user.getUserFarmPointById(news.getId()))
        own->fightId = news.getFarmPoint().fightId;
    announce(EvtAreaFarmPointUpdated, {{"id", news.getId()}, {"farmPoint", news.getFarmPoint()}});
}

void farmPointAttacked(UserVO& user, const FarmPointAttackedEvent& news) {
    // The attacker is noted only at a point of the player's own, but the event goes out for any.
    if (UserFarmPointVO* own = user.getUserFarmPointById(news.id)) own->pretender = news.pretender;
    announce(EvtFarmPointAttacked, {{"id", news.id}, {"user", news.pretender}});
}

// The event is a template argument because a handler gets nothing but the player and the news.
template <class Reply, Evt evt>
void answered(UserVO&, const Reply& reply) {
    announce(evt, {{"seq", reply.getSeq()}, {"status", reply.getStatus()}});
}

}  // namespace

Updates farmingUpdates() {
    return {
        on(farmPointUpdated),
        on(areaFarmPointsInfo),
        on(areaFarmPointUpdated),
        on(farmPointAttacked),
        on(answered<ImproveFarmPointReply, EvtImproveFarmPointReply>),
        on(answered<SetNetOnFarmPointReply, EvtSetNetReply>),
        on(answered<WaterFarmPointReply, EvtWaterFarmPointReply>),
    };
}
