// What the rest of the game asks of its screen.

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/dialogs/web_window.h"
#include "game/gui/game_services.h"
#include "game/gui/values/numpad.h"
#include "game/model/player_services.h"
#include "game/net/replies.h"
#include "game/screens/login/guest_alerts.h"
#include "game/screens/main/chat_view.h"
#include "game/screens/main/hud/loader_timer.h"
#include "game/screens/main/main_gui.h"

void MainGUI::installServices() {
    core::Services& core = core::services();
    core.showAlert = [](const core::Services::Alert& alert) {
        if (!world().gui()) return;
        std::list<GUIAlertButtonWithTag> buttons;
        const bool isGreen = alert.buttonColor == "Green";
        if (!alert.buttonTitle.empty())
            buttons.emplace_back(alert.buttonTitle, isGreen ? ButtonColor::Green : ButtonColor::Yellow,
                                 alert.buttonTag);
        world().gui()->showAlert(alert.title, alert.text, buttons, alert.isBlocking);
    };
    core.showLoader = [](const std::string& title, double finishTime) {
        if (world().gui()) world().gui()->showLoader(title, finishTime);
    };
    core.hideLoader = [] {
        if (world().gui()) world().gui()->hideLoader();
    };

    PlayerServices& player = playerServices();
    player.showGuestRegistration = [] {
        if (world().gui()) world().gui()->showLoginAlertGuestRegistrationWindow();
    };

    player.showResetAlert = Detail::showResetAlert;
    installNotices();

    Gui::GameServices& widgets = Gui::game();
    widgets.isFightMode = [] { return world().gui() && world().gui()->isFightMode(); };
    widgets.ask = [](const Gui::Message::MessageDef& question, bool modal) {
        if (world().gui()) world().gui()->showMsgWindow(question, modal);
    };
    widgets.showNumpad = [](GUIWidget* target, const std::string& title, const std::string& icon, int value,
                            int maximum, engine::Point at) {
        if (world().gui()) world().gui()->showNumpad(target, title, icon, value, maximum, at);
    };
    widgets.hideChat = [](GUIWidget* window) {
        if (world().gui()) world().gui()->hideChat(window);
    };
    widgets.restoreChat = [](GUIWidget* window) {
        if (world().gui()) world().gui()->restoreChat(window);
    };
    widgets.setBuffsVisible = [](bool visible) {
        if (world().gui()) world().gui()->setPersBuffsVisible(visible);
    };
    widgets.confirmWay = [](const ActionDialogData& question) {
        if (world().gui()) world().gui()->openAreaLinkConfirmWindow(0, question);
    };
    widgets.findInAuction = [](long itemTplId) {
        if (world().gui()) world().gui()->auctionWithItemTplFinding(itemTplId);
    };
    widgets.whenAnswered = [](long command, const std::function<void()>& callback) {
        awaitReply(command, [callback](const Reply&) { callback(); });
    };
    widgets.openPage = [](const std::string& title, const std::string& address) {
        if (world().gui()) world().gui()->showWebWindow(title, address);
    };
    widgets.toggleBank = [] {
        if (world().gui()) world().gui()->openIfCloseAndCloseIfOpen(world().gui()->window(Window::Bank));
    };
}

// Alerts and questions

void MainGUI::showAlert(const std::string& title, const std::string& text) { showAlert(title, text, {}); }

void MainGUI::showAlert(const std::string& title, const std::string& text,
                        const std::list<GUIAlertButtonWithTag>& buttons, bool blocking) {
    if (auto* alert = window<GUIAlert>(Window::Alert)) alert->openAlertWindow(title, text, buttons, blocking);
}

void MainGUI::showMsgWindow(const Gui::Message::MessageDef& question, bool modal) {
    auto* const message = window<Gui::Message::Window>(Window::Message);
    if (!message) return;
    message->setIsModal(modal);
    message->openWithData(question);
    setPositionToWinCenter(message, Place::Centre);
}

void MainGUI::closeMsgWindow() {
    if (GUIWidget* message = window(Window::Message)) message->close();
}

void MainGUI::showInfoWindow(const std::string& title, const std::string& text) {
    if (auto* info = window<Gui::Message::InfoWindow>(Window::Info)) info->openWithInfo(title, text);
}

void MainGUI::showGUIEditTextWnd(const Gui::Message::GUIEditTextWndDef& question) {
    if (auto* entry = window<Gui::Message::GUIEditTextWnd>(Window::EditText)) entry->openWithDef(question);
}

void MainGUI::showLoginAlertGuestRegistrationWindow() {
    GUIWidget* const reminder = window(Window::GuestRegistration);
    if (!reminder) return;
    setPositionToWinCenter(reminder, Place::Centre);
    reminder->open();
}

void MainGUI::showWebWindow(const std::string& title, const std::string& url) {
    GUIWebWindow* const page = getWebWindow();
    if (!page || GUIWebWindow::correctUrl(url).empty()) return;  // it would wait for ever
    page->open();
    page->openUrl(title, url);
}

// The number pad

void MainGUI::showNumpad(GUIWidget* target, const std::string& title, const std::string& icon, int value,
                         int maximum, const engine::Point& at) {
    auto* const pad = window<GUINumpad>(Window::Numpad);
    if (!target || !pad) return;
    pad->initWith(title, icon, value, maximum, target);
    pad->open();
    constexpr int FromEdge = 2, FromPoint = 20;
    const int half = pad->getWidth() / 2;
    const int x = std::min(std::max(int(at.x), half + FromEdge), getWidth() - half - FromEdge);
    const bool hangs = at.y > getHeight() / 2;
    pad->setPosition(x, int(at.y) + (hangs ? -FromPoint : FromPoint),
                     Place::CentreX | (hangs ? Place::Top : Place::Bottom));
}

void MainGUI::hideNumpad() {
    if (GUIWidget* pad = window(Window::Numpad)) pad->close();
}

// The loader

void MainGUI::showLoader(const std::string& title, double time, const boost::function<void()>& onTimeOut) {
    hideLoader();
    GUIWidget* const gear = window(Window::LoaderGear);
    auto* const timer = window<GUILoaderTimer>(Window::LoaderTimer);
    if (!gear || !timer) return;
    const auto* const chat = window<ChatView>(Window::ChatPanel);
    constexpr int Space = 10;
    const int highest = getHeight() - getTopPanelHeight() - gear->getHeight() / 2;
    const int middle = chat && chat->isChatOpen() ? highest : getHeight() / 2;  // it leaves just a strip
    gear->setPosition(getWidth() / 2, middle, Place::Centre);
    gear->open();
    if (!title.empty()) {
        timer->setPosition(getWidth() / 2, middle - gear->getHeight() / 2 - Space,
                           Place::CentreX | Place::Top);
        timer->setTitle(title, time);
        timer->setTimeOutFunc(onTimeOut);
        timer->open();
    }
    closeWindows({Window::BotPanel});
}

void MainGUI::hideLoader() { closeWindows({Window::LoaderGear, Window::LoaderTimer}); }
