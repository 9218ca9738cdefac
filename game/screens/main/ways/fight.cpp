// The fight on the screen, and its results. What the main screen does for them.

#include "game/fight/view/fight_widgets.h"
#include "game/fight/view/results/fight_results.h"
#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::FightWidgets>(MainGUI&) {
    return GUIFightWidgets::fightWidgets();
}

template <>
GUIWidget* make<Window::FightResults>(MainGUI&) {
    return GUIFightResults::fightResults();
}

}  // namespace Modules::MainWindow

void MainGUI::showFightResult(const FightResultVO& result, float delay) {
    if (auto* const results = getFightResults()) results->openWithResults(result, delay);
}

bool MainGUI::isFightResultOpen() const {
    const auto* const results = window<GUIFightResults>(Window::FightResults);
    return results && results->isActiveStatus();
}

void MainGUI::hideFightHints(bool hide) {
    if (auto* const fight = getFightWidgets()) fight->hideFightHints(hide);
}

void MainGUI::showFightAllyDeads(bool show) {
    if (auto* const fight = getFightWidgets()) fight->showFightAllyDeads(show);
}

void MainGUI::showFightEnemyDeads(bool show) {
    if (auto* const fight = getFightWidgets()) fight->showFightEnemyDeads(show);
}
