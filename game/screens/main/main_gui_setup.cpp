// What stands on the game screen.

#include <iterator>

#include "game/app/world.h"
#include "game/gui/dialogs/action_dialog.h"
#include "game/gui/dialogs/action_menu.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/dialogs/web_window.h"
#include "game/gui/values/numpad.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/screens/login/guest_alerts.h"
#include "game/screens/main/hud/loader_timer.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/notifications/items_frame.h"
#include "game/screens/main/widgets_holder.h"

using Modules::MainWindow::Window;

namespace {

constexpr int ShownNotices = 5;

// Each makes one window.

GUIWidget* notWritten(MainGUI&) {
    GUIFrame* const frame = GUIFrame::frame();
    frame->close();
    return frame;
}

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

/// Not written either, but the bars of the screen stand in it.
GUIWidget* chatPanel(MainGUI& screen) { return GUIFrame::frame(screen.getWidth(), 0); }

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
/// How it is left on every entry into the game and into a fight.
enum class Rest { Closed, ClosedInFront, OpenedAnew, AsItIs };

struct Entry {
    Window name;
    GUIWidget* (*make)(MainGUI& screen);
    int z = 0;
    Rest rest = Rest::Closed;
    Home home = Home::Screen;
};

constexpr Entry Windows[] = {
    {Window::Web, webWindow},
    {Window::AttackUser, notWritten},
    {Window::Healer, notWritten},
    {Window::PartyLoot, notWritten},
    {Window::LootDistribution, notWritten},
    {Window::AreaFights, notWritten},
    {Window::CurseUser, notWritten},
    {Window::Popup, by<Gui::Popup::create>},
    {Window::TabSettingsPopup, by<Gui::Popup::create>, 0, Rest::ClosedInFront},
    {Window::ChatFilterPopup, by<Gui::Popup::create>},
    {Window::ChatLangsPopup, by<Gui::Popup::create>, 0, Rest::ClosedInFront},
    {Window::ChannelSelectPopup, by<Gui::Popup::create>, 0, Rest::ClosedInFront},
    {Window::AreaPersListPopup, by<Gui::Popup::create>, 0, Rest::ClosedInFront},
    {Window::Numpad, by<GUINumpad::createNumpad>},
    {Window::UserMenu, by<GUIPopup::create>, 2000},
    {Window::LootPopup, notWritten},
    {Window::Trade, notWritten},
    {Window::AreaLinkDialog, notWritten},
    {Window::ItemInfo, notWritten},
    {Window::Arena, notWritten},
    {Window::ArenaReminder, notWritten},
    {Window::Quests, notWritten},
    {Window::Task, notWritten},
    {Window::NpcDialog, notWritten},
    {Window::ProfAlt, notWritten},
    {Window::ExpirableItems, notWritten},
    {Window::GlobalSettings, notWritten},
    {Window::GuestRegistration, by<Modules::Login::Alert::GuestRegistrationWindow::create>},
    {Window::Alert, alertWindow, 0, Rest::AsItIs},
    {Window::TopPanel, notWritten, 2, Rest::AsItIs},
    {Window::PersPanel, notWritten, 0, Rest::AsItIs, Home::Elsewhere},
    {Window::OppPanel, notWritten, 0, Rest::AsItIs, Home::Elsewhere},
    {Window::MyAvatar, notWritten, 0, Rest::AsItIs, Home::Elsewhere},
    {Window::OppAvatar, notWritten, 0, Rest::AsItIs, Home::Elsewhere},
    {Window::TaskList, notWritten, 0, Rest::AsItIs},
    {Window::ChatPanel, chatPanel, 5, Rest::AsItIs},
    {Window::BottomPanel, notWritten, 100, Rest::AsItIs, Home::Chat},
    {Window::AreaLinks, notWritten, 99, Rest::AsItIs, Home::Chat},
    {Window::ChestBonusIcon, notWritten, 98, Rest::Closed, Home::Chat},
    {Window::BotPanel, notWritten, 5, Rest::AsItIs, Home::Chat},
    {Window::BotsBonusInfo, notWritten},
    {Window::UsersBonusInfo, notWritten},
    {Window::UniqueItemBuy, notWritten},
    {Window::NotificationItems, notificationItems, 0, Rest::OpenedAnew},
    {Window::ButtonPanel, notWritten, 1, Rest::AsItIs},
    {Window::MainArea, notWritten, -1, Rest::AsItIs},
    {Window::FightWidgets, notWritten, -1, Rest::AsItIs},
    {Window::Pers, notWritten},
    {Window::Store, notWritten},
    {Window::Auction, notWritten},
    {Window::Book, notWritten},
    {Window::Reputations, notWritten},
    {Window::Repair, notWritten},
    {Window::Collections, notWritten},
    {Window::Professions, notWritten},
    {Window::SubArea, notWritten},
    {Window::Teleport, notWritten},
    {Window::TeleportItemBuy, notWritten},
    {Window::RecommendedItems, notWritten},
    {Window::RecommendedEnchants, notWritten},
    {Window::AreaLinkConfirm, notWritten},
    {Window::Enchants, notWritten},
    {Window::FarmSeed, notWritten},
    {Window::Net, notWritten},
    {Window::Miner, notWritten},
    {Window::LoaderGear, loaderGear, 0, Rest::AsItIs},
    {Window::LoaderTimer, loaderTimer, 7, Rest::AsItIs},
    {Window::FightResults, notWritten, 2},
    {Window::Map, notWritten},
    {Window::Bank, notWritten},
    {Window::DailyBonus, notWritten},
    {Window::Levelup, notWritten},
    {Window::RepRankUp, notWritten},
    {Window::HonorRankUp, notWritten},
    {Window::ProcessResults, notWritten},
    {Window::CollectionReady, notWritten},
    {Window::VuroduRename, notWritten},
    {Window::Chest, notWritten},
    {Window::Message, by<Gui::Message::Window::createGuiMessageWindow>},
    {Window::Info, by<Gui::Message::InfoWindow::create>},
    {Window::HealRequested, notWritten},
    {Window::EditText, by<Gui::Message::GUIEditTextWnd::createGuiEditTextWnd>},
    {Window::ActionDialog, by<GUIActionDialog::actionDialog>},
    {Window::UserInfoExt, notWritten},
    {Window::EventsPad, notWritten, 0, Rest::AsItIs},
    {Window::TutorialPad, notWritten, 99999, Rest::AsItIs},
};
static_assert(std::size(Windows) == size_t(Window::Count));

void putToRest(GUIWidget& window, Rest rest) {
    if (rest == Rest::AsItIs) return;
    window.close();
    if (rest == Rest::ClosedInFront) window.setIsForeground(true);
    if (rest == Rest::OpenedAnew) window.open();
}

}  // namespace

/// Makes what is missing, and closes what the player had open.
void MainGUI::setupWidgets() {
    for (const Entry& entry : Windows) {
        auto& window = windows[size_t(entry.name)];
        if (!window && entry.home == Home::Screen) {
            widgetsHolder->addWidget(window, entry.make(*this), entry.z);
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
