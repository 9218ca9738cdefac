// What comes into the strip of notices.

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/travel/area_links.h"
#include "game/data/items.h"
#include "game/events/party.h"
#include "game/events/player.h"
#include "game/model/bag.h"
#include "game/model/player_services.h"
#include "game/model/user_vo.h"
#include "game/screens/main/expirable_items_manager.h"
#include "game/screens/main/hud/bottom_panel.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/notifications/item_notices.h"
#include "game/screens/main/notifications/items_frame.h"
#include "game/screens/main/notifications/news_notices.h"
#include "game/screens/main/notifications/request_notices.h"
#include "game/windows/social/heal_requested.h"

using namespace Modules::Notifications;

namespace {

/// Nothing without the game screen.
template <class Notice, class... Arguments>
void notify(const Arguments&... arguments) {
    if (world().gui() && world().gui()->getNotificationItemsFrame()) {
        world().gui()->addNotificationItem(engine::create<Notice>(arguments...));
    }
}

void showHealRequest(HealRequested* request) {
    GUIHealRequested* const window = world().gui() ? world().gui()->getHealRequestedDialog() : nullptr;
    if (window) window->withdraw(request->healer.nick);
    notify<Request::Heal::ItemFrame>(request);
}

ExpirableItemsManager* watch() { return world().gui() ? world().gui()->getExpirableItemsManager() : nullptr; }

}  // namespace

void MainGUI::installNotices() {
    PlayerServices& player = playerServices();
    player.showMoneyIncome = notify<MoneyIncome::ItemFrame, long, bool>;
    player.showFriendRequest = notify<Request::Friend::ItemFrame, BaseUser>;
    player.showClanRequest = notify<Request::Clan::ItemFrame, long, BaseUser>;
    player.showPartyRequest = notify<Request::Party::ItemFrame, PartyRequestEvent, BaseUser>;
    player.showRaidRequest = notify<Request::Raid::ItemFrame, RaidRequestEvent, BaseUser>;
    player.showQueueRequest = notify<InstanceRequestItemFrame, long, double>;
    player.showHealRequest = showHealRequest;
    player.showNotification = notify<Quests::ItemFrame, const Notification*, std::string>;

    player.onEntered = [] {
        if (watch()) watch()->onUserInfo();
    };
    player.onExpirableItemsLoaded = [] {
        if (watch()) watch()->setExpirableItemsSettings();
    };
    player.onExpirableItemChanged = [](const ItemData& item, bool added) {
        if (watch()) watch()->expirableItemChange(item, added);
    };
}

void MainGUI::addNotificationItem(Gui::Notification::Item::Frame* item) {
    if (auto* strip = getNotificationItemsFrame()) strip->addNotificationItem(item);
}

void MainGUI::removeNotificationItem(const std::string& key) {
    auto* const strip = getNotificationItemsFrame();
    if (auto* const item = strip ? strip->findNotificationItem(key) : nullptr) {
        strip->removeNotificationItem(item);
    }
}

void MainGUI::updateNotificationItemsFramePosition() {
    GUIWidget* const strip = getNotificationItemsFrame();
    if (!strip) return;
    const GUIAreaLinks* const links = getAreaLinks();
    const int below = heightOf(Window::ChatPanel) + getBottomPanel()->getFullHeight() +
                      (links ? links->getFullHeight() : 0);
    strip->setWidthAndHeight(getWidth(), getHeight() - below - getTopPanelHeight());
    strip->setPosition(0, below, Place::BottomLeft);
}

/// The news come a frame late: the item can be gone.
void MainGUI::onUserItemInfo(const std::string& itemId, bool hasMore, bool hasBroken) {
    removeNotificationItem(BrokenItem::ItemFrame::keyOf(itemId));
    auto* const strip = getNotificationItemsFrame();
    const ItemData* const item = World::sharedInstance()->user()->bag.getItem(itemId);
    if (!strip || !item || !item->getArticle()) return;
    if (hasMore) {
        Modules::Notifications::Collections::addNotificationItems(*strip, item->getArticle()->id);
        if (item->getArticle()->uniqueItem) notify<UniqueItem::ItemFrame>(*item);
    }
    if (hasBroken) notify<BrokenItem::ItemFrame>(*item);
}

void MainGUI::onFightResult(const FightResultVO& result) { notify<FightResults::ItemFrame>(result); }

void MainGUI::onUserFinishRecipe(long recipeId) {
    if (auto* const notice = FinishRecipe::ItemFrame::create(recipeId)) addNotificationItem(notice);
}

void MainGUI::onFarmPointAttacked(long farmPointId, const BaseUser& attacker) {
    notify<MinerAttackItemFrame>(farmPointId, attacker);
}
