// Beasts, attacks, battle queues, healing and the loot of the party. What the main screen does for them.

#include "game/screens/main/hud/battle_button.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/social/attack_user_dialog.h"
#include "game/windows/social/bot_panel.h"
#include "game/windows/social/curse_user_dialog.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::AttackUser>(MainGUI&) {
    return GUIAttackUserDialog::attackUser();
}

template <>
GUIWidget* make<Window::Healer>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::PartyLoot>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::LootDistribution>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::CurseUser>(MainGUI&) {
    return GUICurseUserDialog::curseUser();
}

template <>
GUIWidget* make<Window::LootPopup>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::Arena>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::ArenaReminder>(MainGUI&) {
    return notWritten();
}

template <>
GUIWidget* make<Window::BotPanel>(MainGUI&) {
    return GUIBotPanel::botPanel();
}

template <>
GUIWidget* make<Window::HealRequested>(MainGUI&) {
    return notWritten();
}

}  // namespace Modules::MainWindow

namespace {

GUIBattleButton* getBattleButton(const MainGUI& screen) {
    const GUITopPanel* const top = screen.getTopPanel();
    return top ? top->getBattleButton() : nullptr;
}

}  // namespace

void MainGUI::showBotPanel(BotObject2* bot, const engine::Point& at) {
    if (GUIBotPanel* const panel = getBotPanel()) panel->openWithBotInfo(bot, at);
}

void MainGUI::hideObjectDialog() { closeWindows({Window::BotPanel, Window::AreaLinkDialog}); }

void MainGUI::showHealRequestedDialog(const boost::intrusive_ptr<HealRequested>&) {}
void MainGUI::openLootDistribution(const std::string&, const ItemData&, long) {}

void MainGUI::showArenaTimer() {
    if (GUIBattleButton* const button = getBattleButton(*this)) button->showTimer();
}

void MainGUI::hideArenaTimer() {
    if (GUIBattleButton* const button = getBattleButton(*this)) button->hideTimer();
}

void MainGUI::setArenaTimer(const std::string& text) {
    if (GUIBattleButton* const button = getBattleButton(*this)) button->setTimer(text);
}

void MainGUI::setQueueLabel(const std::string& text) {
    if (GUIBattleButton* const button = getBattleButton(*this)) button->setQueueLabel(text);
}
