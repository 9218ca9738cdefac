#include "game/screens/main/notifications/items_frame.h"

#include "game/screens/main/notifications/item_frame.h"

namespace Gui::Notification {

ItemsFrame::ItemsFrame(unsigned limit) : limit(int(limit)) {
    setLayout(Column)->setLayoutAnchor(Place::CentreX | Place::Bottom);
}

void ItemsFrame::addNotificationItem(Item::Frame* item) {
    item->setIsTransparent(false);
    addWidget(item, 0, 0, true);
    restate();
}

void ItemsFrame::removeNotificationItem(Item::Frame* item) {
    removeWidget(item, false, true);
    restate();
}

void ItemsFrame::play() {
    isPaused = false;
    restate();
}

void ItemsFrame::pause() {
    isPaused = true;
    restate();
}

void ItemsFrame::restate() {
    const int firstShown = isPaused ? getWidgetCount() : getWidgetCount() - limit;
    for (int i = 0; i < getWidgetCount(); ++i) getWidget<Item::Frame>(i)->setIsStarted(i >= firstShown);
}

}  // namespace Gui::Notification
