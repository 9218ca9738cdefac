// The area, the ways out of it, and the world map. What the main screen does for them.

#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::AreaFights>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::AreaLinkDialog>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::AreaLinks>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::UniqueItemBuy>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::MainArea>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::SubArea>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Teleport>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::TeleportItemBuy>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::AreaLinkConfirm>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Map>(MainGUI&) {
    return notWritten();
}

}  // namespace Modules::MainWindow

void MainGUI::suspendArea() {}
void MainGUI::resumeArea() {}
void MainGUI::unselectAreaObjects() {}
long MainGUI::getMainAreaId() const { return 0; }
std::string MainGUI::getAreaXmlName() const { return {}; }
void MainGUI::showAreaLinkDialog(long) {}
void MainGUI::disableLocationButton(long) {}
void MainGUI::openSubAreaWindow(long, long) {}
void MainGUI::openTeleportDialog(long, long, const BaseUser&) {}
void MainGUI::closeTeleportDialog() {}
void MainGUI::openTeleportItemBuyDialog(long, bool, bool, bool, bool) {}
void MainGUI::closeTeleportItemBuyDialog() {}
void MainGUI::openAreaLinkConfirmWindow(long, const ActionDialogData&) {}
void MainGUI::hideGUIMap() {}
void MainGUI::refreshAreaMusic() {}
void MainGUI::openUniqueItemBuyWindow(const std::vector<long>&, long) {}
