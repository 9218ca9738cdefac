// What the player has, by his finger and against a real server. Pictures: build/pictures/live/

#include <set>

#include "game/data/items.h"
#include "game/events/records/clan_data.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/values/money.h"
#include "game/gui/values/money_thin_button.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/screens/main/hud/bottom_panel.h"
#include "game/windows/items/bag_frame.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/chest.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/items/info/item_info.h"
#include "tests/stage/rowan.h"

using namespace testing;

namespace {

enum Articles : long { Gloves = 115, Bread = 202, Mana = 203, Golden = 204, FireFlask = 205, Marble = 641 };
enum Areas : long { Town = 1, Harbour = 3 };
enum Houses : long { Room = 1, Hall = 2 };

class Belongings : public RowanPlays {
protected:
    static const ItemData* own(long itemTplId) { return user().bag.getItemDataByItemTplId(itemTplId, ""); }
    static long inBag(long itemTplId) { return countItems(itemTplId, "bag"); }

    int refusals = 0;

    /// All that must be the same after a new login, but for what runs out by itself.
    static std::string all() {
        std::ostringstream text;
        text << user().gameCoins << " coins, " << user().realCoins << " stars, the clan has "
             << user().clan.getMoney().getGameCoins() << "\nshortcuts";
        for (const long id : user().linkedArticles) text << " " << id;
        std::set<std::string> things;
        for (const auto& [id, item] : user().bag.items) {
            if (!item.getArticle() || item.getExpireTime() > 0) continue;
            std::ostringstream thing;
            thing << item.getArticle()->title << " " << id << ", " << item.getDurability();
            for (const auto& [place, count] : item.getPlace().counts) thing << ", " << place << " " << count;
            for (const auto& [slot, meta] : item.getEnchantsInfo().enchants) thing << ", " << slot << meta;
            things.insert(thing.str());
        }
        for (const std::string& thing : things) text << "\n" << thing;
        return text.str();
    }

    static GUIItemCell* cell(const GUIWidget* where, long itemTplId) {
        return GameStage::findIn<GUIItemCell>(where, [=](GUIItemCell& it) {
            return it.getItemTplId() == itemTplId && !it.getItem().isEmpty();
        });
    }
    /// Finds it in the bag.
    void look(long itemTplId) {
        gui().hideItemInfo();
        rest();
        const auto bag = [] { return GameStage::findIn<GUIBag>(&gui()); };
        if (!bag()) tap(GameStage::findIn<GUIBagButton>(&gui()));
        until([&] { return bag() != nullptr; });
        auto* const pages = GameStage::findIn<GUIArrowScroll>(bag());
        for (int page = 0; page < pages->getScrollLength() && !cell(bag(), itemTplId); ++page) {
            bag()->onWidgetAction(pages, 0, GUIWidget::ScrollChosen, page);
            person->play(0.05);
        }
        tap(cell(bag(), itemTplId));
        until([] { return gui().getItemInfo()->getIsOpen(); });
    }
    void press(const std::string& text, const GUIWidget* window = gui().getItemInfo(),
               const std::source_location& where = std::source_location::current()) {
        until([&] { return find(text, window); }, where);
        tap(find(text, window));
    }
    /// By its cross: what it offers is for those who want it.
    void closeAlert() {
        tap(GameStage::findIn<GUISpriteButton>(gui().window(MainGUI::Window::Alert), [](GUISpriteButton& it) {
            return !dynamic_cast<GUISetButton*>(&it);
        }));
        until([] { return !gui().window(MainGUI::Window::Alert)->getIsOpen(); });
        person->play(0.5);  // a button that was touched just now would take the next touch for a double click
    }
    void chooseTwo() {
        auto* const count = GameStage::findIn<GUIItemCount>(gui().getItemInfo());
        tap(GameStage::findIn<GUISpriteButton>(count, [](GUISpriteButton& it) {
            constexpr int More = -81;
            return it.getDelegateId() == More;
        }));
        EXPECT_EQ(count->getCount(), 2);
    }
};

}  // namespace

TEST_F(Belongings, LieWhereHePutThemAndAreStillThereAfterANewLogin) {
    start();
    change(R"({"hp": 20, "items": {"204": 5, "641": 1}})");
    until([] { return inBag(Golden) == 5 && own(Marble); });
    long coins = user().gameCoins;

    look(Golden);
    press("Продать");
    chooseTwo();
    change(R"({"items": {"204": 6, "202": 1}})");
    until([] { return inBag(Golden) == 6; });
    picture("items_sell");
    sent("");
    press("Продать");
    until([&] { return inBag(Golden) == 4 && user().gameCoins == coins + 20; });
    EXPECT_THAT(sent("dropItem"),
                ElementsAre(AllOf(HasSubstr("\"cnt\": 2"), HasSubstr('"' + own(Golden)->getId() + '"'))));

    look(Marble);
    press("Выкинуть");
    picture("items_throw_away");
    EXPECT_FALSE(GameStage::findIn<GUIMoney>(gui().getItemInfo())) << "it brings none";
    person->play(0.5);  // the button lies where he has just touched another one
    press("Продать");
    until([] { return !own(Marble); });
    EXPECT_EQ(user().gameCoins, coins += 20);

    const long draughts = inBag(Mana);
    look(Mana);
    press("Купить");
    chooseTwo();
    picture("items_buy");
    press("Купить");
    until([&] { return inBag(Mana) == draughts + 2 && user().gameCoins == coins - 16; });

    look(Mana);
    press("В пояс");
    until([] { return countItems(Mana, "belt") == 1; });
    look(Golden);
    press("В панель");
    gui().hideItemInfo();
    until([] { return cell(gui().getBottomPanel(), Golden); });
    tap(cell(gui().getBottomPanel(), Golden));
    press("Использовать");
    until([] { return inBag(Golden) == 3; });
    picture("items_shortcut");

    look(Gloves);
    press("Ремонт");
    picture("items_repair");
    press("Ремонт", gui().window(MainGUI::Window::Repair));
    until([&] { return own(Gloves)->getDurability() == 40 && user().gameCoins == coins - 19; });
    look(Gloves);
    press("Надеть");
    until([] { return countItems(Gloves, "slots") == 1; });

    goTo(Town);
    gui().openChest(Hall, "Clan hall");
    const GUIWidget* const chest = gui().getChestWindow();
    const long treasure = user().clan.getMoney().getGameCoins();
    const auto putCoins = [=] {
        return GameStage::findIn<GUIMoneyThinButton>(
            chest, [](GUIMoneyThinButton& it) { return it.getDelegateId() == -129; });
    };
    until([&] { return putCoins(); });
    tap(putCoins());
    GameStage::findIn<GUIMoney>(chest)->setMoney(300, false);
    press("Положить", chest);
    until([&] {
        return user().gameCoins == coins - 319 && user().clan.getMoney().getGameCoins() == treasure + 300;
    });
    picture("items_treasure");

    const std::string before = all();
    comeAgain();
    EXPECT_EQ(all(), before);
    EXPECT_TRUE(cell(gui().getBottomPanel(), Golden)) << "by its shortcut";
    EXPECT_TRUE(cell(gui().getBottomPanel(), Mana)) << "in the belt";
    picture("items_again");
}

/// Each time he reads why.
TEST_F(Belongings, AreNotLostByWhatIsRefused) {
    start();
    comeAgain("Sorrel");
    const auto change = [this](const std::string& hero) { server.control("player?nick=Sorrel", hero); };
    change(R"({"areaId": 3, "level": 1, "money": {"1": 7, "2": 0},
               "items": {"201": 14, "203": 2, "205": 1, "202": 2}})");
    until([] { return inBag(Bread) == 2 && user().gameCoins == 7; });
    arrive(Harbour);
    server.control("as?nick=Sorrel", R"({"cmd": "itemToBelt", "cnt": 10, "place": "belt", "id": ")" +
                                         user().bag.getItemDataByItemTplId(201, "bag")->getId() + "\"}");
    until([] { return countItems(201, "belt") == 10; });

    const std::string before = all();
    const auto isRefused = [&](const std::string& why) {
        person->see(why);
        picture("items_refused_" + std::to_string(++refusals));
        closeAlert();
        EXPECT_EQ(all(), before) << why;
    };
    look(Mana);
    press("Купить");
    press("Купить");
    isRefused("Недостаточно денег для покупки предмета. Воспользуйтесь банком для пополнения своего счета.");
    look(Mana);
    press("В пояс");
    isRefused("Недостаточно места в поясе");
    look(FireFlask);
    press("В пояс");
    isRefused("Невозможно поместить в пояс вещь, не подходящую Вам по уровню.");
    server.control("refuse?cmd=useItem&error=Not+today");
    change(R"({"hp": 20})");
    look(Bread);
    press("Использовать");
    isRefused("Not today");
    press("Использовать");
    until([] { return inBag(Bread) == 1; });

    gui().openChest(Room, "Locker");
    press("Арендовать", gui().getChestWindow());
    person->see("Недостаточно денег для аренды комнаты. Воспользуйтесь банком для пополнения своего счета.");
    closeAlert();
    change(R"({"money": {"1": 207}})");
    until([] { return user().gameCoins == 207; });
    press("Арендовать", gui().getChestWindow());
    until([] { return user().gameCoins == 7 && user().houses.get(Room); });
    rest();
    tap(cell(gui().getChestWindow(), Bread));
    press("Положить");
    until([] { return countItems(Bread, "chest1") == 1; });
    picture("items_rented");

    const std::string rented = all();
    comeAgain("Sorrel");
    EXPECT_EQ(all(), rented);
}
