#pragma once

#include <ranges>
#include <string>

#include "engine/node.h"
#include "game/gui/text/rich_text_view.h"
#include "game/gui/widgets/label.h"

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

/// Parents before their children.
template <class Visit>
void visitShown(const engine::Node& node, const Visit& visit) {
    const auto* const widget = dynamic_cast<const GUIWidget*>(&node);
    if (!node.getIsVisible() || (widget && widget->getIsHidden())) return;
    visit(node);
    for (const auto& child : node.children()) visitShown(*child, visit);
}

/// Its own, without what it holds.
inline std::string textOf(const engine::Node& node) {
    if (const auto* const label = dynamic_cast<const GUILabel*>(&node)) return label->getString();
    if (const auto* const view = dynamic_cast<const GUIRichTextView*>(&node)) return view->getText();
    return {};
}

}  // namespace desktop
