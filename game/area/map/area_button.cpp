#include "game/area/map/area_button.h"

#include <algorithm>
#include <initializer_list>

#include "game/app/world.h"
#include "game/area/map/area_string.h"
#include "game/data/areas.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/set_button.h"

namespace {

ButtonColor colorOf(const std::string& type) {
    const auto isOneOf = [&](std::initializer_list<const char*> types) {
        return std::ranges::find(types, type) != types.end();
    };
    if (isOneOf({"", "Green", "GreenMini", "GreenHuge"})) return "Green";
    if (isOneOf({"Red", "RedMini", "RedHuge"})) return "Red";
    if (type == "Blue") return "Blue";
    return type == "DarkGreen" ? ButtonColor::DarkGreen : ButtonColor::Yellow;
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
                                  colorOf(values.get("buttonType:")));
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
