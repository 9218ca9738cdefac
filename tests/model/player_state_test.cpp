#include <cmath>

#include "game/core/events.h"
#include "game/core/expression_tree.h"
#include "game/data/areas.h"
#include "game/data/collections.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/data/money.h"
#include "game/data/quests.h"
#include "game/events/records/buff_data.h"
#include "game/events/records/money.h"
#include "game/events/records/player_data.h"
#include "game/events/records/queue_data.h"
#include "game/model/bag.h"
#include "game/model/task_vo.h"
#include "tests/data/table_files.h"
#include "tests/model/small_world.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PlayerState : public testing::Test, protected SmallWorld {};

Money money(long game, long real) {
    Money amount;
    amount.setGameCoins(game);
    amount.setRealCoins(real);
    return amount;
}

}  // namespace

TEST_F(PlayerState, WindowsHearOfWhatChanges) {
    user.setExp(5);
    user.setExp(5);
    user.setHonor(1);
    user.setHonor2(2);
    user.setKind(1);
    user.setTrend(4);
    user.setArea(12);
    EXPECT_THAT(news(), ElementsAre("70 exp=5", "70 exp=5", "73 honor=1", "74 honor2=2", "71 kind=1",
                                    "77 trend=4", "118 areaId=12"));
}

TEST_F(PlayerState, OnlyRealProgressIsALevelUp) {
    for (long level : {5, 0, 6, 6, 3}) user.setLevel(level);
    EXPECT_THAT(news(),
                ElementsAre("72 level=5 levelUp=no", "72 level=6 levelUp=yes", "72 level=3 levelUp=no"));
    EXPECT_EQ(user.getLevel(), 3);

    for (long rank : {4, 5, 5, 0, 6}) user.setRank(rank);
    for (long rank : {4, 5}) user.setRank2(rank);
    EXPECT_THAT(news(), ElementsAre("75 rank=5 rankUp=yes", "76 rank2=5"));
    EXPECT_EQ(user.getRank(), 6);
}

TEST_F(PlayerState, MoneyThatComesInIsNoticed) {
    std::vector<std::pair<long, bool>> notices;
    playerServices().showMoneyIncome = [&](long amount, bool real) { notices.emplace_back(amount, real); };
    world.enums["moneyType"] = AmfMap<long>(rows({{"game", 1}, {"real", 2}}));
    EXPECT_EQ(user.getMoneyWithType(1), 0);

    for (long real : {100, 130, -1, 120}) user.setMoney(money(real == 130 ? -1 : 7, real));
    EXPECT_THAT(notices, ElementsAre(std::pair(30L, true)));
    EXPECT_EQ(user.getMoneyWithType(2), 120);
    EXPECT_EQ(user.getMoneyWithType(1), 7);
    EXPECT_THAT(news(), ElementsAre("78", "78", "78", "78"));

    // The store sells money, too.
    world.iosPayments["coins"].moneyType = 1;
    world.iosPayments["coins"].amount = 500;
    playerServices().finishedPurchase = [](const std::string& id) { return id == "t1" ? "coins" : ""; };
    Model* model = Model::sharedInstance();
    model->scheduleEvent(EvtPurchaseState, {{"transactionId", std::string("t2")}});
    model->scheduleEvent(EvtPurchaseState, {{"transactionId", std::string("t1")}});
    model->scheduleEvent(EvtPurchaseState);
    EXPECT_EQ(news().size(), 3);
    EXPECT_THAT(notices, ElementsAre(std::pair(30L, true), std::pair(500L, false)));
}

TEST_F(PlayerState, NewsOfQueuesAreMerged) {
    user.updateQueueInfo(QueueData(rows({{"id", 3}, {"place", 7}, {"bid", 10}})), false, true);
    EXPECT_FALSE(user.getQueueById(3)->updated);
    user.updateQueueInfo(QueueData(rows({{"id", 3}, {"place", 6}})), true, true);
    user.updateQueueInfo(QueueData(rows({{"id", 3}, {"info", rows({{"1", 40}})}})), false, false);
    EXPECT_THAT(news(), ElementsAre("134 queueId=3", "132 queueId=3"));

    const UserQueue& queue = *user.getQueueById(3);
    EXPECT_TRUE(queue.updated);
    EXPECT_EQ(queue.place, 6);
    EXPECT_EQ(queue.bid, 10);
    EXPECT_EQ(queue.info.at(1), 40);
    EXPECT_EQ(user.getQueueById(4), nullptr);
}

TEST_F(PlayerState, HealthAndStaminaRefill) {
    user.skills = AmfMap<double>(rows({{"maxHp", 100}, {"maxAgil", 7.9}, {"maxInstAgil", 3}}));
    EXPECT_EQ(user.getHp(), 100);
    user.hpT0 = 1000;
    user.hpT1 = 1100;
    user.agilT0 = 990;
    user.agilT1 = 1010;
    EXPECT_DOUBLE_EQ(user.getAgil(), 3.5);
    EXPECT_DOUBLE_EQ(user.getInstAgil(), 3);

    const std::pair<double, long> health[] = {{999, 0},     {1000, 0},   {1025.5, 25},
                                              {1099.9, 99}, {1100, 100}, {1101, 100}};
    for (const auto& [time, hp] : health) {
        now = time;
        EXPECT_EQ(user.getHp(), hp) << time;
    }
    user.hpT0 = user.hpT1 = std::nan("");
    EXPECT_EQ(user.getHp(), 100) << "no times at all";
}

TEST_F(PlayerState, AWeakPlayerIsWarnedUnlessHeEatsByHimself) {
    world.settings.lowHpWarningLevelCap = 20;
    world.settings.lowHpWarningPercent = 30;
    world.settings.foodAutoUseGroupId = 2;
    world.itemTpls[7].autoUseGroupId = 2;
    user.level = 20;
    EXPECT_FALSE(user.shouldShowAttackWarning());  // without any health to speak of

    user.skills["maxHp"] = 100;
    user.hpT1 = 1e6;
    const auto warns = [&](long hp) {
        user.hpT0 = user.hpT1 - (user.hpT1 - now) / (1 - (hp + 0.5) / 100);
        EXPECT_EQ(user.getHp(), hp);
        return user.shouldShowAttackWarning();
    };
    EXPECT_TRUE(warns(29));
    EXPECT_FALSE(warns(30));
    user.autoUseItemTpls[0] = 7;
    EXPECT_FALSE(warns(29));
    user.autoUseItemTpls.clear();
    user.level = 21;
    EXPECT_FALSE(warns(29));
}

TEST_F(PlayerState, BuffsBringMountsAndForbidParties) {
    world.itemTpls[5].mountId = 9;
    world.itemTpls[6].noParty = true;
    user.buffs[1].setItemTplId(4);  // unknown
    EXPECT_EQ(user.getMountTplId(), 0);
    EXPECT_FALSE(user.isNoParty());
    user.buffs[2].setItemTplId(5);
    user.buffs[3].setItemTplId(6);
    EXPECT_EQ(user.getMountTplId(), 9);
    EXPECT_TRUE(user.isNoParty());
    EXPECT_EQ(user.getBuffWithItemTplId(6), &user.buffs[3]);
    EXPECT_EQ(user.getBuffWithItemTplId(7), nullptr);
}

TEST_F(PlayerState, AnAreaBelongsToFriendsFoesOrNobody) {
    world.areas[1].kind = 1;
    world.areas[2].kind = 2;
    world.areas[3].kind = 0;
    user.kind = 1;
    const std::tuple<long, bool, bool> areas[] = {
        {1, true, false}, {2, false, true}, {3, false, false}, {4, false, false}};
    for (const auto& [area, ally, enemy] : areas) {
        user.areaId = area;
        EXPECT_EQ(user.getAllyArea(), ally) << area;
        EXPECT_EQ(user.getEnemyArea(), enemy) << area;
    }
}

TEST_F(PlayerState, AnswersTheTablesConditions) {
    ItemTpl& herb = world.itemTpls[7];
    herb.id = 7;
    user.bag.items["1"].setArticle(&herb);
    user.bag.items["1"].setPlace(ItemPlaceType(rows({{"bag", 3}, {"belt", 1}})));
    world.collections[4].id = 4;
    world.collections[4].targetItem = 9;
    user.collections[4] = 2;
    user.tasks[5].setFinished(true);
    world.taskGoals[50].setTaskId(5);
    user.tasks[5].m_Goals[50];
    user.mounts[0] = 3;
    user.recipes[6];
    user.admin = true;

    const auto ask = [&](const char* question, long id) {
        ExpressionContext context;
        return ExpressionTree(rows({{"func", question}, {"id.0", id}})).apply(context);
    };
    EXPECT_EQ(ask("value.bagItemCnt", 7), 3);
    EXPECT_EQ(ask("value.slotItemCnt", 7), 0);
    EXPECT_EQ(ask("value.collectionsItemCnt", 9), 2);
    EXPECT_EQ(ask("cond.taskFinished", 5), 1);
    EXPECT_EQ(ask("cond.taskFinished", 6), 0);
    EXPECT_EQ(ask("cond.taskGoalInProgress", 50), 1);
    EXPECT_EQ(ask("cond.userHasMount", 3), 1);
    EXPECT_EQ(ask("cond.recipeLearned", 6), 1);
    EXPECT_EQ(ask("cond.userAdmin", 0), 1);
}
