// Crafts and farm points against a real server.

#include "game/assets/resources/resource_manager.h"
#include "game/core/utils.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/game_settings.h"
#include "game/data/levels.h"
#include "game/events/records/player_data.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/bag.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/net/vesko_server.h"
#include "game/screens/login/frame.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"
#include "game/windows/professions/farm/farm_require_item_cell.h"
#include "game/windows/professions/farm/farm_seed_window.h"
#include "game/windows/professions/farm/miner_window.h"
#include "game/windows/professions/farm/net_window.h"
#include "game/windows/professions/process_results.h"
#include "game/windows/professions/professions_window.h"
#include "tests/app/phone.h"
#include "tests/stage/game_stage.h"
#include "tests/stage/server.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

enum Articles : long {
    CarrotSeed = 251,
    Ash = 256,
    Ore = 254,
    Bar = 255,
    Drawing = 258,
    Carrot = 252,
    Pickaxe = 146,
    Net = 441
};
enum Points : long { Bed = 4, Pond = 21, FreeDeposit = 12 };
constexpr long IronBar = 1, ShortSword = 2, Fisher = 4, Mine = 102, RoadToMoor = 1, Rowanford = 1, Moor = 2,
               Shore = 7;

class Trades : public Phone {
protected:
    void play() {
        start({server.package(), PACKAGE_DIR});
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Login; }, 0.1f));
        const auto frame = world().gui()->getLoginFrameIntrusivePtr();
        frame->actionLogin("rowan@example.com", "rowan");
        ASSERT_TRUE(soon([&] { return frame->getLoginAccount().getUserAmfLongMap().size() > 0; }));
        frame->actionEnter(101, "mobile");
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Normal && !user().nick.empty(); }));
        ASSERT_TRUE(soon([] { return gui().getMainAreaId() != 0; }));
        arrive();
        gui().window(MainGUI::Window::DailyBonus)->close();
    }
    void goTo(long area) {
        change(R"({"areaId": )" + std::to_string(area) + "}");
        ASSERT_TRUE(soon([&] { return gui().getMainAreaId() == area; }));
        arrive();
    }
    /// He can do nothing while the area is loading.
    void arrive() {
        frame();
        ASSERT_TRUE(soon([] { return !gui().window(MainGUI::Window::LoaderGear)->getIsOpen(); }));
    }
    static UserVO& user() { return *world().user(); }
    static MainGUI& gui() { return *world().gui(); }
    static const UserFarmPointVO* own(long point) { return user().getUserFarmPointById(point); }
    static bool isIn(long point, const char* state) {
        return own(point) && own(point)->state == world().getEnum("farmPointState", state);
    }

    void tap(const GUIWidget* widget) {
        ASSERT_TRUE(widget);
        for (int i = 0; i < 8; ++i) frame(0.2f);  // he has to see it first
        const engine::Point at = engine::Screen::shared().toView(widget->getWorldCenter());
        engine::Screen::shared().touch(engine::TouchPhase::Began, 0, at.x, at.y);
        frame();
        engine::Screen::shared().touch(engine::TouchPhase::Ended, 0, at.x, at.y);
        frame();
        frame();
    }
    /// What can be read, or pressed.
    static GUIWidget* find(const std::string& text) {
        const std::string shown = world().translate(text), inCapitals = Utils::to_upper_copy(shown);
        return GameStage::findIn<GUIWidget>(&gui(), [&](GUIWidget& it) {
            const auto* const button = dynamic_cast<const GUISetButton*>(&it);
            const auto* const label = dynamic_cast<const GUILabel*>(button ? button->getContent() : &it);
            return label && (label->getString() == shown || label->getString() == inCapitals);
        });
    }
    void tap(const std::string& text) {
        SCOPED_TRACE(text);
        ASSERT_TRUE(soon([&] { return find(text); }));
        tap(find(text));
    }
    void wait(int seconds) { server.control("clock?forward=" + std::to_string(seconds)); }
    void change(const std::string& what) { server.control("player?nick=Rowan", what); }

    Server server;
};

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

TEST_F(Trades, ThingsAreMadeAtThePriceShownAndKnownAfterTheNextLogin) {
    play();
    Gui::Professions::Window& window = *gui().getProfessionWindow();
    gui().showCraftRecipeByItemTplId(Bar);
    const long ore = countItems(Ore, ItemPlace::Bag), bars = countItems(Bar, ItemPlace::Bag);
    const long coins = user().gameCoins, rubies = user().realCoins;
    server.control("silent");  // he taps again before the answer
    tap("Создать предмет за");
    tap("Создать предмет за");
    window.close();
    gui().showCraftRecipeByItemTplId(Bar);
    tap("Создать предмет за");
    server.control("speak");
    EXPECT_SOON(find("Завершить создание предмета за"));
    const double& time = VeskoServer::shared()->serverTime;
    const double seen = time;
    EXPECT_SOON(time > seen + 2);  // until then he may mean the button that was there
    server.control("silent");
    tap("Завершить создание предмета за");
    tap("Завершить создание предмета за");
    server.control("speak");
    EXPECT_SOON(countItems(Bar, ItemPlace::Bag) == bars + 1);
    EXPECT_EQ(countItems(Ore, ItemPlace::Bag), ore - 2);
    EXPECT_EQ(user().gameCoins, coins - world().recipes.get(IronBar)->price);
    EXPECT_EQ(user().realCoins, rubies - world().getSettings().finishRecipeCost);

    Vesko::Network::Default::Request::useItem(user().bag.getItemDataByItemTplId(Drawing, "")->getId(), "bag");
    EXPECT_SOON(user().getRecipeById(ShortSword));
    window.close();
    end();
    play();
    EXPECT_TRUE(user().getRecipeById(ShortSword));
    gui().getProfessionWindow()->open();
    tap(world().reputations.get(world().profs.get(Fisher)->reputationId)->title);
    tap("Сделать активной");
    EXPECT_SOON(user().activeFarmProf == Fisher);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Trades, NothingIsLostByARefusalOrABrokenLine) {
    play();
    gui().showCraftRecipeByItemTplId(Bar);
    const long ore = countItems(Ore, ItemPlace::Bag), coins = user().gameCoins;
    server.control("refuse?kind=command&cmd=useRecipe&error=No%20fire");
    tap("Создать предмет за");
    GUIWidget* const alert = gui().window(MainGUI::Window::Alert);
    EXPECT_SOON(alert->getIsOpen());
    EXPECT_THAT(GameStage::texts(alert), Contains(HasSubstr("No fire")));
    EXPECT_EQ(countItems(Ore, ItemPlace::Bag), ore);
    alert->close();
    frame(0.5f);  // else it's the second tap of two

    server.control("drop?kind=command&cmd=useRecipe");
    tap("Создать предмет за");
    EXPECT_SOON(find("Завершить создание предмета за"));
    EXPECT_SOON(user().gameCoins == coins - world().recipes.get(IronBar)->price);
    EXPECT_EQ(countItems(Ore, ItemPlace::Bag), ore - 2) << "asked twice, made once";
}

TEST_F(Trades, ABedIsSownWateredImprovedAndGathered) {
    play();
    goTo(Moor);
    const auto sowHere = [] { gui().showFarmSeedWindow(world().farmPoints.get(Bed)); };
    const long carrots = countItems(Carrot, ItemPlace::Bag);
    sowHere();
    EXPECT_SOON(ResourceManager::sharedInstance()->isIdle());  // tabs are as large as their pictures
    tap(GameStage::findIn<GUITab>(gui().getFarmSeedWindow(), [](GUITab& it) { return it.getId() == 1; }));
    frame();
    tap(GameStage::findIn<GUIFarmUseButton>(gui().getFarmSeedWindow()));
    EXPECT_SOON(own(Bed) && own(Bed)->improveId);
    sowHere();
    frame();
    tap(GameStage::findIn<GUIFarmUseButton>(gui().getFarmSeedWindow()));
    EXPECT_SOON(isIn(Bed, "grow"));

    end();
    play();
    EXPECT_TRUE(isIn(Bed, "grow"));
    wait(21);
    gui().showProfAlt(Bed, {300, 300});
    tap("Полить");
    EXPECT_SOON(own(Bed)->watered);
    wait(60);
    EXPECT_SOON(isIn(Bed, "ready"));
    gui().showProfAlt(Bed, {300, 300});
    tap(world().farms.get(world().farmPoints.get(Bed)->farmId)->readyMouseAction);
    EXPECT_SOON(gui().getProcessResults()->getIsOpen());
    EXPECT_SOON(countItems(Carrot, ItemPlace::Bag) == carrots + 2);
    EXPECT_THAT(complaints, IsEmpty());
}

/// Improved, sown, and improved and sown again, before the first answer.
TEST_F(Trades, AHastyGardenerDoesAllOfItOnce) {
    play();
    goTo(Moor);
    const auto seeds = [] { return countItems(CarrotSeed, ItemPlace::Bag); };
    const auto ashes = [] { return countItems(Ash, ItemPlace::Bag); };
    const long seedsBefore = seeds(), ashesBefore = ashes();
    server.control("late?seconds=3&kind=command&times=2");
    for (const int page : {1, 0, 1, 0}) {
        gui().showFarmSeedWindow(world().farmPoints.get(Bed));
        frame();
        tap(GameStage::findIn<GUITab>(gui().getFarmSeedWindow(),
                                      [=](GUITab& it) { return it.getId() == page; }));
        tap(GameStage::findIn<GUIFarmUseButton>(gui().getFarmSeedWindow()));
    }
    EXPECT_SOON(isIn(Bed, "grow") && own(Bed)->improveId);
    frame(5);
    EXPECT_EQ(seeds(), seedsBefore - 1);
    EXPECT_EQ(ashes(), ashesBefore - 1);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Trades, ANetIsLaidAndTakenBack) {
    play();
    change(R"({"activeFarmProf": 4, "attrs": {"fishing": 600}, "items": {"441": 1}})");
    goTo(Shore);
    const FarmPoint* const pond = world().farmPoints.get(Pond);
    gui().showNetWindow(pond);
    frame();
    const auto isOwn = [](GUIItemCell& it) { return it.getItemTplId() == Net && !it.itemId().empty(); };
    tap(GameStage::findIn<GUIItemCell>(gui().getNetWindow(), isOwn));
    EXPECT_SOON(own(Pond) && !own(Pond)->netItemId.empty());
    gui().showFarmSeedWindow(pond);
    tap("Снять");
    EXPECT_SOON(countItems(Net, ItemPlace::Bag) == 1 && own(Pond)->netItemId.empty());
    EXPECT_THAT(complaints, IsEmpty());
}

class Mining : public Trades {
protected:
    /// With a pickaxe in his hand, and candles.
    void enterMine() {
        play();
        change(R"({"activeFarmProf": 2, "attrs": {"mining": 600}, "items": {"146": 1, "451": 2}})");
        goTo(Moor);
        ASSERT_TRUE(soon([] { return countItems(Pickaxe, ItemPlace::Bag) == 1; }));
        const ItemData pickaxe = *user().bag.getItemDataByItemTplId(Pickaxe, "");
        Vesko::Network::Default::Request::itemToSlots(pickaxe.getId(), {});
        ASSERT_TRUE(soon([] { return countItems(Pickaxe, ItemPlace::Slots) == 1; }));
        gui().showMinerWindow(Mine);
    }
    void beAttacked() {
        tap("Начать добычу");
        dig();
        EXPECT_SOON(isIn(FreeDeposit, "grow"));
        goTo(Rowanford);
        server.control("player?nick=Pebble", R"({"activeFarmProf": 2})");
        server.control("as?nick=Pebble", R"({"cmd": "startFarming", "farmPointId": 12, "seedId": 21,
                                             "seedCnt": 1, "attack": true})");
    }
    void dig() { tap(GameStage::findIn<GUIFarmUseButton>(gui().getFarmSeedWindow())); }
};

TEST_F(Mining, ThePlayerDefendsWhatHeDigs) {
    enterMine();
    beAttacked();
    goTo(Moor);
    gui().showMinerWindow(Mine);
    tap("Защитить добычу");
    EXPECT_SOON(screen() == MainGUI::Fight);
    EXPECT_THAT(complaints, IsEmpty());
}

/// He has read of it in another area.
TEST_F(Mining, TheNewsOfAnAttackLeadIntoItsFightAfterTheWalk) {
    enterMine();
    beAttacked();
    EXPECT_SOON(find("атаковал ваших рабочих!"));
    Vesko::Network::Default::Request::processLink(RoadToMoor, false);
    ASSERT_TRUE(soon([] { return gui().getMainAreaId() == Moor; }));
    arrive();
    tap("Защитить");
    EXPECT_SOON(screen() == MainGUI::Fight);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Mining, AnothersDepositHasToBeWon) {
    enterMine();
    tap("Атаковать");
    dig();
    tap(GameStage::findIn<GUISetButton>(gui().window(MainGUI::Window::Alert)));
    EXPECT_SOON(screen() == MainGUI::Fight);
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
