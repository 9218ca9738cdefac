// The area, the ways out of it, and the world map. What the main screen does for them.

#include "game/area/screen/area_link_dialog.h"
#include "game/area/screen/main_area_frame.h"
#include "game/area/travel/area_fights_dialog.h"
#include "game/area/travel/area_link_confirm_window.h"
#include "game/area/travel/area_links.h"
#include "game/area/travel/sub_area_window.h"
#include "game/area/travel/teleport_dialog.h"
#include "game/area/travel/teleport_item_buy_dialog.h"
#include "game/area/travel/unique_item_buy_window.h"
#include "game/area/worldmap/map.h"
#include "game/screens/main/hud/bottom_panel.h"
#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::AreaFights>(MainGUI&) {
    return GUIAreaFightsDialog::areaFightsDialog();
}

template <>
GUIWidget* make<Window::AreaLinkDialog>(MainGUI&) {
    return GUIAreaLinkDialog::areaLinkDialog();
}

/// Above the bag and the map; the chat moves it with itself.
template <>
GUIWidget* make<Window::AreaLinks>(MainGUI& screen) {
    GUIAreaLinks* const links = GUIAreaLinks::areaLinks();
    const int below = screen.getBottomPanel()->getFullHeight();
    links->setPosition(screen.getWidth() / 2, below + 2, Place::CentreX | Place::Bottom);
    return links;
}

template <>
GUIWidget* make<Window::UniqueItemBuy>(MainGUI&) {
    return GUIUniqueItemBuyWindow::createUniqueItemBuyWindow();
}

template <>
GUIWidget* make<Window::MainArea>(MainGUI&) {
    return engine::create<GUIMainAreaFrame>();
}

template <>
GUIWidget* make<Window::SubArea>(MainGUI& screen) {
    const auto& area = screen.getMainAreaFrame()->getMainAreaIntrusivePtr();
    return GUISubAreaWindow::createSubAreaWindow(area->getAreaMapIntrusivePtr());
}

template <>
GUIWidget* make<Window::Teleport>(MainGUI&) {
    return GUITeleportDialog::teleportDialog();
}

template <>
GUIWidget* make<Window::TeleportItemBuy>(MainGUI&) {
    return GUITeleportItemBuyDialog::create();
}

template <>
GUIWidget* make<Window::AreaLinkConfirm>(MainGUI&) {
    return GUIAreaLinkConfirmWindow::create();
}

template <>
GUIWidget* make<Window::Map>(MainGUI&) {
    return GUIMap::createMap();
}

}  // namespace Modules::MainWindow

void MainGUI::suspendArea() {
    if (GUIMainArea* const area = getMainArea()) area->suspend();
}

void MainGUI::resumeArea() {
    if (GUIMainArea* const area = getMainArea()) area->resume();
}

void MainGUI::unselectAreaObjects() {
    if (GUIMainArea* const area = getMainArea()) area->unselectAllObjects();
}

long MainGUI::getMainAreaId() const {
    const GUIMainArea* const area = getMainArea();
    return area ? area->getAreaId() : 0;
}

std::string MainGUI::getAreaXmlName() const {
    const GUIMainArea* const area = getMainArea();
    return area ? area->getAreaXmlName() : "";
}

void MainGUI::showAreaLinkDialog(long areaLinkId) {
    if (auto* const dialog = getAreaLinkDialog()) dialog->openWithAreaLinkId(areaLinkId);
}

void MainGUI::disableLocationButton(long seconds) {
    if (auto* const links = getAreaLinks()) links->disableLocationButton(seconds);
}

void MainGUI::openSubAreaWindow(long subAreaId, long goalId) {
    auto* const room = getSubAreaWindow();
    if (!room) return;
    room->openWithSubAreaId(subAreaId, goalId);
    room->placeOnScreen(getWidth(), getHeight());
}

void MainGUI::openTeleportDialog(long areaId, long farmPointId, const BaseUser& user) {
    if (auto* const offer = getTeleportDialog())
        offer->openWithAreaId(areaId, farmPointId, user, false, false);
}

void MainGUI::closeTeleportDialog() { closeWindows({Window::Teleport}); }

void MainGUI::openTeleportItemBuyDialog(long id, bool isArea, bool hasItem, bool isOverloaded, bool isTired) {
    if (auto* const offer = getTeleportItemBuyDialog())
        offer->openWithAreaId(id, isArea, hasItem, isOverloaded, isTired);
}

void MainGUI::closeTeleportItemBuyDialog() { closeWindows({Window::TeleportItemBuy}); }

void MainGUI::openAreaLinkConfirmWindow(long areaLinkId, const ActionDialogData& question) {
    if (auto* const window = getAreaLinkConfirmWindow()) window->openWithData(areaLinkId, question);
}

void MainGUI::hideGUIMap() { closeWindows({Window::Map}); }

void MainGUI::refreshAreaMusic() {
    if (GUIMainArea* const area = getMainArea()) area->refreshMusic();
}

void MainGUI::openUniqueItemBuyWindow(const std::vector<long>& npcIds, long itemTplId) {
    if (auto* const window = getUniqueItemBuyWindow()) window->openWithData(npcIds, itemTplId);
}
