// Professions and farm points. What the main screen does for them.

#include "game/screens/main/main_gui.h"
#include "game/windows/professions/farm/farm_seed_window.h"
#include "game/windows/professions/farm/miner_window.h"
#include "game/windows/professions/farm/net_window.h"
#include "game/windows/professions/farm/prof_alt.h"
#include "game/windows/professions/process_results.h"
#include "game/windows/professions/professions_window.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::ProfAlt>(MainGUI&) {
    return GUIProfAlt::profAlt();
}

template <>
GUIWidget* make<Window::Professions>(MainGUI&) {
    return engine::create<Gui::Professions::Window>();
}

template <>
GUIWidget* make<Window::FarmSeed>(MainGUI&) {
    return GUIFarmSeedWindow::farmSeedWindow();
}

template <>
GUIWidget* make<Window::Net>(MainGUI&) {
    return GUINetWindow::netWindow();
}

template <>
GUIWidget* make<Window::Miner>(MainGUI&) {
    return GUIMinerWindow::minerWindow();
}

template <>
GUIWidget* make<Window::ProcessResults>(MainGUI&) {
    return GUIProcessResults::createGuiProcessResults();
}

}  // namespace Modules::MainWindow

namespace {

/// The bed, pond or mine that he touches next would lie behind it.
void putLastHarvestBehind(MainGUI& screen) { screen.getProcessResults()->setIsForeground(false); }

}  // namespace

void MainGUI::showProfAlt(long farmPointId, const engine::Point& at) {
    putLastHarvestBehind(*this);
    if (GUIProfAlt* const popup = getProfAlt()) popup->openWithFarmPointId(farmPointId, at);
}
void MainGUI::showFarmSeedWindow(const FarmPoint* point) {
    putLastHarvestBehind(*this);
    if (GUIFarmSeedWindow* const seeds = getFarmSeedWindow()) seeds->openFarmSeedWindow(point);
}
void MainGUI::showNetWindow(const FarmPoint* point) {
    if (GUINetWindow* const nets = getNetWindow()) nets->openWithFarmPoint(point);
}
void MainGUI::showMinerWindow(long farmGroupId) {
    putLastHarvestBehind(*this);
    if (GUIMinerWindow* const miner = getMinerWindow()) miner->openWithFarmGroupId(farmGroupId);
}
void MainGUI::showCraftRecipeByItemTplId(long itemTplId) {
    if (auto* const professions = getProfessionWindow()) professions->showCraftRecipeByItemTplId(itemTplId);
}
