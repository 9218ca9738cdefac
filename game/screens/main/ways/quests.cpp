// Talks and quests. What the main screen does for them.

#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::Quests>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Task>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::NpcDialog>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::TaskList>(MainGUI&) {
    return notWritten();
}

}  // namespace Modules::MainWindow

void MainGUI::showTaskWindow(long) {}
void MainGUI::checkTaskCache() {}
void MainGUI::closeNPCWindow() {}
void MainGUI::openWindowWithName(const std::string&) {}
