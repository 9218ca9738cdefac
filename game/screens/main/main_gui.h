#pragma once

#include <array>
#include <boost/function.hpp>
#include <functional>
#include <initializer_list>
#include <list>
#include <memory>
#include <optional>
#include <string>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"
#include "game/screens/main/windows.h"

class ExpirableItemsManager;
class GUIAreaFightsDialog;
class GUIAreaLinks;
class GUIAttackUserDialog;
class GUIBotPanel;
class GUIBottomPanel;
class GUIButtonPanel;
class GUIChatPanel;
class GUIChestBonusIcon;
class GUICurseUserDialog;
class GUIGlobalSettings;
class GUIHealerDialog;
class GUILootPopup;
class GUIOppPanel;
class GUIPartyLootDialog;
class GUIPersPanel;
class GUIPersWindow;
class GUIPopup;
class GUIProfAlt;
class GUISubAreaWindow;
class GUITaskList;
class GUITopPanel;
class GUITradeDialog;
class GUITutorialPad;
class GUIUniqueItemBuyWindow;
class GUIWebWindow;
class GameWindow;
class LoadViewInterface;
struct GUIAlertButtonWithTag;

namespace Gui {
class Popup;
}
namespace Gui::Message {
struct GUIEditTextWndDef;
struct MessageDef;
}  // namespace Gui::Message
namespace Gui::Notification {
class ItemsFrame;
}
namespace Gui::Notification::Item {
class Frame;
}
namespace Gui::Professions {
class Window;
}
namespace Modules::Login {
class Frame;
class LoadFrame;
}  // namespace Modules::Login
namespace Modules::MainWindow {
class WidgetsHolder;
}

/// The root of the screen: the pages before the game, then the game with all its windows. It lives from the
/// first login menu to the end; the windows come and go with its state.
///
///     World::sharedInstance()->gui()->showAlert(TRANSLATE("Сообщение"), text);
///
/// What needs a window does nothing while there is none.
class MainGUI : public GUIFrame, public EventListener {
public:
    enum State { None, LoadLogin, Login, Normal, Fight };
    using Window = Modules::MainWindow::Window;

    MainGUI();
    ~MainGUI() override;
    /// What widgets, the player and the connection ask of the screen.
    static void installServices();

    State getState() const { return state; }
    bool isFightMode() const { return state == Fight; }
    void setState(State newState);

    // The login.
    bool getGuestNeedRegistration() const { return guestNeedRegistration; }
    /// The next login starts with the guest's registration.
    void setGuestNeedRegistration(bool need) { guestNeedRegistration = need; }
    /// Null outside the login.
    const engine::intrusive_ptr<Modules::Login::Frame>& getLoginFrameIntrusivePtr() const {
        return loginFrame;
    }
    LoadViewInterface* getLoginFrameProgressDisplayer() const;
    void showLoginAlertGuestRegistrationWindow();
    /// Of the session, once the game has begun.
    std::optional<std::string> getServerLanguageOptional() const;

    // Alerts, questions and notices. Their texts can hold mark-up.
    void showAlert(const std::string& title, const std::string& text);
    /// Buttons without a callback answer with their tags: see MainGuiEventId. blocking: the alert stays until
    /// it is answered, and no other one replaces it.
    void showAlert(const std::string& title, const std::string& text,
                   const std::list<GUIAlertButtonWithTag>& buttons, bool blocking = false);
    void showMsgWindow(const Gui::Message::MessageDef& question, bool modal = true);
    void closeMsgWindow();
    void showInfoWindow(const std::string& title, const std::string& text);
    void showGUIEditTextWnd(const Gui::Message::GUIEditTextWndDef& question);
    void addNotificationItem(Gui::Notification::Item::Frame* item);
    /// The strip ends above the chat and the bars below it.
    void updateNotificationItemsFramePosition();
    /// Asks for a number, beside a point of the screen. The target hears of it.
    void showNumpad(GUIWidget* target, const std::string& title, const std::string& icon, int value,
                    int maximum, const engine::Point& at);
    void hideNumpad();
    /// A page of the game's site, or a whole address.
    void showWebWindow(const std::string& title, const std::string& url);
    /// A line for the player in the chat; in the device's log as long as there is none.
    void print(const std::string& text);

    // The player waits.
    /// time: when it will be over, in server time; 0 when nobody knows. Without a title just a gear turns.
    void showLoader(const std::string& title, double time = 0, const boost::function<void()>& onTimeOut = {});
    void hideLoader();

    // The way into a window.
    /// Whether the player has reached the level of a menu button; otherwise an alert with that title tells
    /// him, unless it is empty.
    bool isInterfaceAvailable(const std::string& code, const std::string& title);
    /// Marks the way to what the followed quest asks for, and unlocks it.
    void refreshInterfaceGoalHilight();
    void removeInterfaceGoalHilight();
    void openIfCloseAndCloseIfOpen(GUIWidget* window);

    void visit() override;
    bool touchesEnded(engine::TouchSet* touches, engine::Event* event) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

    /// The mount that is chosen in the character window; 0 for none.
    long selectedMountId = 0;

    // The windows. Null while there is no game, and as long as a window isn't written.
    GUIWidget* window(Window name) const { return windows[size_t(name)].get(); }
    template <class T>
    T* window(Window name) const {
        return dynamic_cast<T*>(window(name));
    }
    /// For windows that bring others along.
    Modules::MainWindow::WidgetsHolder* getWidgetsHolder() const { return widgetsHolder.get(); }
    int getTopPanelHeight() const { return heightOf(Window::TopPanel); }
    /// With the bar below it.
    int getChatHeight() const { return heightOf(Window::ChatPanel) + heightOf(Window::BottomPanel); }

    // Include the header of the window that you ask for.
#define WINDOW(Class, getter, name)     \
    template <class T = Class>          \
    T* getter() const {                 \
        return window<T>(Window::name); \
    }
    WINDOW(ExpirableItemsManager, getExpirableItemsManager, ExpirableItems)
    WINDOW(GUIAreaFightsDialog, getAreaFightsDialog, AreaFights)
    WINDOW(GUIAreaLinks, getAreaLinks, AreaLinks)
    WINDOW(GUIAttackUserDialog, getAttackUserDialog, AttackUser)
    WINDOW(GUIBotPanel, getBotPanel, BotPanel)
    WINDOW(GUIBottomPanel, getBottomPanel, BottomPanel)
    WINDOW(GUIButtonPanel, getButtonPanel, ButtonPanel)
    WINDOW(GUIChatPanel, getChatPanel, ChatPanel)
    WINDOW(GUIChestBonusIcon, getChestBonusIcon, ChestBonusIcon)
    WINDOW(GUICurseUserDialog, getCurseUserDialog, CurseUser)
    WINDOW(GUIGlobalSettings, getGlobalSettings, GlobalSettings)
    WINDOW(GUIHealerDialog, getHealerDialog, Healer)
    WINDOW(GUILootPopup, getLootPopup, LootPopup)
    WINDOW(GUIOppPanel, getOppPanel, OppPanel)
    WINDOW(GUIPartyLootDialog, getPartyLootDialog, PartyLoot)
    WINDOW(GUIPersPanel, getPersPanel, PersPanel)
    WINDOW(GUIPersWindow, getPersWindow, Pers)
    WINDOW(GUIPopup, getUserMenu, UserMenu)
    WINDOW(GUIProfAlt, getProfAlt, ProfAlt)
    WINDOW(GUISubAreaWindow, getSubAreaWindow, SubArea)
    WINDOW(GUITaskList, getTaskList, TaskList)
    WINDOW(GUITopPanel, getTopPanel, TopPanel)
    WINDOW(GUITradeDialog, getTradeDialog, Trade)
    WINDOW(GUITutorialPad, getTutorialPad, TutorialPad)
    WINDOW(GUIUniqueItemBuyWindow, getUniqueItemBuyWindow, UniqueItemBuy)
    WINDOW(GUIWebWindow, getWebWindow, Web)
    WINDOW(Gui::Notification::ItemsFrame, getNotificationItemsFrame, NotificationItems)
    WINDOW(Gui::Popup, getAreaPersListPopup, AreaPersListPopup)
    WINDOW(Gui::Popup, getChannelSelectPopup, ChannelSelectPopup)
    WINDOW(Gui::Popup, getChatFilterPopup, ChatFilterPopup)
    WINDOW(Gui::Popup, getChatLangsPopup, ChatLangsPopup)
    WINDOW(Gui::Popup, getPopup, Popup)
    WINDOW(Gui::Popup, getTabSettingsPopup, TabSettingsPopup)
    WINDOW(Gui::Professions::Window, getProfessionWindow, Professions)
#undef WINDOW

private:
    // States.
    void beginPeriod();
    void onSetStateToLoadLogin();
    void onSetStateToLogin();
    void onSetStateToNormal();
    void onSetStateToFight();
    void setupWidgets();
    void initAlertWindow();
    void openWindows(std::initializer_list<Window> names);
    void closeWindows(std::initializer_list<Window> names);
    int heightOf(Window name) const;

    // What the player does.
    void onWidgetActionPush(int id);
    void onWidgetActionDialog(int tag);
    void showPage(const std::string& code, const std::string& title);
    void closePopupsOutside(const engine::Point& touch);

    // What changes about him.
    void listenToPlayer();
    void onUserLevel(long level, bool levelUp);
    void onUserCustomData(const std::string& key);
    void tellWindows(const std::function<void(GameWindow&)>& news);

    State state = None;
    bool guestNeedRegistration = false;
    engine::intrusive_ptr<Modules::Login::LoadFrame> loginLoadFrame;
    engine::intrusive_ptr<Modules::Login::Frame> loginFrame;
    std::array<engine::intrusive_ptr<GUIWidget>, size_t(Window::Count)> windows;
    std::unique_ptr<Modules::MainWindow::WidgetsHolder> widgetsHolder;  // goes first: it clears the others
};
