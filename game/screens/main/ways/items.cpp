// Things: their window, chests, repair and improvement. What the main screen does for them.

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/game_settings.h"
#include "game/gui/game_services.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/chest.h"
#include "game/windows/items/enchants.h"
#include "game/windows/items/info/item_info.h"
#include "game/windows/items/item_place.h"
#include "game/windows/items/recommended_enchants_window.h"
#include "game/windows/items/recommended_items_window.h"
#include "game/windows/items/repair_window.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::ItemInfo>(MainGUI& screen) {
    Gui::game().showItem = [&screen](long itemTplId, const std::string& playerItem) {
        const World& world = *World::sharedInstance();
        const ItemData* const item = World::sharedInstance()->user()->bag.getItem(playerItem);
        const NpcItem* const offer =
            world.getNpcItemPtrByNpcIdAndItemTplId(world.getSettings().globalStoreNpc, itemTplId);
        screen.showItemInfo(item ? item->getMyPlace() : ItemPlace::Chat, itemTplId, item ? *item : ItemData(),
                            offer ? *offer : NpcItem());
    };
    return GUIItemInfo::itemInfo();
}

template <>
GUIWidget* make<Window::Repair>(MainGUI&) {
    return GUIRepairWindow::createRepairWindow();
}

template <>
GUIWidget* make<Window::RecommendedItems>(MainGUI&) {
    return GUIRecommendedItemsWindow::createRecommendedWindow();
}

template <>
GUIWidget* make<Window::RecommendedEnchants>(MainGUI&) {
    return GUIRecommendedEnchantsWindow::createRecommendedEnchantsWindow();
}

template <>
GUIWidget* make<Window::Enchants>(MainGUI&) {
    return GUIEnchants::enchantsWindow();
}

template <>
GUIWidget* make<Window::Chest>(MainGUI&) {
    return GUIChest::chest();
}

}  // namespace Modules::MainWindow

void MainGUI::showItemInfo(const std::string& place, long itemTplId, const ItemData& item,
                           const NpcItem& offer, const boost::optional<GUIItemInfoState>& state,
                           const boost::optional<long>& count) {
    if (auto* info = getItemInfo()) info->openFromPlace(place, itemTplId, item, offer, state, count);
}

void MainGUI::showItemInfo(const NpcItem& offer, long npcId) {
    if (auto* info = getItemInfo()) info->openFromStore(offer, npcId);
}

void MainGUI::showEnchantItemInfo(long itemTplId, const std::string& place, long value) {
    if (auto* info = getItemInfo()) info->openFromEnchant(itemTplId, place, value);
}

void MainGUI::showHouseItemInfo(long houseId, const std::string& place, long itemTplId,
                                const ItemData& item) {
    if (auto* info = getItemInfo()) info->openFromHouse(houseId, place, itemTplId, item);
}

void MainGUI::showBuffInfo(const GUIBuffData& buff) {
    if (auto* info = getItemInfo()) info->openFromBuff(buff);
}

void MainGUI::showTradeItemInfo(const ItemData& item) {
    if (auto* info = getItemInfo()) info->openFromTrade(item);
}

void MainGUI::hideItemInfo() {
    if (auto* info = getItemInfo()) info->close();
}

void MainGUI::openChest(long houseId, const std::string& title) {
    if (auto* chest = getChestWindow()) chest->openWithData(houseId, title);
}

void MainGUI::showRepairWindow(const ItemData& item, bool putOn) {
    if (auto* repair = getRepairWindow()) repair->openWithItem(item, putOn);
}

void MainGUI::openEnchantsWindow(const ItemData& item) {
    if (auto* enchants = getEnchantsWindow()) enchants->openWithItemInfo(item);
}

void MainGUI::addEnchant(long itemTplId) {
    if (auto* enchants = getEnchantsWindow()) enchants->addEnchant(itemTplId);
}

void MainGUI::removeEnchant(long itemTplId) {
    if (auto* enchants = getEnchantsWindow()) enchants->removeEnchant(itemTplId);
}

void MainGUI::openRecommendedItemsWindow(const std::vector<const Slot*>& slots) {
    if (auto* advice = getRecommendedItemsWindow()) advice->openWithSlots(slots);
}

void MainGUI::openRecommendedEnchantsWindow(const std::string& slotCode, long itemTplId) {
    if (auto* advice = getRecommendedEnchantsWindow()) advice->openWithEnchant(slotCode, itemTplId);
}

void MainGUI::refreshPersSelfSpells() { Model::sharedInstance()->scheduleEvent(EvtBagChanged); }
