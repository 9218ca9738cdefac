#pragma once

#include <functional>
#include <optional>
#include <string>

#include "game/core/event_dispatcher.h"

#include "game/core/services.h"

struct BaseUser;
struct ChatMessage;
struct FightResultVO;
struct HealRequested;
struct ItemData;
struct Notification;
struct PartyRequestEvent;
struct RaidRequestEvent;

/// A list of players in the chat. The player's model tells it what has changed; the list reads the rest
/// there.
class PlayersView {
public:
    enum Tab { Friends = 1, Raid, Party, Clan };

    virtual ~PlayersView() = default;

    virtual void onFriendsList() {}
    virtual void onFriendAdded(const BaseUser& /*user*/) {}
    virtual void onFriendRemoved(const std::string& /*nick*/) {}
    virtual void onFriendOnOff(const std::string& /*nick*/, bool /*online*/) {}

    virtual void onRaidInfo() {}
    virtual void onRaidDissolved() {}
    virtual void onRaidMemberInfo(const BaseUser& /*user*/) {}
    virtual void onRaidMemberRemoved(const std::string& /*nick*/) {}
    virtual void onRaidMemberOnOff(const std::string& /*nick*/, bool /*online*/) {}
    virtual void onRaidLeaderChanged(const std::string& /*nick*/) {}

    virtual void onPartyInfo() {}
    virtual void onPartyDissolved() {}
    virtual void onPartyMemberInfo(const BaseUser& /*user*/) {}
    virtual void onPartyMemberRemoved(const std::string& /*nick*/) {}
    virtual void onPartyMemberOnOff(const std::string& /*nick*/, bool /*online*/) {}
    virtual void onPartyLeaderChanged(const std::string& /*nick*/) {}

    /// Of one area; 0 for all.
    virtual void onClanInfo(long /*areaId*/) {}
    virtual void onClanMemberInfo(const BaseUser& /*user*/) {}
    virtual void onClanMemberRemoved(const std::string& /*nick*/) {}
    virtual void onClanMemberOnOff(const std::string& /*nick*/, bool /*online*/) {}
};

/// What the player's model tells the main screen, the chat and the fight, and what it asks them. Each
/// installs its part when it starts; until then, and in tests, nobody hears anything and there is no fight.
/// Alerts and the loader are core::services().
struct PlayerServices {
    PlayerServices();

    // The main screen.
    /// The player has entered the game, and all that it keeps for him is loaded.
    std::function<void()> onEntered;
    /// A guest has to register to play on.
    std::function<void()> showGuestRegistration;
    /// The game has changed: the player has to log in again.
    std::function<void()> showResetAlert;

    // Its notices.
    std::function<void(long amount, bool real)> showMoneyIncome;
    std::function<void(const BaseUser& sender)> showFriendRequest;
    std::function<void(long clanId, const BaseUser& leader)> showClanRequest;
    std::function<void(const PartyRequestEvent& request, const BaseUser& inviter)> showPartyRequest;
    std::function<void(const RaidRequestEvent& request, const BaseUser& inviter)> showRaidRequest;
    std::function<void(long id, double expireTime)> showQueueRequest;
    /// The notice keeps the request.
    std::function<void(HealRequested* request)> showHealRequest;
    /// Without a template, just the text.
    std::function<void(const Notification* article, const std::string& text)> showNotification;

    // Its watch over things that expire.
    std::function<void()> onExpirableItemsLoaded;
    std::function<void(const ItemData& item, bool watch)> onExpirableItemChanged;

    // The chat.
    /// Null when there is no such list.
    std::function<PlayersView*(int tab)> tabsView;
    /// Adds the clan's tab, and opens it or else the first one.
    std::function<void(bool select)> addClanTab;
    std::function<void()> removeClanTab;
    /// The channel that the player writes to; 0 when the open tab has none.
    std::function<long()> selectedChannel;
    std::function<void(const ChatMessage& line)> addChatMessage;

    // The fight.
    /// How many pieces of an item the player has used in it. Nothing outside a fight, and when it is decided.
    std::function<std::optional<long>(long itemTplId)> usedInFight;
    struct Fight {
        std::string id;
        std::optional<long> tournamentRound;
    };
    /// The one on the screen.
    std::function<std::optional<Fight>()> shownFight;
    std::function<void(const FightResultVO& result, double delay)> showFightResult;
    /// To the listeners of the fight.
    std::function<void(Evt evt, const EventParams& params)> dispatchFightEvent;
    std::function<void(bool hide)> hideFightHints;
    std::function<void(bool show)> showFightAllyDeads, showFightEnemyDeads;

    // The device.
    /// What a finished purchase has bought; empty while it isn't finished.
    std::function<std::string(const std::string& transactionId)> finishedPurchase;
    std::function<void(bool disabled)> setIntroMusicDisabled;
};

PlayerServices& playerServices();

/// Null when the chat has no such list, or when there is no chat.
PlayersView* getTabsView(int tab);
