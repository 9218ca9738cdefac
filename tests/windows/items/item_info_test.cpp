#include "game/windows/items/info/item_info.h"

#include "game/data/areas.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/game_services.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/bag.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/items/item_place.h"
#include "tests/stage/game_stage.h"
#include "tests/windows/economy/reading.h"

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
    open("attack", Draught);
    stage.tap("Использовать");
    EXPECT_THAT(stage.sent(), ElementsAre("useItem id=" + idOf(Draught) + " place=bag"));
    open("attack", Bread);
    stage.tap("Использовать");
    EXPECT_THAT(stage.sent(), IsEmpty());
    stage.reply("useItem");
    stage.tap("Использовать");
    EXPECT_EQ(stage.sent().size(), 1u);
}

TEST_F(ItemInfo, AnItemThatItsTextNamesIsShownWhole) {
    Gui::game().showItem(Bread, "");
    stage.frame();
    const int height = window().getHeight();
    const auto texts = stage.texts(&window());

    stage.world.itemTpls[Sword].description = "{item " + std::to_string(Bread) + "}";
    open("slots", Sword);
    stage.tap(stage.world.itemTpls[Bread].title);
    EXPECT_EQ(stage.texts(&window()), texts);
    EXPECT_EQ(window().getHeight(), height);
    stage.picture("item_link");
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

TEST_F(ItemInfo, ASlowServerSellsOnePiece) {
    const NpcItem& offer = *stage.world.getCheckedNpcItem(Draught);
    const auto buy = [&] {
        stage.screen.showItemInfo(offer, offer.npcId);
        stage.frame();
        stage.tap("Купить");
        return stage.sent().size();
    };
    EXPECT_EQ(buy(), 1u);
    EXPECT_EQ(buy(), 0u) << "the first one isn't answered yet";
    stage.reply("processStore");
    EXPECT_EQ(buy(), 1u);
}

TEST_F(ItemInfo, WhoTapsOnDoesntBuyBeforeHeHasReadThePrice) {
    constexpr long Hat = 172;
    const auto button = [&] {
        const auto* const it = GameStage::findIn<GUISetButton>(&window(), [](GUISetButton& it) {
            return testing::Matches(Contains("Купить"))(GameStage::texts(&it));
        });
        const engine::Point middle = it->getWorldCenter();
        const float width = float(it->getWidth()), height = float(it->getHeight());
        return engine::Rect{middle.x - width / 2, middle.y - height / 2, width, height};
    };
    const auto look = [&] {
        stage.screen.showItemInfo("bag", Hat, own(Hat), *stage.world.getCheckedNpcItem(Hat));
        stage.run(2);
    };
    look();
    const engine::Rect first = button();
    stage.tap("Купить");
    const engine::Rect both = intersection(first, button());
    ASSERT_GT(both.size.height, 2) << "they lie apart";
    window().close();
    look();
    for (int i = 0; i < 3; ++i) {
        stage.tapAtOnce({both.origin.x + both.size.width / 2, both.origin.y + both.size.height / 2});
        stage.run(0.8f);
    }
    EXPECT_THAT(stage.sent(), IsEmpty());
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

TEST_F(ItemInfo, WhoSellsSeveralThingsOfAKindGoesOnWithTheNext) {
    for (const char* const id : {"91", "92"}) hearItem(id, Shield, {{"bag", 1}});
    stage.screen.showItemInfo("bag", Shield, *stage.user().bag.getItem("91"), {});
    stage.frame();
    stage.hear("itemDrop", {{"id", "91"}});
    stage.tap("Продать");
    stage.tap("Продать");
    EXPECT_THAT(stage.sent(), ElementsAre("dropItem cnt=1 id=92 place=bag"));
}

TEST_F(ItemInfo, ClosesWithTheWindowBelowIt) {
    for (const auto name : {MainGUI::Window::Pers, MainGUI::Window::Store, MainGUI::Window::Bank}) {
        GUIWidget* const below = stage.screen.window(name);
        below->open();
        open("bag", Bread);
        EXPECT_TRUE(below->getIsOpen() && window().getIsOpen());
        below->close();
        EXPECT_FALSE(window().getIsOpen());
    }
    GUIWidget* const small = stage.screen.window(MainGUI::Window::AttackUser);
    small->open();
    small->setPosition(0, 0, Place::BottomLeft);
    open("bag", Bread);
    stage.tap(GameStage::findIn<GUISpriteButton>(small));
    EXPECT_FALSE(small->getIsOpen() || window().getIsOpen());
}

/// Whoever taps on would open another thing behind it.
TEST_F(ItemInfo, WhatNewsBringInFrontLeavesItOpen) {
    using enum MainGUI::Window;
    for (const MainGUI::Window name : {ArenaReminder, CollectionReady, ProcessResults}) {
        open("bag", Bread);
        stage.screen.window(name)->open();
        EXPECT_TRUE(window().getIsOpen()) << int(name);
        stage.screen.window(name)->close();
    }
}

TEST_F(ItemInfo, OffersMoreOfWhatLiesInAChest) {
    hearItem(idOf(Bread), Bread, {{"chest1", 2}});
    NpcItem offer;
    offer.id = 1;
    offer.itemTplId = Bread;
    stage.screen.showItemInfo("bag", Bread, own(Bread), offer, InfoStateBuy, 2);
    stage.frame();
    EXPECT_THAT(buttons(), Contains("Купить"));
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

TEST(FullestItemInfo, IsReadAndClosedOnTheSmallestScreenInEachLanguage) {
    GameStage stage(MainGUI::Normal, 1024, 600);
    stage.player["level"] = 10L;  // from here on there is advice
    for (const char* const language : {"ru", "de", "en"}) {
        SCOPED_TRACE(language);
        speak(stage, language);
        ItemTpl& sword = stage.world.itemTpls[Greatsword];
        sword.description = "Too long for doors.";
        for (int i = 0; i < 12; ++i) sword.description += " It remembers all who wore it on the wall.";
        sword.description += " That is all.";
        sword.usable = sword.toBelt = true;
        sword.autoUseGroupId = 1;
        const auto first = rows({{"edge", 221L}, {"rune", 222L}, {"hilt", 226L}});
        const auto second = rows({{"edge", 225L}, {"rune", 224L}, {"hilt", 226L}});
        stage.hear("itemInfo", {{"id", "900"},
                                {"itemTplId", long(Greatsword)},
                                {"place", "bag"},
                                {"durability", 12L},
                                {"enchantsInfo", rows({{"enchants", first}, {"enchants2", second}})}});
        stage.screen.showItemInfo("bag", Greatsword, *stage.user().bag.getItem("900"), {});
        stage.frame();
        stage.picture(std::string("item_info_fullest_") + language);
        const GUIItemInfo& window = *stage.screen.getItemInfo();
        int buttons = 0;
        GameStage::findIn<GUISetButton>(&window, [&](GUISetButton& it) {
            buttons += it.getDelegate() == &window;
            return false;
        });
        EXPECT_GE(buttons, 12);
        EXPECT_GE(window.getBottom(), 0);
        EXPECT_LE(window.getTop(), 600);
        EXPECT_THAT(textsOutside(window), IsEmpty());

        auto* const text = GameStage::findIn<GUIListPanel>(&window);
        EXPECT_GE(text->getHeight(), 100) << "room to read";
        text->setScrollPosition(text->getContentHeight());
        stage.picture(std::string("item_info_fullest_end_") + language);
        stage.tap(GameStage::findIn<GUISpriteButton>(&window, [&](GUISpriteButton& it) {
            return it.getParentFrame() == &window;  // the cross
        }));
        EXPECT_FALSE(window.getIsOpen());
    }
}

}  // namespace
