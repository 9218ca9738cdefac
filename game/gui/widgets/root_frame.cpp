#include "game/gui/widgets/root_frame.h"

#include <utility>

#include "engine/screen.h"
#include "engine/touch.h"

using engine::Event;
using engine::Point;
using engine::TouchSet;

namespace {

Point placeOf(const TouchSet& touches) { return engine::Screen::shared().toScene(touches.any().location); }

}  // namespace

void GUIRootFrame::update(float dt) {
    GUIFrame::update(dt);
    sight.update(*this, dt);
    sinceTap += dt;
}

std::function<void()> GUIRootFrame::awaitEffect() {
    return [this, alive = getWeak(), tap = taps] {
        if (!alive.expired() && tap == taps) sight.expectEffect();
    };
}

bool GUIRootFrame::isInRow(long& since, long first) const {
    const long before = std::exchange(since, taps);
    return first <= before && before < taps;
}

bool GUIRootFrame::touchesBegan(TouchSet* touches, Event* event) {
    if (!getCapturedWidget()) {  // else it is another finger
        const Point point = placeOf(*touches);
        const bool isAgain = lastTap && isOnePlace(point, *lastTap);
        tooEarly = sight.isNew(*this, point, isAgain ? std::optional(sinceTap) : std::nullopt);
        ++taps;
        if (!isAgain || sinceTap >= Gui::Sight::BetweenTaps) firstInRow = taps;
        if (!isAgain || sinceTap >= Gui::Sight::BetweenTries) firstTry = taps;
        lastTap = point;
        sinceTap = 0;
    }
    return GUIFrame::touchesBegan(touches, event);
}

bool GUIRootFrame::touchesMoved(TouchSet* touches, Event* event) {
    if (lastTap && !isOnePlace(placeOf(*touches), *lastTap)) {  // he drags
        lastTap.reset();
        tooEarly = false;
    }
    return GUIFrame::touchesMoved(touches, event);
}

bool GUIRootFrame::touchesEnded(TouchSet* touches, Event* event) {
    if (std::exchange(tooEarly, false)) {
        TouchSet nowhere{{touches->any().id, engine::Nowhere}};
        return GUIFrame::touchesEnded(&nowhere, event);
    }
    sight.expectEffect();
    return GUIFrame::touchesEnded(touches, event);
}
