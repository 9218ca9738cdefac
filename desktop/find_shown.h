#pragma once

#include <ranges>

#include "engine/node.h"
#include "game/gui/widgets/widget.h"

namespace desktop {

/// What lies on top, of those that can be seen; null when there is none. enabled: and that take touches.
template <class T, class Condition>
T* findShown(const engine::Node* node, const Condition& fits, bool enabled = false) {
    const auto* const widget = dynamic_cast<const GUIWidget*>(node);
    if (!node || !node->getIsVisible() || (widget && widget->getIsHidden())) return nullptr;
    if (enabled && widget && !widget->getIsEnabled()) return nullptr;
    for (const auto& child : std::views::reverse(node->children())) {
        if (T* const found = findShown<T>(child.get(), fits, enabled)) return found;
    }
    T* const candidate = dynamic_cast<T*>(const_cast<engine::Node*>(node));
    return candidate && fits(*candidate) ? candidate : nullptr;
}

}  // namespace desktop
