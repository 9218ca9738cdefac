// The player's things against a real server.

#include "game/data/areas.h"
#include "game/data/clans.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/events/records/clan_data.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/user_vo.h"
#include "game/windows/economy/daily_bonus_window.h"
#include "game/windows/items/enchants.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/items/info/item_info.h"
#include "game/windows/items/item_place.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using testing::IsEmpty;

namespace {

enum Articles : long { Sword = 101, Draught = 201, Bread = 202, Feather = 601, Whetstone = 221 };

class Things : public OnTheServer {
protected:
    void play() {
        start({server.package(), PACKAGE_DIR});
        logIn(Rowan);
        closeDailyBonus();
    }
    static UserVO& user() { return *world().user(); }
    static MainGUI& gui() { return *world().gui(); }
    static const ItemData& own(long itemTplId, const std::string& place = "") {
        const ItemData* const item = user().bag.getItemDataByItemTplId(itemTplId, place);
        if (!item) throw std::runtime_error("he has no " + std::to_string(itemTplId));
        return *item;
    }
    static long count(long itemTplId, const std::string& place) {
        const ItemData* const item = user().bag.getItemDataByItemTplId(itemTplId, "");
        return item ? item->getPlaceCount(place) : 0;
    }
    void press(ItemInfoButton id) {
        gui().getItemInfo()->addWidgetAction(nullptr, id, GUIWidget::Click, 0);
        frame();
        frame();
    }
    void click(GUIWidget& widget) {
        widget.getDelegate()->addWidgetAction(&widget, widget.getDelegateId(), GUIWidget::Click, 0);
        frame();
        frame();
    }
    void open(const char* place, long itemTplId) {
        const ItemData item = own(itemTplId);
        gui().showItemInfo(place, itemTplId, item, {});
        frame();
    }
};

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

TEST_F(Things, GoWhereThePlayerPutsThem) {
    play();
    open("slots", Sword);
    press(ButtonToBag);
    EXPECT_SOON(count(Sword, "bag") == 1);
    open("bag", Sword);
    press(ButtonEquip);
    EXPECT_SOON(count(Sword, "slots") == 1);

    const long draughts = count(Draught, "belt");
    open("bag", Draught);
    press(ButtonToBelt);
    EXPECT_SOON(count(Draught, "belt") == draughts + 1);
    open("belt", Draught);
    press(ButtonToBag);
    EXPECT_SOON(count(Draught, "belt") == draughts);

    const long bread = count(Bread, "bag"), money = user().gameCoins;
    open("bag", Bread);
    press(ButtonDrop);
    GameStage::findIn<GUIItemCount>(gui().getItemInfo())->setCount(2);
    press(ButtonConfirm);
    EXPECT_SOON(count(Bread, "bag") == bread - 2 && user().gameCoins > money);

    server.control("player?nick=Rowan", R"({"areaId": 3})");  // where his room is
    for (const auto& [id, house] : world().houses) {
        if (house.clan || !user().houses.get(id) || !house.itemKinds.empty()) continue;
        gui().openChest(id, "Room");
        frame();
        gui().showHouseItemInfo(id, "bag", Bread, own(Bread));
        frame();
        press(ButtonToChest);
        EXPECT_SOON(count(Bread, house.chest) == 1);
        gui().showHouseItemInfo(id, house.chest, Bread, own(Bread));
        frame();
        press(ButtonFromChest);
        EXPECT_SOON(count(Bread, house.chest) == 0);
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Things, TakeEnchantmentsAndGiveThemBack) {
    play();
    const auto applied = [] { return findEnchant(own(Sword).getEnchantsInfo().enchants, "edge"); };
    gui().openEnchantsWindow(own(Sword));
    frame();
    GUIEnchants& window = *gui().getEnchantsWindow();
    window.addEnchant(Whetstone);
    window.applyEnchants();
    EXPECT_SOON(applied() == Whetstone);

    GUIEnchantCell* slot = nullptr;
    ASSERT_TRUE(soon([&] {
        slot = GameStage::findIn<GUIEnchantCell>(&window, [](GUIEnchantCell& cell) {
            return cell.getItemTplId() == Whetstone && !cell.getIsPending();
        });
        return slot != nullptr;
    }));
    click(*slot);
    window.removeEnchant(Whetstone);
    frame();
    const auto* const question = gui().window(MainGUI::Window::Alert);
    ASSERT_TRUE(question->getIsOpen());
    click(*GameStage::findIn<GUISetButton>(question));
    EXPECT_SOON(applied() == 0);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Things, AreSharedWithTheClan) {
    play();
    ASSERT_TRUE(soon([] { return user().clan.getId() != 0; }));
    const House* hall = nullptr;
    for (const auto& [id, house] : world().houses) {
        if (house.clan) hall = &house;
    }
    ASSERT_TRUE(hall);
    gui().openChest(hall->id, "Hall");
    frame();
    gui().showHouseItemInfo(hall->id, "bag", Bread, own(Bread));
    frame();
    press(ButtonToChest);
    EXPECT_SOON(std::ranges::any_of(user().clan.getItems(), [&](const auto& it) {
        return it.second.getArticle() && it.second.getArticle()->id == Bread &&
               it.second.getPlaceCount(hall->chest) > 0;
    }));
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
