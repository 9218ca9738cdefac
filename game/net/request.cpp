#include "game/net/request.h"

#include <map>

#include "game/core/amf_map.h"
#include "game/net/net_services.h"
#include "game/net/replies.h"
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

enum Manner {
    Paid = 1,
    OneByOne = 2,  // of what he has several of
};

/// The last command about something.
struct Deed {
    std::string name;
    bool isAwaited = false;
    long tap = 0;
    double answered = 0, askedInVain = 0;  // by the server's time
};

std::map<std::string, Deed> deeds;  // by what they are about
long lastPayment = 0;               // the tap

/// For what costs or changes something. subject: what it is about, as "item 33". While one command about it
/// has no answer, no other is sent; and whoever taps on without a look wants it once. Who has asked again
/// before he could see the answer also needs time to read that his button may do something else by now. All
/// others see one piece after the other go, and mean each.
long once(const std::string& subject, const char* name, std::initializer_list<Key> keys = {},
          int manner = 0) {
    constexpr double ToSee = 0.3, ToRead = 1.5;
    Deed& last = deeds[subject];
    const double now = VeskoServer::shared()->serverTime;
    const bool isNextPiece = manner & OneByOne && last.name == name;
    const bool isUnseen = last.isAwaited || (isNextPiece && now - last.answered < ToSee);
    if (isUnseen) last.askedInVain = now;
    const bool isUnread = now - last.askedInVain < ToRead;
    if (isNextPiece && !isUnread && last.tap >= lastPayment) last.tap = lastPayment = 0;  // a new row of taps
    if (netServices().hasTappedOn(last.tap) || last.isAwaited) return -1;
    if (last.name != name && isUnread) return -1;
    if (manner & Paid && (isUnseen || !takeTap())) return -1;
    last.name = name;
    last.isAwaited = true;
    const long command = send(name, keys);
    awaitReply(command, [subject](const Reply&) {
        deeds[subject].isAwaited = false;
        deeds[subject].answered = VeskoServer::shared()->serverTime;
    });
    return command;
}

/// For what is paid, used up or given away. Whoever waits taps on more slowly, and when the first thing is
/// paid another one may lie under his finger, or the same again.
long pay(const std::string& subject, const char* name, std::initializer_list<Key> keys = {}, int manner = 0) {
    const long command = once(subject, name, keys, manner | Paid);
    const auto onReply = [tap = lastPayment](const Reply& reply) {
        if (!reply.isAccepted() && lastPayment == tap) lastPayment = 0;  // it has cost nothing
    };
    if (command > 0) awaitReply(command, onReply);
    return command;
}

/// For what opens a window with its answer: the player has asked for it, so it takes his next tap at once.
long expectAnswer(long command) {
    awaitReply(command, [expect = netServices().awaitEffect()](const Reply&) { expect(); });
    return command;
}

std::string about(const std::string& what, const std::string& id) { return what + " " + id; }
std::string about(const std::string& what, long id) { return about(what, std::to_string(id)); }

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

void onSessionReset() { deeds.clear(); }
bool takeTap() { return !netServices().hasTriedOn(lastPayment); }

// Ways and fights

/// Who is on his way goes nowhere else and speaks to nobody: he isn't here any more when they hear it.
long processLink(long id, bool teleport, bool isJourney) {
    const bool isAboutJourney = isJourney || deeds["journey"].isAwaited;
    return expectAnswer(once(isAboutJourney ? "journey" : about("link", id), "processLink",
                             {{"id", id}, {"teleport", teleport}}));
}

long teleport(long areaId, long cost, const std::list<long>& path) {
    return once("journey", "teleport", {{"areaId", areaId}, {"cost", cost}, {"path", array(path)}});
}

long fightList() { return send("fightList"); }
long attackBot(long id) { return once(about("beast", id), "attackBot", {{"id", id}}); }
long instantKill(long botTplId) { return pay("kill", "instantKill", {{"botTplId", botTplId}}); }
long attackUser(const std::string& nick) { return once(about("foe", nick), "attackUser", {{"nick", nick}}); }

long attack(const std::string& fightId, long team, long assaultId) {
    return once(about("fight", fightId), "attack",
                {{"fightId", fightId}, {"team", team}, {"assaultId", assaultId, assaultId != 0}});
}

long skin(long id) { return once(about("corpse", id), "skin", {{"id", id}}); }
long restartInstance() { return send("restartInstance"); }

// Assaults

long listAssaults() { return send("assault"); }

long assault(const std::string& nick, long assaultId) {
    return once(about("foe", nick), "assault", {{"nick", nick}, {"assaultId", assaultId}});
}

long assault(const std::string& nick) {
    return once(about("foe", nick), "assault", {{"nick", nick}, {"assaultId", true}});
}
long listClanAssaults() { return send("clanAssault"); }

long clanAssault(const std::string& nick, long assaultId) {
    return once(about("foe", nick), "clanAssault", {{"nick", nick}, {"assaultId", assaultId}});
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
    return pay(
        about("queue", queueTplId), "queueJoin",
        {{"queueTplId", queueTplId}, {"team", team, team != 0}, {"clanWarId", clanWarId, clanWarId != 0}});
}

long queueDecline(long id) { return send("queueDecline", {{"id", id}}); }
long getQueuesInfo() { return send("getQueuesInfo"); }
long acceptQueueRequest(long id) { return send("acceptQueueRequest", {{"id", id}}); }
long declineQueueRequest(long id) { return send("declineQueueRequest", {{"id", id}}); }

// Healing and curses

long healInfo(const std::string& nick) { return send("healInfo", {{"nick", nick}}); }

long healRequest(const std::string& nick, const std::vector<long>& injuries, long cost) {
    return once(about("patient", nick), "healRequest",
                {{"nick", nick}, {"injuries", array(injuries)}, {"cost", cost}});
}

long acceptHealRequest(const std::string& nick) {
    return once(about("healer", nick), "acceptHealRequest", {{"nick", nick}});
}
long declineHealRequest(const std::string& nick) { return send("declineHealRequest", {{"nick", nick}}); }
long curse(const std::string& id, const std::string& nick) {
    return pay(about("curse " + id, nick), "curse", {{"id", id}, {"nick", nick}});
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
    return once(about("loot", itemId), "dropToPartyMember",
                {{"itemId", itemId}, {"cnt", cnt}, {"nick", nick}});
}

long voteForItem(const std::string& itemId, long vote) {
    return pay(about("loot", itemId), "voteForItem", {{"itemId", itemId}, {"vote", vote}});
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
long acceptClanRequest(long clanId) { return once("clan", "acceptClanRequest", {{"clanId", clanId}}); }
long declineClanRequest(long clanId) { return send("declineClanRequest", {{"clanId", clanId}}); }
long removeClanMember(const std::string& nick) { return send("removeClanMember", {{"nick", nick}}); }
long moneyToClan(long game, long real) {
    return pay("treasury", "moneyToClan", {{"game", game}, {"real", real}});
}
long moneyFromClan(long game, long real) {
    return pay("treasury", "moneyFromClan", {{"game", game}, {"real", real}});
}
long payClanTax() { return pay("tax", "payClanTax"); }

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
long getUserFullPubData(const std::string& nick) {
    return expectAnswer(send("getUserFullPubData", {{"nick", nick}}));
}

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
    return once(
        about("item", id), "itemToSlots",
        {{"id", id}, {"mountId", wanted.mountId, wanted.mountId != 0}, {"repair", true, wanted.repair}});
}

long itemToBelt(const std::string& id, const std::string& place, long cnt) {
    return once(about("item", id), "itemToBelt", {{"id", id}, {"cnt", cnt}, {"place", place}}, OneByOne);
}

long itemToMoroksBelt(const std::string& id, long cnt) {
    return once(about("item", id), "itemToMoroksBelt", {{"id", id}, {"cnt", cnt}}, OneByOne);
}

long itemToBag(const std::string& id, const std::string& place, long cnt, long houseId) {
    return once(about("item", id), "itemToBag",
                {{"id", id}, {"place", place}, {"houseId", houseId}, {"cnt", cnt}}, OneByOne);
}

long itemToChest(const std::string& id, long cnt, long houseId) {
    return once(about("item", id), "itemToChest", {{"id", id}, {"houseId", houseId}, {"cnt", cnt}});
}

long useItem(const std::string& id, const std::string& place) {
    return pay(about("item", id), "useItem", {{"id", id}, {"place", place}}, OneByOne);
}

long dropItem(const std::string& id, const std::string& place, long cnt, bool destruct) {
    return pay(about("item", id), "dropItem",
               {{"id", id}, {"place", place}, {"cnt", cnt}, {"destruct", true, destruct}});
}

long repairItem(const std::string& id) { return pay(about("item", id), "repairItem", {{"id", id}}); }
long dropBuff(long id) { return pay(about("buff", id), "dropBuff", {{"id", id}}); }
long cmdSetAutoUse(long itemTplId) { return send("setAutoUse", {{"itemTplId", itemTplId}}); }
long cmdUnsetAutoUse(long itemTplId) { return send("unsetAutoUse", {{"itemTplId", itemTplId}}); }

long cmdEnchantItem(const std::string& itemId, const std::list<long>& enchants,
                    const std::list<long>& enchants2) {
    return pay(about("item", itemId), "enchantItem",
               {{"itemId", itemId},
                {"enchants", array(enchants)},
                {"enchants2", array(enchants2), !enchants2.empty()}});
}

long cmdRemoveEnchant(const std::string& itemId, long row, const std::string& enchantSlot) {
    return pay(about("item", itemId), "removeEnchant",
               {{"itemId", itemId}, {"row", row}, {"enchantSlot", enchantSlot}});
}

long cmdRentHouse(long id, bool buy) {
    return pay(about("house", id), "rentHouse", {{"id", id}, {"buy", true, buy}});
}

// Gifts and collections

long gift(long giftTplId, const std::string& nick, const std::string& note, bool anonym) {
    return pay(about("gift", nick), "gift",
               {{"giftTplId", giftTplId}, {"nick", nick}, {"note", note}, {"anonym", anonym}});
}

long dropGift(long id) { return send("dropGift", {{"id", id}}); }
long exchangeCollection(long id) { return pay(about("collection", id), "exchangeCollection", {{"id", id}}); }

// Trade between players

long tradeStart(const std::string& nick) { return send("tradeStart", {{"nick", nick}}); }
long tradeAddItem(const std::string& id, long cnt) {
    return once(about("item", id), "tradeAddItem", {{"id", id}, {"cnt", cnt}});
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
    return pay(about("item", itemId), "auctionStart",
               {{"itemId", itemId},
                {"cnt", cnt},
                {"price", price},
                {"buyout", buyout, buyout != 0},
                {"duration", duration}});
}

long cmdAuctionBid(long lotId, long price) {
    return pay(about("bid", lotId), "auctionBid", {{"lotId", lotId}, {"price", price}});
}
long cmdAuctionBuyout(long lotId) { return pay(about("lot", lotId), "auctionBuyout", {{"lotId", lotId}}); }
long cmdAuctionCancel(long lotId) { return pay(about("lot", lotId), "auctionCancel", {{"lotId", lotId}}); }
long cmdAuctionGetItem(long lotId) { return once(about("lot", lotId), "auctionGetItem", {{"lotId", lotId}}); }

long cmdAuctionClean(const std::string& mode, long lotId) {
    return pay(about("lot", lotId), "auctionClean", {{"mode", mode}, {"lotId", lotId, lotId != 0}});
}

// Shops, bank and bonuses

long processStore(long npcId, const std::list<ProcessStoreItem>& items) {
    if (items.empty()) return send("processStore", {{"npcId", npcId}});
    core::Amf lines;
    std::string offers = "offers";
    for (const ProcessStoreItem& item : items) {
        offers = about(offers, item.getNpcItemId());
        core::Amf& line = lines.add();
        line["npcItemId"] = item.getNpcItemId();
        if (!item.getKey().empty()) line["key"] = item.getKey();
        line["cnt"] = item.getCount();
    }
    return pay(offers, "processStore", {{"npcId", npcId}, {"npcItems", lines}});
}

long cmdExchange(long amount) { return amount >= 1 ? pay("exchange", "exchange", {{"amount", amount}}) : -1; }

long getDailyBonus() { return once("daily bonus", "getDailyBonus"); }
long getBonus(const std::string& type) { return once(about("bonus", type), "getBonus", {{"type", type}}); }

// Farming and crafts

long changeActiveFarmProf(long id) { return once("profession", "changeActiveFarmProf", {{"id", id}}); }

long startFarming(long farmPointId, long seedId, long seedCnt, bool attack) {
    return pay(
        about("sowing", farmPointId), "startFarming",
        {{"farmPointId", farmPointId}, {"seedId", seedId}, {"seedCnt", seedCnt}, {"attack", true, attack}});
}

long improveFarmPoint(long farmPointId, long improveId) {
    return pay(about("improving", farmPointId), "improveFarmPoint",
               {{"farmPointId", farmPointId}, {"improveId", improveId}});
}

long waterFarmPoint(long farmPointId) {
    return once(about("watering", farmPointId), "waterFarmPoint", {{"farmPointId", farmPointId}});
}

long setNetOnFarmPoint(long farmPointId, const std::string& itemId) {
    return pay(about("net", farmPointId), "setNetOnFarmPoint",
               {{"farmPointId", farmPointId}, {"itemId", itemId, !itemId.empty()}});
}

long gatherFarmPoint(long farmPointId, bool cleanup) {
    return expectAnswer(once(about("gathering", farmPointId), "gatherFarmPoint",
                             {{"farmPointId", farmPointId}, {"cleanup", cleanup}}));
}

long defendFarmPoint(long farmPointId, long cost, const std::list<long>& path) {
    return once(
        "journey", "defendFarmPoint",
        {{"farmPointId", farmPointId}, {"cost", cost, cost != 0}, {"path", array(path), !path.empty()}});
}

long useRecipe(long id) { return pay(about("recipe", id), "useRecipe", {{"id", id}}); }
long finishRecipe(long id) { return pay(about("recipe", id), "finishRecipe", {{"id", id}}); }

// Quests, and questions that the server asks

long cmdTaskCancel(long taskId) { return once(about("quest", taskId), "cancelTask", {{"taskId", taskId}}); }

long cmdTaskFinish(long taskId, long awardId, long additionalAwardId, bool sellItems) {
    return once(about("quest", taskId), "finishTask",
                {{"taskId", taskId},
                 {"awardId", awardId, awardId != 0},
                 {"sellItems", true, sellItems},
                 {"additionalAwardId", additionalAwardId, additionalAwardId != 0}});
}

long cmdBuyTaskGoal(long taskGoalId) {
    return pay(about("goal", taskGoalId), "buyTaskGoal", {{"taskGoalId", taskGoalId}});
}

long processAction(const std::string& token, const AmfMap<std::string>&, const BaseUser&) {
    return expectAnswer(once(about("action", token), "processAction", {{"token", token}}));
}

// Dragon, mounts and spells

long vuroduLevelUp(long botTplId) { return pay("training", "vuroduLevelUp", {{"botTplId", botTplId}}); }
long cmdVuroduLevelUp(long botTplId) { return vuroduLevelUp(botTplId); }
long cmdStartTestFight(long botTplId) { return once("trial", "startTestFight", {{"botTplId", botTplId}}); }
long cmdVuroduRename(const std::string& nick) {
    return once("dragon's name", "vuroduRename", {{"nick", nick}});
}
long cmdDropMount(long id) { return once(about("mount", id), "dropMount", {{"id", id}}); }
long learnSpell(long spellId) { return pay("lesson", "learnSpell", {{"spellId", spellId}}); }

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
