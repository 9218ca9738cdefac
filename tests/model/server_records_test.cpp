#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/data/bots.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/data/world_queries.h"
#include "game/events/items.h"
#include "game/events/records/clan_data.h"
#include "game/events/records/fight_data.h"
#include "game/events/records/player_data.h"
#include "game/events/records/quest_data.h"
#include "game/events/records/result_data.h"
#include "game/events/records/user_data.h"
#include "tests/data/in_tables.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

class ServerRecords : public InTables {
    engine::Pool pool;
};

}  // namespace

TEST_F(ServerRecords, ItemsLieInOnePlaceOrInSeveral) {
    ItemData stack(rows({{"id", "17"}, {"place", rows({{"bag", 3}, {"belt", 0}, {"chest", 2}})}}));
    EXPECT_TRUE(stack.getPlace().isStockable());
    EXPECT_EQ(stack.getPlaceCount("chest"), 2);
    EXPECT_EQ(stack.getPlaceCount("belt2"), 0);
    EXPECT_EQ(stack.getMyPlace(), "bag");

    stack.changePlaceCount("bag", -3);
    stack.changePlaceCount("belt2", 1);  // not a place of this item
    stack.setPlaceCount("belt2", 1);
    EXPECT_THAT(stack.getPlace().counts, ElementsAre(Pair("bag", 0), Pair("belt", 0), Pair("chest", 2)));
    EXPECT_EQ(stack.getMyPlace(), "chest");

    const ItemData sword(rows({{"place", "slots"}}));
    EXPECT_FALSE(sword.getPlace().isStockable());
    EXPECT_THAT(sword.getPlace().counts, ElementsAre(Pair("slots", 1)));
}

TEST_F(ServerRecords, ItemsTakeFromTheirTemplateWhatTheyAreNotTold) {
    has("itemTpls", rows({{"5", rows({{"id", 5}, {"tradable", true}, {"maxDurability", 75}})},
                          {"6", rows({{"id", 6}})}}));
    has("settings", rows({{"brokenItemMult", 0.5}}));

    EXPECT_TRUE(ItemData(rows({{"itemTplId", 5}})).getTradable());
    EXPECT_FALSE(ItemData(rows({{"itemTplId", 5}, {"tradable", false}})).getTradable());
    EXPECT_FALSE(ItemData(rows({{"itemTplId", 6}})).getTradable());
    EXPECT_FALSE(ItemData(rows({{"itemTplId", 7}})).getArticle());

    EXPECT_EQ(ItemData(rows({{"itemTplId", 5}})).getArticleMaxDurability(), 75);
    EXPECT_EQ(ItemData(rows({{"itemTplId", 5}, {"broken", true}})).getArticleMaxDurability(), 37);
    EXPECT_EQ(ItemData(rows({{"itemTplId", 7}})).getArticleMaxDurability(), 0);
}

TEST_F(ServerRecords, NewsChangeAnItemAndKeepWhatTheyLeaveOut) {
    has("itemTpls",
        rows({{"5", rows({{"id", 5}, {"tradable", true}})}, {"6", rows({{"id", 6}, {"tradable", true}})}}));
    ItemData item(rows({{"id", "17"},
                        {"itemTplId", 5},
                        {"trade", 2},
                        {"durability", 9},
                        {"target", rows({{"nick", "Vasya"}})}}));

    item.updateWithItemInfo(ItemInfo(rows({{"id", "17"},
                                           {"itemTplId", 6},
                                           {"place", rows({{"bag", 2}})},
                                           {"tradable", false},
                                           {"target", Amf::Type::Null},
                                           {"enchantsInfo", rows({{"enchants", rows({{"gem", 3}})}})}})));
    EXPECT_EQ(item.getArticle()->id, 6);
    EXPECT_EQ(item.getPlaceCount("bag"), 2);
    EXPECT_EQ(item.getDurability(), 0);
    EXPECT_FALSE(item.getTradable());
    EXPECT_EQ(item.getTrade(), 2);
    EXPECT_EQ(item.getTarget().nick, "Vasya");
    EXPECT_EQ(item.getEnchantsInfo().enchants.at("gem"), 3);

    // Told nothing, the template decides again; an empty target is one, too.
    item.updateWithItemInfo(
        ItemInfo(rows({{"itemTplId", 6}, {"tradable", Amf::Type::Null}, {"target", rows({})}})));
    EXPECT_TRUE(item.getTradable());
    EXPECT_EQ(item.getTarget().nick, "");

    const ItemData fresh(ItemInfo(rows({{"id", "18"}, {"itemTplId", 5}, {"charge", 4}})));
    EXPECT_EQ(fresh.getId(), "18");
    EXPECT_EQ(fresh.getCharge(), 4);
    EXPECT_TRUE(fresh.getTradable());

    item.clear();
    EXPECT_TRUE(item.isEmpty());
    EXPECT_THAT(item.getPlace().counts, IsEmpty());
    EXPECT_EQ(item.getTrade(), 2);
}

TEST_F(ServerRecords, MoneyThatIsNotToldIsNegative) {
    const Money real(rows({{"2", 15}}));
    EXPECT_EQ(real.getGameCoins(), -1);
    EXPECT_EQ(real.getRealCoins(), 15);
    EXPECT_EQ(Money(rows({{"1", Amf::Type::Null}})).getGameCoins(), 0);
    EXPECT_EQ(ClanType(rows({{"id", 3}})).getMoney().getGameCoins(), -1);

    EXPECT_FALSE(ProcessResultsData(rows({{"money", Amf::Type::Null}})).money);
    EXPECT_EQ(ProcessResultsData(rows({{"money", rows({})}})).money->getGameCoins(), -1);
}

TEST_F(ServerRecords, AClansWarIsDeclaredBeforeItRuns) {
    const Amf foes = rows({{"id", 8}}), others = rows({{"id", 9}});
    const ClanType declared(rows({{"declaredWar", foes}, {"inWar", others}}));
    EXPECT_EQ(declared.getOppClan().getId(), 8);
    EXPECT_FALSE(declared.getOppClan().getIsWar());

    const ClanType running(rows({{"inWar", others}}));
    EXPECT_EQ(running.getOppClan().getId(), 9);
    EXPECT_TRUE(running.getOppClan().getIsWar());

    EXPECT_EQ(ClanType(rows({})).getOppClan().getId(), 0);
}

TEST_F(ServerRecords, LooksAreDrawnFromTheSkinUp) {
    has("lookGroups", rows({{"1", rows({{"layer", 4}})}, {"2", rows({{"layer", 1}})}}));
    const auto look = [](long id, long group, bool skin = false) {
        return rows({{"id", id}, {"lookGroupId", group}, {"skin", skin}});
    };
    has("looks", rows({{"10", look(10, 1)},
                       {"11", look(11, 1)},
                       {"20", look(20, 2)},
                       {"30", look(30, 1, true)},
                       {"40", look(40, 9)}}));
    const Amf outward =
        rows({{"looks", rows({{"2", 11}, {"1", 10}, {"3", 20}, {"4", 99}, {"5", 30}, {"6", 40}})},
              {"hairColor", 0xaa5500}});
    UserLooks looks(outward);
    std::vector<long> order;
    for (const Look& look : looks.getLookVOSet()) order.push_back(look.id);
    EXPECT_THAT(order, ElementsAre(30, 40, 20, 11, 10));
    EXPECT_THAT(looks.getLooks(), ElementsAre(10, 11, 20, 99, 30, 40));
    EXPECT_EQ(looks.getHairColor(), 0xaa5500);
    EXPECT_EQ(static_cast<long>(looks.getData()["hairColor"]), 0xaa5500);

    looks.deserialize(rows({{"looks", list({20})}}));
    EXPECT_THAT(looks.getLooks(), ElementsAre(20));
    EXPECT_EQ(looks.getHairColor(), 0);
}

TEST_F(ServerRecords, APublicPageShowsTheShapeThatAPlayerHasTaken) {
    has("looks", rows({{"10", rows({{"id", 10}})}, {"20", rows({{"id", 20}})}}));
    has("botTpls", rows({{"5", rows({{"id", 5}, {"gender", 2}, {"looks", rows({{"1", 20}})}})}}));
    const auto page = [](const Amf& botTplId) {
        return UserFullPubData(rows({{"nick", "Vasya"},
                                     {"gender", 1},
                                     {"outward", rows({{"looks", list({10})}})},
                                     {"botTplId", botTplId}}));
    };
    EXPECT_THAT(page(5).getLooks().getLooks(), ElementsAre(20));
    EXPECT_EQ(page(5).gender, 2);
    EXPECT_THAT(page(6).getLooks().getLooks(), ElementsAre(10));
    EXPECT_EQ(page(6).gender, 1);
    EXPECT_EQ(page(6).getBotTplId(), 6);
    EXPECT_EQ(page(5).nick, "Vasya");
}

TEST_F(ServerRecords, HealthAndManaComeInOneNumber) {
    const AreaFight fight(
        rows({{"assaultId", 17}, {"persList", list({rows({{"state", 8191}}), rows({{"state", 16384}})})}}));
    EXPECT_TRUE(fight.assaultId);
    EXPECT_EQ(fight.persList.at(0).state.getHealth(), 127);
    EXPECT_EQ(fight.persList.at(0).state.getMana(), 63);
    EXPECT_EQ(fight.persList.at(1).state.getHealth(), 0);
    EXPECT_EQ(fight.persList.at(1).state.getMana(), 0);
}

TEST_F(ServerRecords, SmallThingsHaveDefaultsOfTheirOwn) {
    EXPECT_TRUE(Action(rows({{"title", "Fishing"}, {"finishTime", 100}})).getActive());
    const Action none(rows({{"finishTime", 100}}));
    EXPECT_FALSE(none.getActive());
    EXPECT_EQ(none.getFinishTime(), 0);

    EXPECT_EQ(QuestAward().getCount(), 1);
    EXPECT_EQ(QuestAward(rows({})).getCount(), 0);

    FightResultVO result(rows({{"dropItems", rows({{"17", 2}})}}));
    result.addDropItem("17", 5);
    result.addDropItem("18", 1);
    EXPECT_THAT(result.getDropItems(), ElementsAre(Pair("17", 2), Pair("18", 1)));
}
