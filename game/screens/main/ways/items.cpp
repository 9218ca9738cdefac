// Things: their window, chests, repair and improvement. What the main screen does for them.

#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::ItemInfo>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Repair>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::RecommendedItems>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::RecommendedEnchants>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Enchants>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Chest>(MainGUI&) {
    return notWritten();
}

}  // namespace Modules::MainWindow

void MainGUI::showItemInfo(const std::string&, long, const ItemData&, const NpcItem&,
                           const boost::optional<GUIItemInfoState>&, const boost::optional<long>&) {}
void MainGUI::showItemInfo(const NpcItem&, long) {}
void MainGUI::showEnchantItemInfo(long, const std::string&, long) {}
void MainGUI::showHouseItemInfo(long, const std::string&, long, const ItemData&) {}
void MainGUI::showBuffInfo(const GUIBuffData&) {}
void MainGUI::showTradeItemInfo(const ItemData&) {}
void MainGUI::hideItemInfo() {}
void MainGUI::openChest(long, const std::string&) {}
void MainGUI::showRepairWindow(const ItemData&, bool) {}
void MainGUI::openEnchantsWindow(const ItemData&) {}
void MainGUI::addEnchant(long) {}
void MainGUI::removeEnchant(long) {}
void MainGUI::openRecommendedItemsWindow(const std::vector<const Slot*>&) {}
void MainGUI::openRecommendedEnchantsWindow(const std::string&, long) {}
void MainGUI::refreshPersSelfSpells() {}
