// Beasts, attacks, battle queues, healing and the loot of the party. What the main screen does for them.

#include "game/screens/main/main_gui.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::AttackUser>(MainGUI&) {
    return notWritten();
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
    return notWritten();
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
    return notWritten();
}

template <>
GUIWidget* make<Window::HealRequested>(MainGUI&) {
    return notWritten();
}

}  // namespace Modules::MainWindow

void MainGUI::showBotPanel(BotObject2*, const engine::Point&) {}
void MainGUI::hideObjectDialog() {}
void MainGUI::showHealRequestedDialog(const boost::intrusive_ptr<HealRequested>&) {}
void MainGUI::openLootDistribution(const std::string&, const ItemData&, long) {}
void MainGUI::showArenaTimer() {}
void MainGUI::hideArenaTimer() {}
void MainGUI::setArenaTimer(const std::string&) {}
void MainGUI::setQueueLabel(const std::string&) {}
