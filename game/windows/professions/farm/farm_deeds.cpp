#include "game/windows/professions/farm/farm_deeds.h"

#include <functional>
#include <string>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/farms.h"
#include "game/model/farming_commands.h"
#include "game/model/task_vo.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/net/replies.h"
#include "game/net/request.h"

namespace Request = Vesko::Network::Default::Request;

namespace {

void whenAccepted(long command, long farmPointId, const std::function<void()>& change) {
    awaitReply(command, [=](const Reply& reply) {
        if (!reply.isAccepted()) return;
        change();
        Model::sharedInstance()->scheduleEvent(EvtFarmPointUpdated, {{"farmPointId", farmPointId}});
    });
}

}  // namespace

void FarmDeeds::sow(long farmPointId, long seedId, bool attack) {
    StartFarmingCmd(farmPointId, seedId, 1, attack);
}

void FarmDeeds::improve(long farmPointId, long improveId) {
    whenAccepted(improveFarmPointCmd(farmPointId, improveId), farmPointId, [=] {
        const FarmPoint* const point = world().farmPoints.get(farmPointId);
        const Farm* const farm = point ? world().farms.get(point->farmId) : nullptr;
        if (!farm) return;
        user().addUserFarmPoint(farmPointId, improveId,
                                core::services().serverTime() + farm->improvementDuration);
    });
}

void FarmDeeds::water(long farmPointId) {
    whenAccepted(Request::waterFarmPoint(farmPointId), farmPointId, [=] {
        if (UserFarmPointVO* const own = user().getUserFarmPointById(farmPointId)) own->setWatered(true);
    });
}

void FarmDeeds::gather(long farmPointId) { gatherFarmPointCmd(farmPointId, false); }

void FarmDeeds::clean(long farmPointId) { Request::gatherFarmPoint(farmPointId, true); }

void FarmDeeds::setNet(long farmPointId, const std::string& itemId) {
    whenAccepted(Request::setNetOnFarmPoint(farmPointId, itemId), farmPointId,
                 [=] { user().addUserFarmPoint(farmPointId, itemId); });
}

void FarmDeeds::defend(long farmPointId) {
    const UserFarmPointVO* const there = user().getAreaFarmPointById(farmPointId);
    if (there && !there->fightId.empty()) Request::attack(there->fightId, 0, 0);
}

bool FarmDeeds::isTaken(long farmPointId) {
    const UserFarmPointVO* const there = user().getAreaFarmPointById(farmPointId);
    return there && !there->owner.nick.empty() && !user().isMe(&there->owner);
}

bool FarmDeeds::isFollowed(const FarmPoint& point) {
    const GoalVO* const goal = user().getGoalVOById(user().getFollowGoal());
    const FarmPoint* const wanted = goal ? goal->getNearestFarmPointVO(user().areaId) : nullptr;
    return wanted && wanted->farmId == point.farmId && wanted->areaId == user().areaId;
}
