// The chat. What the main screen does for them.

#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

/// Not written yet, but the bars of the screen stand in it.
template <>
GUIWidget* make<Window::ChatPanel>(MainGUI& screen) {
    return GUIFrame::frame(screen.getWidth(), 0);
}

}  // namespace Modules::MainWindow

void MainGUI::setUserMenuHandler(GUIWidget*) {}
void MainGUI::leaveChatLanguage(long) {}
