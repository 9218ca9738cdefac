// The character, his spells, reputations and collections. What the main screen does for them.

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/book/book_window.h"
#include "game/windows/character/collections/collection_ready_window.h"
#include "game/windows/character/collections/collections_window.h"
#include "game/windows/character/notices/bonus_info_window.h"
#include "game/windows/character/notices/levelup_window.h"
#include "game/windows/character/notices/up_window.h"
#include "game/windows/character/pers_window.h"
#include "game/windows/character/reputations/reputations_window.h"
#include "game/windows/character/user_info_ext.h"
#include "game/windows/character/user_info_frame.h"
#include "game/windows/character/vurodu/vurodu_rename_window.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::BotsBonusInfo>(MainGUI&) {
    return GUIBonusInfoWindow::createBonusInfo(GUIBonusInfoWindow::Bots);
}

template <>
GUIWidget* make<Window::UsersBonusInfo>(MainGUI&) {
    return GUIBonusInfoWindow::createBonusInfo(GUIBonusInfoWindow::Users);
}

template <>
GUIWidget* make<Window::Pers>(MainGUI&) {
    return GUIPersWindow::persWindow();
}

template <>
GUIWidget* make<Window::Book>(MainGUI&) {
    return engine::create<Gui::Book::Window>();
}

template <>
GUIWidget* make<Window::Reputations>(MainGUI&) {
    return engine::create<Gui::Reputations::Window>();
}

template <>
GUIWidget* make<Window::Collections>(MainGUI&) {
    return engine::create<Gui::Collections::Window>();
}

template <>
GUIWidget* make<Window::Levelup>(MainGUI&) {
    return engine::create<Gui::Levelup::Window>();
}

template <>
GUIWidget* make<Window::RepRankUp>(MainGUI&) {
    return GUIUpWindow::createUpWindow(GUIUpWindow::ReputationRank);
}

template <>
GUIWidget* make<Window::HonorRankUp>(MainGUI&) {
    return GUIUpWindow::createUpWindow(GUIUpWindow::HonorRank);
}

template <>
GUIWidget* make<Window::CollectionReady>(MainGUI&) {
    return GUICollectionReadyWindow::createCollectionReadyWindow();
}

template <>
GUIWidget* make<Window::VuroduRename>(MainGUI&) {
    return GUIVuroduRenameWindow::vuroduRenameWindow();
}

template <>
GUIWidget* make<Window::UserInfoExt>(MainGUI&) {
    return GUIUserInfoExt::userInfoExt();
}

}  // namespace Modules::MainWindow

void MainGUI::closePersWindow() { closeWindows({Window::Pers}); }
void MainGUI::openVuroduRenameWindow() {
    closeWindows({Window::VuroduRename});  // it may lie behind the one with the dragon
    openWindows({Window::VuroduRename});
}
void MainGUI::openReputationWindowOnCurrentReputationRank(long reputationId) {
    auto* const window = getReputationsWindow();
    if (window && isInterfaceAvailable("reputations", TRANSLATE("Репутации")))
        window->openOnCurrentReputationRank(reputationId);
}
void MainGUI::showCollectionWindowOnCollectionTypePage(long collectionTypeId) {
    auto* const window = getCollectionsWindow();
    if (window && isInterfaceAvailable("collections", TRANSLATE("Коллекции")))
        window->showOnCollectionTypePage(collectionTypeId);
}
void MainGUI::showCollectionWindowUsingItemTplId(long itemTplId) {
    const auto types = World::sharedInstance()->getCollectionTypeIdsByItemTplId(itemTplId);
    showCollectionWindowOnCollectionTypePage(types.empty() ? 0 : types.front());
}
void MainGUI::showCollectionWindowUsingCollectionId(long collectionId) {
    auto* const window = getCollectionsWindow();
    if (window && isInterfaceAvailable("collections", TRANSLATE("Коллекции")))
        window->showUsingCollectionId(collectionId, false);
}
void MainGUI::onUserInfoClick(int page) {
    auto* const window = getPersWindow();
    if (!window || !isInterfaceAvailable("bag", TRANSLATE("Персонаж"))) return;
    window->getUserInfo()->setMode(GUIHeroWindowMode(page), false);
    window->open();
}
