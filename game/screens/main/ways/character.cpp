// The character, his spells, reputations and collections. What the main screen does for them.

#include "game/core/services.h"
#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::BotsBonusInfo>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::UsersBonusInfo>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Pers>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Book>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Reputations>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Collections>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Levelup>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::RepRankUp>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::HonorRankUp>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::CollectionReady>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::VuroduRename>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::UserInfoExt>(MainGUI&) {
    return notWritten();
}

}  // namespace Modules::MainWindow

void MainGUI::closePersWindow() {}
void MainGUI::openVuroduRenameWindow() {}
void MainGUI::openReputationWindowOnCurrentReputationRank(long) {}
void MainGUI::showCollectionWindowOnCollectionTypePage(long) {}
void MainGUI::showCollectionWindowUsingItemTplId(long) {}
void MainGUI::showCollectionWindowUsingCollectionId(long) {}
void MainGUI::onUserInfoClick(int) {
    if (isInterfaceAvailable("bag", TRANSLATE("Персонаж"))) openWindows({Window::Pers});
}
