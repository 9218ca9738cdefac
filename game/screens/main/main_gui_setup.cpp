// What stands on the game screen.

#include <iterator>

#include "game/core/services.h"
#include "game/gui/dialogs/action_dialog.h"
#include "game/gui/dialogs/action_menu.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/dialogs/web_window.h"
#include "game/gui/values/numpad.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/screens/login/guest_alerts.h"
#include "game/screens/main/expirable_items_manager.h"
#include "game/screens/main/global_settings.h"
#include "game/screens/main/hud/avatar_content.h"
#include "game/screens/main/hud/bottom_panel.h"
#include "game/screens/main/hud/button_panel.h"
#include "game/screens/main/hud/events_pad.h"
#include "game/screens/main/hud/loader_timer.h"
#include "game/screens/main/hud/opp_panel.h"
#include "game/screens/main/hud/pers_panel.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/notifications/items_frame.h"
#include "game/screens/main/widgets_holder.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::ExpirableItems>(MainGUI&) {
    return engine::create<ExpirableItemsManager>();
}

template <>
GUIWidget* make<Window::GlobalSettings>(MainGUI&) {
    return engine::create<GUIGlobalSettings>();
}

template <>
GUIWidget* make<Window::TopPanel>(MainGUI&) {
    return engine::create<GUITopPanel>();
}

template <>
GUIWidget* make<Window::PersPanel>(MainGUI& screen) {
    return screen.getTopPanel()->getPersPanel();
}

template <>
GUIWidget* make<Window::OppPanel>(MainGUI& screen) {
    return screen.getTopPanel()->getOppPanel();
}

template <>
GUIWidget* make<Window::MyAvatar>(MainGUI& screen) {
    return engine::create<GUIAvatarContent>(*screen.getPersPanel(), true);
}

template <>
GUIWidget* make<Window::OppAvatar>(MainGUI& screen) {
    return engine::create<GUIAvatarContent>(*screen.getOppPanel(), false);
}

template <>
GUIWidget* make<Window::BottomPanel>(MainGUI&) {
    return engine::create<GUIBottomPanel>();
}

template <>
GUIWidget* make<Window::ButtonPanel>(MainGUI&) {
    return engine::create<GUIButtonPanel>();
}

template <>
GUIWidget* make<Window::EventsPad>(MainGUI&) {
    return engine::create<GUIEventsPad>();
}

}  // namespace Modules::MainWindow

using Modules::MainWindow::make;
using Modules::MainWindow::Window;

namespace {

constexpr int ShownNotices = 5;

// Each makes one window.

template <auto factory>
GUIWidget* by(MainGUI&) {
    return factory();
}

GUIWidget* webWindow(MainGUI&) { return engine::create<GUIWebWindow>(TRANSLATE("Портал")); }

GUIWidget* alertWindow(MainGUI& screen) {
    GUIAlert* const alert = GUIAlert::alertWindow();
    alert->setDelegate(&screen, 0);
    return alert;
}

GUIWidget* notificationItems(MainGUI&) { return engine::create<Gui::Notification::ItemsFrame>(ShownNotices); }

GUIWidget* loaderGear(MainGUI& screen) {
    GUIWidget* const gear = GUISimpleGear::simpleGear(180);
    gear->setPosition(screen.getWidth() / 2, screen.getHeight() / 2, Place::Centre);
    gear->setIsModal(true);
    gear->close();
    return gear;
}

GUIWidget* loaderTimer(MainGUI& screen) {
    GUIWidget* const timer = engine::create<GUILoaderTimer>();
    const int below = screen.window(Window::LoaderGear)->getHeight() / 2 + 10;
    timer->setPosition(screen.getWidth() / 2, screen.getHeight() / 2 - below, Place::CentreX | Place::Top);
    timer->setIsModal(true);
    return timer;
}

/// Where a window lives. Those that stand elsewhere have a frame of their own.
enum class Home { Screen, Chat, Elsewhere };
/// How it is left on every entry into the game and into a fight. A notice that is still open then comes again
/// after the fight.
enum class Rest { Closed, ClosedInFront, OpenedAnew, Unread, AsItIs };

struct Entry {
    Window name;
    GUIWidget* (*make)(MainGUI& screen);
    int z = 0;
    Rest rest = Rest::Closed;
    Home home = Home::Screen;
};

constexpr Entry Windows[] = {
    {Window::Web, webWindow},
    {Window::AttackUser, make<Window::AttackUser>},
    {Window::Healer, make<Window::Healer>},
    {Window::PartyLoot, make<Window::PartyLoot>},
    {Window::LootDistribution, make<Window::LootDistribution>},
    {Window::AreaFights, make<Window::AreaFights>},
    {Window::CurseUser, make<Window::CurseUser>},
    {Window::Popup, by<Gui::Popup::create>},
    {Window::TabSettingsPopup, by<Gui::Popup::create>, 0, Rest::ClosedInFront},
    {Window::ChatFilterPopup, by<Gui::Popup::create>},
    {Window::ChatLangsPopup, by<Gui::Popup::create>, 0, Rest::ClosedInFront},
    {Window::ChannelSelectPopup, by<Gui::Popup::create>, 0, Rest::ClosedInFront},
    {Window::AreaPersListPopup, by<Gui::Popup::create>, 0, Rest::ClosedInFront},
    {Window::Numpad, by<GUINumpad::createNumpad>},
    {Window::UserMenu, by<GUIPopup::create>, 2000},
    {Window::LootPopup, make<Window::LootPopup>},
    {Window::Trade, make<Window::Trade>},
    {Window::AreaLinkDialog, make<Window::AreaLinkDialog>},
    {Window::ItemInfo, make<Window::ItemInfo>},
    {Window::Arena, make<Window::Arena>},
    {Window::ArenaReminder, make<Window::ArenaReminder>},
    {Window::Quests, make<Window::Quests>},
    {Window::Task, make<Window::Task>},
    {Window::NpcDialog, make<Window::NpcDialog>},
    {Window::ProfAlt, make<Window::ProfAlt>},
    {Window::ExpirableItems, make<Window::ExpirableItems>},
    {Window::GlobalSettings, make<Window::GlobalSettings>},
    {Window::GuestRegistration, by<Modules::Login::Alert::GuestRegistrationWindow::create>, 0, Rest::Unread},
    {Window::Alert, alertWindow, 0, Rest::AsItIs},
    {Window::TopPanel, make<Window::TopPanel>, 2, Rest::AsItIs},
    {Window::PersPanel, make<Window::PersPanel>, 0, Rest::AsItIs, Home::Elsewhere},
    {Window::OppPanel, make<Window::OppPanel>, 0, Rest::AsItIs, Home::Elsewhere},
    {Window::MyAvatar, make<Window::MyAvatar>, 0, Rest::AsItIs, Home::Elsewhere},
    {Window::OppAvatar, make<Window::OppAvatar>, 0, Rest::AsItIs, Home::Elsewhere},
    {Window::TaskList, make<Window::TaskList>, 0, Rest::AsItIs},
    {Window::ChatPanel, make<Window::ChatPanel>, 5, Rest::AsItIs},
    {Window::BottomPanel, make<Window::BottomPanel>, 100, Rest::AsItIs, Home::Chat},
    {Window::AreaLinks, make<Window::AreaLinks>, 99, Rest::AsItIs, Home::Chat},
    {Window::ChestBonusIcon, make<Window::ChestBonusIcon>, 98, Rest::Closed, Home::Chat},
    {Window::BotPanel, make<Window::BotPanel>, 5, Rest::AsItIs, Home::Chat},
    {Window::BotsBonusInfo, make<Window::BotsBonusInfo>, 0, Rest::Unread},
    {Window::UsersBonusInfo, make<Window::UsersBonusInfo>, 0, Rest::Unread},
    {Window::UniqueItemBuy, make<Window::UniqueItemBuy>},
    {Window::NotificationItems, notificationItems, 0, Rest::OpenedAnew},
    {Window::ButtonPanel, make<Window::ButtonPanel>, 1, Rest::AsItIs},
    {Window::MainArea, make<Window::MainArea>, -1, Rest::AsItIs},
    {Window::FightWidgets, make<Window::FightWidgets>, -1, Rest::AsItIs},
    {Window::Pers, make<Window::Pers>},
    {Window::Store, make<Window::Store>},
    {Window::Auction, make<Window::Auction>},
    {Window::Book, make<Window::Book>},
    {Window::Reputations, make<Window::Reputations>},
    {Window::Repair, make<Window::Repair>},
    {Window::Collections, make<Window::Collections>},
    {Window::Professions, make<Window::Professions>},
    {Window::SubArea, make<Window::SubArea>},
    {Window::Teleport, make<Window::Teleport>},
    {Window::TeleportItemBuy, make<Window::TeleportItemBuy>},
    {Window::RecommendedItems, make<Window::RecommendedItems>},
    {Window::RecommendedEnchants, make<Window::RecommendedEnchants>},
    {Window::AreaLinkConfirm, make<Window::AreaLinkConfirm>},
    {Window::Enchants, make<Window::Enchants>},
    {Window::FarmSeed, make<Window::FarmSeed>},
    {Window::Net, make<Window::Net>},
    {Window::Miner, make<Window::Miner>},
    {Window::LoaderGear, loaderGear, 0, Rest::AsItIs},
    {Window::LoaderTimer, loaderTimer, 7, Rest::AsItIs},
    {Window::FightResults, make<Window::FightResults>, 2},
    {Window::Map, make<Window::Map>},
    {Window::Bank, make<Window::Bank>},
    {Window::DailyBonus, make<Window::DailyBonus>},
    {Window::Levelup, make<Window::Levelup>, 0, Rest::Unread},
    {Window::RepRankUp, make<Window::RepRankUp>, 0, Rest::Unread},
    {Window::HonorRankUp, make<Window::HonorRankUp>, 0, Rest::Unread},
    {Window::ProcessResults, make<Window::ProcessResults>},
    {Window::CollectionReady, make<Window::CollectionReady>, 0, Rest::Unread},
    {Window::VuroduRename, make<Window::VuroduRename>},
    {Window::Chest, make<Window::Chest>},
    {Window::Message, by<Gui::Message::Window::createGuiMessageWindow>},
    {Window::Info, by<Gui::Message::InfoWindow::create>},
    {Window::HealRequested, make<Window::HealRequested>},
    {Window::EditText, by<Gui::Message::GUIEditTextWnd::createGuiEditTextWnd>},
    {Window::ActionDialog, by<GUIActionDialog::actionDialog>},
    {Window::UserInfoExt, make<Window::UserInfoExt>},
    {Window::EventsPad, make<Window::EventsPad>, -1, Rest::AsItIs},  // right above the map, below all else
};
static_assert(std::size(Windows) == size_t(Window::Count));

void putToRest(GUIWidget& window, Rest rest) {
    if (rest == Rest::AsItIs) return;
    const bool wasOpen = window.getIsOpen();
    window.close();
    if (rest == Rest::ClosedInFront) window.setIsForeground(true);
    if (rest == Rest::OpenedAnew || (rest == Rest::Unread && wasOpen)) window.open();
}

}  // namespace

bool MainGUI::prepareWindows() {
    constexpr int InAFrame = 6;
    int made = 0;
    for (const Entry& entry : Windows) {
        // These are parts of others, or ask them; the settings want the player who begins the game.
        const bool comesLater = entry.home != Home::Screen || entry.name == Window::SubArea ||
                                entry.name == Window::LoaderTimer || entry.name == Window::GlobalSettings;
        auto& window = prepared[size_t(entry.name)];
        if (window || comesLater) continue;
        if (made++ == InAFrame) return false;
        window = entry.make(*this);
    }
    return made == 0;
}

/// Makes what is missing, and closes what the player had open.
void MainGUI::setupWidgets() {
    for (const Entry& entry : Windows) {
        auto& window = windows[size_t(entry.name)];
        if (!window && entry.home == Home::Screen) {
            const engine::intrusive_ptr<GUIWidget> ready = std::move(prepared[size_t(entry.name)]);
            widgetsHolder->addWidget(window, ready ? ready.get() : entry.make(*this), entry.z);
        } else if (!window) {
            auto* const chat = entry.home == Home::Chat ? this->window<GUIFrame>(Window::ChatPanel) : nullptr;
            widgetsHolder->addWidgetWithoutRemove(window, chat, entry.make(*this), entry.z);
        }
        putToRest(*window, entry.rest);
    }
    const int margin = window(Window::ButtonPanel)->getWidth() + 2;
    setClientMargin(margin, margin, margin, getTopPanelHeight() + margin);
    updateNotificationItemsFramePosition();
}

void MainGUI::initAlertWindow() {
    widgetsHolder->addWidget(windows[size_t(Window::Alert)], alertWindow(*this));
}
