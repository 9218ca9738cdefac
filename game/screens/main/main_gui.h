#pragma once

#include <array>
#include <bitset>
#include <boost/function.hpp>
#include <boost/optional.hpp>
#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <functional>
#include <initializer_list>
#include <list>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "game/core/event_dispatcher.h"
#include "game/core/services.h"
#include "game/gui/widgets/root_frame.h"
#include "game/screens/main/windows.h"

class BotObject2;
class ExpirableItemsManager;
class GUIAreaFightsDialog;
class GUIAreaLinkConfirmWindow;
class GUIAreaLinkDialog;
class GUIAreaLinks;
class GUIArenaReminder;
class GUIArenaWindow;
class GUIAttackUserDialog;
class GUIAuction;
class GUIBank;
class GUIBotPanel;
class GUIBottomPanel;
class GUIButtonPanel;
class GUIChatPanel;
class GUIChest;
class GUIChestBonusIcon;
class GUICollectionReadyWindow;
class GUICurseUserDialog;
class GUIDailyBonusWindow;
class GUIEnchants;
class GUIEventsPad;
class GUIFarmSeedWindow;
class GUIFightResults;
class GUIFightWidgets;
class GUIGlobalSettings;
class GUIHealRequested;
class GUIHealerDialog;
class GUIItemInfo;
enum GUIItemInfoState : int;
class GUILootDistribution;
class GUILootPopup;
class GUIMainAreaFrame;
class GUIMap;
class GUIMinerWindow;
class GUINetWindow;
class GUINpcDialog;
class GUIOppPanel;
class GUIPartyLootDialog;
class GUIPersPanel;
class GUIPersWindow;
class GUIPopup;
class GUIProcessResults;
class GUIProfAlt;
class GUIQuestsWindow;
class GUIRecommendedEnchantsWindow;
class GUIRecommendedItemsWindow;
class GUIRepairWindow;
class GUIStore;
class GUISubAreaWindow;
class GUITaskList;
class GUITaskWindow;
class GUITeleportDialog;
class GUITeleportItemBuyDialog;
class GUITopPanel;
class GUITradeDialog;
class GUIUniqueItemBuyWindow;
class GUIUpWindow;
class GUIUserInfoExt;
class GUIVuroduRenameWindow;
class GUIWebWindow;
class GameWindow;
class LoadViewInterface;
struct ActionDialogData;
struct BaseUser;
struct FarmPoint;
struct FightResultVO;
struct GUIAlertButtonWithTag;
struct GUIBuffData;
struct HealRequested;
struct ItemData;
struct NpcItem;
struct Slot;

namespace Gui {
class Popup;
}
namespace Gui::Book {
class Window;
}
namespace Gui::Collections {
class Window;
}
namespace Gui::Levelup {
class Window;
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
namespace Gui::Reputations {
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
class MainGUI : public GUIRootFrame, public EventListener {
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
    /// Makes some of the game's windows, while the login still shows: all at once take too long for a frame.
    /// True when the others can wait for the game.
    bool prepareWindows();
    /// After a game its windows go in parts, for the same reason. True when none is left; until then nothing
    /// may happen that they would hear of.
    bool dropOldWindows();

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
    /// Without answering it.
    void removeNotificationItem(const std::string& key);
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
    /// A window wants the chat's place while it is open, and gives it back when it closes. The chat comes
    /// back when no window wants it any more.
    void hideChat(GUIWidget* window);
    void restoreChat(GUIWidget* window);
    /// The same for the player's buffs.
    void setPersBuffsVisible(bool visible);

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

    // The ways into the windows: each stands in its subject's file under ways/, and does nothing without the
    // window.

    // Things: their window, chests, repair and improvement.
    /// The item's window, opened from a cell. place: see ItemPlace. count: how many it offers to buy or sell.
    void showItemInfo(const std::string& place, long itemTplId, const ItemData& item, const NpcItem& offer,
                      const boost::optional<GUIItemInfoState>& state = {},
                      const boost::optional<long>& count = {});
    /// An offer of a shop.
    void showItemInfo(const NpcItem& offer, long npcId);
    void showEnchantItemInfo(long itemTplId, const std::string& place, long value);
    void showHouseItemInfo(long houseId, const std::string& place, long itemTplId, const ItemData& item);
    void showBuffInfo(const GUIBuffData& buff);
    void showTradeItemInfo(const ItemData& item);
    void hideItemInfo();
    void openChest(long houseId, const std::string& title);
    /// isWorn: it goes back to its slot.
    void showRepairWindow(const ItemData& item, bool isWorn);
    void openEnchantsWindow(const ItemData& item);
    void addEnchant(long itemTplId);
    void removeEnchant(long itemTplId);
    void openRecommendedItemsWindow(const std::vector<const Slot*>& slots);
    void openRecommendedEnchantsWindow(const std::string& enchantSlot, long itemTplId);
    /// Tells all who follow the bag that it has changed: a fight has used something up.
    void refreshPersSelfSpells();

    // The area, the ways out of it, and the world map.
    void suspendArea();
    void resumeArea();
    void unselectAreaObjects();
    /// 0 without an area.
    long getMainAreaId() const;
    std::string getAreaXmlName() const;
    void showAreaLinkDialog(long areaLinkId);
    void disableLocationButton(long seconds);
    /// goalId: of the way that a quest asks for; 0 for none.
    void openSubAreaWindow(long subAreaId, long goalId);
    void openTeleportDialog(long areaId, long farmPointId, const BaseUser& user);
    void closeTeleportDialog();
    /// id: of an area, or else of a way that the player can't walk.
    void openTeleportItemBuyDialog(long id, bool isArea, bool hasItem, bool isOverloaded, bool isTired);
    void closeTeleportItemBuyDialog();
    void openAreaLinkConfirmWindow(long areaLinkId, const ActionDialogData& question);
    /// Who sells an item, and where they are.
    void openUniqueItemBuyWindow(const std::vector<long>& npcIds, long itemTplId);
    void hideGUIMap();
    /// The player has switched the sound on or off.
    void refreshAreaMusic();

    // The fight on the screen, and its results.
    void showFightResult(const FightResultVO& result, float delay);
    bool isFightResultOpen() const;
    void hideFightHints(bool hide);
    void showFightAllyDeads(bool show);
    void showFightEnemyDeads(bool show);

    // The chat.
    /// The widget on whose behalf the menu of a player is open.
    void setUserMenuHandler(GUIWidget* handler);
    /// The player doesn't read this language any more, a bit of the enumeration "langs": he writes in that of
    /// the server instead.
    void leaveChatLanguage(long bit);

    // Shops, auction, trade, bank and gifts.
    void openStoreWithNpcId(long npcId);
    /// The global store, from the menu.
    void onButtonStore();
    /// The page that offers that thing of the bag.
    void createAuctionLot(const std::string& itemId);
    void auctionWithItemTplFinding(long itemTplId);
    /// Offers the partner of the trade so many pieces.
    void addItemToTrade(const ItemData& item, long count);

    // The character, his spells, reputations and collections.
    void closePersWindow();
    void openVuroduRenameWindow();
    void openReputationWindowOnCurrentReputationRank(long reputationId);
    void showCollectionWindowOnCollectionTypePage(long collectionTypeId);
    /// The first page that the item belongs to.
    void showCollectionWindowUsingItemTplId(long itemTplId);
    void showCollectionWindowUsingCollectionId(long collectionId);
    /// The pages of the character window, as GUIHeroWindowMode numbers them.
    void onUserInfoClick(int page);

    // Beasts, attacks, battle queues, healing and the loot of the party.
    /// at: a point of the screen.
    void showBotPanel(BotObject2* bot, const engine::Point& at);
    /// What stands beside an object of the map.
    void hideObjectDialog();
    void showHealRequestedDialog(const boost::intrusive_ptr<HealRequested>& request);
    void openLootDistribution(const std::string& nick, const ItemData& item, long count);
    // The battle button's clock and caption.
    void showArenaTimer();
    void hideArenaTimer();
    void setArenaTimer(const std::string& text);
    void setQueueLabel(const std::string& text);

    // Professions and farm points.
    /// at: a point of the screen.
    void showProfAlt(long farmPointId, const engine::Point& at);
    void showFarmSeedWindow(const FarmPoint* point);
    void showNetWindow(const FarmPoint* point);
    void showMinerWindow(long farmGroupId);
    /// The first recipe that makes the item.
    void showCraftRecipeByItemTplId(long itemTplId);

    // Talks and quests.
    /// After the level-up window and the fight, when there is one.
    void showTaskWindow(long taskId);
    /// Shows the quest that waits for them.
    void checkTaskCache();
    void closeNPCWindow();
    void closeTaskWindow();
    void closeAuctionWindow();
    /// "task" opens the first quest, and follows it.
    void openWindowWithName(const std::string& name);

    void update(float dt) override;
    void visit() override;
    bool touchesBegan(engine::TouchSet* touches, engine::Event* event) override;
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
    /// With the bar that stands on it: there the area begins.
    int getChatHeight() const;

    // Include the header of the window that you ask for.
#define WINDOW(Class, getter, name)     \
    template <class T = Class>          \
    T* getter() const {                 \
        return window<T>(Window::name); \
    }
    WINDOW(ExpirableItemsManager, getExpirableItemsManager, ExpirableItems)
    WINDOW(GUIAreaFightsDialog, getAreaFightsDialog, AreaFights)
    WINDOW(GUIAreaLinkConfirmWindow, getAreaLinkConfirmWindow, AreaLinkConfirm)
    WINDOW(GUIAreaLinkDialog, getAreaLinkDialog, AreaLinkDialog)
    WINDOW(GUIAreaLinks, getAreaLinks, AreaLinks)
    WINDOW(GUIArenaReminder, getArenaReminder, ArenaReminder)
    WINDOW(GUIArenaWindow, getArenaWindow, Arena)
    WINDOW(GUIAttackUserDialog, getAttackUserDialog, AttackUser)
    WINDOW(GUIAuction, getAuctionWindow, Auction)
    WINDOW(GUIBank, getBankWindow, Bank)
    WINDOW(GUIBotPanel, getBotPanel, BotPanel)
    WINDOW(GUIBottomPanel, getBottomPanel, BottomPanel)
    WINDOW(GUIButtonPanel, getButtonPanel, ButtonPanel)
    WINDOW(GUIChatPanel, getChatPanel, ChatPanel)
    WINDOW(GUIChest, getChestWindow, Chest)
    WINDOW(GUIChestBonusIcon, getChestBonusIcon, ChestBonusIcon)
    WINDOW(GUICollectionReadyWindow, getCollectionReadyWindow, CollectionReady)
    WINDOW(GUICurseUserDialog, getCurseUserDialog, CurseUser)
    WINDOW(GUIDailyBonusWindow, getDailyBonusWindow, DailyBonus)
    WINDOW(GUIEnchants, getEnchantsWindow, Enchants)
    WINDOW(GUIEventsPad, getEventsPad, EventsPad)
    WINDOW(GUIFarmSeedWindow, getFarmSeedWindow, FarmSeed)
    WINDOW(GUIFightResults, getFightResults, FightResults)
    WINDOW(GUIFightWidgets, getFightWidgets, FightWidgets)
    WINDOW(GUIGlobalSettings, getGlobalSettings, GlobalSettings)
    WINDOW(GUIHealRequested, getHealRequestedDialog, HealRequested)
    WINDOW(GUIHealerDialog, getHealerDialog, Healer)
    WINDOW(GUIItemInfo, getItemInfo, ItemInfo)
    WINDOW(GUILootDistribution, getLootDistribution, LootDistribution)
    WINDOW(GUILootPopup, getLootPopup, LootPopup)
    WINDOW(GUIMainAreaFrame, getMainAreaFrame, MainArea)
    WINDOW(GUIMap, getMapWindow, Map)
    WINDOW(GUIMinerWindow, getMinerWindow, Miner)
    WINDOW(GUINetWindow, getNetWindow, Net)
    WINDOW(GUINpcDialog, getNpcDialog, NpcDialog)
    WINDOW(GUIOppPanel, getOppPanel, OppPanel)
    WINDOW(GUIPartyLootDialog, getPartyLootDialog, PartyLoot)
    WINDOW(GUIPersPanel, getPersPanel, PersPanel)
    WINDOW(GUIPersWindow, getPersWindow, Pers)
    WINDOW(GUIPopup, getUserMenu, UserMenu)
    WINDOW(GUIProcessResults, getProcessResults, ProcessResults)
    WINDOW(GUIProfAlt, getProfAlt, ProfAlt)
    WINDOW(GUIQuestsWindow, getQuestsWindow, Quests)
    WINDOW(GUIRecommendedEnchantsWindow, getRecommendedEnchantsWindow, RecommendedEnchants)
    WINDOW(GUIRecommendedItemsWindow, getRecommendedItemsWindow, RecommendedItems)
    WINDOW(GUIRepairWindow, getRepairWindow, Repair)
    WINDOW(GUIStore, getStoreWindow, Store)
    WINDOW(GUISubAreaWindow, getSubAreaWindow, SubArea)
    WINDOW(GUITaskList, getTaskList, TaskList)
    WINDOW(GUITaskWindow, getTaskWindow, Task)
    WINDOW(GUITeleportDialog, getTeleportDialog, Teleport)
    WINDOW(GUITeleportItemBuyDialog, getTeleportItemBuyDialog, TeleportItemBuy)
    WINDOW(GUITopPanel, getTopPanel, TopPanel)
    WINDOW(GUITradeDialog, getTradeDialog, Trade)
    WINDOW(GUIUniqueItemBuyWindow, getUniqueItemBuyWindow, UniqueItemBuy)
    WINDOW(GUIUpWindow, getHonorRankUpWindow, HonorRankUp)
    WINDOW(GUIUpWindow, getRepRankUpWindow, RepRankUp)
    WINDOW(GUIUserInfoExt, getUserInfoExt, UserInfoExt)
    WINDOW(GUIVuroduRenameWindow, getVuroduRenameWindow, VuroduRename)
    WINDOW(GUIWebWindow, getWebWindow, Web)
    WINDOW(Gui::Book::Window, getBookWindow, Book)
    WINDOW(Gui::Collections::Window, getCollectionsWindow, Collections)
    WINDOW(Gui::Levelup::Window, getLevelupWindow, Levelup)
    WINDOW(Gui::Notification::ItemsFrame, getNotificationItemsFrame, NotificationItems)
    WINDOW(Gui::Popup, getAreaPersListPopup, AreaPersListPopup)
    WINDOW(Gui::Popup, getChannelSelectPopup, ChannelSelectPopup)
    WINDOW(Gui::Popup, getChatFilterPopup, ChatFilterPopup)
    WINDOW(Gui::Popup, getChatLangsPopup, ChatLangsPopup)
    WINDOW(Gui::Popup, getPopup, Popup)
    WINDOW(Gui::Popup, getTabSettingsPopup, TabSettingsPopup)
    WINDOW(Gui::Professions::Window, getProfessionWindow, Professions)
    WINDOW(Gui::Reputations::Window, getReputationsWindow, Reputations)
#undef WINDOW

private:
    static void installNotices();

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
    /// Also of one that is only prepared.
    int heightOf(Window name) const;

    // The room for the chat.
    void makeRoomForWindows();
    void placeChatInGame();
    void placeChatInFight();
    void toggleChat();

    // What the player does.
    void onWidgetActionPush(int id);
    void onWidgetActionDialog(int tag);
    void showPage(const std::string& code, const std::string& title);
    void closePopupsOutside(const engine::Point& touch);

    // What changes about him.
    void listenToPlayer();
    void onUserLevel(long level, bool levelUp);
    void onUserItemInfo(const std::string& itemId, bool hasMore, bool hasBroken);
    void onFightResult(const FightResultVO& result);
    void onUserFinishRecipe(long recipeId);
    void onFarmPointAttacked(long farmPointId, const BaseUser& attacker);
    void openTaskWindow(long taskId);
    void tellWindows(const std::function<void(GameWindow&)>& news);

    State state = None;
    bool guestNeedRegistration = false;

    // Of one player.
    std::set<const GUIWidget*> chatHiders;  // the open windows that want its place
    bool chatHidden = false, chatWasOpen = false;
    int bigWindows = 0;      // those that cover the buffs
    long pendingTaskId = 0;  // whose window waits; 0 for none

    std::bitset<size_t(Window::Count)> openAtTouch;  // when the finger came down
    long pushed = 0;                                 // the tap on one of the screen's own buttons
    engine::intrusive_ptr<Modules::Login::LoadFrame> loginLoadFrame;
    engine::intrusive_ptr<Modules::Login::Frame> loginFrame;
    std::array<engine::intrusive_ptr<GUIWidget>, size_t(Window::Count)> windows;
    std::array<engine::intrusive_ptr<GUIWidget>, size_t(Window::Count)> prepared;  // for the next game
    std::vector<engine::intrusive_ptr<GUIWidget>> leaving;                         // of the last one
    std::unique_ptr<Modules::MainWindow::WidgetsHolder> widgetsHolder;  // goes first: it clears the others
};
