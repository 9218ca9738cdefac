#include "game/area/map/area_button.h"

#include "game/app/world.h"
#include "game/area/map/area_string.h"
#include "game/data/areas.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/set_button.h"

namespace {

/// "RedMini" and "RedHuge" are red.
std::string colorName(const std::string& type) {
    if (type.empty()) return "Green";
    for (const std::string name : {"Green", "Red"}) {
        if (type == name + "Mini" || type == name + "Huge") return name;
    }
    return type;
}

}  // namespace

GUIAreaButton* GUIAreaButton::areaButton(AreaMap* map) { return engine::create<GUIAreaButton>(map); }

GUIAreaButton::GUIAreaButton(AreaMap* map) : MapObject(Button, map), button(GUISetButton::createEmpty()) {
    addChild(button.get());
}

GUIAreaButton::~GUIAreaButton() = default;

bool GUIAreaButton::initWithAreaLink(long areaLinkId, const std::string& areaString) {
    if (!MapObject::initWithAreaLink(areaLinkId, areaString)) return false;
    const AreaLink& link = *World::sharedInstance()->areaLinks.get(areaLinkId);
    const AreaString values(areaString);
    setPosition({float(values.number("x:")), float(-values.number("y:"))});
    button->initWithLabelAndColor(values.number("title:") == 1 ? link.getAreaObjBtnTitle() : link.getTitle(),
                                  colorName(values.get("buttonType:")));
    button->setPosition(0, 0, Place::Left | Place::Top);
    placeMarker();
    return true;
}

engine::Point GUIAreaButton::getMarkerPoint() const {
    return MapObject::getMarkerPoint() + engine::Point{button->getWidth() / 2.f, 0};
}

void GUIAreaButton::setIsSelected(bool selected) {
    MapObject::setIsSelected(selected);
    button->setIsTouched(selected);
}

bool GUIAreaButton::isIntersect(const engine::Point& point) const {
    const engine::Point inside = point - getPosition();
    return inside.x > 0 && inside.x < button->getWidth() && inside.y < 0 && inside.y > -button->getHeight();
}
