#include "game/screens/main/main_gui.h"

#include <chrono>
#include <utility>

#include "engine/screen.h"
#include "game/app/world.h"
#include "game/core/locale.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/events/records/player_data.h"
#include "game/gui/dialogs/alert.h"
#include "game/model/user_vo.h"
#include "game/net/session_descriptor.h"
#include "game/net/vesko_server.h"
#include "game/screens/login/frame.h"
#include "game/screens/login/load_frame.h"
#include "game/screens/main/game_window.h"
#include "game/screens/main/widgets_holder.h"

using Modules::MainWindow::WidgetsHolder;

namespace {

constexpr double MinDiskSpace = 15 * 1024 * 1024;

/// In the device's own language: the game's texts aren't there yet.
std::pair<std::string, std::string> unsupportedDeviceTexts() {
    const std::string language = Vesko::Locale::getLanguage();
    if (language == "ru")
        return {
            "Внимание",
            "Извините, ваше устройство не поддерживает игру. \"Сага Пепельной Стражи Онлайн HD: глобальная "
            "фентези MMORPG\" доступна только на iPad 2, iPad 3 и iPad 4!"};
    if (language == "de")
        return {
            "Achtung",
            "\"Sage der Aschenwacht Online HD: Global Fantasy MMORPG\" ist nur für iPad 2, iPad 3 und iPad 4 "
            "verfügbar!"};
    return {
        "Attention",
        "Sorry, your device does not support the game. \"Ember Watch Saga Online HD: epic fantasy MMORPG\" "
        "is available only on iPad 2, iPad 3 and iPad 4!"};
}

}  // namespace

MainGUI::MainGUI() {
    const engine::Size window = engine::Screen::shared().windowSize();
    setWidthAndHeight(int(window.width), int(window.height));
    listenToPlayer();
}

MainGUI::~MainGUI() { widgetsHolder.reset(); }

std::optional<std::string> MainGUI::getServerLanguageOptional() const {
    const SessionDescriptor* const session = state >= Normal ? VeskoServer::shared()->getSession() : nullptr;
    return session ? std::optional(session->lang) : std::nullopt;
}

LoadViewInterface* MainGUI::getLoginFrameProgressDisplayer() const {
    return loginFrame ? loginFrame->getProgressDisplayer() : nullptr;
}

void MainGUI::update(float dt) {
    GUIRootFrame::update(dt);
    makeRoomForWindows();
}

void MainGUI::visit() {
    GUIWidget* const page = window(Window::Web);
    if (page && page->getIsOpen()) return page->visit();
    GUIFrame::visit();
}

void MainGUI::openWindows(std::initializer_list<Window> names) {
    for (const Window name : names) {
        if (const engine::intrusive_ptr<GUIWidget> it{window(name)}) it->open();
    }
}

void MainGUI::closeWindows(std::initializer_list<Window> names) {
    for (const Window name : names) {
        if (const engine::intrusive_ptr<GUIWidget> it{window(name)}) it->close();
    }
}

int MainGUI::heightOf(Window name) const {
    const GUIWidget* const ready = prepared[size_t(name)].get();
    const GUIWidget* const it = ready ? ready : window(name);
    return it ? it->getHeight() : 0;
}

// States

void MainGUI::setState(State newState) {
    if (newState == state) return;
    const State oldState = std::exchange(state, newState);
    if (state != None && (state < Normal || oldState < Normal)) beginPeriod();
    switch (state) {
        case None: break;
        case LoadLogin: onSetStateToLoadLogin(); break;
        case Login: onSetStateToLogin(); break;
        case Normal:
            setupWidgets();
            onSetStateToNormal();
            break;
        case Fight:
            setupWidgets();
            onSetStateToFight();
            break;
    }
    Model::sharedInstance()->shrinkToFit();
}

/// Everything on the screen leaves, and with it what it knew of the player.
void MainGUI::beginPeriod() {
    if (state < Normal) {
        leaving.assign(windows.begin(), windows.end());
        prepared = {};
    }
    widgetsHolder.reset();
    selectedMountId = 0;
    chatHiders.clear();
    chatHidden = chatWasOpen = false;
    bigWindows = 0;
    pendingTaskId = 0;
    openAtTouch.reset();
    widgetsHolder = std::make_unique<WidgetsHolder>(this);
}

bool MainGUI::dropOldWindows() {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::milliseconds(2);
    while (!leaving.empty() && Clock::now() < end) leaving.pop_back();
    return leaving.empty();
}

void MainGUI::onSetStateToLoadLogin() {
    widgetsHolder->addWidget(loginLoadFrame, engine::create<Modules::Login::LoadFrame>());
}

void MainGUI::onSetStateToLogin() {
    initAlertWindow();
    if (!engine::Screen::shared().isSupportedDevice()) {
        const auto [title, text] = unsupportedDeviceTexts();
        return showAlert(title, text, {}, true);
    }
    widgetsHolder->addWidget(loginFrame, engine::create<Modules::Login::Frame>(guestNeedRegistration));
    if (engine::Screen::shared().freeDiskSpace() < MinDiskSpace) {
        showAlert(TRANSLATE("Warning"),
                  TRANSLATE("Not enough free space.\nYou can play the game, but the files will not be stored "
                            "and cached."),
                  {{TRANSLATE("Ok"), "Green"}});
    }
}

void MainGUI::onSetStateToNormal() {
    closeWindows({Window::FightResults, Window::FightWidgets, Window::OppPanel});
    openWindows(
        {Window::TaskList, Window::ButtonPanel, Window::MainArea, Window::AreaLinks, Window::EventsPad});
    if (World::sharedInstance()->user()->onlineBonus.time > 0) openWindows({Window::ChestBonusIcon});
    placeChatInGame();
    tellWindows([](GameWindow& it) { it.setFightMode(false); });
    refreshInterfaceGoalHilight();
    checkTaskCache();
}

void MainGUI::onSetStateToFight() {
    removeInterfaceGoalHilight();
    closeWindows({Window::Web, Window::ButtonPanel, Window::TaskList, Window::BotPanel, Window::MainArea,
                  Window::AreaLinks, Window::ChestBonusIcon, Window::EventsPad});
    openWindows({Window::FightWidgets});
    placeChatInFight();
    tellWindows([](GameWindow& it) { it.setFightMode(true); });
}
