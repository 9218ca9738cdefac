// The chat. What the main screen does for them.

#include "engine/log.h"
#include "game/screens/main/chat_view.h"
#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

namespace {

/// Not written yet, but the bars of the screen stand in it.
class NoChat : public GUIFrame, public ChatView {
public:
    explicit NoChat(int width) { setWidth(width); }
    void openChat() override { isOpen = true; }
    void closeChat() override { isOpen = false; }
    bool isChatOpen() const override { return isOpen; }
    void setChatHeights(int, int) override {}
    void setCanMinimize(bool) override {}
    void print(const std::string& text) override {
        engine::androidLog(engine::LogDebug, "Vesko", "%s", text.c_str());
    }

private:
    bool isOpen = false;
};

}  // namespace

template <>
GUIWidget* make<Window::ChatPanel>(MainGUI& screen) {
    return engine::create<NoChat>(screen.getWidth());
}

}  // namespace Modules::MainWindow

void MainGUI::setUserMenuHandler(GUIWidget*) {}
void MainGUI::leaveChatLanguage(long) {}
