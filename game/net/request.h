#pragma once

#include <list>
#include <string>
#include <vector>

#include "game/core/record.h"

struct BaseUser;
template <class T>
class AmfLongMap;
template <class T>
class AmfMap;

/// One line of a purchase in an NPC's shop.
struct ProcessStoreItem {
    MADE_PROPERTY(long, NpcItemId)
    MADE_PROPERTY(long, Count)
    MADE_PROPERTY(std::string, Key)
};

/// The game's commands, one function each. Each answers the number that the reply repeats; awaitReply() in
/// replies.h tells what becomes of it. -1: nothing was sent, for want of a session, or because something that
/// costs or changes as much has no answer yet.
namespace Vesko::Network::Default::Request {

/// The session has ended, and what was asked for in it.
void onSessionReset();
/// For what is paid, used up, given away or agreed to: takes the player's tap for it. False when he has only
/// tapped on at the same place since the last one that was taken. The commands for the first three do it
/// themselves.
bool takeTap();

// Ways and fights.
/// isJourney: it leads to another area, not just to somebody here.
long processLink(long id, bool teleport, bool isJourney = true);
long teleport(long areaId, long cost, const std::list<long>& path);
long fightList();
long attackBot(long id);
long instantKill(long botTplId);
long attackUser(const std::string& nick);
long attack(const std::string& fightId, long team, long assaultId);
long skin(long id);
long restartInstance();

// Assaults.
long listAssaults();
long assault(const std::string& nick, long assaultId);
long assault(const std::string& nick);
long listClanAssaults();
long clanAssault(const std::string& nick, long assaultId);

// Turns of a fight. The game takes those of fight/serv_cmd.h, which wait for what is played before.
long castSpell(long srcType, const std::string& srcId, long targetId);
long castSpell(long srcType, long srcId, long targetId);
long completeTurn();
long fightReady();
long fightSetObserve(long persId);
long fightSetTarget(long persId, long team);
long fightUnbind();
long summonVurodu();
long fightSwitchToVurodu();

// Queues for arenas and battlegrounds.
long queueJoin(long queueTplId, long team, long clanWarId);
long queueDecline(long id);
long getQueuesInfo();
long acceptQueueRequest(long id);
long declineQueueRequest(long id);

// Healing and curses.
long healInfo(const std::string& nick);
long healRequest(const std::string& nick, const std::vector<long>& injuries, long cost);
long acceptHealRequest(const std::string& nick);
long declineHealRequest(const std::string& nick);
long curse(const std::string& id, const std::string& nick);

// Friends.
long sendFriendRequest(const std::string& nick);
long acceptFriendRequest(const std::string& nick);
long declineFriendRequest(const std::string& nick);
long removeFriend(const std::string& nick);
long removeAllFriends();

// The party.
long sendPartyRequest(const std::string& nick);
long acceptPartyRequest(const std::string& partyId);
long declinePartyRequest(const std::string& partyId);
long removePartyMember(const std::string& nick);
long dissolveParty();
long changePartyLeader(const std::string& nick);
long changePartyDropMode(long dropMode);
long dropToPartyMember(const std::string& itemId, long cnt, const std::string& nick);
long voteForItem(const std::string& itemId, long vote);

// The raid.
long sendRaidRequest(const std::string& nick);
long acceptRaidRequest(const std::string& raidId);
long declineRaidRequest(const std::string& raidId);
long removeRaidMember(const std::string& nick);
long dissolveRaid();
long changeRaidLeader(const std::string& nick);

// The clan.
long sendClanRequest(const std::string& nick);
long acceptClanRequest(long clanId);
long declineClanRequest(long clanId);
long removeClanMember(const std::string& nick);
long moneyToClan(long game, long real);
long moneyFromClan(long game, long real);
long payClanTax();

// The chat, and other players.
long sendChatMessage(const std::string& msg, const std::list<std::string>& to, long channel,
                     const std::string& lang);
/// The mode "langs" takes a mask, every other one is on or off.
long setMode(const std::string& mode, long value);
long getUserPubData(const std::string& nick);
long getUserFullPubData(const std::string& nick);
long complain(const std::string& type, const std::string& from, const std::string& msg, double msgTime,
              long channel, const std::string& key, const std::string& lang);

// Things.
/// Options: "mountId", "repair".
long itemToSlots(const std::string& id, const core::Amf& options);
long itemToBelt(const std::string& id, const std::string& place, long cnt);
long itemToMoroksBelt(const std::string& id, long cnt);
long itemToBag(const std::string& id, const std::string& place, long cnt, long houseId);
long itemToChest(const std::string& id, long cnt, long houseId);
long useItem(const std::string& id, const std::string& place);
long dropItem(const std::string& id, const std::string& place, long cnt, bool destruct);
long repairItem(const std::string& id);
long dropBuff(long id);
long cmdSetAutoUse(long itemTplId);
long cmdUnsetAutoUse(long itemTplId);
long cmdEnchantItem(const std::string& itemId, const std::list<long>& enchants,
                    const std::list<long>& enchants2);
long cmdRemoveEnchant(const std::string& itemId, long row, const std::string& enchantSlot);
long cmdRentHouse(long id, bool buy);

// Gifts and collections.
long gift(long giftTplId, const std::string& nick, const std::string& note, bool anonym);
long dropGift(long id);
long exchangeCollection(long id);

// Trade between players.
long tradeStart(const std::string& nick);
long tradeAddItem(const std::string& id, long cnt);
long tradeRemoveItem(const std::string& id);
long tradeSetMoney(long amount);
long tradeSetNote(const std::string& text);
long tradeConfirm();
long tradeCancel();

// The auction. Empty texts, zeros and empty lists don't narrow the search.
long cmdAuctionQuery(const std::string& mode, const std::string& title, long minLevel, long maxLevel,
                     long kindId, long categoryId, const std::list<long>& quality,
                     const std::list<long>& trend, const std::string& order);
long cmdAuctionStart(const std::string& itemId, long cnt, long price, long buyout, long duration);
long cmdAuctionBid(long lotId, long price);
long cmdAuctionBuyout(long lotId);
long cmdAuctionCancel(long lotId);
long cmdAuctionGetItem(long lotId);
long cmdAuctionClean(const std::string& mode, long lotId);

// Shops, bank and bonuses.
/// Without items it asks what the shop has.
long processStore(long npcId, const std::list<ProcessStoreItem>& items);
/// An amount below 1 isn't sent.
long cmdExchange(long amount);
long getDailyBonus();
long getBonus(const std::string& type);

// Farming and crafts.
long changeActiveFarmProf(long id);
long startFarming(long farmPointId, long seedId, long seedCnt, bool attack);
long improveFarmPoint(long farmPointId, long improveId);
long waterFarmPoint(long farmPointId);
long setNetOnFarmPoint(long farmPointId, const std::string& itemId);
long gatherFarmPoint(long farmPointId, bool cleanup);
long defendFarmPoint(long farmPointId, long cost, const std::list<long>& path);
long useRecipe(long id);
long finishRecipe(long id);

// Quests, and questions that the server asks.
long cmdTaskCancel(long taskId);
long cmdTaskFinish(long taskId, long awardId, long additionalAwardId, bool sellItems);
long cmdBuyTaskGoal(long taskGoalId);
/// Only the token is sent.
long processAction(const std::string& token, const AmfMap<std::string>& parameters, const BaseUser& user);

// Dragon, mounts and spells.
long vuroduLevelUp(long botTplId);
long cmdVuroduLevelUp(long botTplId);
long cmdStartTestFight(long botTplId);
long cmdVuroduRename(const std::string& nick);
long cmdDropMount(long id);
long learnSpell(long spellId);

// What the player's client keeps on the server.
long storeCustomData(const std::string& key, const std::string& val);
/// The values in the order of their keys.
long storeSteps(const AmfLongMap<long>& steps);

}  // namespace Vesko::Network::Default::Request
