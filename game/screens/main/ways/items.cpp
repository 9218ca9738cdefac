// Things: their window, chests, repair and improvement. What the main screen does for them.

#include "game/app/world.h"
#include "game/data/game_settings.h"
#include "game/gui/game_services.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/info/item_info.h"
#include "game/windows/items/item_place.h"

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

void MainGUI::openChest(long, const std::string&) {}
void MainGUI::showRepairWindow(const ItemData&, bool) {}
void MainGUI::openEnchantsWindow(const ItemData&) {}
void MainGUI::addEnchant(long) {}
void MainGUI::removeEnchant(long) {}
void MainGUI::openRecommendedItemsWindow(const std::vector<const Slot*>&) {}
void MainGUI::openRecommendedEnchantsWindow(const std::string&, long) {}
void MainGUI::refreshPersSelfSpells() {}
