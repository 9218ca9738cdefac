#include "game/gui/widgets/root_frame.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/screen.h"
#include "game/gui/widgets/sight.h"

using engine::Event;
using engine::Point;
using engine::TouchSet;

namespace {

// Seconds
constexpr double LookInterval = 0.1;
constexpr double Moment = 0.5;         // that one needs to see what is new
constexpr double MomentInPlace = 0.6;  // that an impatient finger needs to stop

constexpr int EffectFrames = 4;  // until all windows have heard of a touch

Point placeOf(const TouchSet& touches) { return engine::Screen::shared().toScene(touches.any().location); }

float distance(const Point& a, const Point& b) { return std::hypot(a.x - b.x, a.y - b.y); }

}  // namespace

GUIRootFrame::GUIRootFrame() : sight(std::make_unique<Gui::Sight>()) {}
GUIRootFrame::~GUIRootFrame() = default;

void GUIRootFrame::update(float dt) {
    GUIFrame::update(dt);
    time += dt;
    if (effectFrames > 0 && effectFrames--) expected = time;
    if (time - lastLook < LookInterval) return;
    lastLook = time;
    sight->look(*this, time);
}

/// What he has tapped before may come back, as a blow does with the next round.
bool GUIRootFrame::isTooEarly(const Point& point) {
    sight->look(*this, time);
    const std::weak_ptr<GUIWidget> now = sight->at(point);
    if (lastTap && distance(point, *lastTap) <= TapReach)
        return !Gui::isSame(now, tapped) && sight->hasChanged(point, time - MomentInPlace);
    return !dynamic_cast<const Gui::NeedsNoLook*>(now.lock().get()) &&
           sight->hasChanged(point, std::max(time - Moment, expected));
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
    tapped = sight->at(point);
    return GUIFrame::touchesBegan(touches, event);
}

void GUIRootFrame::letGo(Event* event) {
    if (auto held = std::exchange(heldBack, std::nullopt)) GUIFrame::touchesBegan(&*held, event);
}

bool GUIRootFrame::touchesMoved(TouchSet* touches, Event* event) {
    const Point point = placeOf(*touches);
    if (heldBack && distance(point, placeOf(*heldBack)) <= TapReach) return true;
    if (lastTap && distance(point, *lastTap) > TapReach) lastTap.reset();
    letGo(event);
    return GUIFrame::touchesMoved(touches, event);
}

bool GUIRootFrame::touchesEnded(TouchSet* touches, Event* event) {
    if (std::exchange(heldBack, std::nullopt)) return true;
    effectFrames = EffectFrames;
    return GUIFrame::touchesEnded(touches, event);
}
