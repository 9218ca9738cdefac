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

/// The game's commands, one function each. Nothing is sent without a session. Replies come as events named
/// after the command; functions that answer a number answer the one that the reply repeats, or -1.
namespace Vesko::Network::Default::Request {

// Ways and fights.
void processLink(long id, bool teleport);
void teleport(long areaId, long cost, const std::list<long>& path);
void fightList();
void attackBot(long id);
void instantKill(long botTplId);
void attackUser(const std::string& nick);
void attack(const std::string& fightId, long team, long assaultId);
void skin(long id);
void restartInstance();

// Assaults.
long listAssaults();
void assault(const std::string& nick, long assaultId);
void assault(const std::string& nick);
long listClanAssaults();
void clanAssault(const std::string& nick, long assaultId);

// Turns of a fight.
void castSpell(long srcType, const std::string& srcId, long targetId);
void castSpell(long srcType, long srcId, long targetId);
void completeTurn();
void fightReady();
void fightSetObserve(long persId);
void fightSetTarget(long persId, long team);
void fightUnbind();
void summonVurodu();
void fightSwitchToVurodu();

// Queues for arenas and battlegrounds.
void queueJoin(long queueTplId, long team, long clanWarId);
void queueDecline(long id);
void getQueuesInfo();
void acceptQueueRequest(long id);
void declineQueueRequest(long id);

// Healing and curses.
long healInfo(const std::string& nick);
void healRequest(const std::string& nick, const std::vector<long>& injuries, long cost);
void acceptHealRequest(const std::string& nick);
void declineHealRequest(const std::string& nick);
void curse(const std::string& id, const std::string& nick);

// Friends.
void sendFriendRequest(const std::string& nick);
void acceptFriendRequest(const std::string& nick);
void declineFriendRequest(const std::string& nick);
void removeFriend(const std::string& nick);
void removeAllFriends();

// The party.
void sendPartyRequest(const std::string& nick);
void acceptPartyRequest(const std::string& partyId);
void declinePartyRequest(const std::string& partyId);
void removePartyMember(const std::string& nick);
void dissolveParty();
void changePartyLeader(const std::string& nick);
void changePartyDropMode(long dropMode);
void dropToPartyMember(const std::string& itemId, long cnt, const std::string& nick);
void voteForItem(const std::string& itemId, long vote);

// The raid.
void sendRaidRequest(const std::string& nick);
void acceptRaidRequest(const std::string& raidId);
void declineRaidRequest(const std::string& raidId);
void removeRaidMember(const std::string& nick);
void dissolveRaid();
void changeRaidLeader(const std::string& nick);

// The clan.
void sendClanRequest(const std::string& nick);
void acceptClanRequest(long clanId);
void declineClanRequest(long clanId);
void removeClanMember(const std::string& nick);
void moneyToClan(long game, long real);
void moneyFromClan(long game, long real);
void payClanTax();

// The chat, and other players.
void sendChatMessage(const std::string& msg, const std::list<std::string>& to, long channel,
                     const std::string& lang);
/// The mode "langs" takes a mask, every other one is on or off.
void setMode(const std::string& mode, long value);
void getUserPubData(const std::string& nick);
void getUserFullPubData(const std::string& nick);
long complain(const std::string& type, const std::string& from, const std::string& msg, double msgTime,
              long channel, const std::string& key, const std::string& lang);

// Things.
/// Options: "mountId", "repair".
void itemToSlots(const std::string& id, const core::Amf& options);
void itemToBelt(const std::string& id, const std::string& place, long cnt);
void itemToMoroksBelt(const std::string& id, long cnt);
void itemToBag(const std::string& id, const std::string& place, long cnt, long houseId);
void itemToChest(const std::string& id, long cnt, long houseId);
void useItem(const std::string& id, const std::string& place);
void dropItem(const std::string& id, const std::string& place, long cnt, bool destruct);
void repairItem(const std::string& id);
void dropBuff(long id);
void cmdSetAutoUse(long itemTplId);
void cmdUnsetAutoUse(long itemTplId);
void cmdEnchantItem(const std::string& itemId, const std::list<long>& enchants,
                    const std::list<long>& enchants2);
void cmdRemoveEnchant(const std::string& itemId, long row, const std::string& enchantSlot);
void cmdRentHouse(long id, bool buy);

// Gifts and collections.
void gift(long giftTplId, const std::string& nick, const std::string& note, bool anonym);
void dropGift(long id);
void exchangeCollection(long id);

// Trade between players.
void tradeStart(const std::string& nick);
void tradeAddItem(const std::string& id, long cnt);
void tradeRemoveItem(const std::string& id);
void tradeSetMoney(long amount);
void tradeSetNote(const std::string& text);
void tradeConfirm();
void tradeCancel();

// The auction. Empty texts, zeros and empty lists don't narrow the search.
void cmdAuctionQuery(const std::string& mode, const std::string& title, long minLevel, long maxLevel,
                     long kindId, long categoryId, const std::list<long>& quality,
                     const std::list<long>& trend, const std::string& order);
void cmdAuctionStart(const std::string& itemId, long cnt, long price, long buyout, long duration);
void cmdAuctionBid(long lotId, long price);
void cmdAuctionBuyout(long lotId);
void cmdAuctionCancel(long lotId);
void cmdAuctionGetItem(long lotId);
void cmdAuctionClean(const std::string& mode, long lotId);

// Shops, bank and bonuses.
/// Without items it asks what the shop has.
long processStore(long npcId, const std::list<ProcessStoreItem>& items);
/// An amount below 1 isn't sent.
void cmdExchange(long amount);
void getDailyBonus();
void getBonus(const std::string& type);

// Farming and crafts.
void changeActiveFarmProf(long id);
void startFarming(long farmPointId, long seedId, long seedCnt, bool attack);
long improveFarmPoint(long farmPointId, long improveId);
long waterFarmPoint(long farmPointId);
long setNetOnFarmPoint(long farmPointId, const std::string& itemId);
void gatherFarmPoint(long farmPointId, bool cleanup);
void defendFarmPoint(long farmPointId, long cost, const std::list<long>& path);
void useRecipe(long id);
void finishRecipe(long id);

// Quests, and questions that the server asks.
void cmdTaskCancel(long taskId);
void cmdTaskFinish(long taskId, long awardId, long additionalAwardId, bool sellItems);
void cmdBuyTaskGoal(long taskGoalId);
/// Only the token is sent.
void processAction(const std::string& token, const AmfMap<std::string>& parameters, const BaseUser& user);

// Dragon, mounts and spells.
void vuroduLevelUp(long botTplId);
void cmdVuroduLevelUp(long botTplId);
void cmdStartTestFight(long botTplId);
void cmdVuroduRename(const std::string& nick);
void cmdDropMount(long id);
void learnSpell(long spellId);

// What the player's client keeps on the server.
void storeCustomData(const std::string& key, const std::string& val);
/// The values in the order of their keys.
void storeSteps(const AmfLongMap<long>& steps);

}  // namespace Vesko::Network::Default::Request
