// Questions to the static tables.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/app/end_game.h"
#include "game/app/world.h"
#include "game/data/areas.h"
#include "game/data/bots.h"
#include "game/data/chat.h"
#include "game/data/farms.h"
#include "game/data/item_classes.h"
#include "game/data/npcs.h"
#include "game/model/hero_clan.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "paths.h"
#include "tests/data/table_files.h"
#include "tests/stage/home.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Row = std::map<std::string, Amf>;

class Questions : public testing::Test {
protected:
    Questions() { engine::Files::setPackage({PACKAGE_DIR}); }
    ~Questions() override { endGame(); }

    static World& world() { return *World::sharedInstance(); }
    static void has(const std::string& table, const Row& rows) {
        ASSERT_EQ(install(world(), table, rows), "") << table;
    }

    Home home;
};

Amf link(long from, long to, long stamina, long money = 0, long kind = 0) {
    return Row{{"fromId", from}, {"toId", to}, {"agilAmount", stamina}, {"cost", money}, {"kind", kind}};
}

std::vector<long> ids(const std::vector<World::ItemButtonsData>& items) {
    std::vector<long> ids;
    for (const auto& item : items) ids.push_back(item.itemTplId);
    return ids;
}

}  // namespace

TEST_F(Questions, TheCheapestRouteByStaminaOrMoney) {
    has("areaLinks", {{"1", link(1, 2, 5, 1)},  // straight there
                      {"2", link(1, 3, 1, 1)},  // round the hill
                      {"3", link(3, 4, 1, 1)},
                      {"4", link(4, 2, 1, 1)},
                      {"5", link(1, 2, 1, 0, 2)},  // a gate for the second faction
                      {"6", link(2, 5, 0, 3)},     // a coach
                      {"7", link(2, 0, 1)},        // nowhere
                      {"8", link(2, 6, 0)},        // a door that only the map knows
                      {"9", link(1, 4, 2)},        // as good as by 2 and 3, but found first
                      {"10", link(7, 8, 2'000'000'000)},
                      {"11", link(8, 9, 2'000'000'000)}});
    const struct {
        long from, to, kind;
        bool byMoney;
        long total;
        std::vector<long> links;
    } cases[] = {
        {1, 2, 0, false, 3, {9, 4}}, {1, 2, 2, false, 1, {5}},
        {1, 2, 0, true, 1, {1}},     {1, 5, 0, true, 4, {1, 6}},
        {1, 5, 0, false, 0, {}},     {1, 1, 0, false, 0, {}},
        {2, 0, 0, false, 0, {}},     {2, 6, 0, false, 0, {}},
        {99, 1, 0, false, 0, {}},    {7, 9, 0, false, INT32_MAX, {10, 11}},
    };
    for (const auto& [from, to, kind, byMoney, total, links] : cases) {
        std::list<long> found{42};
        const long sum = byMoney ? world().costAmountPath(from, to, kind, found)
                                 : world().agilAmountPath(from, to, kind, found);
        EXPECT_EQ(sum, total) << from << " to " << to;
        EXPECT_THAT(found, testing::ElementsAreArray(links)) << from << " to " << to;
    }
}

TEST_F(Questions, WhatAPlayerMayBuyAndWhere) {
    const Amf never = Row{{"func", "cond.cfalse"}};
    has("npcs", {{"1", Row{{"id", 1}, {"shopDescr", "Marta's shop"}}}, {"2", Row{{"id", 2}}}});
    has("settings", {{"globalStoreNpc", 9}, {"interKindClan", 77}});
    has("itemTpls", {{"10", Row{{"id", 10}}}, {"11", Row{{"id", 11}, {"tradable", true}}}});
    has("npcItems", {{"1", Row{{"id", 1}, {"npcId", 1}, {"itemTplId", 10}, {"restricted", "Sold out"}}},
                     {"2", Row{{"id", 2}, {"npcId", 1}, {"itemTplId", 10}, {"condBuy", never}}},
                     {"3", Row{{"id", 3}, {"npcId", 1}, {"itemTplId", 10}}},
                     {"4", Row{{"id", 4}, {"npcId", 9}, {"itemTplId", 10}, {"condVisible", never}}},
                     {"5", Row{{"id", 5}, {"npcId", 0}, {"itemTplId", 10}}}});
    has("recipes", {{"1", Row{{"id", 1}, {"itemTplId", 10}, {"hideMissing", true}}}});

    ASSERT_TRUE(world().getNpcItem(10));
    EXPECT_EQ(world().getNpcItem(10)->id, 3);
    EXPECT_EQ(world().getNpcItem(11), nullptr);
    EXPECT_EQ(world().getNpcItem(12), nullptr);
    EXPECT_EQ(world().getCheckedNpcItem(10)->id, 4);
    EXPECT_FALSE(world().isItemVisible(10));
    EXPECT_THAT(world().getNpcListByItemTplId(10), ElementsAre(1, 9));
    EXPECT_EQ(world().getItemsOfNpcByArticleId(10, 1, false).size(), 3u);
    EXPECT_EQ(world().getItemsOfNpcByArticleId(10, 1, true).size(), 2u);
    EXPECT_EQ(world().getItemsOfNpcByArticleId(10, -1, true).size(), 5u);

    EXPECT_FALSE(world().itemCanBeRecomended(10).craftable);
    world().user()->clan.setId(77);
    EXPECT_TRUE(world().itemCanBeRecomended(10).craftable);
    EXPECT_TRUE(world().itemCanBeRecomended(11).tradable);
    EXPECT_FALSE(world().itemCanBeRecomended(12).canBeGot());
}

TEST_F(Questions, TheEquipmentThatAPlayerShouldGetNext) {
    const auto item = [](long id, long level, const Row& more = {{"tradable", true}}) {
        Row row{{"id", id}, {"slotId", 1}, {"level", level}};
        for (const auto& [key, value] : more) row[key] = value;
        return std::pair(std::to_string(id), Amf(row));
    };
    has("npcs", {{"1", Row{{"id", 1}, {"shopDescr", "Marta's shop"}}}});
    has("npcItems", {{"1", Row{{"id", 1}, {"npcId", 1}, {"itemTplId", 30}, {"restricted", "Sold out"}}}});
    has("enum", {{"slotMask", Row{{"rightHand", 4}}}});
    has("slots", {{"1", Row{{"id", 1}, {"mask", 2}}},
                  {"2", Row{{"id", 2}, {"mask", 4}}},
                  {"3", Row{{"id", 1}, {"vuroduMask", 1}}},
                  {"4", Row{{"id", 1}, {"mountMask", 1}}}});
    has("doubleHandUpgrades", {{"1", Row{{"from", 50}, {"upgrade", 51}, {"to", 52}}}});
    has("itemTpls",
        {item(10, 10), item(20, 20), item(21, 20, {{"tradable", true}, {"trend", 2}}), item(30, 30, {}),
         item(31, 30, {}), item(40, 40), item(50, 5, {{"slotId", 3}, {"tradable", true}}),
         item(51, 5, {{"slotId", 3}}), item(52, 15, {{"slotId", 2}, {"tradable", true}})});
    const Slot *hand = world().slots.get(1), *rightHand = world().slots.get(2),
               *ofDragon = world().slots.get(3);
    UserVO& hero = *world().user();

    EXPECT_THAT(world().getBestAmunitionForSlots({}), IsEmpty());
    EXPECT_THAT(world().getBestAmunitionForSlots({hand}), IsEmpty());
    hero.level = 39;
    hero.trend = 1;
    EXPECT_THAT(ids(world().getBestAmunitionForSlots({hand})), ElementsAre(30, 20)) << "30 is sold out";
    hero.level = 25;
    EXPECT_THAT(ids(world().getBestAmunitionForSlots({hand})), ElementsAre(20));
    hero.trend = 0;
    EXPECT_THAT(ids(world().getBestAmunitionForSlots({hand})), ElementsAre(20, 21));
    EXPECT_THAT(ids(world().getBestAmunitionForSlots({rightHand})), ElementsAre(50, 52));

    EXPECT_THAT(world().getBestAmunitionForSlots({ofDragon}), IsEmpty()) << "there is no dragon";
    EXPECT_THAT(world().getBestAmunitionForSlots({world().slots.get(4)}), IsEmpty()) << "there is no mount";
    const BotTpl dragon(Row{{"level", 10}});
    hero.vurodu.setArticle(&dragon);
    EXPECT_THAT(ids(world().getBestAmunitionForSlots({ofDragon})), ElementsAre(10));
}

TEST_F(Questions, TheBestEnchantmentsForAnItem) {
    const auto enchant = [](long id, long level, long trends, bool tradable = true) {
        return std::pair(std::to_string(id), Amf(Row{{"id", id},
                                                     {"level", level},
                                                     {"enchantSlot", "gem"},
                                                     {"enchantTrendMask", trends},
                                                     {"tradable", tradable}}));
    };
    has("itemTpls", {{"1", Row{{"id", 1}, {"level", 20}, {"trend", 2}}},
                     enchant(2, 5, 2),
                     enchant(3, 10, 6),
                     enchant(4, 10, 2),
                     enchant(5, 15, 4),
                     enchant(6, 15, 2, false),
                     enchant(7, 25, 2)});
    EXPECT_THAT(ids(world().getBestEnchantsForSlot("gem", 1)), ElementsAre(3, 4));
    EXPECT_THAT(world().getBestEnchantsForSlot("gem", 99), IsEmpty());
    world().user()->level = 16;
    world().user()->trend = 4;
    EXPECT_THAT(ids(world().getBestEnchantsForSlot("gem", 0)), ElementsAre(5)) << "for the hero";
    EXPECT_THAT(world().getBestEnchantsForSlot("rune", 1), IsEmpty());
}

TEST_F(Questions, RecordsByWhatIsInThem) {
    has("enum", {{"chatChannel", Row{{"area", 3}, {"b", 3}}}});
    has("chatChannels", {{"1", Row{{"channel", 0}}}, {"2", Row{{"channel", 3}, {"title", "Area"}}}});
    EXPECT_EQ(world().getChannelByCode("area")->title, "Area");
    EXPECT_EQ(world().getEnum("chatChannel", 3), "area");
    EXPECT_EQ(world().getEnum("nothing", "area"), 0);

    has("slots", {{"1", Row{{"mask", 0}, {"vuroduMask", 1}, {"title", "Head"}}},
                  {"2", Row{{"id", 2}, {"mask", 6}, {"title", "Head"}}},
                  {"3", Row{{"id", 3}, {"mask", 2}, {"title", "Hand"}}}});
    EXPECT_EQ(world().getUserSlotByTitle("Head")->getId(), 2);
    EXPECT_EQ(world().getMountSlotByTitle("Head"), nullptr);
    EXPECT_EQ(world().getSlotByMask(2)->getId(), 3);
    EXPECT_EQ(world().getSlotsByBitValue(2).size(), 2u);
    EXPECT_EQ(world().getSlotsByBitValue(6).size(), 1u);

    const auto collection = [](long type, long item, long target) {
        return Row{{"collectionType", type}, {"items", Row{{"a", item}}}, {"targetItem", target}};
    };
    has("collections", {{"1", collection(3, 7, 8)}, {"2", collection(5, 7, 8)}, {"3", collection(3, 7, 9)}});
    EXPECT_THAT(world().getCollectionTypeIdsByItemTplId(7), ElementsAre(5, 3));
    EXPECT_THAT(world().getCollectionTypeIdsByTargetItemTplId(9), ElementsAre(3));

    has("areas", {{"4", Row{{"title", "Rowanford"}}}});
    EXPECT_EQ(world().getTplElementTitle("areas", 4), "Rowanford");
    EXPECT_EQ(world().getTplElementTitle("areas", 5), "InvalidTemplate: areas");
    EXPECT_EQ(world().getTplElementTitle("bots", 4), "InvalidTemplate: bots");
    EXPECT_EQ(world().getTplElementTitle("settings", 4), "InvalidTemplate: settings");
}

TEST_F(Questions, WhatAFarmPointOffers) {
    const auto bot = [](long id, long quality, long tpl, bool noHunter = false) {
        return Row{{"id", id},    {"quality", quality},   {"botTplId", tpl},
                   {"farmId", 2}, {"farmPointTypeId", 3}, {"noHunter", noHunter}};
    };
    has("areaBots", {{"1", Row{{"areaId", 1}, {"botTplId", 9}}}});
    has("farmBots", {{"1", bot(1, 5, 9)},
                     {"2", bot(2, 1, 9)},
                     {"3", bot(3, 1, 8)},
                     {"4", bot(4, 1, 9, true)},
                     {"5", bot(5, 1, 9)}});
    has("farmSeeds", {{"1", Row{{"id", 1}, {"farmId", 2}}},
                      {"2", Row{{"id", 2}, {"farmId", 2}, {"farmPointTypeId", 3}}},
                      {"3", Row{{"id", 3}, {"farmId", 2}, {"farmPointTypeId", 4}}},
                      {"4", Row{{"id", 4}, {"farmId", 5}}}});
    FarmPoint point(Row{{"areaId", 1}, {"farmId", 2}, {"farmPointTypeId", 3}});
    std::list<FarmBot> bots;
    std::list<const FarmSeed*> seeds;
    world().getBotsByFarmPoint(&point, bots);
    world().getSeedsByFarmPoint(&point, seeds);
    world().getSeedsByFarmPoint(nullptr, seeds);
    std::vector<long> botIds, seedIds;
    for (const FarmBot& bot : bots) botIds.push_back(bot.id);
    for (const FarmSeed* seed : seeds) seedIds.push_back(seed->id);
    EXPECT_THAT(botIds, ElementsAre(2, 5, 1));
    EXPECT_THAT(seedIds, ElementsAre(1, 2));

    point.areaId = 7;
    bots.clear();
    world().getBotsByFarmPoint(&point, bots);
    EXPECT_THAT(bots, IsEmpty());
}
