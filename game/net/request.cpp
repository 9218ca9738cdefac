#include "game/net/request.h"

#include "game/core/tables.h"
#include "game/net/vesko_server.h"

namespace Vesko::Network::Default::Request {

namespace {

struct Key {
    const char* name;
    core::Amf value;
    bool isSent = true;
};

long send(const char* name, std::initializer_list<Key> keys = {}) {
    core::Amf command;
    command["cmd"] = name;
    for (const Key& key : keys) {
        if (key.isSent) command[key.name] = key.value;
    }
    return VeskoServer::shared()->sendAmf(command);
}

/// Undefined when there is nothing in it, as the server knows it.
template <class List>
core::Amf array(const List& list) {
    core::Amf result;
    for (const auto& entry : list) result.add(entry);
    return result;
}

struct SlotOptions {
    FIELDS(SlotOptions)
    FIELD(long, mountId)
    FIELD(bool, repair)
};

}  // namespace

// Ways and fights

void processLink(long id, bool teleport) { send("processLink", {{"id", id}, {"teleport", teleport}}); }

void teleport(long areaId, long cost, const std::list<long>& path) {
    send("teleport", {{"areaId", areaId}, {"cost", cost}, {"path", array(path)}});
}

void fightList() { send("fightList"); }
void attackBot(long id) { send("attackBot", {{"id", id}}); }
void instantKill(long botTplId) { send("instantKill", {{"botTplId", botTplId}}); }
void attackUser(const std::string& nick) { send("attackUser", {{"nick", nick}}); }

void attack(const std::string& fightId, long team, long assaultId) {
    send("attack", {{"fightId", fightId}, {"team", team}, {"assaultId", assaultId, assaultId != 0}});
}

void skin(long id) { send("skin", {{"id", id}}); }
void restartInstance() { send("restartInstance"); }

// Assaults

long listAssaults() { return send("assault"); }

void assault(const std::string& nick, long assaultId) {
    send("assault", {{"nick", nick}, {"assaultId", assaultId}});
}

void assault(const std::string& nick) { send("assault", {{"nick", nick}, {"assaultId", true}}); }
long listClanAssaults() { return send("clanAssault"); }

void clanAssault(const std::string& nick, long assaultId) {
    send("clanAssault", {{"nick", nick}, {"assaultId", assaultId}});
}

// Turns of a fight

void castSpell(long srcType, const std::string& srcId, long targetId) {
    send("castSpell", {{"srcType", srcType}, {"srcId", srcId}, {"targetId", targetId}});
}

void castSpell(long srcType, long srcId, long targetId) {
    send("castSpell", {{"srcType", srcType}, {"srcId", srcId}, {"targetId", targetId}});
}

void completeTurn() { send("completeTurn"); }
void fightReady() { send("fightReady"); }
void fightSetObserve(long persId) { send("fightSetObserve", {{"persId", persId}}); }
void fightSetTarget(long persId, long team) { send("fightSetTarget", {{"persId", persId}, {"team", team}}); }
void fightUnbind() { send("fightUnbind"); }
void summonVurodu() { send("summonVurodu"); }
void fightSwitchToVurodu() { send("fightSwitchToVurodu"); }

// Queues for arenas and battlegrounds

void queueJoin(long queueTplId, long team, long clanWarId) {
    send("queueJoin",
         {{"queueTplId", queueTplId}, {"team", team, team != 0}, {"clanWarId", clanWarId, clanWarId != 0}});
}

void queueDecline(long id) { send("queueDecline", {{"id", id}}); }
void getQueuesInfo() { send("getQueuesInfo"); }
void acceptQueueRequest(long id) { send("acceptQueueRequest", {{"id", id}}); }
void declineQueueRequest(long id) { send("declineQueueRequest", {{"id", id}}); }

// Healing and curses

long healInfo(const std::string& nick) { return send("healInfo", {{"nick", nick}}); }

void healRequest(const std::string& nick, const std::vector<long>& injuries, long cost) {
    send("healRequest", {{"nick", nick}, {"injuries", array(injuries)}, {"cost", cost}});
}

void acceptHealRequest(const std::string& nick) { send("acceptHealRequest", {{"nick", nick}}); }
void declineHealRequest(const std::string& nick) { send("declineHealRequest", {{"nick", nick}}); }
void curse(const std::string& id, const std::string& nick) { send("curse", {{"id", id}, {"nick", nick}}); }

// Friends

void sendFriendRequest(const std::string& nick) { send("sendFriendRequest", {{"nick", nick}}); }
void acceptFriendRequest(const std::string& nick) { send("acceptFriendRequest", {{"nick", nick}}); }
void declineFriendRequest(const std::string& nick) { send("declineFriendRequest", {{"nick", nick}}); }
void removeFriend(const std::string& nick) { send("removeFriend", {{"nick", nick}}); }
void removeAllFriends() { send("removeAllFriends"); }

// The party

void sendPartyRequest(const std::string& nick) { send("sendPartyRequest", {{"nick", nick}}); }
void acceptPartyRequest(const std::string& partyId) { send("acceptPartyRequest", {{"partyId", partyId}}); }
void declinePartyRequest(const std::string& partyId) { send("declinePartyRequest", {{"partyId", partyId}}); }
void removePartyMember(const std::string& nick) { send("removePartyMember", {{"nick", nick}}); }
void dissolveParty() { send("dissolveParty"); }
void changePartyLeader(const std::string& nick) { send("changePartyLeader", {{"nick", nick}}); }
void changePartyDropMode(long dropMode) { send("changePartyDropMode", {{"dropMode", dropMode}}); }

void dropToPartyMember(const std::string& itemId, long cnt, const std::string& nick) {
    send("dropToPartyMember", {{"itemId", itemId}, {"cnt", cnt}, {"nick", nick}});
}

void voteForItem(const std::string& itemId, long vote) {
    send("voteForItem", {{"itemId", itemId}, {"vote", vote}});
}

// The raid

void sendRaidRequest(const std::string& nick) { send("sendRaidRequest", {{"nick", nick}}); }
void acceptRaidRequest(const std::string& raidId) { send("acceptRaidRequest", {{"raidId", raidId}}); }
void declineRaidRequest(const std::string& raidId) { send("declineRaidRequest", {{"raidId", raidId}}); }
void removeRaidMember(const std::string& nick) { send("removeRaidMember", {{"nick", nick}}); }
void dissolveRaid() { send("dissolveRaid"); }
void changeRaidLeader(const std::string& nick) { send("changeRaidLeader", {{"nick", nick}}); }

// The clan

void sendClanRequest(const std::string& nick) { send("sendClanRequest", {{"nick", nick}}); }
void acceptClanRequest(long clanId) { send("acceptClanRequest", {{"clanId", clanId}}); }
void declineClanRequest(long clanId) { send("declineClanRequest", {{"clanId", clanId}}); }
void removeClanMember(const std::string& nick) { send("removeClanMember", {{"nick", nick}}); }
void moneyToClan(long game, long real) { send("moneyToClan", {{"game", game}, {"real", real}}); }
void moneyFromClan(long game, long real) { send("moneyFromClan", {{"game", game}, {"real", real}}); }
void payClanTax() { send("payClanTax"); }

// The chat, and other players

void sendChatMessage(const std::string& msg, const std::list<std::string>& to, long channel,
                     const std::string& lang) {
    send("sendChatMessage",
         {{"msg", msg}, {"to", array(to)}, {"channel", channel}, {"lang", lang, !lang.empty()}});
}

void setMode(const std::string& mode, long value) {
    send("setMode", {{"mode", mode}, {"toggle", mode == "langs" ? core::Amf(value) : core::Amf(value != 0)}});
}

void getUserPubData(const std::string& nick) { send("getUserPubData", {{"nick", nick}}); }
void getUserFullPubData(const std::string& nick) { send("getUserFullPubData", {{"nick", nick}}); }

long complain(const std::string& type, const std::string& from, const std::string& msg, double msgTime,
              long channel, const std::string& key, const std::string& lang) {
    return send("complain", {{"type", type},
                             {"from", from},
                             {"msg", msg},
                             {"msgTime", msgTime},
                             {"channel", channel},
                             {"key", key},
                             {"lang", lang}});
}

// Things

void itemToSlots(const std::string& id, const core::Amf& options) {
    SlotOptions wanted;
    core::readRecord(wanted, options);
    send("itemToSlots",
         {{"id", id}, {"mountId", wanted.mountId, wanted.mountId != 0}, {"repair", true, wanted.repair}});
}

void itemToBelt(const std::string& id, const std::string& place, long cnt) {
    send("itemToBelt", {{"id", id}, {"cnt", cnt}, {"place", place}});
}

void itemToMoroksBelt(const std::string& id, long cnt) {
    send("itemToMoroksBelt", {{"id", id}, {"cnt", cnt}});
}

void itemToBag(const std::string& id, const std::string& place, long cnt, long houseId) {
    send("itemToBag", {{"id", id}, {"place", place}, {"houseId", houseId}, {"cnt", cnt}});
}

void itemToChest(const std::string& id, long cnt, long houseId) {
    send("itemToChest", {{"id", id}, {"houseId", houseId}, {"cnt", cnt}});
}

void useItem(const std::string& id, const std::string& place) {
    send("useItem", {{"id", id}, {"place", place}});
}

void dropItem(const std::string& id, const std::string& place, long cnt, bool destruct) {
    send("dropItem", {{"id", id}, {"place", place}, {"cnt", cnt}, {"destruct", true, destruct}});
}

void repairItem(const std::string& id) { send("repairItem", {{"id", id}}); }
void dropBuff(long id) { send("dropBuff", {{"id", id}}); }
void cmdSetAutoUse(long itemTplId) { send("setAutoUse", {{"itemTplId", itemTplId}}); }
void cmdUnsetAutoUse(long itemTplId) { send("unsetAutoUse", {{"itemTplId", itemTplId}}); }

void cmdEnchantItem(const std::string& itemId, const std::list<long>& enchants,
                    const std::list<long>& enchants2) {
    send("enchantItem", {{"itemId", itemId},
                         {"enchants", array(enchants)},
                         {"enchants2", array(enchants2), !enchants2.empty()}});
}

void cmdRemoveEnchant(const std::string& itemId, long row, const std::string& enchantSlot) {
    send("removeEnchant", {{"itemId", itemId}, {"row", row}, {"enchantSlot", enchantSlot}});
}

void cmdRentHouse(long id, bool buy) { send("rentHouse", {{"id", id}, {"buy", true, buy}}); }

// Gifts and collections

void gift(long giftTplId, const std::string& nick, const std::string& note, bool anonym) {
    send("gift", {{"giftTplId", giftTplId}, {"nick", nick}, {"note", note}, {"anonym", anonym}});
}

void dropGift(long id) { send("dropGift", {{"id", id}}); }
void exchangeCollection(long id) { send("exchangeCollection", {{"id", id}}); }

// Trade between players

void tradeStart(const std::string& nick) { send("tradeStart", {{"nick", nick}}); }
void tradeAddItem(const std::string& id, long cnt) { send("tradeAddItem", {{"id", id}, {"cnt", cnt}}); }
void tradeRemoveItem(const std::string& id) { send("tradeRemoveItem", {{"id", id}}); }
void tradeSetMoney(long amount) { send("tradeSetMoney", {{"amount", amount}}); }
void tradeSetNote(const std::string& text) { send("tradeSetNote", {{"text", text}}); }
void tradeConfirm() { send("tradeConfirm"); }
void tradeCancel() { send("tradeCancel"); }

// The auction

void cmdAuctionQuery(const std::string& mode, const std::string& title, long minLevel, long maxLevel,
                     long kindId, long categoryId, const std::list<long>& quality,
                     const std::list<long>& trend, const std::string& order) {
    send("auctionQuery", {{"mode", mode, !mode.empty()},
                          {"title", title, !title.empty()},
                          {"minLevel", minLevel, minLevel != 0},
                          {"maxLevel", maxLevel, maxLevel != 0},
                          {"kindId", kindId, kindId != 0},
                          {"categoryId", categoryId, categoryId != 0},
                          {"order", order, !order.empty()},
                          {"quality", array(quality)},
                          {"trend", array(trend)}});
}

void cmdAuctionStart(const std::string& itemId, long cnt, long price, long buyout, long duration) {
    send("auctionStart", {{"itemId", itemId},
                          {"cnt", cnt},
                          {"price", price},
                          {"buyout", buyout, buyout != 0},
                          {"duration", duration}});
}

void cmdAuctionBid(long lotId, long price) { send("auctionBid", {{"lotId", lotId}, {"price", price}}); }
void cmdAuctionBuyout(long lotId) { send("auctionBuyout", {{"lotId", lotId}}); }
void cmdAuctionCancel(long lotId) { send("auctionCancel", {{"lotId", lotId}}); }
void cmdAuctionGetItem(long lotId) { send("auctionGetItem", {{"lotId", lotId}}); }

void cmdAuctionClean(const std::string& mode, long lotId) {
    send("auctionClean", {{"mode", mode}, {"lotId", lotId, lotId != 0}});
}

// Shops, bank and bonuses

long processStore(long npcId, const std::list<ProcessStoreItem>& items) {
    core::Amf lines;
    for (const ProcessStoreItem& item : items) {
        core::Amf& line = lines.add();
        line["npcItemId"] = item.getNpcItemId();
        if (!item.getKey().empty()) line["key"] = item.getKey();
        line["cnt"] = item.getCount();
    }
    return send("processStore", {{"npcId", npcId}, {"npcItems", lines, !items.empty()}});
}

void cmdExchange(long amount) {
    if (amount >= 1) send("exchange", {{"amount", amount}});
}

void getDailyBonus() { send("getDailyBonus"); }
void getBonus(const std::string& type) { send("getBonus", {{"type", type}}); }

// Farming and crafts

void changeActiveFarmProf(long id) { send("changeActiveFarmProf", {{"id", id}}); }

void startFarming(long farmPointId, long seedId, long seedCnt, bool attack) {
    send("startFarming",
         {{"farmPointId", farmPointId}, {"seedId", seedId}, {"seedCnt", seedCnt}, {"attack", true, attack}});
}

long improveFarmPoint(long farmPointId, long improveId) {
    return send("improveFarmPoint", {{"farmPointId", farmPointId}, {"improveId", improveId}});
}

long waterFarmPoint(long farmPointId) { return send("waterFarmPoint", {{"farmPointId", farmPointId}}); }

long setNetOnFarmPoint(long farmPointId, const std::string& itemId) {
    return send("setNetOnFarmPoint", {{"farmPointId", farmPointId}, {"itemId", itemId, !itemId.empty()}});
}

void gatherFarmPoint(long farmPointId, bool cleanup) {
    send("gatherFarmPoint", {{"farmPointId", farmPointId}, {"cleanup", cleanup}});
}

void defendFarmPoint(long farmPointId, long cost, const std::list<long>& path) {
    send("defendFarmPoint",
         {{"farmPointId", farmPointId}, {"cost", cost, cost != 0}, {"path", array(path), !path.empty()}});
}

void useRecipe(long id) { send("useRecipe", {{"id", id}}); }
void finishRecipe(long id) { send("finishRecipe", {{"id", id}}); }

// Quests, and questions that the server asks

void cmdTaskCancel(long taskId) { send("cancelTask", {{"taskId", taskId}}); }

void cmdTaskFinish(long taskId, long awardId, long additionalAwardId, bool sellItems) {
    send("finishTask", {{"taskId", taskId},
                        {"awardId", awardId, awardId != 0},
                        {"sellItems", true, sellItems},
                        {"additionalAwardId", additionalAwardId, additionalAwardId != 0}});
}

void cmdBuyTaskGoal(long taskGoalId) { send("buyTaskGoal", {{"taskGoalId", taskGoalId}}); }

void processAction(const std::string& token, const AmfMap<std::string>&, const BaseUser&) {
    send("processAction", {{"token", token}});
}

// Dragon, mounts and spells

void vuroduLevelUp(long botTplId) { send("vuroduLevelUp", {{"botTplId", botTplId}}); }
void cmdVuroduLevelUp(long botTplId) { vuroduLevelUp(botTplId); }
void cmdStartTestFight(long botTplId) { send("startTestFight", {{"botTplId", botTplId}}); }
void cmdVuroduRename(const std::string& nick) { send("vuroduRename", {{"nick", nick}}); }
void cmdDropMount(long id) { send("dropMount", {{"id", id}}); }
void learnSpell(long spellId) { send("learnSpell", {{"spellId", spellId}}); }

// What the player's client keeps on the server

void storeCustomData(const std::string& key, const std::string& val) {
    send("storeCustomData", {{"key", key}, {"val", val}});
}

void storeSteps(const AmfLongMap<long>& steps) {
    core::Amf values;
    for (const auto& [key, value] : steps) values.add(value);
    send("storeSteps", {{"steps", values}});
}

}  // namespace Vesko::Network::Default::Request
