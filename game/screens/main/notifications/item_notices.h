#pragma once

#include <string>
#include <vector>

#include "game/screens/main/notifications/item_frame.h"

class GUILabel;
struct Collection;
struct ItemData;

namespace Gui::Notification {
class ItemsFrame;
}

// Notices about the player's things. Each goes into the strip with MainGUI::addNotificationItem().
namespace Modules::Notifications {

namespace BrokenItem {
class ItemFrame : public Gui::Notification::Item::Frame {
public:
    explicit ItemFrame(const ItemData& item);
    static std::string keyOf(const std::string& itemId) { return "broken " + itemId; }
};
}  // namespace BrokenItem

namespace UniqueItem {
class ItemFrame : public Gui::Notification::Item::Frame {
public:
    explicit ItemFrame(const ItemData& item);

    void update(float dt) override;

private:
    void showTimeLeft();

    const double expireTime;  // of the server; 0 when it lasts
    int secondsLeft = -1;
    GUILabel* timeLabel = nullptr;
};
}  // namespace UniqueItem

namespace ExpiredItem {
class ItemFrame : public Gui::Notification::Item::Frame {
public:
    explicit ItemFrame(long itemTplId);
};
}  // namespace ExpiredItem

namespace Collections {
/// The player has got some pieces of a collection, which are marked.
class ItemFrame : public Gui::Notification::Item::Frame {
public:
    ItemFrame(const Collection& collection, const std::vector<long>& marked);
    const std::vector<long>& getHighlightItemTplIds() const { return marked; }

private:
    GUIWidget* createCell(long itemTplId) const;

    const std::vector<long> marked;
};

/// One for each collection that the item belongs to. What an older notice marks stays marked.
void addNotificationItems(Gui::Notification::ItemsFrame& strip, long itemTplId);
}  // namespace Collections

}  // namespace Modules::Notifications
