#include "game/gui/widgets/sight.h"

#include <algorithm>

#include "engine/screen.h"
#include "game/gui/widgets/widget.h"

using engine::Point;

namespace Gui {

namespace {

constexpr double Moment = 0.5, LookInterval = 0.1;  // seconds
constexpr int EffectFrames = 4;                     // until all windows have heard of a touch

std::vector<Touchable> lookAt(GUIWidget& screen) {
    const engine::Size window = engine::Screen::shared().windowSize();
    std::vector<Touchable> things;
    screen.listTouchable(screen.toWorld({}) - screen.getPosition(), {0, 0, window.width, window.height},
                         things);
    return things;
}

/// Null for nothing.
const Touchable* find(const std::vector<Touchable>& things, const Point& point) {
    const auto topmost = std::find_if(things.rbegin(), things.rend(),
                                      [&](const Touchable& it) { return it.place.contains(point); });
    return topmost == things.rend() ? nullptr : &*topmost;
}

/// Also after its end: another one may have its address by then.
bool isSame(const Touchable* a, const Touchable* b) {
    if (!a || !b || a->meaning != b->meaning) return a == b;
    return a->meaning < 0 || (!a->widget.owner_before(b->widget) && !b->widget.owner_before(a->widget));
}

}  // namespace

void Sight::update(GUIWidget& screen, float dt) {
    time += dt;
    if (effectFrames > 0) {
        --effectFrames;
        expected = time;
    }
    if (!looks.empty() && time - looks.back().time < LookInterval) return;
    std::erase_if(looks, [this](const Look& it) { return it.time < time - Moment; });
    looks.push_back({time, lookAt(screen)});
}

void Sight::expectEffect() { effectFrames = EffectFrames; }

bool Sight::isNew(GUIWidget& screen, const Point& point, std::optional<float> sinceTap) {
    const std::vector<Touchable> things = lookAt(screen);
    const bool isLooking = !sinceTap || *sinceTap >= BetweenTaps || known.empty();
    if (isLooking) {
        const double since = sinceTap ? time - Moment : std::max(time - Moment, expected);
        const auto before = std::ranges::find_if(looks, [=](const Look& it) { return it.time >= since; });
        known = before == looks.end() ? things : before->things;
    }
    const bool isNew = !isSame(find(known, point), find(things, point));
    if (isLooking && isNew) known.clear();  // he hasn't begun with anything, and looks why
    return isNew;
}

}  // namespace Gui
