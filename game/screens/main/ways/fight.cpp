// The fight on the screen, and its results. What the main screen does for them.

#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::FightWidgets>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::FightResults>(MainGUI&) {
    return notWritten();
}

}  // namespace Modules::MainWindow

void MainGUI::showFightResult(const FightResultVO&, float) {}
bool MainGUI::isFightResultOpen() const { return false; }
void MainGUI::hideFightHints(bool) {}
void MainGUI::showFightAllyDeads(bool) {}
void MainGUI::showFightEnemyDeads(bool) {}
