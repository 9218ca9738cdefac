#include "game/model/bag.h"

#include "game/data/collections.h"
#include "game/data/game_settings.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/events/items.h"
#include "game/model/user_slots.h"
#include "tests/data/table_files.h"
#include "tests/model/small_world.h"

using core::Amf;
using testing::ElementsAre;
using testing::Pair;

namespace {

class BagTest : public testing::Test, protected SmallWorld {
protected:
    BagTest() {
        for (long id : {7, 8, 9}) world.itemTpls[id].id = id;
        world.enums["slotMask"] = AmfMap<long>(rows({{"tool", 16}, {"head", 32}}));
    }

    Bag& bag = user.bag;

    ItemInfo told(const std::string& id, long itemTplId, const Amf& place, const std::string& reply = "") {
        ItemInfo info(rows({{"id", id}, {"itemTplId", itemTplId}, {"place", place}}));
        info.setOwnerPackage(reply);
        return info;
    }
    void has(const std::string& id, long itemTplId, const Amf& place) {
        ItemInfo info = told(id, itemTplId, place);
        bag.onItemInfo(info);
    }
    const std::map<std::string, long>& counts(const std::string& id) {
        return bag.getItem(id)->getPlace().counts;
    }
};

}  // namespace

TEST_F(BagTest, AFightHasUsedMoreThanTheServerKnows) {
    playerServices().usedInFight = [](long itemTplId) { return itemTplId == 7 ? 2 : 0; };
    const Amf place = rows({{"bag", 5}, {"belt", 3}, {"belt2", 4}, {"moroksBelt", 4}});

    ItemInfo info = told("1", 7, place);
    bag.onItemInfo(info);
    EXPECT_THAT(counts("1"),
                ElementsAre(Pair("bag", 3), Pair("belt", 1), Pair("belt2", 4), Pair("moroksBelt", 4)));
    EXPECT_TRUE(bag.getItem("1")->getSkipSpellCountChange());
    EXPECT_EQ(info.getPlace().counts, counts("1"));  // whoever reads the news next

    // News of what he just used are up to date.
    info = told("1", 7, place, "useItem");
    bag.onItemInfo(info);
    EXPECT_EQ(counts("1").at("bag"), 5);
    EXPECT_FALSE(bag.getItem("1")->getSkipSpellCountChange());

    world.itemTpls[7].morok = true;
    user.setActiveBelt("belt2");
    has("1", 7, place);
    EXPECT_THAT(counts("1"),
                ElementsAre(Pair("bag", 3), Pair("belt", 3), Pair("belt2", 4), Pair("moroksBelt", 2)));

    has("2", 7, "bag");
    EXPECT_THAT(counts("2"), ElementsAre(Pair("bag", 1)));
    EXPECT_FALSE(bag.getItem("2")->getSkipSpellCountChange());

    playerServices() = {};
    has("1", 7, place);
    EXPECT_EQ(counts("1").at("bag"), 5);
}

TEST_F(BagTest, AShortcutGoesWithTheLastPiece) {
    has("1", 7, rows({{"bag", 2}, {"belt", 1}}));
    has("2", 7, rows({{"bag", 1}}));
    user.addShortcut(7);

    bag.removeItem("2");
    bag.changeItemCount("1", "bag", -2);
    EXPECT_EQ(user.getShortcutIndex(7), 0);
    bag.setItemCount("1", "belt", 0);
    EXPECT_EQ(user.getShortcutIndex(7), -1);
    EXPECT_THAT(news(), ElementsAre("79", "79"));

    bag.removeItem("none");
    has("3", 99, "bag");  // unknown to the tables
    bag.removeItem("3");
    EXPECT_EQ(bag.items.size(), 1);
}

TEST_F(BagTest, FindsItemsInTheOrderOfTheirIds) {
    has("9", 7, rows({{"bag", 1}, {"belt", 0}}));
    has("10", 7, rows({{"bag", 0}, {"belt", 2}}));
    EXPECT_EQ(bag.getItemDataByItemTplId(7, "")->getId(), "10");
    EXPECT_EQ(bag.getItemDataByItemTplId(7, "bag")->getId(), "9");
    EXPECT_EQ(bag.getItemDataByItemTplId(8, ""), nullptr);
    EXPECT_EQ(bag.getItemsByPlace("belt").size(), 1);

    Collection collection;
    EXPECT_TRUE(isCollectionFull(bag, collection));
    collection.items["1"] = 7;
    EXPECT_TRUE(isCollectionFull(bag, collection));
    collection.items["2"] = 8;
    EXPECT_FALSE(isCollectionFull(bag, collection));
    has("11", 8, rows({{"chest3", 1}}));
    EXPECT_FALSE(isCollectionFull(bag, collection)) << "it lies in a house";
    has("11", 8, rows({{"collections", 1}}));
    EXPECT_TRUE(isCollectionFull(bag, collection));
}

TEST_F(BagTest, BeltsCarryWeightAndBagsCells) {
    user.skills["beltSize"] = 10;
    world.itemTpls[7].weight = 3;
    world.itemTpls[8].noWeight = true;
    has("1", 7, rows({{"bag", 40}, {"belt", 2}, {"belt2", 4}}));
    has("2", 8, "bag");
    has("3", 99, "bag");
    EXPECT_EQ(bag.getTotalCellWeight("bag"), 1);
    EXPECT_EQ(user.getCurrentBeltWeight(), 6);
    EXPECT_EQ(user.getCurrentBeltAvailableWeight(), 4);

    user.lockBelt(true);
    user.switchBelt();
    user.lockBelt(false);
    user.switchBelt();
    EXPECT_EQ(user.getCurrentBeltAvailableWeight(), 0);
    user.setActiveBelt("belt2");
    user.setActiveBelt("");
    EXPECT_THAT(news(), ElementsAre("111 belt='belt2'"));
}

TEST_F(BagTest, WornItemsFillTheirSlots) {
    world.slots[1].setMask(16);
    user.slots.createUserSlots();
    has("1", 7, "slots");
    has("2", 8, "slots");
    has("3", 9, "bag");
    bag.items["1"].setSlot(16);
    bag.items["2"].setSlot(7);
    bag.items["3"].setSlot(32);
    user.slots.update();
    EXPECT_EQ(bag.getToolItem()->getId(), "1");
    EXPECT_EQ(user.slots.getItemTplIdByMask(16), 7);
    EXPECT_EQ(user.slots.getItemTplIdByMask(32), 0);
    EXPECT_TRUE(user.slots.hasDualWeapon());

    bag.removeItem("2");
    user.slots.update();
    EXPECT_FALSE(user.slots.hasDualWeapon());
}
