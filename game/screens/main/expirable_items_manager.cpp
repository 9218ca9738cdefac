#include "game/screens/main/expirable_items_manager.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/notifications/item_notices.h"

namespace {

/// After the start the player has other things to read first.
float untilNotices = 10;

}  // namespace

void ExpirableItemsManager::onUserInfo() {
    if (!user().expirableItems.empty()) return;
    for (const auto& [id, item] : user().bag.items) {
        if (item.getExpireTime() > 0 && item.getArticle()) user().expirableItems[id] = item.getArticle()->id;
    }
    settingsChanged = !user().expirableItems.empty();
}

void ExpirableItemsManager::setExpirableItemsSettings() {
    std::erase_if(user().expirableItems, [this](const auto& entry) {
        const auto& [id, itemTplId] = entry;
        if (user().bag.getItem(id)) return false;
        expire(id, itemTplId);
        return true;
    });
    settingsChanged = true;
}

void ExpirableItemsManager::expirableItemChange(const ItemData& item, bool added) {
    user().expirableItems.erase(item.getId());
    settingsChanged = true;
    if (!item.getArticle()) return;
    if (added) {
        user().expirableItems[item.getId()] = item.getArticle()->id;
    } else if (item.getExpireTime() <= core::services().serverTime()) {
        expire(item.getId(), item.getArticle()->id);
    }
}

void ExpirableItemsManager::expire(const std::string& itemId, long itemTplId) {
    if (World::sharedInstance()->itemTpls.get(itemTplId)) expiredItems[itemId] = itemTplId;
}

void ExpirableItemsManager::update(float dt) {
    GUIFrame::update(dt);
    updateClosed(dt);
}

void ExpirableItemsManager::updateClosed(float dt) {
    GUIFrame::updateClosed(dt);
    untilNotices = std::max(untilNotices - dt, 0.f);
    if (untilNotices == 0) {
        for (const auto& [id, itemTplId] : std::exchange(expiredItems, {})) {
            World::sharedInstance()->gui()->addNotificationItem(
                engine::create<Modules::Notifications::ExpiredItem::ItemFrame>(itemTplId));
        }
    }
    if (std::exchange(settingsChanged, false)) user().saveExpirableItemSettings();
}
