// Shops, auction, trade, bank and gifts. What the main screen does for them.

#include "game/screens/main/main_gui.h"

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
    return notWritten();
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

void MainGUI::openStoreWithNpcId(long) {}
void MainGUI::createAuctionLot(const std::string&) {}
void MainGUI::auctionWithItemTplFinding(long) {}
void MainGUI::addItemToTrade(const ItemData&, long) {}
void MainGUI::onButtonStore() { openIfCloseAndCloseIfOpen(window(Window::Store)); }
