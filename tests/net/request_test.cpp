#include "game/net/request.h"

#include "game/core/amf_map.h"
#include "game/events/records/base_user.h"
#include "game/net/replies.h"
#include "tests/net/game_session.h"

using namespace Vesko::Network::Default::Request;

namespace {

using Commands = GameSession;

struct Case {
    std::function<void()> call;
    /// Keys in their order on the wire.
    const char* command;
};

core::Amf slotOptions(long mountId, bool repair) {
    core::Amf result;
    result["mountId"] = mountId;
    result["repair"] = repair;
    return result;
}

std::list<ProcessStoreItem> purchase() {
    std::list<ProcessStoreItem> items(2);
    items.front().setNpcItemId(5);
    items.front().setCount(2);
    items.back().setNpcItemId(6);
    items.back().setCount(1);
    items.back().setKey("k");
    return items;
}

AmfLongMap<long> steps() {
    AmfLongMap<long> result;
    result[3] = 40;
    result[1] = 10;
    return result;
}

const Case Cases[] = {
    {[] { processLink(5, true); }, "processLink id=5 teleport=true"},
    {[] { processLink(5, false); }, "processLink id=5 teleport=false"},
    {[] {
         teleport(3, 20, {7, 8});
     },
     "teleport areaId=3 cost=20 path=[7 8]"},
    {[] { fightList(); }, "fightList"},
    {[] { attackBot(5); }, "attackBot id=5"},
    {[] { instantKill(5); }, "instantKill botTplId=5"},
    {[] { attackUser("Fern"); }, "attackUser nick='Fern'"},
    {[] { attack("f1", 2, 0); }, "attack fightId='f1' team=2"},
    {[] { attack("f1", 2, 7); }, "attack assaultId=7 fightId='f1' team=2"},
    {[] { skin(5); }, "skin id=5"},
    {[] { restartInstance(); }, "restartInstance"},

    {[] { listAssaults(); }, "assault"},
    {[] { assault("Fern", 7); }, "assault assaultId=7 nick='Fern'"},
    {[] { assault("Fern"); }, "assault assaultId=true nick='Fern'"},
    {[] { listClanAssaults(); }, "clanAssault"},
    {[] { clanAssault("Fern", 7); }, "clanAssault assaultId=7 nick='Fern'"},

    {[] { castSpell(1, "s2", 3); }, "castSpell srcId='s2' srcType=1 targetId=3"},
    {[] { castSpell(1, 2, 3); }, "castSpell srcId=2 srcType=1 targetId=3"},
    {[] { completeTurn(); }, "completeTurn"},
    {[] { fightReady(); }, "fightReady"},
    {[] { fightSetObserve(5); }, "fightSetObserve persId=5"},
    {[] { fightSetTarget(5, 2); }, "fightSetTarget persId=5 team=2"},
    {[] { fightUnbind(); }, "fightUnbind"},
    {[] { summonVurodu(); }, "summonVurodu"},
    {[] { fightSwitchToVurodu(); }, "fightSwitchToVurodu"},

    {[] { queueJoin(1, 0, 0); }, "queueJoin queueTplId=1"},
    {[] { queueJoin(1, 2, 3); }, "queueJoin clanWarId=3 queueTplId=1 team=2"},
    {[] { queueDecline(5); }, "queueDecline id=5"},
    {[] { getQueuesInfo(); }, "getQueuesInfo"},
    {[] { acceptQueueRequest(5); }, "acceptQueueRequest id=5"},
    {[] { declineQueueRequest(5); }, "declineQueueRequest id=5"},

    {[] { healInfo("Fern"); }, "healInfo nick='Fern'"},
    {[] {
         healRequest("Fern", {1, 2}, 3);
     },
     "healRequest cost=3 injuries=[1 2] nick='Fern'"},
    {[] { healRequest("Fern", {}, 3); }, "healRequest cost=3 injuries='UNDEFINED' nick='Fern'"},
    {[] { acceptHealRequest("Fern"); }, "acceptHealRequest nick='Fern'"},
    {[] { declineHealRequest("Fern"); }, "declineHealRequest nick='Fern'"},
    {[] { curse("17", "Fern"); }, "curse id='17' nick='Fern'"},

    {[] { sendFriendRequest("Fern"); }, "sendFriendRequest nick='Fern'"},
    {[] { acceptFriendRequest("Fern"); }, "acceptFriendRequest nick='Fern'"},
    {[] { declineFriendRequest("Fern"); }, "declineFriendRequest nick='Fern'"},
    {[] { removeFriend("Fern"); }, "removeFriend nick='Fern'"},
    {[] { removeAllFriends(); }, "removeAllFriends"},

    {[] { sendPartyRequest("Fern"); }, "sendPartyRequest nick='Fern'"},
    {[] { acceptPartyRequest("p1"); }, "acceptPartyRequest partyId='p1'"},
    {[] { declinePartyRequest("p1"); }, "declinePartyRequest partyId='p1'"},
    {[] { removePartyMember("Fern"); }, "removePartyMember nick='Fern'"},
    {[] { dissolveParty(); }, "dissolveParty"},
    {[] { changePartyLeader("Fern"); }, "changePartyLeader nick='Fern'"},
    {[] { changePartyDropMode(2); }, "changePartyDropMode dropMode=2"},
    {[] { dropToPartyMember("17", 2, "Fern"); }, "dropToPartyMember cnt=2 itemId='17' nick='Fern'"},
    {[] { voteForItem("17", 1); }, "voteForItem itemId='17' vote=1"},

    {[] { sendRaidRequest("Fern"); }, "sendRaidRequest nick='Fern'"},
    {[] { acceptRaidRequest("r1"); }, "acceptRaidRequest raidId='r1'"},
    {[] { declineRaidRequest("r1"); }, "declineRaidRequest raidId='r1'"},
    {[] { removeRaidMember("Fern"); }, "removeRaidMember nick='Fern'"},
    {[] { dissolveRaid(); }, "dissolveRaid"},
    {[] { changeRaidLeader("Fern"); }, "changeRaidLeader nick='Fern'"},

    {[] { sendClanRequest("Fern"); }, "sendClanRequest nick='Fern'"},
    {[] { acceptClanRequest(5); }, "acceptClanRequest clanId=5"},
    {[] { declineClanRequest(5); }, "declineClanRequest clanId=5"},
    {[] { removeClanMember("Fern"); }, "removeClanMember nick='Fern'"},
    {[] { moneyToClan(100, 2); }, "moneyToClan game=100 real=2"},
    {[] { moneyFromClan(100, 2); }, "moneyFromClan game=100 real=2"},
    {[] { payClanTax(); }, "payClanTax"},

    {[] {
         sendChatMessage("Hi", {"Fern", "Moss"}, 2, "en");
     },
     "sendChatMessage channel=2 lang='en' msg='Hi' to=['Fern' 'Moss']"},
    {[] { sendChatMessage("Hi", {}, 2, ""); }, "sendChatMessage channel=2 msg='Hi' to='UNDEFINED'"},
    {[] { setMode("langs", 5); }, "setMode mode='langs' toggle=5"},
    {[] { setMode("noHelmet", 5); }, "setMode mode='noHelmet' toggle=true"},
    {[] { setMode("noHelmet", 0); }, "setMode mode='noHelmet' toggle=false"},
    {[] { getUserPubData("Fern"); }, "getUserPubData nick='Fern'"},
    {[] { getUserFullPubData("Fern"); }, "getUserFullPubData nick='Fern'"},
    {[] { complain("chat", "Fern", "Bah", 12, 2, "m1", "en"); },
     "complain channel=2 from='Fern' key='m1' lang='en' msg='Bah' msgTime=12.0 type='chat'"},

    {[] { itemToSlots("17", slotOptions(4, true)); }, "itemToSlots id='17' mountId=4 repair=true"},
    {[] { itemToSlots("17", slotOptions(0, false)); }, "itemToSlots id='17'"},
    {[] { itemToSlots("17", {}); }, "itemToSlots id='17'"},
    {[] { itemToBelt("17", "belt", 2); }, "itemToBelt cnt=2 id='17' place='belt'"},
    {[] { itemToMoroksBelt("17", 2); }, "itemToMoroksBelt cnt=2 id='17'"},
    {[] { itemToBag("17", "belt", 2, 3); }, "itemToBag cnt=2 houseId=3 id='17' place='belt'"},
    {[] { itemToChest("17", 2, 3); }, "itemToChest cnt=2 houseId=3 id='17'"},
    {[] { useItem("17", "bag"); }, "useItem id='17' place='bag'"},
    {[] { dropItem("17", "bag", 2, false); }, "dropItem cnt=2 id='17' place='bag'"},
    {[] { dropItem("17", "bag", 2, true); }, "dropItem cnt=2 destruct=true id='17' place='bag'"},
    {[] { repairItem("17"); }, "repairItem id='17'"},
    {[] { dropBuff(5); }, "dropBuff id=5"},
    {[] { cmdSetAutoUse(5); }, "setAutoUse itemTplId=5"},
    {[] { cmdUnsetAutoUse(5); }, "unsetAutoUse itemTplId=5"},
    {[] {
         cmdEnchantItem("17", {1, 2}, {3});
     },
     "enchantItem enchants=[1 2] enchants2=[3] itemId='17'"},
    {[] { cmdEnchantItem("17", {}, {}); }, "enchantItem enchants='UNDEFINED' itemId='17'"},
    {[] { cmdRemoveEnchant("17", 1, "gem"); }, "removeEnchant enchantSlot='gem' itemId='17' row=1"},
    {[] { cmdRentHouse(5, false); }, "rentHouse id=5"},
    {[] { cmdRentHouse(5, true); }, "rentHouse buy=true id=5"},

    {[] { gift(5, "Fern", "Hi", false); }, "gift anonym=false giftTplId=5 nick='Fern' note='Hi'"},
    {[] { dropGift(5); }, "dropGift id=5"},
    {[] { exchangeCollection(5); }, "exchangeCollection id=5"},

    {[] { tradeStart("Fern"); }, "tradeStart nick='Fern'"},
    {[] { tradeAddItem("17", 2); }, "tradeAddItem cnt=2 id='17'"},
    {[] { tradeRemoveItem("17"); }, "tradeRemoveItem id='17'"},
    {[] { tradeSetMoney(100); }, "tradeSetMoney amount=100"},
    {[] { tradeSetNote("Hi"); }, "tradeSetNote text='Hi'"},
    {[] { tradeConfirm(); }, "tradeConfirm"},
    {[] { tradeCancel(); }, "tradeCancel"},

    {[] {
         cmdAuctionQuery("all", "axe", 1, 2, 3, 4, {5}, {6, 7}, "price");
     },
     "auctionQuery categoryId=4 kindId=3 maxLevel=2 minLevel=1 mode='all' order='price' quality=[5] "
     "title='axe' trend=[6 7]"},
    {[] { cmdAuctionQuery("", "", 0, 0, 0, 0, {}, {}, ""); },
     "auctionQuery quality='UNDEFINED' trend='UNDEFINED'"},
    {[] { cmdAuctionStart("17", 2, 100, 0, 24); }, "auctionStart cnt=2 duration=24 itemId='17' price=100"},
    {[] { cmdAuctionStart("17", 2, 100, 200, 24); },
     "auctionStart buyout=200 cnt=2 duration=24 itemId='17' price=100"},
    {[] { cmdAuctionBid(5, 100); }, "auctionBid lotId=5 price=100"},
    {[] { cmdAuctionBuyout(5); }, "auctionBuyout lotId=5"},
    {[] { cmdAuctionCancel(5); }, "auctionCancel lotId=5"},
    {[] { cmdAuctionGetItem(5); }, "auctionGetItem lotId=5"},
    {[] { cmdAuctionClean("all", 0); }, "auctionClean mode='all'"},
    {[] { cmdAuctionClean("lot", 5); }, "auctionClean lotId=5 mode='lot'"},

    {[] { processStore(5, {}); }, "processStore npcId=5"},
    {[] { processStore(5, purchase()); },
     "processStore npcId=5 npcItems=[{cnt=2 npcItemId=5} {cnt=1 key='k' npcItemId=6}]"},
    {[] { cmdExchange(0), cmdExchange(-1), cmdExchange(1); }, "exchange amount=1"},
    {[] { getDailyBonus(); }, "getDailyBonus"},
    {[] { getBonus("hour"); }, "getBonus type='hour'"},

    {[] { changeActiveFarmProf(5); }, "changeActiveFarmProf id=5"},
    {[] { startFarming(1, 2, 3, false); }, "startFarming farmPointId=1 seedCnt=3 seedId=2"},
    {[] { startFarming(1, 2, 3, true); }, "startFarming attack=true farmPointId=1 seedCnt=3 seedId=2"},
    {[] { improveFarmPoint(1, 2); }, "improveFarmPoint farmPointId=1 improveId=2"},
    {[] { waterFarmPoint(1); }, "waterFarmPoint farmPointId=1"},
    {[] { setNetOnFarmPoint(1, ""); }, "setNetOnFarmPoint farmPointId=1"},
    {[] { setNetOnFarmPoint(1, "17"); }, "setNetOnFarmPoint farmPointId=1 itemId='17'"},
    {[] { gatherFarmPoint(1, false); }, "gatherFarmPoint cleanup=false farmPointId=1"},
    {[] { defendFarmPoint(1, 0, {}); }, "defendFarmPoint farmPointId=1"},
    {[] { defendFarmPoint(1, 20, {7}); }, "defendFarmPoint cost=20 farmPointId=1 path=[7]"},
    {[] { useRecipe(5); }, "useRecipe id=5"},
    {[] { finishRecipe(5); }, "finishRecipe id=5"},

    {[] { cmdTaskCancel(5); }, "cancelTask taskId=5"},
    {[] { cmdTaskFinish(5, 0, 0, false); }, "finishTask taskId=5"},
    {[] { cmdTaskFinish(5, 1, 2, true); },
     "finishTask additionalAwardId=2 awardId=1 sellItems=true taskId=5"},
    {[] { cmdBuyTaskGoal(5); }, "buyTaskGoal taskGoalId=5"},
    {[] { processAction("t1", {}, BaseUser()); }, "processAction token='t1'"},

    {[] { vuroduLevelUp(5); }, "vuroduLevelUp botTplId=5"},
    {[] { cmdVuroduLevelUp(5); }, "vuroduLevelUp botTplId=5"},
    {[] { cmdStartTestFight(5); }, "startTestFight botTplId=5"},
    {[] { cmdVuroduRename("Fern"); }, "vuroduRename nick='Fern'"},
    {[] { cmdDropMount(5); }, "dropMount id=5"},
    {[] { learnSpell(5); }, "learnSpell spellId=5"},

    {[] { storeCustomData("belt", "AAE="); }, "storeCustomData key='belt' val='AAE='"},
    {[] { storeSteps(steps()); }, "storeSteps steps=[10 40]"},
    {[] { storeSteps({}); }, "storeSteps steps='UNDEFINED'"},
};

TEST_F(Commands, ArriveWithTheirArguments) {
    play();
    received("command");
    std::vector<std::string> expected;
    for (const Case& command : Cases) {
        command.call();
        Replies::onSessionReset();  // as if it were answered
        Replies::update(0);
        expected.push_back(command.command);
    }
    std::vector<std::string> arrived;
    EXPECT_TRUE(soon([&] {
        for (std::string& command : received("command")) arrived.push_back(std::move(command));
        return arrived.size() >= expected.size();
    }));
    for (size_t i = 0; i < expected.size() && i < arrived.size(); ++i) EXPECT_EQ(arrived[i], expected[i]);
    EXPECT_EQ(arrived.size(), expected.size());
}

TEST_F(Commands, TellTheNumberThatTheirReplyRepeats) {
    EXPECT_EQ(healInfo("Fern"), -1);
    play();
    EXPECT_EQ(listAssaults(), 2);
    EXPECT_EQ(listClanAssaults(), 3);
    EXPECT_EQ(healInfo("Fern"), 4);
    EXPECT_EQ(complain("chat", "Fern", "Bah", 12, 2, "m1", "en"), 5);
}

}  // namespace
