// Shops, auction, trade, bank and gifts. What the main screen does for them.

#include "game/app/world.h"
#include "game/data/game_settings.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/auction/auction.h"
#include "game/windows/economy/bank/bank.h"
#include "game/windows/economy/chest_bonus_icon.h"
#include "game/windows/economy/daily_bonus_window.h"
#include "game/windows/economy/store.h"
#include "game/windows/economy/trade/my_trade_frame.h"
#include "game/windows/economy/trade/trade_dialog.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::Trade>(MainGUI&) {
    return GUITradeDialog::create();
}

template <>
GUIWidget* make<Window::ChestBonusIcon>(MainGUI&) {
    return GUIChestBonusIcon::create();
}

template <>
GUIWidget* make<Window::Store>(MainGUI&) {
    return GUIStore::createStore();
}

template <>
GUIWidget* make<Window::Auction>(MainGUI&) {
    return GUIAuction::createAuctionWindow();
}

template <>
GUIWidget* make<Window::Bank>(MainGUI&) {
    return GUIBank::createBank();
}

template <>
GUIWidget* make<Window::DailyBonus>(MainGUI&) {
    return GUIDailyBonusWindow::createDailyBonusWindow();
}

}  // namespace Modules::MainWindow

void MainGUI::openStoreWithNpcId(long npcId) {
    auto* const store = getStoreWindow();
    if (store && isInterfaceAvailable("store", TRANSLATE("Магазин"))) store->openWithNpcId(npcId);
}

void MainGUI::createAuctionLot(const std::string& itemId) {
    GUIAuction* const auction = getAuctionWindow();
    if (auction && isInterfaceAvailable("auction", TRANSLATE("Аукцион"))) auction->openWithLotCreation(itemId);
}

void MainGUI::auctionWithItemTplFinding(long itemTplId) {
    GUIAuction* const auction = getAuctionWindow();
    if (auction && isInterfaceAvailable("auction", TRANSLATE("Аукцион")))
        auction->openWithItemTplFinding(itemTplId);
}

void MainGUI::closeAuctionWindow() { closeWindows({Window::Auction}); }

void MainGUI::addItemToTrade(const ItemData& item, long count) {
    if (auto* dialog = getTradeDialog()) dialog->getMyFrame()->addItemToList(item, count);
}

void MainGUI::onButtonStore() {
    GUIStore* const store = getStoreWindow();
    const long globalStore = World::sharedInstance()->getSettings().globalStoreNpc;
    if (store && store->getIsOpen() && store->getNpcId() == globalStore) return store->close();
    openStoreWithNpcId(globalStore);
}
