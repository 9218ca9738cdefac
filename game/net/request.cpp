#include "game/net/request.h"

#include "game/core/amf_map.h"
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

long processLink(long id, bool teleport) { return send("processLink", {{"id", id}, {"teleport", teleport}}); }

long teleport(long areaId, long cost, const std::list<long>& path) {
    return send("teleport", {{"areaId", areaId}, {"cost", cost}, {"path", array(path)}});
}

long fightList() { return send("fightList"); }
long attackBot(long id) { return send("attackBot", {{"id", id}}); }
long instantKill(long botTplId) { return send("instantKill", {{"botTplId", botTplId}}); }
long attackUser(const std::string& nick) { return send("attackUser", {{"nick", nick}}); }

long attack(const std::string& fightId, long team, long assaultId) {
    return send("attack", {{"fightId", fightId}, {"team", team}, {"assaultId", assaultId, assaultId != 0}});
}

long skin(long id) { return send("skin", {{"id", id}}); }
long restartInstance() { return send("restartInstance"); }

// Assaults

long listAssaults() { return send("assault"); }

long assault(const std::string& nick, long assaultId) {
    return send("assault", {{"nick", nick}, {"assaultId", assaultId}});
}

long assault(const std::string& nick) { return send("assault", {{"nick", nick}, {"assaultId", true}}); }
long listClanAssaults() { return send("clanAssault"); }

long clanAssault(const std::string& nick, long assaultId) {
    return send("clanAssault", {{"nick", nick}, {"assaultId", assaultId}});
}

// Turns of a fight

long castSpell(long srcType, const std::string& srcId, long targetId) {
    return send("castSpell", {{"srcType", srcType}, {"srcId", srcId}, {"targetId", targetId}});
}

long castSpell(long srcType, long srcId, long targetId) {
    return send("castSpell", {{"srcType", srcType}, {"srcId", srcId}, {"targetId", targetId}});
}

long completeTurn() { return send("completeTurn"); }
long fightReady() { return send("fightReady"); }
long fightSetObserve(long persId) { return send("fightSetObserve", {{"persId", persId}}); }
long fightSetTarget(long persId, long team) {
    return send("fightSetTarget", {{"persId", persId}, {"team", team}});
}
long fightUnbind() { return send("fightUnbind"); }
long summonVurodu() { return send("summonVurodu"); }
long fightSwitchToVurodu() { return send("fightSwitchToVurodu"); }

// Queues for arenas and battlegrounds

long queueJoin(long queueTplId, long team, long clanWarId) {
    return send(
        "queueJoin",
        {{"queueTplId", queueTplId}, {"team", team, team != 0}, {"clanWarId", clanWarId, clanWarId != 0}});
}

long queueDecline(long id) { return send("queueDecline", {{"id", id}}); }
long getQueuesInfo() { return send("getQueuesInfo"); }
long acceptQueueRequest(long id) { return send("acceptQueueRequest", {{"id", id}}); }
long declineQueueRequest(long id) { return send("declineQueueRequest", {{"id", id}}); }

// Healing and curses

long healInfo(const std::string& nick) { return send("healInfo", {{"nick", nick}}); }

long healRequest(const std::string& nick, const std::vector<long>& injuries, long cost) {
    return send("healRequest", {{"nick", nick}, {"injuries", array(injuries)}, {"cost", cost}});
}

long acceptHealRequest(const std::string& nick) { return send("acceptHealRequest", {{"nick", nick}}); }
long declineHealRequest(const std::string& nick) { return send("declineHealRequest", {{"nick", nick}}); }
long curse(const std::string& id, const std::string& nick) {
    return send("curse", {{"id", id}, {"nick", nick}});
}

// Friends

long sendFriendRequest(const std::string& nick) { return send("sendFriendRequest", {{"nick", nick}}); }
long acceptFriendRequest(const std::string& nick) { return send("acceptFriendRequest", {{"nick", nick}}); }
long declineFriendRequest(const std::string& nick) { return send("declineFriendRequest", {{"nick", nick}}); }
long removeFriend(const std::string& nick) { return send("removeFriend", {{"nick", nick}}); }
long removeAllFriends() { return send("removeAllFriends"); }

// The party

long sendPartyRequest(const std::string& nick) { return send("sendPartyRequest", {{"nick", nick}}); }
long acceptPartyRequest(const std::string& partyId) {
    return send("acceptPartyRequest", {{"partyId", partyId}});
}
long declinePartyRequest(const std::string& partyId) {
    return send("declinePartyRequest", {{"partyId", partyId}});
}
long removePartyMember(const std::string& nick) { return send("removePartyMember", {{"nick", nick}}); }
long dissolveParty() { return send("dissolveParty"); }
long changePartyLeader(const std::string& nick) { return send("changePartyLeader", {{"nick", nick}}); }
long changePartyDropMode(long dropMode) { return send("changePartyDropMode", {{"dropMode", dropMode}}); }

long dropToPartyMember(const std::string& itemId, long cnt, const std::string& nick) {
    return send("dropToPartyMember", {{"itemId", itemId}, {"cnt", cnt}, {"nick", nick}});
}

long voteForItem(const std::string& itemId, long vote) {
    return send("voteForItem", {{"itemId", itemId}, {"vote", vote}});
}

// The raid

long sendRaidRequest(const std::string& nick) { return send("sendRaidRequest", {{"nick", nick}}); }
long acceptRaidRequest(const std::string& raidId) { return send("acceptRaidRequest", {{"raidId", raidId}}); }
long declineRaidRequest(const std::string& raidId) {
    return send("declineRaidRequest", {{"raidId", raidId}});
}
long removeRaidMember(const std::string& nick) { return send("removeRaidMember", {{"nick", nick}}); }
long dissolveRaid() { return send("dissolveRaid"); }
long changeRaidLeader(const std::string& nick) { return send("changeRaidLeader", {{"nick", nick}}); }

// The clan

long sendClanRequest(const std::string& nick) { return send("sendClanRequest", {{"nick", nick}}); }
long acceptClanRequest(long clanId) { return send("acceptClanRequest", {{"clanId", clanId}}); }
long declineClanRequest(long clanId) { return send("declineClanRequest", {{"clanId", clanId}}); }
long removeClanMember(const std::string& nick) { return send("removeClanMember", {{"nick", nick}}); }
long moneyToClan(long game, long real) { return send("moneyToClan", {{"game", game}, {"real", real}}); }
long moneyFromClan(long game, long real) { return send("moneyFromClan", {{"game", game}, {"real", real}}); }
long payClanTax() { return send("payClanTax"); }

// The chat, and other players

long sendChatMessage(const std::string& msg, const std::list<std::string>& to, long channel,
                     const std::string& lang) {
    return send("sendChatMessage",
                {{"msg", msg}, {"to", array(to)}, {"channel", channel}, {"lang", lang, !lang.empty()}});
}

long setMode(const std::string& mode, long value) {
    return send("setMode",
                {{"mode", mode}, {"toggle", mode == "langs" ? core::Amf(value) : core::Amf(value != 0)}});
}

long getUserPubData(const std::string& nick) { return send("getUserPubData", {{"nick", nick}}); }
long getUserFullPubData(const std::string& nick) { return send("getUserFullPubData", {{"nick", nick}}); }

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

long itemToSlots(const std::string& id, const core::Amf& options) {
    SlotOptions wanted;
    core::readRecord(wanted, options);
    return send(
        "itemToSlots",
        {{"id", id}, {"mountId", wanted.mountId, wanted.mountId != 0}, {"repair", true, wanted.repair}});
}

long itemToBelt(const std::string& id, const std::string& place, long cnt) {
    return send("itemToBelt", {{"id", id}, {"cnt", cnt}, {"place", place}});
}

long itemToMoroksBelt(const std::string& id, long cnt) {
    return send("itemToMoroksBelt", {{"id", id}, {"cnt", cnt}});
}

long itemToBag(const std::string& id, const std::string& place, long cnt, long houseId) {
    return send("itemToBag", {{"id", id}, {"place", place}, {"houseId", houseId}, {"cnt", cnt}});
}

long itemToChest(const std::string& id, long cnt, long houseId) {
    return send("itemToChest", {{"id", id}, {"houseId", houseId}, {"cnt", cnt}});
}

long useItem(const std::string& id, const std::string& place) {
    return send("useItem", {{"id", id}, {"place", place}});
}

long dropItem(const std::string& id, const std::string& place, long cnt, bool destruct) {
    return send("dropItem", {{"id", id}, {"place", place}, {"cnt", cnt}, {"destruct", true, destruct}});
}

long repairItem(const std::string& id) { return send("repairItem", {{"id", id}}); }
long dropBuff(long id) { return send("dropBuff", {{"id", id}}); }
long cmdSetAutoUse(long itemTplId) { return send("setAutoUse", {{"itemTplId", itemTplId}}); }
long cmdUnsetAutoUse(long itemTplId) { return send("unsetAutoUse", {{"itemTplId", itemTplId}}); }

long cmdEnchantItem(const std::string& itemId, const std::list<long>& enchants,
                    const std::list<long>& enchants2) {
    return send("enchantItem", {{"itemId", itemId},
                                {"enchants", array(enchants)},
                                {"enchants2", array(enchants2), !enchants2.empty()}});
}

long cmdRemoveEnchant(const std::string& itemId, long row, const std::string& enchantSlot) {
    return send("removeEnchant", {{"itemId", itemId}, {"row", row}, {"enchantSlot", enchantSlot}});
}

long cmdRentHouse(long id, bool buy) { return send("rentHouse", {{"id", id}, {"buy", true, buy}}); }

// Gifts and collections

long gift(long giftTplId, const std::string& nick, const std::string& note, bool anonym) {
    return send("gift", {{"giftTplId", giftTplId}, {"nick", nick}, {"note", note}, {"anonym", anonym}});
}

long dropGift(long id) { return send("dropGift", {{"id", id}}); }
long exchangeCollection(long id) { return send("exchangeCollection", {{"id", id}}); }

// Trade between players

long tradeStart(const std::string& nick) { return send("tradeStart", {{"nick", nick}}); }
long tradeAddItem(const std::string& id, long cnt) {
    return send("tradeAddItem", {{"id", id}, {"cnt", cnt}});
}
long tradeRemoveItem(const std::string& id) { return send("tradeRemoveItem", {{"id", id}}); }
long tradeSetMoney(long amount) { return send("tradeSetMoney", {{"amount", amount}}); }
long tradeSetNote(const std::string& text) { return send("tradeSetNote", {{"text", text}}); }
long tradeConfirm() { return send("tradeConfirm"); }
long tradeCancel() { return send("tradeCancel"); }

// The auction

long cmdAuctionQuery(const std::string& mode, const std::string& title, long minLevel, long maxLevel,
                     long kindId, long categoryId, const std::list<long>& quality,
                     const std::list<long>& trend, const std::string& order) {
    return send("auctionQuery", {{"mode", mode, !mode.empty()},
                                 {"title", title, !title.empty()},
                                 {"minLevel", minLevel, minLevel != 0},
                                 {"maxLevel", maxLevel, maxLevel != 0},
                                 {"kindId", kindId, kindId != 0},
                                 {"categoryId", categoryId, categoryId != 0},
                                 {"order", order, !order.empty()},
                                 {"quality", array(quality)},
                                 {"trend", array(trend)}});
}

long cmdAuctionStart(const std::string& itemId, long cnt, long price, long buyout, long duration) {
    return send("auctionStart", {{"itemId", itemId},
                                 {"cnt", cnt},
                                 {"price", price},
                                 {"buyout", buyout, buyout != 0},
                                 {"duration", duration}});
}

long cmdAuctionBid(long lotId, long price) {
    return send("auctionBid", {{"lotId", lotId}, {"price", price}});
}
long cmdAuctionBuyout(long lotId) { return send("auctionBuyout", {{"lotId", lotId}}); }
long cmdAuctionCancel(long lotId) { return send("auctionCancel", {{"lotId", lotId}}); }
long cmdAuctionGetItem(long lotId) { return send("auctionGetItem", {{"lotId", lotId}}); }

long cmdAuctionClean(const std::string& mode, long lotId) {
    return send("auctionClean", {{"mode", mode}, {"lotId", lotId, lotId != 0}});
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

long cmdExchange(long amount) { return amount >= 1 ? send("exchange", {{"amount", amount}}) : -1; }

long getDailyBonus() { return send("getDailyBonus"); }
long getBonus(const std::string& type) { return send("getBonus", {{"type", type}}); }

// Farming and crafts

long changeActiveFarmProf(long id) { return send("changeActiveFarmProf", {{"id", id}}); }

long startFarming(long farmPointId, long seedId, long seedCnt, bool attack) {
    return send(
        "startFarming",
        {{"farmPointId", farmPointId}, {"seedId", seedId}, {"seedCnt", seedCnt}, {"attack", true, attack}});
}

long improveFarmPoint(long farmPointId, long improveId) {
    return send("improveFarmPoint", {{"farmPointId", farmPointId}, {"improveId", improveId}});
}

long waterFarmPoint(long farmPointId) { return send("waterFarmPoint", {{"farmPointId", farmPointId}}); }

long setNetOnFarmPoint(long farmPointId, const std::string& itemId) {
    return send("setNetOnFarmPoint", {{"farmPointId", farmPointId}, {"itemId", itemId, !itemId.empty()}});
}

long gatherFarmPoint(long farmPointId, bool cleanup) {
    return send("gatherFarmPoint", {{"farmPointId", farmPointId}, {"cleanup", cleanup}});
}

long defendFarmPoint(long farmPointId, long cost, const std::list<long>& path) {
    return send(
        "defendFarmPoint",
        {{"farmPointId", farmPointId}, {"cost", cost, cost != 0}, {"path", array(path), !path.empty()}});
}

long useRecipe(long id) { return send("useRecipe", {{"id", id}}); }
long finishRecipe(long id) { return send("finishRecipe", {{"id", id}}); }

// Quests, and questions that the server asks

long cmdTaskCancel(long taskId) { return send("cancelTask", {{"taskId", taskId}}); }

long cmdTaskFinish(long taskId, long awardId, long additionalAwardId, bool sellItems) {
    return send("finishTask", {{"taskId", taskId},
                               {"awardId", awardId, awardId != 0},
                               {"sellItems", true, sellItems},
                               {"additionalAwardId", additionalAwardId, additionalAwardId != 0}});
}

long cmdBuyTaskGoal(long taskGoalId) { return send("buyTaskGoal", {{"taskGoalId", taskGoalId}}); }

long processAction(const std::string& token, const AmfMap<std::string>&, const BaseUser&) {
    return send("processAction", {{"token", token}});
}

// Dragon, mounts and spells

long vuroduLevelUp(long botTplId) { return send("vuroduLevelUp", {{"botTplId", botTplId}}); }
long cmdVuroduLevelUp(long botTplId) { return vuroduLevelUp(botTplId); }
long cmdStartTestFight(long botTplId) { return send("startTestFight", {{"botTplId", botTplId}}); }
long cmdVuroduRename(const std::string& nick) { return send("vuroduRename", {{"nick", nick}}); }
long cmdDropMount(long id) { return send("dropMount", {{"id", id}}); }
long learnSpell(long spellId) { return send("learnSpell", {{"spellId", spellId}}); }

// What the player's client keeps on the server

long storeCustomData(const std::string& key, const std::string& val) {
    return send("storeCustomData", {{"key", key}, {"val", val}});
}

long storeSteps(const AmfLongMap<long>& steps) {
    core::Amf values;
    for (const auto& [key, value] : steps) values.add(value);
    return send("storeSteps", {{"steps", values}});
}

}  // namespace Vesko::Network::Default::Request
