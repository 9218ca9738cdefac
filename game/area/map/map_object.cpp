/*
 * Gives the things on the map what they have in common: a link to an area, visibility, a ring and
 * a marker with an icon. The marker is a widget in the frame of the map or of a room's window, not
 * a child of the object, so it has to be placed and removed separately. Changes of icon or
 * visibility end in applyHilight, which takes the marker down and puts it up again if it may show.
 */
#include "game/area/map/map_object.h"

#include "game/app/world.h"
#include "game/area/map/area_map.h"
#include "game/area/map/area_string.h"
#include "game/area/travel/sub_area_window.h"
#include "game/data/areas.h"
#include "game/data/npcs.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

using engine::Point;

MapObject::MapObject(int kind, AreaMap* map)
    : kind(kind), map(map->getWeak()), marker(ActionPointer::actionPointer(ActionPointer::Down)) {
    marker->setIsPined(true);
    marker->setIsVisible(false);
}

// The frame holds the marker too, and would go on showing it after the object is gone.
MapObject::~MapObject() { hideMarker(); }

// The object does not keep the map alive, so this is null once the map has gone.
AreaMap* MapObject::getMap() const { return static_cast<AreaMap*>(map.lock().get()); }

bool MapObject::initWithAreaLink(long newLinkId, const std::string& areaString) {
    const World& world = *World::sharedInstance();
    const AreaLink* const link = world.areaLinks.get(newLinkId);
    if (!link) return false;
    areaLinkId = newLinkId;
    linkOrder = link->getOrder();
    const Npc* const npc = world.npcs.get(link->getNpcId());
    if (npc && npc->showRing) setRing("static/data/gui/location/npcRing.png");
    initWithAreaString(areaString);
    return true;
}

void MapObject::initWithAreaString(const std::string& areaString) {
    const AreaString values(areaString);
    subId = values.number("sub:");
    if (values.has("animSpeed:")) animationSpeed = values.decimal("animSpeed:");
    iconOffset = {float(values.number("iconX:")), float(-values.number("iconY:"))};
}

bool MapObject::isOnCurrentArea() const {
    const World& world = *World::sharedInstance();
    const AreaLink* const link = world.areaLinks.get(areaLinkId);
    // An object without a known link counts as being here.
    return !link || link->getFromId() == World::sharedInstance()->user()->getAreaId();
}

void MapObject::removeFromMap() {
    // From now on applyHilight shows nothing, even if an event still sets an icon.
    removed = true;
    hideMarker();
}

void MapObject::SetObjectVisible(bool visible) {
    objectVisible = visible;
    setIsVisible(visible);
    // Hiding the object does not hide its marker, which hangs elsewhere.
    applyHilight();
}

void MapObject::setRing(const std::string& picture) {
    if (ring) {
        ring->setSprite(picture);
        return;
    }
    ring = GUISprite::spriteWithName(picture);
    ring->setSpriteAntiAlias(true);
    addChild(ring.get());
}

// The marker

/// Rooms of the area are shown in a window, which then also shows the markers of their things.
GUIFrame* MapObject::display() const {
    if (!subId) return getMap();
    const MainGUI* const screen = World::sharedInstance()->gui();
    const GUISubAreaWindow* const window = screen ? screen->getSubAreaWindow() : nullptr;
    return window ? window->getView() : nullptr;
}

/// The window's origin is at the bottom.
int MapObject::displayHeight() const {
    const GUIFrame* const room = subId ? display() : nullptr;
    return room ? room->getHeight() : 0;
}

void MapObject::placeMarker() {
    if (!marker->getIsVisible()) return;
    const Point point = getMarkerPoint();
    // In a room 400 high, a point at y -50 lands at 350; on the map nothing is added.
    marker->setPosition(int(point.x), int(point.y) + displayHeight(), Place::CentreX | Place::Bottom);
}

void MapObject::hideMarker() {
    marker->stopAnim();
    marker->setIsVisible(false);
    if (GUIFrame* const frame = marker->getParentFrame()) frame->removeWidget(marker.get(), false, true);
}

void MapObject::applyHilight() {
    // A quest's icon goes before the object's own, and that before the dialogue's. The others are
    // kept and return when the first is cleared.
    const std::string& icon = !taskHilight.empty()      ? taskHilight
                              : !defaultHilight.empty() ? defaultHilight
                                                        : dialogueHilight;
    // Comes before the checks, so that an empty icon or a closed window also removes the marker.
    hideMarker();
    GUIFrame* const frame = display();
    if (icon.empty() || !objectVisible || removed || !frame) return;
    marker->setIcon("static/data/gui/follow/" + icon + "ActionIcon.png");
    marker->playAnim();
    // Must precede placeMarker, which skips a hidden marker.
    marker->setIsVisible(true);
    placeMarker();
    frame->addWidget(marker.get());
}

void MapObject::setTaskHilight(const std::string& icon, float x, float y) {
    taskIconOffset = {x, -y};
    setFollow(!icon.empty());
    // Nothing was shown for a quest and nothing is to be, so the marker need not be rebuilt.
    if (icon.empty() && taskHilight.empty()) return;
    taskHilight = icon;
    applyHilight();
}

void MapObject::setDefaultHilight(const std::string& icon) {
    defaultHilight = icon;
    applyHilight();
}

void MapObject::setDialogueHilight(const std::string& icon) {
    dialogueHilight = icon;
    applyHilight();
}

bool MapObject::isIntersectMarker(const Point& point) const {
    // The same shift as in placeMarker; without it touches in a room would miss the marker.
    return marker->getIsVisible() && marker->isIntersectLocal({point.x, point.y + displayHeight()});
}
