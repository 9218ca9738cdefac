#include "game/area/map/area_map.h"

#include <algorithm>
#include <chrono>
#include <utility>

#include "engine/clock.h"
#include "engine/data.h"
#include "game/app/world.h"
#include "game/area/map/area_button.h"
#include "game/area/map/area_string.h"
#include "game/area/map/bot_object.h"
#include "game/area/map/farm_objects.h"
#include "game/area/map/razmap_object.h"
#include "game/area/map/swf_object.h"
#include "game/area/travel/sub_area_window.h"
#include "game/assets/swf/animations_manager.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/data/farms.h"
#include "game/data/quests.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

using engine::intrusive_ptr;
using engine::Point;

namespace {

constexpr std::chrono::milliseconds UpdateBudget(30);  // for the things of one kind
constexpr float Patience = 3;                          // seconds that beasts wait for the scenery

/// In which things are found under a finger.
constexpr int TouchOrder[] = {MapObject::Swf, MapObject::Farm, MapObject::Bot, MapObject::Razmap,
                              MapObject::Button};

GUISubAreaWindow* room() {
    const MainGUI* const screen = World::sharedInstance()->gui();
    return screen ? screen->getSubAreaWindow() : nullptr;
}

bool isUnderBots(const MapObject& object) {
    const auto* const movie = dynamic_cast<const SwfObject2*>(&object);
    return !movie || movie->isUnderBots();
}

}  // namespace

AreaMap* AreaMap::areaMap() { return engine::create<AreaMap>(); }

AreaMap::AreaMap() {
    for (const Evt evt : {EvtAreaBots, EvtAreaBotsDead, EvtGameEntered})
        Model::sharedInstance()->addEventListener(evt, weakFromThis());
}

AreaMap::~AreaMap() = default;

void AreaMap::forEach(const std::function<void(MapObject&)>& function) const {
    for (const int kind : TouchOrder) {
        for (const auto& object : objects[kind]) {
            if (!object->isRemoved()) function(*object);
        }
    }
}

// The area

void AreaMap::initLayerWithAreaId(long newAreaId) {
    areaId = newAreaId;
    waited = 0;
    seeksGoal = goal.getTaskGoalId() != 0;
    // Those of this area may have been told before it was shown.
    const World& world = *World::sharedInstance();
    std::erase_if(pendingBots, [&](const auto& entry) {
        const AreaBot* const article = world.areaBots.get(entry.second.getAreaBotId());
        return !article || article->areaId != areaId;
    });
    if (const Area* const area = world.areas.get(areaId); area && !area->zones.empty())
        loadZones(area->zones);
}

void AreaMap::clearLayer(bool full) {
    if (full) {
        forEach([](MapObject& object) { object.removeFromMap(); });
        objects = {};
        links.clear();
    } else {
        hideBots();
    }
    areaId = 0;
    zonesFiles.clear();
    Image::removeUnusedTextures();
}

void AreaMap::hideBots() {
    for (const auto& bot : objects[MapObject::Bot]) {
        if (!bot->isRemoved() && !bot->getAreaLinkId()) bot->SetObjectVisible(false);
    }
}

Point AreaMap::getMiddle(long subId) const {
    const GUISubAreaWindow* const window = subId ? room() : nullptr;
    const engine::Size size = window ? window->getView()->getWidthAndHeight() : areaSize;
    return {size.width / 2, -size.height / 2};
}

// Ways out

void AreaMap::refreshLinks(const AmfLongMap<long>& newLinks) {
    const auto old = std::exchange(links, newLinks);
    forEach([&](MapObject& object) {
        const long id = object.getAreaLinkId();
        if (id && !links.contains(id)) object.removeFromMap();
    });
    for (const auto& [id, status] : links) {
        old.contains(id) ? updateAreaLinkStatus(id, status) : createAreaLink(id, status);
    }
    std::ranges::stable_sort(objects[MapObject::Swf],
                             [](auto& a, auto& b) { return a->getLinkOrder() > b->getLinkOrder(); });
    hilightTargets();
    // What came into an open room is alive at once.
    if (const GUISubAreaWindow* const window = room(); window && window->getIsOpen())
        resume(window->getSubAreaId());
}

void AreaMap::showAllForArea(long fromAreaId) {
    AmfLongMap<long> all;
    for (const auto& [id, link] : World::sharedInstance()->areaLinks) {
        if (link.getFromId() == fromAreaId && !link.getClientData().empty()) all[id] = 0;
    }
    refreshLinks(all);
}

void AreaMap::createAreaLink(long areaLinkId, long status) {
    const AreaLink* const link = World::sharedInstance()->areaLinks.get(areaLinkId);
    if (!link) return;
    for (const std::string& thing : AreaString::split(link->getClientData())) {
        const std::string type = AreaString(thing).get("type:");
        if (type == "swf") {
            SwfObject2* const object = SwfObject2::swfObject2(this);
            add(object, object->initWithAreaLink(areaLinkId, thing));
            if (status) object->setStatus(status);
        } else if (type == "bot") {
            BotObject2* const bot = BotObject2::botObject2(this);
            addBot(bot, bot->initWithAreaLink(areaLinkId, thing));
            if (status) bot->setStatus(status);
        } else if (type == "map") {
            RazmapObject2* const object = RazmapObject2::razmapObject2(this);
            add(object, object->initWithAreaLink(areaLinkId, thing));
        } else if (type == "button") {
            GUIAreaButton* const object = GUIAreaButton::areaButton(this);
            add(object, object->initWithAreaLink(areaLinkId, thing));
        }
    }
}

void AreaMap::updateAreaLinkStatus(long areaLinkId, long status) {
    for (const auto& object : objects[MapObject::Bot]) {
        if (object->getAreaLinkId() == areaLinkId) static_cast<BotObject2&>(*object).setStatus(status);
    }
    for (const auto& object : objects[MapObject::Swf]) {
        if (object->getAreaLinkId() == areaLinkId) static_cast<SwfObject2&>(*object).setStatus(status);
    }
}

void AreaMap::add(MapObject* object, bool isValid) {
    if (isValid) objects[object->getKind()].push_back(object);
}

void AreaMap::refreshRazmapData(TSWFDefinition* definition) {
    if (!definition->IsPrepared()) return;
    forEach([&](MapObject& object) {
        if (auto* const picture = dynamic_cast<RazmapObject2*>(&object)) picture->applyData(definition);
    });
}

// Farms

void AreaMap::createFarmObjects(std::map<long, std::string> farms) {
    for (const auto& object : objects[MapObject::Farm]) {
        const auto* const farm = dynamic_cast<const CommonFarmObject*>(object.get());
        if (!farm || object->isRemoved()) continue;
        if (!farms.erase(farm->getFarmId())) object->removeFromMap();
    }
    for (const auto& [id, areaString] : farms) createFarmObject(areaString, id);
    refreshFarmsFollow(goal);
}

void AreaMap::createFarmObject(const std::string& areaString, long id) {
    const World& world = *World::sharedInstance();
    MapObject* object = nullptr;
    if (const FarmPoint* const point = world.farmPoints.get(id)) {
        object = FarmPointObject::farmPointObject(this, point);
    } else if (world.farmPointGroups.contains(id)) {
        const auto things = AreaString::split(areaString);
        const std::string type = things.empty() ? "" : AreaString(things.back()).get("type:");
        if (type == "swf") object = FarmGroupObject::farmGroupObject(this, id);
        if (type == "map") object = MinerFarmObject::minerFarmObject(this, id);
    }
    if (!object) return;
    object->initWithAreaString(areaString);
    add(object, true);
}

// Beasts

void AreaMap::addBot(BotObject2* bot, bool isValid) {
    add(bot, isValid);
    if (isValid && !bot->getZonesFile().empty()) bot->updateZones(loadZones(bot->getZonesFile()));
}

/// Beasts that come before the houses would walk through them.
bool AreaMap::areLinksLoaded() const {
    return !find([](const MapObject& object) {
        return object.getAreaLinkId() && !object.getSubId() && object.isLoading();
    });
}

void AreaMap::loadBots() {
    for (const auto& [id, info] : std::exchange(pendingBots, {})) {
        const AreaBot* const article = World::sharedInstance()->areaBots.get(info.getAreaBotId());
        if (!article) continue;
        if (article->areaId != areaId) {  // where the player is about to arrive
            pendingBots[id] = info;
            continue;
        }
        if (BotObject2* const known = getBot(id, areaId)) {
            known->updateFromServer(info);
            known->SetObjectVisible(true);
        } else {
            BotObject2* const bot = BotObject2::botObject2(this);
            addBot(bot, bot->initWithAreaBot(info));
        }
    }
    hilightTargets();
}

BotObject2* AreaMap::getBot(long id, long inAreaId) const {
    for (const auto& object : objects[MapObject::Bot]) {
        auto& bot = static_cast<BotObject2&>(*object);
        if (!bot.isRemoved() && id && bot.getBotId() == id && bot.getAreaId() == inAreaId) return &bot;
    }
    return nullptr;
}

BotObject2* AreaMap::getBotByAreaLinkId(long areaLinkId, long inAreaId) const {
    for (const auto& object : objects[MapObject::Bot]) {
        auto& bot = static_cast<BotObject2&>(*object);
        if (!bot.isRemoved() && bot.getAreaLinkId() == areaLinkId && bot.getAreaId() == inAreaId) return &bot;
    }
    return nullptr;
}

const Zones& AreaMap::loadZones(const std::string& name) {
    const auto [known, isNew] = zonesFiles.try_emplace(name);
    if (!isNew) return known->second.zones;
    known->second.file.ask(name, [this, name](engine::Data* data, bool) {
        if (!data) return;
        core::Amf masks;
        masks.decode(reinterpret_cast<const char*>(data->bytes()), int(data->size()));
        setupZones(name, Zones(masks));
    });
    return known->second.zones;
}

void AreaMap::setupZones(const std::string& file, const Zones& masks) {
    zonesFiles.at(file).zones = masks;
    for (const auto& object : objects[MapObject::Bot]) {
        auto& bot = static_cast<BotObject2&>(*object);
        if (bot.getZonesFile() == file) bot.updateZones(masks);
    }
}

void AreaMap::refreshLevelColor() {
    forEach([](MapObject& object) { object.refreshLevelColor(); });
}

void AreaMap::refreshFogOnObjects() {
    forEach([](MapObject& object) { object.refreshFogState(); });
}

void AreaMap::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    switch (evt) {
        case EvtAreaBots:
            for (const auto& [id, info] : eventParam<AmfLongMap<AreaBotInfo>>(params, "bots"))
                pendingBots[info.getId()] = info;
            break;
        case EvtAreaBotsDead:
            for (const long id : eventParam<std::list<long>>(params, "ids")) {
                pendingBots.erase(id);
                if (BotObject2* const bot = getBot(id, eventParam<long>(params, "areaId")))
                    bot->removeFromMap();
            }
            break;
        // The server names all who are here next.
        case EvtGameEntered:
            pendingBots.clear();
            hideBots();
            break;
        default: break;
    }
}

// The followed quest

void AreaMap::setTaskGoalVO(const GoalVO& newGoal) {
    if (newGoal.getTaskGoalId() != goal.getTaskGoalId()) seeksGoal = newGoal.getTaskGoalId() != 0;
    goal = newGoal;
    hilightTargets();
    refreshFarmsFollow(goal);
}

void AreaMap::hilightTargets() {
    const auto targetOf = [this](const MapObject& object) -> const TargetObjectVO* {
        const auto find = [](const std::vector<TargetObjectVO>& targets, long id) -> const TargetObjectVO* {
            const auto found = std::ranges::find(targets, id, &TargetObjectVO::getSrc);
            return id && found != targets.end() ? &*found : nullptr;
        };
        const TaskGoal* const article = goal.getArticle();
        if (!article || article->getAreaId() != areaId) return nullptr;
        const auto* const link = find(goal.getTargetAreaLinks(), object.getAreaLinkId());
        const auto* const bot = dynamic_cast<const BotObject2*>(&object);
        return link || !bot ? link : find(goal.getTargetBots(), bot->getBotTplId());
    };
    forEach([&](MapObject& object) {
        if (object.getKind() == MapObject::Farm) return;
        const TargetObjectVO* const target = targetOf(object);
        object.setTaskHilight(target ? target->getStatus() : "", target ? target->getIconX() : 0,
                              target ? target->getIconY() : 0);
    });
}

void AreaMap::refreshFarmsFollow(const GoalVO& followed) {
    const FarmPoint* const point =
        followed.getNearestFarmPointVO(World::sharedInstance()->user()->getAreaId());
    for (const auto& object : objects[MapObject::Farm]) {
        if (auto* const farm = dynamic_cast<CommonFarmObject*>(object.get())) farm->setFarmFollow(point);
    }
}

const MapObject* AreaMap::takeObjectToFollow() {
    if (!seeksGoal) return nullptr;
    const MapObject* const found = find([](const MapObject& object) {
        return object.getFollow() && !object.getSubId() && object.getIsVisible() && object.isPlaced();
    });
    seeksGoal = !found;
    return found;
}

// Touches

MapObject* AreaMap::find(const std::function<bool(const MapObject&)>& test) const {
    for (const int kind : TouchOrder) {
        const auto found = std::find_if(objects[kind].rbegin(), objects[kind].rend(),
                                        [&](const auto& it) { return !it->isRemoved() && test(*it); });
        if (found != objects[kind].rend()) return found->get();
    }
    return nullptr;
}

MapObject* AreaMap::selectObject(const Point& world) { return selectObjectLocalSpace(toLocal(world), 0); }

MapObject* AreaMap::selectObjectLocalSpace(const Point& point, long subId) {
    unselectAllObjects();
    const auto isThere = [&](const MapObject& it) { return it.getSubId() == subId && it.getIsVisible(); };
    MapObject* touched =
        find([&](const MapObject& it) { return isThere(it) && it.isIntersectMarker(point); });
    if (!touched) touched = find([&](const MapObject& it) { return isThere(it) && it.isIntersect(point); });
    if (touched) touched->setIsSelected(true);
    return touched;
}

void AreaMap::unselectAllObjects() {
    forEach([](MapObject& object) { object.setIsSelected(false); });
}

MapObject* AreaMap::getSelectedObject() const {
    return find([](const MapObject& object) { return object.getIsSelected(); });
}

// The frame

void AreaMap::update(float dt) {
    // Those of the next area are told together with the journey, before this one is left.
    if (!pendingBots.empty() && areaId == World::sharedInstance()->user()->getAreaId()) {
        waited += dt;
        if (waited > Patience || areLinksLoaded()) loadBots();
    }
    updateWithSubId(dt, 0);
    GUIFrame::update(dt);
}

void AreaMap::updateWithSubId(float dt, long subId) {
    for (const int kind : TouchOrder) updateArray(kind, dt, subId);
}

/// A crowd is updated over several frames.
void AreaMap::updateArray(int kind, float dt, long subId) {
    Objects& all = objects[kind];
    std::erase_if(all, [](const auto& object) { return object->isRemoved(); });
    const auto start = engine::Clock::now();
    for (size_t done = 0; done < all.size(); ++done) {
        const intrusive_ptr<MapObject> object = all[resumeAt[kind]++ % all.size()];
        if (object->getSubId() != subId || !object->getIsVisible()) continue;
        object->update(dt);
        if (engine::Clock::now() - start > UpdateBudget) return;
    }
}

void AreaMap::draw() { drawWithSubId(0); }

void AreaMap::drawWithSubId(long subId) {
    const auto all = [](const MapObject&) { return true; };
    const auto over = [](const MapObject& object) { return !isUnderBots(object); };
    std::ranges::stable_sort(objects[MapObject::Bot],
                             [](auto& a, auto& b) { return a->getPosition().y > b->getPosition().y; });
    drawArray(MapObject::Razmap, subId, all);
    drawArray(MapObject::Swf, subId, isUnderBots);
    drawArray(MapObject::Farm, subId, isUnderBots);
    drawArray(MapObject::Bot, subId, all);
    drawArray(MapObject::Swf, subId, over);
    drawArray(MapObject::Farm, subId, over);
    drawArray(MapObject::Button, subId, all);
}

void AreaMap::drawArray(int kind, long subId, const std::function<bool(const MapObject&)>& test) {
    for (const auto& object : objects[kind]) {
        if (object->getSubId() == subId && !object->isRemoved() && test(*object)) object->visit();
    }
}

void AreaMap::suspend(long subId) {
    forEach([&](MapObject& object) {
        if (!subId || object.getSubId() == subId) object.suspend();
    });
    TAnimationsManager::GetSharedInstance()->RemoveUnusedDefenitions();
    Image::removeUnusedTextures();
}

void AreaMap::resume(long subId) {
    forEach([&](MapObject& object) {
        if (object.getSubId() != subId) return;
        object.resume();
        object.applyHilight();
    });
}
