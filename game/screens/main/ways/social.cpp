// Beasts, attacks, battle queues, healing and the loot of the party. What the main screen does for them.

#include "game/screens/main/hud/battle_button.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/social/arena/arena_reminder.h"
#include "game/windows/social/arena/arena_window.h"
#include "game/windows/social/attack_user_dialog.h"
#include "game/windows/social/bot_panel.h"
#include "game/windows/social/curse_user_dialog.h"
#include "game/windows/social/heal_requested.h"
#include "game/windows/social/healer_dialog.h"
#include "game/windows/social/loot/loot_distribution.h"
#include "game/windows/social/loot/loot_popup.h"
#include "game/windows/social/loot/party_loot_dialog.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::AttackUser>(MainGUI&) {
    return GUIAttackUserDialog::attackUser();
}

template <>
GUIWidget* make<Window::Healer>(MainGUI&) {
    return GUIHealerDialog::healerDialog();
}

template <>
GUIWidget* make<Window::PartyLoot>(MainGUI&) {
    return GUIPartyLootDialog::createPartyLootDialog();
}

template <>
GUIWidget* make<Window::LootDistribution>(MainGUI&) {
    return GUILootDistribution::createLootDistribution();
}

template <>
GUIWidget* make<Window::CurseUser>(MainGUI&) {
    return GUICurseUserDialog::curseUser();
}

template <>
GUIWidget* make<Window::LootPopup>(MainGUI&) {
    return GUILootPopup::create();
}

template <>
GUIWidget* make<Window::Arena>(MainGUI&) {
    return GUIArenaWindow::createArenaWindow();
}

template <>
GUIWidget* make<Window::ArenaReminder>(MainGUI&) {
    return GUIArenaReminder::create();
}

template <>
GUIWidget* make<Window::BotPanel>(MainGUI&) {
    return GUIBotPanel::botPanel();
}

template <>
GUIWidget* make<Window::HealRequested>(MainGUI&) {
    return GUIHealRequested::healerRequestedDialog();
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

void MainGUI::showHealRequestedDialog(const boost::intrusive_ptr<HealRequested>& request) {
    if (GUIHealRequested* const window = getHealRequestedDialog()) window->openWithData(request);
}

void MainGUI::openLootDistribution(const std::string& nick, const ItemData& item, long count) {
    if (GUILootDistribution* const window = getLootDistribution()) window->openWithData(nick, item, count);
}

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
