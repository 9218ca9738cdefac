// The chat. What the main screen does for it.

#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/gui/dialogs/action_menu.h"
#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::ChatPanel>(MainGUI& screen) {
    GUIChatPanel::installServices();
    return engine::create<GUIChatPanel>(screen.getWidth());
}

}  // namespace Modules::MainWindow

void MainGUI::setUserMenuHandler(GUIWidget* handler) {
    if (GUIPopup* const menu = getUserMenu()) menu->setHandler(handler);
}

void MainGUI::leaveChatLanguage(long bit) {
    GUIChatPanel* const chat = getChatPanel();
    const auto ofServer = getServerLanguageOptional();
    if (chat && ofServer && chat->getCurLangBit() == bit)
        chat->setCurLangBit(World::sharedInstance()->getEnum("langs", *ofServer));
}
