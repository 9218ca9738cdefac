#include "game/gui/widgets/root_frame.h"

#include <cmath>
#include <ranges>
#include <utility>

#include "engine/screen.h"
#include "game/core/services.h"

using engine::Event;
using engine::Point;
using engine::TouchSet;

namespace {

constexpr double Moment = 0.6;        // seconds that one needs to see what is new
constexpr double LookInterval = 0.1;  // seconds

Point placeOf(const TouchSet& touches) { return engine::Screen::shared().toScene(touches.any().location); }

float distance(const Point& a, const Point& b) { return std::hypot(a.x - b.x, a.y - b.y); }

/// The topmost of those that a touch there would reach; null for none.
const GUIWidget* find(const GUIWidget& where, const Point& point) {
    if (!where.isTouchContent(point)) return nullptr;
    for (const auto& node : std::views::reverse(where.children())) {
        const auto* const widget = dynamic_cast<const GUIWidget*>(node.get());
        const GUIWidget* const found = widget ? find(*widget, point) : nullptr;
        if (found) return found;
    }
    return &where;
}

}  // namespace

void GUIRootFrame::update(float dt) {
    GUIFrame::update(dt);
    if (lastTap && std::abs(core::services().serverTime() - lastLook) >= LookInterval) look();
}

void GUIRootFrame::look() {
    const GUIWidget* const now = find(*this, *lastTap);
    const double before = std::exchange(lastLook, core::services().serverTime());
    if (std::exchange(seen, now) != now) changed = before;
}

/// What he has tapped before may come back, as a blow does with the next round.
bool GUIRootFrame::isTooEarly(const Point& point) {
    if (!lastTap || distance(point, *lastTap) > TapReach) return false;
    look();
    const double age = lastLook - changed;
    return seen != tapped && age >= 0 && age < Moment;  // the clock may have been set back
}

bool GUIRootFrame::touchesBegan(TouchSet* touches, Event* event) {
    if (getCapturedWidget() || heldBack) {  // another finger
        letGo(event);
        return GUIFrame::touchesBegan(touches, event);
    }
    const Point point = placeOf(*touches);
    if (isTooEarly(point)) {
        heldBack = *touches;
        return true;
    }
    lastTap = point;
    tapped = seen = find(*this, point);
    lastLook = core::services().serverTime();
    return GUIFrame::touchesBegan(touches, event);
}

void GUIRootFrame::letGo(Event* event) {
    if (auto held = std::exchange(heldBack, std::nullopt)) GUIFrame::touchesBegan(&*held, event);
}

bool GUIRootFrame::touchesMoved(TouchSet* touches, Event* event) {
    if (lastTap && distance(placeOf(*touches), *lastTap) > TapReach) lastTap.reset();
    if (heldBack && lastTap) return true;
    letGo(event);
    return GUIFrame::touchesMoved(touches, event);
}

bool GUIRootFrame::touchesEnded(TouchSet* touches, Event* event) {
    if (std::exchange(heldBack, std::nullopt)) return true;
    return GUIFrame::touchesEnded(touches, event);
}
