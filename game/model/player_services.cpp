/*
 * Provides the one shared set of callbacks between the player's model and the screens. Every slot
 * starts with a harmless stand-by function, so the model can call it before anything is installed.
 */
#include "game/model/player_services.h"

// Calling an empty std::function throws, so a new slot needs a default here too. Those that answer
// say "nothing": no list, channel 0, no fight, an empty purchase.
PlayerServices::PlayerServices()
    : onEntered([] {}),
      showGuestRegistration([] {}),
      showResetAlert([] {}),
      showMoneyIncome([](long, bool) {}),
      showFriendRequest([](const BaseUser&) {}),
      showClanRequest([](long, const BaseUser&) {}),
      showPartyRequest([](const PartyRequestEvent&, const BaseUser&) {}),
      showRaidRequest([](const RaidRequestEvent&, const BaseUser&) {}),
      showQueueRequest([](long, double) {}),
      showHealRequest([](HealRequested*) {}),
      showNotification([](const Notification*, const std::string&) {}),
      onExpirableItemsLoaded([] {}),
      onExpirableItemChanged([](const ItemData&, bool) {}),
      tabsView([](int) { return nullptr; }),
      addClanTab([](bool) {}),
      removeClanTab([] {}),
      selectedChannel([] { return 0L; }),
      addChatMessage([](const ChatMessage&) {}),
      usedInFight([](long) { return std::nullopt; }),
      shownFight([] { return std::nullopt; }),
      showFightResult([](const FightResultVO&, double) {}),
      dispatchFightEvent([](Evt, const EventParams&) {}),
      hideFightHints([](bool) {}),
      showFightAllyDeads([](bool) {}),
      showFightEnemyDeads([](bool) {}),
      finishedPurchase([](const std::string&) { return std::string(); }),
      setIntroMusicDisabled([](bool) {}) {}

PlayerServices& playerServices() {
    // Built on the first call, so it is ready however early somebody asks for it.
    static PlayerServices instance;
    return instance;
}

PlayersView* getTabsView(int tab) { return playerServices().tabsView(tab); }
