// Shops, auction, trade, bank and gifts. What the main screen does for them.

#include "game/app/world.h"
#include "game/data/game_settings.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/store.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::Trade>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::ChestBonusIcon>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Store>(MainGUI&) {
    return GUIStore::createStore();
}

template <>
GUIWidget* make<Window::Auction>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Bank>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::DailyBonus>(MainGUI&) {
    return notWritten();
}

}  // namespace Modules::MainWindow

void MainGUI::openStoreWithNpcId(long npcId) {
    auto* const store = getStoreWindow();
    if (store && isInterfaceAvailable("store", TRANSLATE("Магазин"))) store->openWithNpcId(npcId);
}

void MainGUI::createAuctionLot(const std::string&) {}
void MainGUI::auctionWithItemTplFinding(long) {}
void MainGUI::addItemToTrade(const ItemData&, long) {}
void MainGUI::onButtonStore() {
    GUIStore* const store = getStoreWindow();
    const long globalStore = World::sharedInstance()->getSettings().globalStoreNpc;
    if (store && store->getIsOpen() && store->getNpcId() == globalStore) return store->close();
    openStoreWithNpcId(globalStore);
}
