/*
 * Tests on the client whether a farm action is possible, then sends it or shows an alert. The
 * rules come from the farm's record and are checked against the player's tool, items and points.
 * The lower functions collect what a point can yield or who guards it, from the same tables, into
 * multimaps that sort by quality.
 */
#include "game/model/farming_commands.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/bots.h"
#include "game/data/farms.h"
#include "game/data/items.h"
#include "game/model/bag.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/net/net_services.h"
#include "game/net/request.h"

using namespace Vesko::Network::Default;

namespace {

// Returning the -1 of an unsent command lets a caller show the alert and leave in one statement.
long refuse(const std::string& reason) {
    core::services().showAlert({.title = TRANSLATE("Сообщение"), .text = reason});
    return -1;
}

const Farm* farmOf(const FarmPoint* point) {
    return point ? World::sharedInstance()->farms.get(point->farmId) : nullptr;
}

/// Visits what a farm has for points of that type.
template <class Record, class Visitor>
void eachOf(const AmfLongMap<Record>& records, long farmId, long farmPointTypeId, Visitor&& visit) {
    // A record without a point type fits all points of its farm. For type 2, records of type 0 and
    // 2 are visited, but not those of type 3.
    for (const auto& [id, record] : records) {
        if (record.farmId != farmId) continue;
        if (!record.farmPointTypeId || record.farmPointTypeId == farmPointTypeId) visit(record);
    }
}

}  // namespace

bool checkUserToolByFarmPoint(const FarmPoint* point) {
    World* world = World::sharedInstance();
    const ItemData* tool = world->user()->bag.getToolItem();
    if (!point || !tool || !tool->getArticle()) return false;
    const Farm* farm = farmOf(point);
    // A farm can borrow the tools of another one through toolFarmId; otherwise the point's own
    // farm decides.
    const long farmId = farm && farm->toolFarmId ? farm->toolFarmId : point->farmId;
    return std::ranges::any_of(world->farmTools, [&](const auto& entry) {
        return entry.second.itemTplId == tool->getArticle()->id && entry.second.farmId == farmId;
    });
}

long StartFarmingCmd(long farmPointId, long seedId, long seedCnt, bool attack) {
    const FarmPoint* point = World::sharedInstance()->farmPoints.get(farmPointId);
    if (!point) return -1;
    const Farm* farm = farmOf(point);
    // A point whose farm isn't in the tables skips the tool test, and the request still goes out.
    // Gathering is stricter and stops there.
    if (farm && farm->needToolOnStart && !checkUserToolByFarmPoint(point))
        return refuse(farm->needToolOnStartMsg);
    return Request::startFarming(farmPointId, seedId, seedCnt, attack);
}

long improveFarmPointCmd(long farmPointId, long improveId) {
    const UserFarmPointVO* point = World::sharedInstance()->user()->getUserFarmPointById(farmPointId);
    // Only a point in state 0 whose improvement still runs is refused. One that the player's model
    // doesn't hold is passed on to the request.
    if (point && !point->state && point->improveTime > core::services().serverTime())
        return refuse(TRANSLATE("Точка уже удобрена"));
    return Request::improveFarmPoint(farmPointId, improveId);
}

long gatherFarmPointCmd(long farmPointId, bool cleanup) {
    World* world = World::sharedInstance();
    const FarmPoint* point = world->farmPoints.get(farmPointId);
    const Farm* farm = farmOf(point);
    // farmOf answers null for a null point, so this one test covers an unknown point as well as an
    // unknown farm.
    if (!farm) return -1;
    if (farm->needToolOnGather && !checkUserToolByFarmPoint(point)) return refuse(farm->needToolOnGatherMsg);
    const long needed = core::as<long>(farm->needItemTplId);
    // The empty place means that the item may lie anywhere, not just in the bag. The tool is
    // tested first, so its message wins when both are lacking.
    if (needed && !world->user()->bag.getItemDataByItemTplId(needed, "")) return refuse(farm->needItemTplMsg);
    return Request::gatherFarmPoint(farmPointId, cleanup);
}

void getResourceItemsByFarmPoint(const FarmPoint* point, std::multimap<long, const std::string>& out) {
    out.clear();
    // A point with a resourceId lists nothing here unless it is a clan war point. The output is
    // already cleared, so the caller gets an empty list and not an old one.
    if (!point || (point->resourceId && !point->isClanWar())) return;
    const World* world = World::sharedInstance();
    const Farm* farm = farmOf(point);
    // Only the farm is replaced by resourceFarmId; the point type stays that of the point itself.
    const long farmId = farm && farm->resourceFarmId ? farm->resourceFarmId : point->farmId;
    eachOf(world->farmResources, farmId, point->farmPointTypeId, [&](const FarmResource& resource) {
        if (const ItemTpl* item = world->itemTpls.get(resource.itemTplId))
            out.emplace(item->quality, item->title);
    });
}

void getBotsStringsByFarmPoint(const FarmPoint* point, std::multimap<long, const std::string>& out) {
    out.clear();
    const World* world = World::sharedInstance();
    std::list<FarmBot> guards;
    if (point) world->getBotsByFarmPoint(point, guards);
    // The sorting quality is the guard's own, while the text comes from the bot's template: title
    // Wolf and level 5 give "Wolf [5]". Guards without a known template are left out.
    for (const FarmBot& guard : guards)
        if (const BotTpl* bot = world->botTpls.get(guard.botTplId))
            out.emplace(guard.quality, Vesko::format("%s [%ld]", bot->title, bot->level));
}

void getNetItemsByFarmPoint(const FarmPoint* point, std::multimap<long, const ItemTpl*>& out) {
    out.clear();
    if (!point) return;
    const World* world = World::sharedInstance();
    // Unlike resources, nets are looked up by the point's own farm, with no replacement.
    eachOf(world->farmNets, point->farmId, point->farmPointTypeId, [&](const FarmNet& net) {
        if (const ItemTpl* item = world->itemTpls.get(net.itemTplId)) out.emplace(item->quality, item);
    });
}
