// What the player does on the main screen: buttons that report here, answers to alerts, and touches beside
// popups.

#include <algorithm>
#include <vector>

#include "engine/screen.h"
#include "engine/touch.h"
#include "game/app/world.h"
#include "game/area/travel/area_fights_dialog.h"
#include "game/chat/chat_panel.h"
#include "game/chat/players/chat_users_list.h"
#include "game/chat/tabs/channel_tab_panel.h"
#include "game/core/services.h"
#include "game/data/interface.h"
#include "game/fight/view/results/fight_results.h"
#include "game/gui/dialogs/action_menu.h"
#include "game/gui/dialogs/alert.h"
#include "game/model/user_vo.h"
#include "game/net/connection_keeper.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/economy/auction/auction.h"

namespace Id = MainGuiEventId;
using Modules::MainWindow::Window;

namespace {

/// What closes when the player touches something else, and which windows belong to it.
struct Popup {
    Window name;
    std::vector<Window> company;
};

const std::vector<Popup>& popups() {
    static const std::vector<Popup> all = {
        {Window::Popup, {Window::UserMenu}},
        {Window::TabSettingsPopup, {}},
        {Window::ChatLangsPopup, {}},
        {Window::ChatFilterPopup, {Window::Numpad}},
        {Window::ChannelSelectPopup, {}},
        {Window::LootPopup, {}},
        {Window::AreaPersListPopup, {}},
        {Window::Teleport, {}},
        {Window::TeleportItemBuy, {}},
        {Window::BotPanel, {Window::Message}},
        {Window::ProfAlt, {}},
        {Window::FarmSeed, {}},
        {Window::Net, {}},
        {Window::Miner, {Window::ItemInfo, Window::FarmSeed}},
    };
    return all;
}

/// Those against beasts come first.
void toggleFights(GUIAreaFightsDialog* fights) {
    if (fights) fights->getIsOpen() ? fights->close() : fights->openWithData(true, false, false);
}

}  // namespace

void MainGUI::openIfCloseAndCloseIfOpen(GUIWidget* window) {
    if (!window) return;
    window->getIsOpen() ? window->close() : window->open();
}

void MainGUI::onWidgetAction(GUIWidget*, int id, int action, int) {
    if (action == Click) onWidgetActionPush(id);
    if (action == AlertAnswered) onWidgetActionDialog(id);
}

/// Most of them open and close by turns: taps in a row mean the first.
void MainGUI::onWidgetActionPush(int id) {
    if (hasTappedOn(pushed)) return;
    const auto toggle = [this](Window name) { openIfCloseAndCloseIfOpen(window(name)); };
    // The windows of the menu take the auction's place.
    const auto toggleFromMenu = [&](Window name) {
        closeWindows({Window::Auction});
        toggle(name);
    };
    switch (id) {
        case Id::Bag:
            if (isInterfaceAvailable("bag", TRANSLATE("Рюкзак"))) toggle(Window::Pers);
            break;
        case Id::Hero: onUserInfoClick(1); break;
        case Id::Vurodu: onUserInfoClick(2); break;
        case Id::Mounts: onUserInfoClick(4); break;
        case Id::Chat: toggleChat(); break;
        case Id::Store:
            closeWindows({Window::Auction});
            onButtonStore();
            break;
        case Id::AreaFights: toggleFights(getAreaFightsDialog()); break;
        case Id::Book: toggleFromMenu(Window::Book); break;
        case Id::Quests: toggleFromMenu(Window::Quests); break;
        case Id::Collections: toggleFromMenu(Window::Collections); break;
        case Id::Professions: toggleFromMenu(Window::Professions); break;
        case Id::Reputations: toggleFromMenu(Window::Reputations); break;
        case Id::Auction:
            if (GUIAuction* const auction = getAuctionWindow()) auction->toggle();
            break;
        case Id::Arena: toggle(Window::Arena); break;
        case Id::Map: toggle(Window::Map); break;
        case Id::Settings: toggle(Window::GlobalSettings); break;
        case Id::Bank:
        case Id::GameMoney:
        case Id::RealMoney: toggle(Window::Bank); break;
        case Id::Ratings: showPage("ratings", TRANSLATE("Рейтинги")); break;
        case Id::Clans: showPage("clans", TRANSLATE("Кланы")); break;
        case Id::SwitchBelt: World::sharedInstance()->user()->switchBelt(); break;
        case Id::CloseLevelup: closeWindows({Window::Levelup}); break;
    }
}

void MainGUI::showPage(const std::string& code, const std::string& title) {
    if (const Url* page = World::sharedInstance()->urls.get(code)) showWebWindow(title, page->url);
}

void MainGUI::onWidgetActionDialog(int tag) {
    auto* const alert = window<GUIAlert>(Window::Alert);
    if (!alert) return;
    alert->answer([this, tag] {
        switch (tag) {
            case Id::Relogin: World::sharedInstance()->resetForLogin(); break;
            case Id::Bank: openIfCloseAndCloseIfOpen(window(Window::Bank)); break;
            case Id::Reconnect:
                if (isFightMode() && !isFightResultOpen()) setState(Normal);
                ConnectionKeeper::sharedInstance()->reconnect();
                break;
            case World::RetryLoadingTag: World::sharedInstance()->retryLoading(); break;
        }
    });
}

bool MainGUI::touchesBegan(engine::TouchSet* touches, engine::Event* event) {
    for (size_t i = 0; i < windows.size(); ++i) openAtTouch[i] = windows[i] && windows[i]->getIsOpen();
    return GUIRootFrame::touchesBegan(touches, event);
}

bool MainGUI::touchesEnded(engine::TouchSet* touches, engine::Event* event) {
    if (!isShown() || !getIsEnabled()) return false;
    const engine::Point touch = engine::Screen::shared().toScene(touches->any().location);
    const bool isMeant = !isTooEarly() && !isTappingOn();
    const bool taken = GUIRootFrame::touchesEnded(touches, event);
    if (isMeant) closePopupsOutside(touch);
    return taken;
}

/// What opened under the finger stays: the results of a fight, after its last blow.
void MainGUI::closePopupsOutside(const engine::Point& touch) {
    const auto isTouched = [&](Window name) {
        const GUIWidget* const it = window(name);
        return it && it->getIsOpen() && it->getIsVisible() && !it->getIsHidden() && it->isIntersect(touch);
    };
    // The list that has opened the menu knows better.
    GUIPopup* const menu = getUserMenu();
    const auto* const list = menu ? dynamic_cast<GUIChatUsersList*>(menu->getHandler()) : nullptr;
    const bool isOwned = menu && menu->getHandler() && (!list || list->isIntersect(touch));
    if (menu && !isOwned && !isTouched(Window::UserMenu)) menu->closeOnTouch();

    // A tab of the chat opens and closes its own popup.
    const GUIChatPanel* const chat = getChatPanel();
    const bool isTab = chat && chat->getChannelTabs()->isTouchContent(touch);
    for (const auto& [name, company] : popups()) {
        if (isTab && (name == Window::Popup || name == Window::TabSettingsPopup)) continue;
        if (openAtTouch[size_t(name)] && !isTouched(name) && std::ranges::none_of(company, isTouched))
            closeWindows({name});
    }
    auto* const results = getFightResults();
    if (results && openAtTouch[size_t(Window::FightResults)] && results->isSeen() &&
        results == getTopWidget() && !isTouched(Window::FightResults))
        results->askToClose();
}
