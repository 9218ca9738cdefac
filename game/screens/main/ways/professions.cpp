// Professions and farm points. What the main screen does for them.

#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::ProfAlt>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Professions>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::FarmSeed>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Net>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Miner>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::ProcessResults>(MainGUI&) {
    return notWritten();
}

}  // namespace Modules::MainWindow

void MainGUI::showProfAlt(long, const engine::Point&) {}
void MainGUI::showFarmSeedWindow(const FarmPoint*) {}
void MainGUI::showNetWindow(const FarmPoint*) {}
void MainGUI::showMinerWindow(long) {}
void MainGUI::showCraftRecipeByItemTplId(long) {}
