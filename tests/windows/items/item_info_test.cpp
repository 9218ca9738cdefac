#include "game/windows/items/info/item_info.h"

#include "game/data/areas.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/bag.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/items/item_place.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

enum Articles : long {
    Sword = 101,
    Shield = 102,
    Greatsword = 105,
    Gloves = 115,
    Draught = 201,
    Bread = 202,
    Letter = 242,
    Whetstone = 221,
    Saddle = 153,
};

class ItemInfo : public testing::Test {
protected:
    const ItemData& own(long itemTplId) {
        const ItemData* const item = stage.user().bag.getItemDataByItemTplId(itemTplId, "");
        EXPECT_TRUE(item) << itemTplId;
        return *item;
    }
    std::string idOf(long itemTplId) { return own(itemTplId).getId(); }
    GUIItemInfo& window() { return *stage.screen.getItemInfo(); }
    void open(const std::string& place, long itemTplId) {
        stage.screen.showItemInfo(place, itemTplId, own(itemTplId), {});
        stage.frame();
    }
    std::vector<std::string> buttons() {
        std::vector<std::string> titles;
        for (const auto& it : itemInfoTitles()) titles.push_back(it);
        return titles;
    }
    /// The server's news of one of the player's things.
    void hearItem(const std::string& id, long itemTplId, GameStage::Row place) {
        stage.hear("itemInfo", {{"id", id}, {"itemTplId", itemTplId}, {"place", core::Amf(place)}});
    }

    void SetUp() override { stage.sent(); }  // what it keeps of him

    GameStage stage;

private:
    std::vector<std::string> itemInfoTitles() {
        std::vector<std::string> titles;
        collect(window(), titles);
        return titles;
    }
    static void collect(const GUIFrame& frame, std::vector<std::string>& titles) {
        for (const auto& widget : frame.getWidgets()) {
            if (!widget->getIsVisible()) continue;
            if (auto* button = dynamic_cast<GUISetButton*>(widget.get())) {
                for (const std::string& text : GameStage::texts(button)) titles.push_back(text);
            }
            if (auto* inner = dynamic_cast<GUIFrame*>(widget.get())) collect(*inner, titles);
        }
    }
};

TEST_F(ItemInfo, EachPlaceBringsItsButtonsInOrder) {
    struct Case {
        const char* place;
        long item;
        std::vector<std::string> buttons;
    };
    const Case cases[] = {
        {"bag",
         Draught,
         {"В пояс", "Купить", "Создать", "Авто выкл.", "В панель", "Использовать", "Поиск", "Продать"}},
        {"attack", Draught, {"В пояс", "Создать", "Использовать", "Поиск", "Продать"}},
        {"linkedCells",
         Draught,
         {"В пояс", "Создать", "Авто выкл.", "В панель", "Использовать", "Поиск", "Продать"}},
        {"belt", Draught, {"В сумку", "Использовать", "Поиск"}},
        {"slots", Sword, {"Снять", "Улучшение", "Поиск", "Продать"}},
        {"targets", Draught, {}},
        {"lot", Draught, {"Использовать", "Лот"}},
        {"chat", Draught, {}},
        {"emptyPlace", Draught, {}},
    };
    for (const Case& it : cases) {
        SCOPED_TRACE(it.place);
        open(it.place, it.item);
        EXPECT_EQ(buttons(), it.buttons);
    }
}

TEST_F(ItemInfo, AFightLeavesFewButtons) {
    FightModel::shared()->setStarted(true);
    open("bag", Draught);
    EXPECT_THAT(buttons(), ElementsAre("Поиск", "Авто выкл.", "В панель"));
    FightModel::shared()->setStarted(false);
}

TEST_F(ItemInfo, UsesTheItemWhereItLies) {
    open("attack", Bread);
    stage.tap("Использовать");
    EXPECT_THAT(stage.sent(), ElementsAre("useItem id=" + idOf(Bread) + " place=bag"));
    EXPECT_TRUE(window().getIsOpen()) << "there are more";

    stage.tap("Использовать");
    EXPECT_THAT(stage.sent(), IsEmpty()) << "the first one isn't answered yet";
    stage.reply("useItem");
    stage.tap("Использовать");
    EXPECT_EQ(stage.sent().size(), 1u);
}

TEST_F(ItemInfo, SellsAsManyAsThePlayerChooses) {
    open("bag", Bread);
    stage.tap("Продать");
    stage.picture("item_info_sell");
    auto& count = *GameStage::findIn<GUIItemCount>(&window());
    count.setCount(2);
    hearItem(idOf(Bread), Bread, {{"bag", 4}});
    EXPECT_EQ(count.getCount(), 2) << "news don't change what he has chosen";
    count.setCount(9);
    EXPECT_EQ(count.getCount(), 4);
    count.setCount(2);
    stage.tap("Продать");
    EXPECT_THAT(stage.sent(), ElementsAre("dropItem cnt=2 id=" + idOf(Bread) + " place=bag"));
    EXPECT_FALSE(window().getIsOpen());
}

TEST_F(ItemInfo, ClosesWhenTheThingHasLeftItsPlaceAndOnlyThen) {
    open("bag", Bread);
    hearItem(idOf(Draught), Draught, {{"bag", 1}});
    EXPECT_TRUE(window().getIsOpen());
    hearItem(idOf(Bread), Bread, {{"belt", 4}});
    EXPECT_FALSE(window().getIsOpen());

    NpcItem offer;
    offer.id = 1;
    offer.itemTplId = Sword;
    offer.price = 7;
    stage.screen.showItemInfo(offer, 1);
    stage.frame();
    hearItem(idOf(Draught), Draught, {{"bag", 2}});
    EXPECT_TRUE(window().getIsOpen()) << "an offer doesn't lie in the bag";
}

TEST_F(ItemInfo, AnUnknownItemOpensNothingAndAnotherOnesThingIsntSold) {
    stage.screen.showItemInfo("bag", 99999, {}, {});
    EXPECT_FALSE(window().getIsOpen());
    stage.screen.showItemInfo("bag", Draught, own(Bread), {});
    stage.frame();
    EXPECT_TRUE(window().getShown().item.isEmpty());
    EXPECT_THAT(buttons(), Not(Contains("Продать")));
}

TEST_F(ItemInfo, RefusesWithAReasonAndSendsNothing) {
    stage.user().skills["beltSize"] = 0;
    open("bag", Draught);
    stage.tap("В пояс");
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Недостаточно места в поясе")));
    EXPECT_THAT(stage.sent(), IsEmpty());
    EXPECT_TRUE(window().getIsOpen());
}

TEST_F(ItemInfo, AClanAsksBeforeItTakesAThing) {
    const House* clanHouse = nullptr;
    for (const auto& [id, house] : stage.world.houses) {
        if (house.clan) clanHouse = &house;
    }
    ASSERT_TRUE(clanHouse);
    stage.hear("itemInfo", {{"id", idOf(Gloves)}, {"itemTplId", long(Gloves)}, {"place", "bag"}});
    const ItemData gloves = own(Gloves);
    ASSERT_FALSE(gloves.getPlace().isStockable());
    stage.screen.showHouseItemInfo(clanHouse->id, "bag", Gloves, gloves);
    stage.frame();
    stage.tap("Положить");
    EXPECT_THAT(stage.sent(), IsEmpty());
    hearItem(idOf(Draught), Draught, {{"bag", 1}});
    stage.tap("Согласен");
    EXPECT_THAT(stage.sent(), ElementsAre("itemToChest cnt=1 houseId=" + std::to_string(clanHouse->id) +
                                          " id=" + gloves.getId()));
}

TEST(FullestItemInfo, FitsTheSmallestScreen) {
    GameStage stage(MainGUI::Normal, 1024, 600);
    ItemTpl& sword = stage.world.itemTpls[Greatsword];
    for (int i = 0; i < 12; ++i) sword.description += "Этот меч помнит каждого, кто носил его на стене. ";
    sword.usable = sword.toBelt = true;
    sword.autoUseGroupId = 1;
    stage.hear("itemInfo",
               {{"id", "900"},
                {"itemTplId", long(Greatsword)},
                {"place", "bag"},
                {"durability", 12L},
                {"enchantsInfo",
                 core::Amf(GameStage::Row{
                     {"enchants", core::Amf(GameStage::Row{{"edge", 221L}, {"rune", 222L}, {"hilt", 226L}})},
                     {"enchants2", core::Amf(GameStage::Row{{"edge", 225L}, {"rune", 224L}, {"hilt", 226L}})},
                 })}});
    const ItemData* const item = stage.user().bag.getItem("900");
    ASSERT_TRUE(item);
    stage.screen.showItemInfo("bag", Greatsword, *item, {});
    stage.frame();
    stage.picture("item_info_fullest");
    const GUIItemInfo& window = *stage.screen.getItemInfo();
    EXPECT_GE(window.getBottom(), 0);
    EXPECT_LE(window.getTop(), 600);
}

}  // namespace
