#include "game/model/user_farm_point_vo.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/farms.h"
#include "game/data/items.h"

UserFarmPointVO::UserFarmPointVO(const HeroFarmPoint& news, long farmPointId)
    : farmPointId(farmPointId), article(World::sharedInstance()->farmPoints.get(farmPointId)) {
    refreshFarmPoint(news);
}

void UserFarmPointVO::refreshFarmPoint(const HeroFarmPoint& news) {
    HeroFarmPoint::operator=(news);
    updateStatus();
}

void UserFarmPointVO::updateStatus() {
    const World* world = World::sharedInstance();
    const double now = core::services().serverTime();
    const std::string name = world->getEnum("farmPointState", state);
    used = !netItemId.empty() || name == "grow" || name == "ready" || name == "dead";
    needAction = name == "ready" || (name == "dead" && processTime - now < 1);
    if (name != "grow") return;
    const Farm* farm = article ? world->farms.get(article->farmId) : nullptr;
    needAction = farm && farm->watering && !watered && wateringTime <= now;
}

void UserFarmPointVO::setWatered(bool value) {
    watered = value;
    updateStatus();
}

void UserFarmPointVO::getProductsStringsSorted(std::multimap<long, const std::string>& out) const {
    out.clear();
    for (const auto& [itemTplId, count] : products) {
        const ItemTpl* item = World::sharedInstance()->itemTpls.get(itemTplId);
        if (item)
            out.emplace(item->quality, Vesko::format("%s (%s %s)", item->title, count, TRANSLATE("шт.")));
    }
}

void tellWhoCallsNow(AmfLongMap<UserFarmPointVO>& points) {
    for (auto& [id, point] : points) {
        const bool called = point.needAction;
        point.updateStatus();
        if (point.needAction != called)
            Model::sharedInstance()->scheduleEvent(EvtFarmPointUpdated, {{"farmPointId", id}});
    }
}
