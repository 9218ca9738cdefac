// The bag, chests, improvement and repair.

#include "game/data/areas.h"
#include "game/data/clans.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/events/records/clan_data.h"
#include "game/gui/kit/button.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/values/money.h"
#include "game/gui/values/money_thin_button.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/task_vo.h"
#include "game/windows/items/bag_frame.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/chest.h"
#include "game/windows/items/chest_panel.h"
#include "game/windows/items/clan_chest_panel.h"
#include "game/windows/items/enchants.h"
#include "game/windows/items/recommended_enchants_window.h"
#include "game/windows/items/recommended_items_window.h"
#include "game/windows/items/repair_window.h"
#include "tests/windows/economy/reading.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Window = MainGUI::Window;

namespace {

enum Articles : long {
    Sword = 101,
    Greatsword = 105,
    Saddle = 153,
    Draught = 201,
    Bread = 202,
    Whetstone = 221,
    FireRune = 222
};

class ItemWindows : public testing::Test {
protected:
    explicit ItemWindows(int height = 768) : stage(MainGUI::Normal, 1024, height) {}

    const ItemData& own(long itemTplId) { return *stage.user().bag.getItemDataByItemTplId(itemTplId, ""); }
    bool isOpen(Window name) { return stage.screen.window(name)->getIsOpen(); }
    const House& house(bool clan) {
        for (const auto& [id, house] : stage.world.houses) {
            if (house.clan == clan) return house;
        }
        ADD_FAILURE();
        return stage.world.houses.begin()->second;
    }
    /// With all that its members may do there.
    const House& openClanHall(long gameCoins, long realCoins) {
        const House& hall = *stage.world.houses.get(stage.world.clanSettings.mainHouseId);
        HeroClan& clan = stage.user().clan;
        Money money;
        money.setGameCoins(gameCoins);
        money.setRealCoins(realCoins);
        clan.setId(1);
        clan.setMoney(money);
        AmfLongMap<UserHouse> houses;
        houses[hall.id].size = 10;
        clan.setHouses(houses);
        stage.user().clanAccess["chest_out_real"] = stage.user().clanAccess["chest_out_money"] = true;
        stage.screen.openChest(hall.id, "Дом клана");
        stage.frame();
        return hall;
    }
    GUIItemCell* cellOf(long itemTplId, const char* place) {
        return stage.find<GUIItemCell>(
            [&](GUIItemCell& cell) { return cell.getItemTplId() == itemTplId && cell.getPlace() == place; });
    }

    void SetUp() override { stage.sent(); }  // what it keeps of him

    GameStage stage;
};

TEST_F(ItemWindows, TheBagFollowsItsThings) {
    GUIBag* const bag = GUIBag::createBag(7, 5, 60);
    stage.screen.addWidget(bag, 50);
    bag->open();
    stage.frame();
    stage.picture("bag");
    EXPECT_THAT(GameStage::texts(bag), Contains("Все предметы"));

    stage.hear(
        "itemInfo",
        {{"id", own(Sword).getId()}, {"itemTplId", long(Sword)}, {"place", "bag"}, {"durability", 1L}});
    auto* const tabs = GameStage::findIn<GUITabPanel>(bag);
    ASSERT_TRUE(tabs->getTabById(ItemFilter::Damaged)) << "there is something to repair";
    stage.tap(tabs->getTabById(ItemFilter::Damaged));
    stage.frame();
    EXPECT_THAT(GameStage::texts(bag), Contains("Ремонт"));
    EXPECT_TRUE(cellOf(Sword, "bag"));
    EXPECT_FALSE(cellOf(Bread, "bag"));
    stage.hear(
        "itemInfo",
        {{"id", own(Sword).getId()}, {"itemTplId", long(Sword)}, {"place", "bag"}, {"durability", 40L}});
    EXPECT_FALSE(cellOf(Sword, "bag"));

    TargetObjectVO goal;
    goal.setSrc(Bread);
    bag->setGoalHilight(goal);
    stage.frame();
    EXPECT_TRUE(cellOf(Bread, "bag")->isSelectionShown());
    EXPECT_FALSE(cellOf(Sword, "bag")) << "among the food";
    stage.tap(tabs->getTabById(ItemFilter::AllItems));
    bag->removeGoalHilight();  // all marks are set again with each news of quests
    bag->setGoalHilight(goal);
    stage.frame();
    EXPECT_TRUE(cellOf(Sword, "bag")) << "he may look around";
}

TEST_F(ItemWindows, MarksTurnThePageWithTheirThings) {
    GUIBag* const bag = GUIBag::createBag(4, 1, 0);
    stage.screen.addWidget(bag, 50);
    bag->open();
    stage.frame();
    auto* const cell = GameStage::findIn<GUIItemCell>(bag);
    stage.user().autoUseItemTpls[1] = cell->getItemTplId();
    stage.hear("userInfo");
    EXPECT_TRUE(cell->isChecked());
    bag->onWidgetAction(GameStage::findIn<GUIArrowScroll>(bag), 0, GUIWidget::ScrollChosen, 1);
    stage.frame();
    EXPECT_FALSE(cell->isChecked());
}

TEST_F(ItemWindows, ARoomIsRentedOnceAndTakesThings) {
    const House& room = house(false);
    stage.user().houses.clear();
    stage.user().gameCoins = stage.user().realCoins = 1000000;
    stage.screen.openChest(room.id, "Комната");
    stage.frame();
    stage.picture("chest_free");
    stage.tap("Арендовать");
    stage.tap("Арендовать");
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("rentHouse")));
    stage.hear("userInfo",
               {{"houses", rows({{std::to_string(room.id), rows({{"rent", stage.clock + 5000}})}})}});
    stage.reply("rentHouse");
    stage.frame();
    stage.picture("chest_rented");
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Аренда заканчивается через")));
    EXPECT_THAT(stage.texts(), Not(Contains(HasSubstr("Арендовать"))));

    stage.tap(cellOf(Bread, "bag"));
    stage.tap("Положить");
    EXPECT_THAT(stage.sent(), ElementsAre("itemToChest cnt=1 houseId=" + std::to_string(room.id) +
                                          " id=" + own(Bread).getId()));
    stage.screen.openChest(99999, "Нигде");
    EXPECT_FALSE(isOpen(Window::Chest));
}

TEST_F(ItemWindows, AClanHousesItsThingsAndMoney) {
    stage.user().gameCoins = 500;
    const House& hall = openClanHall(48000, 1200);
    stage.picture("chest_clan");
    stage.tap("Внести");
    stage.frame();
    stage.picture("chest_clan_money");
    EXPECT_THAT(stage.texts(), Contains("Положить"));
    stage.tap("Положить");
    EXPECT_THAT(stage.sent(), IsEmpty()) << "nothing was entered";
    EXPECT_THAT(stage.texts(), Contains("Внести"));

    constexpr long Workshop = 3;  // another house of the clan
    stage.user().realCoins = 1000;
    const auto put = [&](int button, int game, int real) {
        stage.tap(stage.find<GUIMoneyThinButton>([&](auto& it) { return it.getDelegateId() == button; }));
        stage.frame();
        auto* const amount = GameStage::findIn<GUIMoney>(stage.screen.getChestWindow());
        real ? amount->setReal(real) : amount->setMoney(game, false);
        stage.tap("Положить");
        const auto sent = stage.sent();
        stage.reply("moneyToClan");
        return sent;
    };
    EXPECT_THAT(put(-128, 0, 700), ElementsAre("moneyToClan game=0 real=700"));
    EXPECT_THAT(put(-129, 300, 0), ElementsAre("moneyToClan game=300 real=0")) << "the 700 went once";

    stage.screen.openChest(Workshop, "Другой дом");
    stage.frame();
    stage.screen.openChest(hall.id, "Дом клана");
    stage.frame();
    stage.screen.openChest(Workshop, "Другой дом");
    stage.frame();
    EXPECT_THAT(stage.texts(), Not(Contains(HasSubstr("Клановая казна"))));

    stage.screen.openChest(hall.id, "Дом клана");
    stage.user().clan.setId(0);
    stage.hear("userInfo");
    EXPECT_THAT(stage.texts(stage.screen.window(Window::Chest)), Not(Contains("Внести"))) << "he has left it";
}

TEST_F(ItemWindows, EnchantmentsWaitUntilTheyAreApplied) {
    stage.screen.openEnchantsWindow(own(Sword));
    stage.frame();
    stage.picture("enchants");
    stage.tap(cellOf(Sword, ""));
    EXPECT_TRUE(isOpen(Window::ItemInfo)) << "he can read what it is";
    stage.picture("enchants_item");
    GUIEnchants& window = *stage.screen.getEnchantsWindow();
    stage.tap(cellOf(Whetstone, "bag"));
    stage.tap("Добавить");
    EXPECT_EQ(window.getPending().enchants.size(), 1u);
    stage.picture("enchants_pending");
    window.addEnchant(Whetstone);
    EXPECT_EQ(window.getPending().enchants2.size(), 0u) << "there is only one";
    stage.hear("itemInfo",
               {{"id", own(Bread).getId()}, {"itemTplId", long(Bread)}, {"place", rows({{"bag", 2}})}});
    EXPECT_EQ(window.getPending().enchants.size(), 1u);
    stage.tap("Применить");
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("enchantItem")));
    EXPECT_TRUE(window.getPending().enchants.empty());
    const auto isInSlot = [&] {
        return stage.find<GUIEnchantCell>([](GUIEnchantCell& it) { return it.getItemTplId() == Whetstone; });
    };
    EXPECT_TRUE(isInSlot()) << "it is on its way";

    window.addEnchant(Whetstone);
    stage.tap("Применить");
    EXPECT_THAT(stage.sent(), IsEmpty()) << "the first one isn't answered yet";
    stage.hear("itemInfo", {{"id", own(Sword).getId()},
                            {"itemTplId", long(Sword)},
                            {"place", "slots"},
                            {"enchantsInfo", rows({{"enchants", rows({{"edge", long(Whetstone)}})}})}});
    stage.reply("enchantItem");
    stage.tap("Применить");
    EXPECT_THAT(stage.sent(), IsEmpty()) << "the slot is taken";
    stage.tap(cellOf(Whetstone, "bag"));
    EXPECT_TRUE(isOpen(Window::ItemInfo));
    EXPECT_THAT(stage.texts(), Not(Contains("Добавить")));
}

TEST_F(ItemWindows, ASlotStaysUnderTheFinger) {
    stage.screen.openEnchantsWindow(own(Sword));
    stage.run(1);  // he sees it
    const engine::Point slot = stage.find<GUIEnchantCell>()->getWorldCenter();
    stage.touch(engine::TouchPhase::Began, slot);
    stage.frame();
    stage.hear("itemInfo",
               {{"id", own(Bread).getId()}, {"itemTplId", long(Bread)}, {"place", rows({{"bag", 2}})}});
    stage.touch(engine::TouchPhase::Ended, slot);
    stage.run(0.1f);
    EXPECT_TRUE(isOpen(Window::RecommendedEnchants));
}

TEST_F(ItemWindows, AnEnchantmentComesOutForMoney) {
    stage.hear("itemInfo", {{"id", own(Sword).getId()},
                            {"itemTplId", long(Sword)},
                            {"place", "slots"},
                            {"enchantsInfo", rows({{"enchants", rows({{"edge", long(Whetstone)}})}})}});
    stage.screen.openEnchantsWindow(own(Sword));
    stage.frame();
    stage.tap(stage.find<GUIEnchantCell>([](GUIEnchantCell& it) { return it.getItemTplId() == Whetstone; }));
    stage.tap("Убрать");
    EXPECT_THAT(stage.texts(), Contains("УДАЛЕНИЕ МЕТЫ"));
    stage.picture("enchants_remove");
    stage.hear("itemInfo",
               {{"id", own(Bread).getId()}, {"itemTplId", long(Bread)}, {"place", rows({{"bag", 2}})}});
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), Contains(HasSubstr("removeEnchant")));
}

TEST_F(ItemWindows, ARepairCostsMoneyAndTheThingMustBeThere) {
    stage.world.itemTpls[Sword].repairCost = 30;
    stage.screen.showRepairWindow({}, false);
    EXPECT_FALSE(isOpen(Window::Repair));

    stage.screen.showRepairWindow(own(Sword), true);
    stage.frame();
    stage.picture("repair");
    stage.user().gameCoins = 29;
    const auto* const window = stage.screen.window(Window::Repair);
    const auto tapRepair = [&] { stage.tap(GameStage::findIn<Gui::ThinButton>(window)); };
    tapRepair();
    EXPECT_THAT(stage.sent(), IsEmpty());
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Недостаточно денег для ремонта")));
    stage.screen.window(Window::Alert)->close();
    stage.user().gameCoins = 30;
    tapRepair();
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("itemToSlots")));
    EXPECT_FALSE(isOpen(Window::Repair));
    stage.screen.showRepairWindow(own(Sword), true);
    stage.frame();
    tapRepair();
    EXPECT_THAT(stage.sent(), IsEmpty()) << "it is on its way";
}

TEST_F(ItemWindows, AMountWearsItsThingAgainAfterTheRepair) {
    const std::string saddle = own(Saddle).getId();
    stage.user().gameCoins = 1000;
    stage.user().mounts.clear();
    stage.user().mounts[0] = 1;
    stage.screen.showRepairWindow(own(Saddle), true);
    stage.frame();
    stage.tap("Ремонт");
    EXPECT_THAT(stage.sent(), ElementsAre("itemToSlots id=" + saddle + " mountId=1 repair=true"));
}

TEST_F(ItemWindows, GiveAdvice) {
    stage.user().level = 8;
    const Slot* const hand = stage.world.slots.get(stage.world.itemTpls[Sword].slotId);
    stage.screen.openRecommendedItemsWindow({hand});
    stage.frame();
    stage.picture("recommended_items");
    stage.screen.window(Window::RecommendedItems)->close();
    stage.screen.openRecommendedEnchantsWindow("edge", Sword);
    stage.frame();
    stage.picture("recommended_enchants");
    EXPECT_TRUE(cellOf(Whetstone, "bestAmunit"));
    stage.screen.openRecommendedEnchantsWindow("", 0);
    EXPECT_THAT(stage.texts(), Contains("Для этого слота нет доступных мет"));
}

class SmallestScreen : public ItemWindows {
protected:
    SmallestScreen() : ItemWindows(600) {}
};

TEST_F(SmallestScreen, HasRoomForAll) {
    stage.screen.openChest(house(false).id, "Комната");
    stage.frame();
    stage.picture("chest_600");
    EXPECT_GE(stage.screen.window(Window::Chest)->getBottom(), 0);
    stage.screen.window(Window::Chest)->close();
    stage.screen.openEnchantsWindow(own(Sword));
    stage.frame();
    stage.picture("enchants_600");
    EXPECT_GE(stage.screen.window(Window::Enchants)->getBottom(), 0);
}

TEST_F(SmallestScreen, AClansTreasuryCanBeReadInEachLanguage) {
    for (const std::string language : {"ru", "en", "de"}) {
        speak(stage, language);
        openClanHall(123456789, 9876543);
        stage.picture("chest_clan_" + language);
        const GUIWidget& chest = *stage.screen.window(Window::Chest);
        EXPECT_THAT(textsOutside(chest), IsEmpty()) << language;
        const float end = chest.toWorld({float(chest.getWidth()), 0}).x;
        GameStage::findIn<GUIMoneyThinButton>(&chest, [&](GUIMoneyThinButton& it) {
            EXPECT_LE(it.toWorld({float(it.getWidth()), 0}).x, end) << language;
            return false;
        });
    }
}

}  // namespace
