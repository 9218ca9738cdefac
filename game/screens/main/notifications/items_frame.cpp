#include "game/screens/main/notifications/items_frame.h"

#include <algorithm>

#include "game/screens/main/notifications/item_frame.h"

namespace Gui::Notification {

ItemsFrame::ItemsFrame(unsigned limit) : limit(int(limit)) {
    setLayout(Column)->setLayoutAnchor(Place::CentreX | Place::Bottom);
}

void ItemsFrame::addNotificationItem(Item::Frame* item) {
    if (!item->getIsOpen()) return;
    if (Item::Frame* const older = findNotificationItem(item->getKey())) removeWidget(older, false, true);
    item->setIsTransparent(false);
    addWidget(item);
    restate();
    if (item->getIsForeground() && getParentFrame()) getParentFrame()->moveWidgetOnTop(this);
}

void ItemsFrame::removeNotificationItem(Item::Frame* item) {
    removeWidget(item, false, true);
    restate();
}

Item::Frame* ItemsFrame::findNotificationItem(const std::string& key) const {
    for (int i = 0; i < getWidgetCount() && !key.empty(); ++i) {
        auto* const item = getWidget<Item::Frame>(i);
        if (item->getKey() == key) return item;
    }
    return nullptr;
}

void ItemsFrame::play() {
    isPaused = false;
    restate();
}

void ItemsFrame::pause() {
    isPaused = true;
    restate();
}

void ItemsFrame::setWidthAndHeight(int width, int height) {
    if (width == getWidth() && height == getHeight()) return;
    GUIFrame::setWidthAndHeight(width, height);
    restate();
}

/// The newest one is shown in any case.
void ItemsFrame::restate() {
    int room = getHeight();
    int shown = 0;
    for (int i = getWidgetCount() - 1; i >= 0; --i) {
        auto* const item = getWidget<Item::Frame>(i);
        room -= item->getHeight();
        const bool isShown = !isPaused && shown < limit && (room >= 0 || shown == 0);
        item->setIsStarted(isShown);
        shown = isShown ? shown + 1 : limit;
    }
    setIsForeground(std::ranges::any_of(getWidgets(), [](const auto& it) { return it->getIsForeground(); }));
}

}  // namespace Gui::Notification
