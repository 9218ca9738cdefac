// Chat, windows and fights share the screen.

#include "engine/log.h"
#include "game/app/world.h"
#include "game/screens/main/chat_view.h"
#include "game/screens/main/hud/button_panel.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/screens/main/main_gui.h"

void MainGUI::hideChat(GUIWidget* window) { chatHiders.insert(window); }

void MainGUI::restoreChat(GUIWidget* window) { chatHiders.erase(window); }

void MainGUI::setPersBuffsVisible(bool visible) { bigWindows += visible ? -1 : 1; }

/// Once a frame, so that nothing comes back between two windows.
void MainGUI::makeRoomForWindows() {
    if (GUITopPanel* const top = getTopPanel()) top->setPersBuffsVisible(bigWindows <= 0);
    auto* const chat = window<ChatView>(Window::ChatPanel);
    if (!chat || state != Normal || chatHidden != chatHiders.empty()) return;
    chatHidden = !chatHidden;
    if (chatHidden) {
        chat->closeChat();
    } else if (chatWasOpen) {
        chat->openChat();
    }
}

int MainGUI::getChatHeight() const {
    const GUIWidget* const bar = window(Window::BottomPanel);
    return bar ? bar->getTop() + 1 : 0;
}

void MainGUI::toggleChat() {
    auto* const chat = window<ChatView>(Window::ChatPanel);
    if (!chat) return;
    chatWasOpen = !chat->isChatOpen();
    if (!chatWasOpen) return chat->closeChat();
    closeStayAloneWidgetsExcept(nullptr);
    closeWindows({Window::Task});
    chatHiders.clear();
    chatHidden = false;
    chat->openChat();
}

/// The menu keeps room for two buttons above it.
void MainGUI::placeChatInGame() {
    auto* const chat = window<ChatView>(Window::ChatPanel);
    if (!chat) return;
    chat->setChatHeights(0, getHeight() - getTopPanelHeight() - heightOf(Window::BottomPanel) -
                                getButtonPanel()->getGranulatedHeight(2));
    chat->setCanMinimize(true);
    chatHidden = false;  // a window may want its place already
    chatWasOpen ? chat->openChat() : chat->closeChat();
}

/// It fills what the fight leaves.
void MainGUI::placeChatInFight() {
    auto* const chat = window<ChatView>(Window::ChatPanel);
    if (!chat) return;
    constexpr int Overlap = 10;
    const int height = getHeight() - heightOf(Window::FightWidgets) - heightOf(Window::BottomPanel) -
                       getTopPanelHeight() + Overlap;
    chat->setChatHeights(height, height);
    chat->setCanMinimize(false);
    chat->openChat();
}

void MainGUI::print(const std::string& text) {
    if (auto* const chat = window<ChatView>(Window::ChatPanel)) return chat->print(text);
    engine::androidLog(engine::LogDebug, "Vesko", "%s", text.c_str());
}
