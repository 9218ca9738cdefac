#include "engine/data.h"
#include "game/core/services.h"
#include "game/data/farms.h"
#include "game/data/game_settings.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/money.h"
#include "game/data/npcs.h"
#include "game/events/quests.h"
#include "game/events/records/queue_data.h"
#include "game/model/bag.h"
#include "game/model/farming_commands.h"
#include "game/model/user_farm_point_vo.h"
#include "tests/data/table_files.h"
#include "tests/model/small_world.h"
#include "tests/net/game_session.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

/// What the player does reaches the playground's server.
class PlayersCommands : public GameSession, protected SmallWorld {
protected:
    PlayersCommands() {
        core::services().showAlert = [this](const core::Services::Alert& alert) { alerts.push_back(alert); };
        world.enums["moneyType"] = AmfMap<long>(rows({{"game", 1}, {"real", 2}}));
        user.gameCoins = 100;
    }

    /// The commands that have been sent since the last question.
    std::vector<std::string> sent() {
        const long last = session().sendAmf(rows({{"cmd", "ping"}}));
        std::vector<std::string> commands;
        EXPECT_TRUE(last > 0 && soon([&] {
                        for (std::string& command : received("command"))
                            commands.push_back(std::move(command));
                        return !commands.empty() && commands.back() == "ping";
                    }));
        if (!commands.empty()) commands.pop_back();
        return commands;
    }

    NpcItem offer(long id, long price, long moneyType) {
        NpcItem item;
        item.id = id;
        item.npcId = 3;
        item.price = price;
        item.moneyType = moneyType;
        item.npcItemGroupId = 4;
        return item;
    }
    void has(const std::string& id, long itemTplId, long count) {
        world.itemTpls[itemTplId].id = itemTplId;
        ItemData& item = user.bag.items[id];
        item.setArticle(&world.itemTpls[itemTplId]);
        item.setPlace(ItemPlaceType(rows({{"bag", count}})));
    }
};

}  // namespace

TEST_F(PlayersCommands, PurchasesAreAnsweredInAnyOrder) {
    world.npcItemGroups[4].setMaxCnt(5);
    EXPECT_FALSE(user.buyNpcItem(offer(1, 10, 1), 2, ""));  // not in the game yet
    play();
    sent();
    const long first = session().getSeq();
    EXPECT_TRUE(user.buyNpcItem(offer(1, 10, 1), 2, ""));
    EXPECT_TRUE(user.buyNpcItem(offer(2, 10, 1), 1, ""));
    EXPECT_TRUE(user.buyNpcItem(offer(3, 10, 1), 9, ""));
    EXPECT_THAT(sent(), ElementsAre("processStore npcId=3 npcItems=[{cnt=2 npcItemId=1}]",
                                    "processStore npcId=3 npcItems=[{cnt=1 npcItemId=2}]",
                                    "processStore npcId=3 npcItems=[{cnt=9 npcItemId=3}]"));

    user.onNpcItemResult(first + 2, false, {});
    user.onNpcItemResult(first + 1, true, {});
    user.onNpcItemResult(first, true, {});
    user.onNpcItemResult(first, true, {});
    EXPECT_THAT(news(),
                ElementsAre("84 count=9 npcItemId=3 result=no", "84 count=1 npcItemId=2 result=yes",
                            "84 count=2 npcItemId=1 result=yes", "85 items=? seq=" + std::to_string(first)));
    EXPECT_EQ(user.getNpcItemMaxCount(offer(1, 10, 1)), 2);
}

TEST_F(PlayersCommands, ALostConnectionTakesItsAnswersAlong) {
    play();
    const long number = session().getSeq();
    EXPECT_TRUE(user.buyNpcItem(offer(1, 10, 1), 2, ""));
    user.inTrade = true;
    QueueData queue;
    queue.id = 3;
    user.updateQueueInfo(queue, true, false);
    session().reset(VeskoServer::ResetKeepLogin);
    user.onNpcItemResult(number, true, {});  // of another command, in the next session
    EXPECT_THAT(news(), ElementsAre("135", "85 items=? seq=" + std::to_string(number)));
    EXPECT_FALSE(user.inTrade || user.getQueueById(3)->updated);
}

TEST_F(PlayersCommands, WhoCantPayLearnsWhy) {
    play();
    sent();
    world.badges[7].title = "Claw";
    world.badges[7].itemTplId = 70;
    has("1", 70, 5);
    NpcItem forBadges = offer(1, 3, 0);
    forBadges.badge = 7;
    NpcItem restricted = offer(1, 3, 1);
    restricted.restricted = "Not today";

    EXPECT_FALSE(user.buyNpcItem(offer(1, 10, 1), 11, "No gold"));
    EXPECT_FALSE(
        user.buyNpcItem(offer(1, 1, 2), 1, "No stones"));  // of which he doesn't know how many he has
    EXPECT_FALSE(user.buyNpcItem(offer(1, 60000, 1), 50000, "No gold"));  // no 32 bits hold that price
    EXPECT_FALSE(user.buyNpcItem(forBadges, 2, ""));
    EXPECT_FALSE(user.buyNpcItem(restricted, 1, ""));
    EXPECT_FALSE(user.buyNpcItem(offer(1, 10, 1), -1, ""));
    EXPECT_THAT(sent(), IsEmpty());

    std::vector<std::string> texts, buttons;
    for (const auto& alert : alerts) {
        texts.push_back(alert.text);
        buttons.push_back(alert.buttonTitle);
    }
    EXPECT_THAT(texts, ElementsAre("No gold", "No stones", "No gold",
                                   "Требуемой валюты <b>{sys Claw, 0x0000FF}</b> не хватает для совершения "
                                   "покупки",
                                   "Not today"));
    EXPECT_THAT(buttons, ElementsAre("Банк", "Банк", "Банк", "", ""));
    EXPECT_TRUE(user.buyNpcItem(forBadges, 1, ""));
}

TEST_F(PlayersCommands, SettingsComeBackAsTheyWereStored) {
    world.settings.globalStoreNpc = 12;
    play();
    sent();
    for (long item = 20; item > 8; --item) user.addShortcut(item);
    user.removeShortcut(10);
    user.setLikeNpcItem(5, true);
    user.setLikeNpcItem(3, true);
    user.addIgnore("Fern");
    user.addIgnore("Rowan");
    user.removeIgnore("Fern");
    user.addMapSettings("titles", true);
    user.saveStoreSettings(true, 4);
    user.saveBeltSettings("belt2");
    user.saveSlidersSettings(10, -20);
    user.saveSlotWithoutQuestionMark("hero", "head");
    user.setTutorialDone("first");
    user.expirableItems["17"] = 170;
    user.saveExpirableItemSettings();
    user.saveShowDeads(true, "opp");
    user.globalSettings["hideQuestNote"] = true;
    user.saveGlobalSettings();

    AmfMap<std::string> stored;
    for (const std::string& command : sent()) {
        std::smatch match;
        ASSERT_TRUE(std::regex_match(command, match, std::regex("storeCustomData key='(.*)' val='(.*)'")));
        stored[match[1]] = match[2];
    }
    std::optional<bool> showsDeads, musicDisabled;
    playerServices().showFightEnemyDeads = [&](bool show) { showsDeads = show; };
    playerServices().setIntroMusicDisabled = [&](bool disabled) { musicDisabled = disabled; };
    news();

    UserVO again;
    for (int i = 0; i < 2; ++i)  // each reconnect brings them again
        for (const auto& [key, value] : stored) again.loadCustomData(key, value);
    EXPECT_EQ(again.linkedArticles, user.linkedArticles);
    EXPECT_EQ(again.linkedArticles.size(), 11);
    EXPECT_THAT(again.storeFavorites, ElementsAre(5, 3));
    EXPECT_TRUE(again.isIgnored("Rowan"));
    EXPECT_FALSE(again.isIgnored("Fern"));
    EXPECT_TRUE(again.getMapSettings("titles"));
    EXPECT_EQ(again.getStoreSettings()["trend"].operator long(), 4);
    EXPECT_EQ(again.bottomPanelSettings["belt"].operator std::string(), "belt2");
    EXPECT_EQ(again.bottomPanelSettings["sliderRightX"].operator long(), -20);
    EXPECT_FALSE(again.isSlotWithQuestionMark("hero", "head"));
    EXPECT_TRUE(again.isSlotWithQuestionMark("hero", "body"));
    EXPECT_THAT(again.expirableItems, ElementsAre(Pair("17", 170)));
    EXPECT_EQ(showsDeads, true);
    EXPECT_TRUE(again.isMusicEnabled());
    EXPECT_EQ(musicDisabled, false);
    EXPECT_EQ(news().front(), "80 key='bottomPanelSettingsMobile'");

    again.loadCustomData("chat", "no Base64!");
    again.loadCustomData("chat", engine::base64Encode(std::string("\xff")));
    EXPECT_THAT(news(), IsEmpty());
}

TEST_F(PlayersCommands, ANewPlayerGetsShortcutsOnce) {
    world.settings.forceLinkedItemTpls = AmfLongMap<long>(rows({{"1", 7}, {"2", 8}}));
    has("1", 8, 1);
    user.level = 1;
    user.checkVeryFirstLogin({});
    EXPECT_TRUE(user.veryFirstLogin);
    EXPECT_THAT(user.linkedArticles, ElementsAre(8));
    EXPECT_THAT(news(), ElementsAre("79"));

    user.removeShortcut(8);
    user.checkVeryFirstLogin({});
    EXPECT_THAT(user.linkedArticles, IsEmpty());
    AmfMap<std::string> later;
    later["veryFirstLogin"] = engine::base64Encode(std::string("\x02"));  // false
    UserVO other;
    other.level = 1;
    other.checkVeryFirstLogin(later);
    EXPECT_FALSE(other.veryFirstLogin);
}

TEST_F(PlayersCommands, ATalkGoesFromPointToPoint) {
    play();
    sent();
    const auto quest = [](long point) { return rows({{"questId", 5}, {"pointId", point}, {"key", "q"}}); };
    const NpcDialog dialog(rows({{"npcId", 3}, {"quests", rows({{"5", quest(4)}, {"6", quest(0)}})}}));
    const ProcessQuestReply step(rows({{"pointId", 9}, {"subpoints", rows({{"2", rows({{"key", "a"}})}})}}));
    user.updateCurrentNpc(&dialog);
    user.processQuest(5);
    user.processQuest(6);
    user.processQuest(7);
    user.processQuestSubpoint(5, 2);
    user.updateQuestProcess(&step);
    user.processQuestSubpoint(5, 2);
    EXPECT_THAT(sent(),
                ElementsAre("processQuest history=true key='q' npcId=3 pointId=4 questId=5",
                            "processQuest history=true key='q' npcId=3 questId=5",
                            "processQuest history=false key='a' npcId=3 pointId=9 questId=5 subpointId=2"));
}

TEST_F(PlayersCommands, AFarmAsksForItsTools) {
    play();
    sent();
    world.slots[1].setMask(16);
    world.enums["slotMask"] = AmfMap<long>(rows({{"tool", 16}}));
    Farm& farm = world.farms[1];
    farm.needToolOnStart = farm.needToolOnGather = true;
    farm.needToolOnStartMsg = "Take a spade";
    farm.needToolOnGatherMsg = "Take a knife";
    farm.needItemTplId = "8";
    farm.needItemTplMsg = "Take a basket";
    world.farmPoints[3].farmId = 1;

    StartFarmingCmd(3, 5, 2, false);
    gatherFarmPointCmd(3, false);
    has("1", 7, 1);
    user.bag.items["1"].setSlot(16);
    world.farmTools[1].itemTplId = world.farmTools[2].itemTplId = 7;
    world.farmTools[1].farmId = 1;  // one tool for two farms
    world.farmTools[2].farmId = 2;
    gatherFarmPointCmd(3, false);
    std::vector<std::string> reasons;
    for (const auto& alert : alerts) reasons.push_back(alert.text);
    EXPECT_THAT(reasons, ElementsAre("Take a spade", "Take a knife", "Take a basket"));
    EXPECT_THAT(sent(), IsEmpty());

    has("2", 8, 1);
    StartFarmingCmd(3, 5, 2, false);
    gatherFarmPointCmd(3, true);
    const long seq = session().getSeq();
    EXPECT_EQ(improveFarmPointCmd(3, 6), seq);
    user.addUserFarmPoint(3, 6, now + 1);
    EXPECT_EQ(improveFarmPointCmd(3, 6), -1);
    EXPECT_THAT(sent(), ElementsAre("startFarming farmPointId=3 seedCnt=2 seedId=5",
                                    "gatherFarmPoint cleanup=true farmPointId=3",
                                    "improveFarmPoint farmPointId=3 improveId=6"));
}
