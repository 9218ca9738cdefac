#include "game/gui/widgets/sight.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/screen.h"
#include "game/gui/widgets/frame.h"

using engine::Point;
using engine::Rect;

namespace Gui {

namespace {

constexpr double Memory = 1;  // seconds

}  // namespace

bool isSame(const std::weak_ptr<GUIWidget>& a, const std::weak_ptr<GUIWidget>& b) {
    return !a.owner_before(b) && !b.owner_before(a);
}

void Sight::look(GUIWidget& screen, double time) {
    std::erase_if(looks, [&](const Look& it) { return it.time < time - Memory || it.time == time; });
    std::vector<Thing> things;
    if (!looks.empty()) things.reserve(looks.back().things.size());
    const engine::Size window = engine::Screen::shared().windowSize();
    collect(screen, {0, 0, window.width, window.height}, things);
    looks.push_back({time, std::move(things)});
}

/// In the order in which they are drawn.
void Sight::collect(GUIWidget& widget, const Rect& seen, std::vector<Thing>& things) {
    if (!widget.getIsVisible() || widget.getIsHidden()) return;
    const Point origin = widget.toWorld({});
    const Rect place = intersection(
        {origin.x, origin.y, widget.getContentSize().width, widget.getContentSize().height}, seen);
    const bool canBeSeen = place.size.width > 0 && place.size.height > 0;
    if (widget.getIsModal())
        things.push_back({seen, widget.getWeak()});
    else if (canBeSeen && widget.GUIWidget::isTouchContent(widget.getWorldCenter()))
        things.push_back({place, widget.getWeak()});
    const auto* const frame = dynamic_cast<const GUIFrame*>(&widget);
    const Rect room = frame ? frame->getTouchArea(seen) : seen;
    for (const auto& node : widget.children()) {
        if (auto* const child = dynamic_cast<GUIWidget*>(node.get())) collect(*child, room, things);
    }
}

std::weak_ptr<GUIWidget> Sight::Look::at(const Point& point) const {
    for (const Thing& it : std::views::reverse(things)) {
        if (it.place.contains(point)) return it.widget;
    }
    return {};
}

std::weak_ptr<GUIWidget> Sight::at(const Point& point) const {
    return looks.empty() ? std::weak_ptr<GUIWidget>() : looks.back().at(point);
}

bool Sight::hasChanged(const Point& point, double since) const {
    const std::weak_ptr<GUIWidget> now = at(point);
    return std::ranges::any_of(looks,
                               [&](const Look& it) { return it.time > since && !isSame(it.at(point), now); });
}

}  // namespace Gui
