// What costs something, done again while the server is slow.
#include <gmock/gmock.h>

#include "game/area/travel/paid_route.h"
#include "game/data/bots.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/data/vurodu.h"
#include "game/events/records/clan_data.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/values/money.h"
#include "game/model/bag.h"
#include "game/model/vurodu_vo.h"
#include "game/net/request.h"
#include "game/windows/character/vurodu/vurodu_rename_window.h"
#include "game/windows/economy/auction/auction_lot.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/enchants.h"
#include "game/windows/social/curse_user_dialog.h"
#include "game/windows/social/healer_dialog.h"
#include "tests/stage/game_stage.h"

using namespace testing;
namespace Request = Vesko::Network::Default::Request;

namespace {

enum Articles : long {
    Sword = 101,
    Draught = 201,
    Bread = 202,
    Curse = 213,
    Whetstone = 221,
    Ore = 254,
    Bar = 255,
    Ribs = 501,
};
enum Others : long { Room = 1, BarRecipe = 1, Sheep = 1, Quartermaster = 5, Cat = 9, Harbour = 3 };

const ItemData& own(GameStage& stage, long itemTplId) {
    return *stage.user().bag.getItemDataByItemTplId(itemTplId, "");
}

void getItem(GameStage& stage, const std::string& id, long itemTplId) {
    stage.hear("itemInfo", {{"id", id}, {"itemTplId", itemTplId}, {"place", rows({{"bag", 5}})}});
}

void openItem(GameStage& stage, long itemTplId) {
    stage.screen.showItemInfo("bag", itemTplId, own(stage, itemTplId), {});
    stage.frame();
}

void openRecipe(GameStage& stage, double workEnds) {
    getItem(stage, "9001", Ore);
    stage.hear("recipeUpdated", {{"id", long(BarRecipe)}, {"process", workEnds}, {"cooldown", workEnds}});
    stage.screen.showCraftRecipeByItemTplId(Bar);
    stage.load();
}

BaseUser vasya() {
    BaseUser user;
    user.nick = "Vasya";
    return user;
}

struct Deed {
    const char* command;
    /// From the beginning: he opens the window, and taps.
    std::function<void(GameStage& stage)> act;
};

const Deed Deeds[] = {
    {"processStore",
     [](GameStage& stage) {
         const NpcItem& offer = *stage.world.getCheckedNpcItem(Draught);
         stage.screen.showItemInfo(offer, offer.npcId);
         stage.frame();
         stage.tap("Купить");
     }},
    {"dropItem",
     [](GameStage& stage) {
         openItem(stage, Bread);
         stage.tap("Продать");
         stage.tap("Продать");
     }},
    {"useItem",
     [](GameStage& stage) {
         openItem(stage, Bread);
         stage.tap("Использовать");
     }},
    {"repairItem",
     [](GameStage& stage) {
         stage.screen.showRepairWindow(own(stage, Sword), false);
         stage.frame();
         stage.tap("Ремонт");
     }},
    {"enchantItem",
     [](GameStage& stage) {
         stage.screen.openEnchantsWindow(own(stage, Sword));
         stage.screen.getEnchantsWindow()->addEnchant(Whetstone);
         stage.frame();
         stage.tap("Применить");
     }},
    {"removeEnchant",
     [](GameStage& stage) {
         const core::Amf enchants = rows({{"enchants", rows({{"edge", long(Whetstone)}})}});
         stage.hear("itemInfo", {{"id", own(stage, Sword).getId()},
                                 {"itemTplId", long(Sword)},
                                 {"place", "slots"},
                                 {"enchantsInfo", enchants}});
         stage.screen.openEnchantsWindow(own(stage, Sword));
         stage.frame();
         stage.tap(
             stage.find<GUIEnchantCell>([](GUIEnchantCell& it) { return it.getItemTplId() == Whetstone; }));
         stage.tap("Убрать");
         stage.tap("Да");
     }},
    {"auctionStart",
     [](GameStage& stage) {
         stage.screen.createAuctionLot(own(stage, Bread).getId());
         stage.frame();
         GameStage::findIn<GUIMoney>(stage.find<GUIAuctionLot>())->setMoney(50, false);
         stage.tap("Создать");
     }},
    {"rentHouse",
     [](GameStage& stage) {
         stage.user().houses.clear();
         stage.screen.openChest(Room, "Комната");
         stage.frame();
         stage.tap("Арендовать");
     }},
    {"tradeAddItem",
     [](GameStage& stage) {
         const core::Amf opp = rows({{"user", rows({{"nick", "Juniper"}, {"level", 7L}})},
                                     {"money", 0L},
                                     {"note", ""},
                                     {"confirm", false}});
         stage.hear("tradeInfo",
                    {{"opp", opp}, {"ready", true}, {"money", 0L}, {"note", ""}, {"confirm", false}});
         stage.screen.addItemToTrade(own(stage, Bread), 1);
     }},
    {"useRecipe",
     [](GameStage& stage) {
         openRecipe(stage, 0);
         stage.tap("Создать предмет за");
     }},
    {"finishRecipe",
     [](GameStage& stage) {
         openRecipe(stage, stage.clock + 60);
         stage.tap("Завершить создание предмета за");
     }},
    {"finishTask",
     [](GameStage& stage) {
         stage.hear("taskInfo", {{"taskId", long(Sheep)}, {"finish", true}, {"finished", false}});
         stage.screen.showTaskWindow(Sheep);
         stage.load();
         stage.tap("Забрать награду");
     }},
    {"buyTaskGoal",
     [](GameStage& stage) {
         const core::Amf goal = rows({{"taskGoalId", long(Cat)}, {"count", 0L}});
         stage.hear("taskInfo", {{"taskId", long(Quartermaster)},
                                 {"finish", false},
                                 {"finished", false},
                                 {"goals", rows({{std::to_string(Cat), goal}})}});
         stage.screen.showTaskWindow(Quartermaster);
         stage.load();
         stage.tap("Выполнить за");
     }},
    {"teleport", [](GameStage&) { PaidRoute::to(Harbour).travel(); }},
    {"vuroduRename",
     [](GameStage& stage) {
         VuroduData dragon;
         for (const auto& [id, tpl] : stage.world.botTpls)
             if (tpl.groupId == stage.world.vuroduSettings.groupId) dragon.botTplId = id;
         stage.user().vurodu.updateInfo(dragon);
         stage.screen.openVuroduRenameWindow();
         stage.frame();
         GameStage::findIn<GUITextEdit>(stage.screen.getVuroduRenameWindow())->setWString(L"Soot");
         stage.tap("Переименовать");
     }},
    {"curse",
     [](GameStage& stage) {
         getItem(stage, "23", Curse);
         const BaseUser target = vasya();
         stage.screen.getCurseUserDialog()->open(&target);
         stage.frame();
         stage.tap(
             stage.find<GUIItemCell>([](GUIItemCell& cell) { return cell.getCurseScrollId() == "23"; }));
     }},
    {"healRequest",
     [](GameStage& stage) {
         const BaseUser patient = vasya();
         stage.screen.getHealerDialog()->openWithUser(&patient);
         const core::Amf wound = rows(
             {{"id", 11L}, {"injuryId", 1L}, {"itemTplId", long(Ribs)}, {"expireTime", stage.clock + 3600}});
         stage.reply(
             "healInfo",
             {{"injuries", rows({{"1", wound}})}, {"myHealRank", 2L}, {"healRank", 1L}, {"healMult", 100L}});
         stage.tap("Предложить лечение");
     }},
};

/// He doesn't see that anything has happened, and begins again.
TEST(Deeds, GoOutOnceUntilTheServerHasAnswered) {
    GameStage stage;
    for (const Deed& deed : Deeds) {
        SCOPED_TRACE(deed.command);
        stage.user().gameCoins = stage.user().realCoins = 100000;
        const auto act = [&] {
            stage.run(0.7f);  // he looks
            stage.sent();
            deed.act(stage);
            const auto sent = stage.sent();
            return std::ranges::count_if(sent, [&](const auto& it) { return it.starts_with(deed.command); });
        };
        EXPECT_EQ(act(), 1);
        EXPECT_EQ(act(), 0) << "no answer yet";
        stage.reply(deed.command, {{"status", false}});
        EXPECT_EQ(act(), 1) << "it was refused";
        stage.comeBack();
        EXPECT_EQ(act(), 1) << "it was lost with the line";
        stage.comeBack();
    }
}

/// He wants to eat or pay one, however quick the answers are. Who waits for them taps once a second.
TEST(Deeds, GoOutOnceForWhoTapsOnWithoutALook) {
    GameStage stage;
    const auto tapOn = [&](int times, float pause, auto request) {
        for (int i = 0; i < times; ++i) {
            stage.tapAtOnce(&stage.screen);
            request();
            stage.run(pause);
        }
        return stage.sent().size();
    };
    const auto eat = [] { Request::useItem("7", "bag"); };
    const auto eatAnother = [] { Request::useItem("8", "bag"); };
    const auto move = [] { Request::itemToBag("7", "belt", 1, 0); };
    for (const float pause : {0.4f, 1.1f}) {
        EXPECT_EQ(tapOn(2, pause, eat), 1u) << "no answer yet";
        stage.reply("useItem");
        EXPECT_EQ(tapOn(2, pause, eat), 0u) << "he still waits";
        EXPECT_EQ(tapOn(1, pause, eatAnother), 0u) << "it has come under his finger";
        stage.run(1.2f);
        EXPECT_EQ(tapOn(1, pause, eat), 1u) << "he has seen it";
        stage.reply("useItem", {{"status", false}});
        EXPECT_EQ(tapOn(1, 1, eatAnother), 1u) << "nothing has been eaten";
        stage.reply("useItem");
        stage.run(1);
    }
    EXPECT_EQ(tapOn(1, 1, move), 1u);
    stage.reply("itemToBag");
    EXPECT_EQ(tapOn(1, 1, move), 1u) << "it costs nothing";
}

/// Who has his answers at once sees one piece after the other go. All others wait, and want one.
TEST(Deeds, GoOutForEachTapThatSeesWhatTheLastOneHasDone) {
    GameStage stage;
    const auto eat = [&](int taps, float pause, float delay) {
        constexpr float Step = 0.05f;
        size_t eaten = 0;
        float nextTap = 0, answer = 0;
        stage.run(2);
        for (float time = 0; taps > 0 || answer > 0; time += Step) {
            if (taps > 0 && time >= nextTap) {
                stage.tapAtOnce(&stage.screen);
                Request::useItem("7", "bag");
                if (!stage.sent().empty()) ++eaten, answer = time + delay;
                nextTap += pause;
                --taps;
            }
            if (answer > 0 && time >= answer) stage.reply("useItem"), answer = 0;
            stage.run(Step, Step);
        }
        return eaten;
    };
    struct {
        float pause, delay;
        size_t eaten;
    } const cases[] = {{0.5f, 0.1f, 4}, {0.8f, 0.15f, 4}, {1.1f, 0.1f, 4}, {0.2f, 0.1f, 1},
                       {0.5f, 0.4f, 1}, {1.1f, 0.4f, 4},  {1.1f, 2, 1},    {2, 1.9f, 2}};
    for (const auto& it : cases)
        EXPECT_EQ(eat(4, it.pause, it.delay), it.eaten) << it.pause << " " << it.delay;
}

TEST(Deeds, GoOutOnceAlsoWhenAnEarlierOneIsRefusedMeanwhile) {
    GameStage stage;
    const auto tap = [&](float x, const char* item) {
        stage.tapAtOnce({x, 300});
        Request::useItem(item, "bag");
        stage.run(1);
    };
    tap(100, "7");
    tap(500, "8");
    EXPECT_EQ(stage.sent().size(), 2u);
    stage.reply("useItem", {{"status", false}});
    tap(500, "8");
    stage.reply("useItem");
    tap(500, "8");
    EXPECT_THAT(stage.sent(), IsEmpty()) << "he has tapped on since he ate it";
}

/// By then his button does something else.
TEST(Deeds, GoOutForWhoTapsCalmlyWhenTheAnswerIsHere) {
    GameStage stage;
    Request::useRecipe(BarRecipe);
    stage.run(0.5f);
    Request::useRecipe(BarRecipe);
    stage.reply("useRecipe");
    stage.sent();
    for (int i = 0; i < 3; ++i) {
        stage.run(1);
        Request::finishRecipe(BarRecipe);
    }
    EXPECT_THAT(stage.sent(), ElementsAre("finishRecipe id=1"));
}

}  // namespace
