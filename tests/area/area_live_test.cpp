// The ways through the world, by a player's finger and against a real server. Pictures: build/pictures/live/

#include "game/area/map/area_map.h"
#include "game/area/map/bot_object.h"
#include "game/area/screen/main_area_frame.h"
#include "game/area/travel/sub_area_window.h"
#include "game/area/worldmap/map.h"
#include "game/assets/figures/video_sprite.h"
#include "game/data/areas.h"
#include "game/data/game_settings.h"
#include "game/data/npcs.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/controls/fight_pers_control.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/task_vo.h"
#include "game/net/request.h"
#include "game/screens/main/notifications/items_frame.h"
#include "game/windows/quests/npc_dialog.h"
#include "tests/stage/rowan.h"

using namespace testing;
namespace Net = Vesko::Network::Default::Request;

namespace {

enum Areas : long { Town = 1, Moor, Harbour, HighFell, LowFell, Cave, Island, Chapel };
enum Links : long { ToTown = 2, Inn = 9, Cairn = 14, Fountain = 18 };
enum Articles : long { Bread = 202, RoadStone = 211, SealedLetter = 242, Ore = 254 };
constexpr long Wolf = 101, Hen = 501;  // as the server counts them

class Ways : public RowanPlays {
protected:
    explicit Ways(const std::string& language = "en") : RowanPlays(language) {}

    void begin(int screenHeight) {
        height = screenHeight;
        start(height);
        gui().getNotificationItemsFrame()->pause();  // a notice could lie over a way
    }
    void picture(const std::string& name) {
        RowanPlays::picture("areas/" + language + std::to_string(height) + "_" + name);
    }
    static AreaMap& map() { return *getMainArea()->getAreaMapIntrusivePtr(); }

    /// Where it can be touched on the map, or in a room.
    static std::vector<engine::Point> pointsOf(const std::function<bool(const MapObject&)>& isIt,
                                               long room = 0) {
        std::vector<engine::Point> points;
        for (int y = 8; y < 800; y += 16) {
            for (int x = 8; x < 1600; x += 16) {
                const engine::Point point{float(x), float(-y)};
                const MapObject* const found = map().selectObjectLocalSpace(point, room);
                if (found && isIt(*found)) points.push_back(point);
            }
        }
        map().unselectAllObjects();
        return points;
    }
    static std::vector<engine::Point> pointsOf(long areaLinkId, long room = 0) {
        return pointsOf([=](const MapObject& it) { return it.getAreaLinkId() == areaLinkId; }, room);
    }
    /// The list of ways rests for a while after each one.
    void takeFromList(const std::string& list, const std::string& name) {
        until([&] {
            if (!sees(name)) tap(list);
            person->play(0.6);
            return sees(name);
        });
        tap(name);
    }
    void tapThing(long areaLinkId) {
        tapThing([=](const MapObject& it) { return it.getAreaLinkId() == areaLinkId; });
    }
    /// Between the bars, as far from them as it comes.
    void tapThing(const std::function<bool(const MapObject&)>& isIt) {
        std::vector<engine::Point> points;
        until([&] { return !(points = pointsOf(isIt)).empty(); });
        getMainArea()->followCameraToPosition(points[points.size() / 2]);
        for (engine::Point before{1, 1}; map().toWorld({}) != before;) {
            before = map().toWorld({});
            person->play(0.2);
        }
        points = pointsOf(isIt);  // beasts walk
        if (points.empty()) throw std::runtime_error("it has gone");
        const auto fromMiddle = [&](const engine::Point& point) {
            const engine::Point seen = map().toWorld(point);
            return std::hypot(seen.x - 490, seen.y - height / 2.f);
        };
        touch(map().toWorld(*std::ranges::min_element(points, {}, fromMiddle)));
    }
    void pinch(float from, float to) {
        auto& screen = engine::Screen::shared();
        const auto both = [&](engine::TouchPhase phase, float distance) {
            for (const int finger : {0, 1}) {
                const engine::Point at =
                    screen.toView({490 + (finger ? distance : -distance) / 2, height / 2.f});
                screen.touch(phase, finger, at.x, at.y);
            }
            person->game().frame();
        };
        both(engine::TouchPhase::Began, from);
        for (int i = 1; i <= 10; ++i) both(engine::TouchPhase::Moved, from + (to - from) * i / 10);
        both(engine::TouchPhase::Ended, to);
        person->play(0.2);
    }
    static void closeWindows() {
        gui().setState(MainGUI::Fight);
        gui().setState(MainGUI::Normal);
    }
    static void goBy(long areaLinkId) { getMainArea()->processAreaLink(areaLinkId, {}); }
    static long count(long itemTplId) {
        const ItemData* const item = user().bag.getItemDataByItemTplId(itemTplId, "");
        return item ? item->getPlaceCount("bag") : 0;
    }
    /// All that the server has there, and each can be attacked.
    static bool areBeastsHere() {
        return std::ranges::all_of(world().areaBots, [](const auto& entry) {
            const auto& [kind, beasts] = entry;
            for (long number = 1; number <= std::max(beasts.cloneCnt, 1L); ++number) {
                const long id = kind * 100 + number;  // as the server counts them
                const BotObject2* const beast = map().getBot(id, user().getAreaId());
                if (beasts.areaId == user().getAreaId() && !(beast && beast->getIsVisible())) return false;
            }
            return true;
        });
    }
    /// What he can do instead of walking. He declines.
    void readOffer(const std::string& text, const std::string& name) {
        person->see(text);
        picture(name);
        tap("Отказаться");
        until([&] { return !person->sees(text); });
    }
    /// All that is there, before he goes on.
    void arriveAt(long areaId) {
        arrive(areaId);
        until([] { return areBeastsHere(); });
        picture(std::to_string(areaId));
        change(R"({"agilT0": 0})");  // he has rested
    }

    int height = 0;
};

class WaysInRussian : public Ways {
protected:
    WaysInRussian() : Ways("ru") {}
};

class WaysInGerman : public Ways {
protected:
    WaysInGerman() : Ways("de") {}
};

}  // namespace

TEST_F(WaysInRussian, LeadOnFromTheListSignpostsAndButtons) {
    begin(600);
    goTo(Town);
    takeFromList("Переходы", world().areas.get(Moor)->title);
    arriveAt(Moor);
    for (const auto& [link, area] : std::vector<std::pair<long, long>>{
             {26, Cave}, {27, Moor}, {20, HighFell}, {22, LowFell}, {24, Harbour}}) {
        tapThing(link);
        arriveAt(area);
    }
}

TEST_F(WaysInGerman, LeadOverWaterAndThroughPortals) {
    begin(768);
    goTo(Harbour);
    tap("Продолжить");  // those who arrive are greeted
    tapThing(28);
    picture("ferry");
    tap("Да");
    arriveAt(Island);
    tapThing(29);
    arriveAt(Harbour);
    tap("Продолжить");
    goTo(Chapel);
    tapThing(30);
    arriveAt(Town);
    tapThing(5);
    tap("Да");
    arriveAt(Harbour);
}

TEST_F(WaysInGerman, EachKindOfThingDoesWhatItIsFor) {
    begin(600);
    goTo(Town);
    tapThing(Inn);
    auto& inn = *gui().getSubAreaWindow();
    until([&] { return inn.getIsOpen(); });
    picture("inn");
    const auto berta = pointsOf(10, 1);
    ASSERT_FALSE(berta.empty());
    GUIArea* const room = inn.getView();
    touch(room->toWorld(berta[berta.size() / 2] + engine::Point{0, float(room->getHeight())}));
    until([] { return gui().getNpcDialog()->getIsOpen(); });
    gui().closeNPCWindow();
    inn.close();

    gui().closeTaskWindow();  // she had something to say

    goTo(HighFell);
    const float scale = getMainArea()->getAreaScale();
    pinch(300, 200);
    EXPECT_LT(getMainArea()->getAreaScale(), scale);
    picture("zoomed");
    tapThing(33);
    until([] { return gui().getNpcDialog()->getIsOpen(); });
    gui().closeNPCWindow();

    goTo(Moor);
    tapThing([](const MapObject& it) { return it.getKind() == MapObject::Farm; });
    person->play(0.5);
    picture("bed");
    closeWindows();
    until([this] {  // it walks away from a slow finger
        tapThing([](const MapObject& it) { return it.getKind() == MapObject::Bot && !it.getAreaLinkId(); });
        return gui().window(MainGUI::Window::BotPanel)->getIsOpen();
    });
    picture("beast");
    closeWindows();

    const long ore = count(Ore);
    tapThing(Cairn);
    until([this] { return sees("Продолжить"); });
    picture("cairn");
    tap("Продолжить");
    until([&] { return count(Ore) == ore + 1; });
}

TEST_F(Ways, KeepTheirBeastsWhateverThePlayerDoes) {
    begin(768);
    goTo(Moor);
    until([] { return areBeastsHere(); });

    const long money = user().gameCoins, breads = count(Bread);
    const auto& offers = world().npcItems;
    const auto offer = std::ranges::find_if(offers, [](const auto& it) {
        return it.second.itemTplId == Bread && it.second.npcId == world().getSettings().globalStoreNpc;
    });
    ASSERT_NE(offer, offers.end());
    user().buyNpcItem(offer->second, 1, "");
    until([&] { return user().gameCoins < money && count(Bread) > breads; });
    rest();
    EXPECT_TRUE(areBeastsHere()) << "after a purchase";

    change(R"({"hp": 50})");
    Net::useItem(user().bag.getItemDataByItemTplId(Bread, "bag")->getId(), "bag");
    until([&] { return count(Bread) == breads; });
    rest();
    EXPECT_TRUE(areBeastsHere()) << "after a meal";

    change(R"({"tasks": {"1": "active"}})");
    until([] { return user().tasks.contains(1); });
    rest();
    EXPECT_TRUE(areBeastsHere()) << "with a new quest";

    Net::attackBot(Wolf);
    until([] { return gui().getState() == MainGUI::Fight && FightModel::shared()->getEnemyInfo(); });
    const long wolf = FightModel::shared()->getEnemyInfo()->getId();
    server.control("fighter?id=" + std::to_string(wolf), R"({"hp": 1})");
    until([this] {
        if (auto* const blow = GameStage::findIn<GUIPersAttackButton>(&gui())) tap(blow);
        return !FightModel::shared()->inFight();
    });
    GUIWidget& results = *gui().window(MainGUI::Window::FightResults);
    until([&] { return results.getIsOpen(); });
    results.close();
    server.control("clock?forward=31");  // the next wolf
    until([] { return areBeastsHere(); });
    picture("after_a_fight");
}

/// Each with its words, and for nothing.
TEST_F(WaysInRussian, ThatCantBeGoneCostNothing) {
    begin(600);
    goTo(Moor);
    const long money = user().gameCoins;
    change(R"({"items": {"101": 90}})");
    until([] { return user().bag.getTotalCellWeight("bag") > user().getSkill("bagSize"); });
    sent("");
    goBy(ToTown);
    readOffer("Рюкзак перегружен", "laden");
    EXPECT_FALSE(sees("Купить и переместиться"));
    change(R"({"items": {"242": 1}})");
    until([] { return count(SealedLetter) == 1; });
    goBy(ToTown);
    readOffer("И вы не можете телепортироваться, так как у вас есть предмет, запрещающий телепортацию",
              "letter");
    change(R"({"items": {"242": 0, "211": 0}})");
    until([] { return !count(SealedLetter) && !count(RoadStone); });
    goBy(ToTown);
    readOffer(
        "Ваш рюкзак перегружен, вы больше не можете передвигаться пешком. Однако вы сможете перемещаться "
        "с помощью телепортации, если купите этот предмет",
        "no_stone");
    EXPECT_EQ(user().gameCoins, money);
    EXPECT_EQ(user().getAreaId(), Moor);
    EXPECT_THAT(sent("processLink"), IsEmpty());
}

/// Nothing is there yet, so he has to see that something comes.
TEST_F(Ways, BeginWithAGearWhileTheServerTakesItsTime) {
    begin(768);
    world().resetForLogin();
    server.control("late?seconds=3&cmd=enter");
    person->enterAs("Rowan");
    until([] { return gui().getState() == MainGUI::Normal; });
    person->play(1);
    const auto isWaiting = [] { return gui().window(MainGUI::Window::LoaderGear)->getIsOpen(); };
    EXPECT_TRUE(isWaiting() && user().nick.empty());
    until([&] { return !isWaiting(); });
    EXPECT_EQ(user().nick, "Rowan");
}

/// The player goes on without them, and all is there when he comes again.
TEST_F(Ways, LeadAwayFromAnAreaWhoseFilesFail) {
    begin(768);
    goTo(Town);
    server.control("error?kind=file&times=300");
    goTo(HighFell);
    picture("bare");
    takeFromList("Переходы", "Heather Moor");
    arrive(Moor);
    picture("bare_moor");
    while (true) {  // the rest of the faults
        try {
            server.file("zones/moor.amf");
            break;
        } catch (const std::runtime_error&) {
        }
    }
    takeFromList("Переходы", "High Fell");
    arrive(HighFell);
    picture("whole");
    EXPECT_FALSE(pointsOf(33).empty());
    until([] { return areBeastsHere(); });
    const auto isBeast = [](const MapObject& it) { return it.getKind() == MapObject::Bot; };
    until([&] { return !pointsOf(isBeast).empty(); });
}

/// A second is nothing on a bad line: whoever stays sees it all a little later.
TEST_F(Ways, ShowWhatHasFailedForAMoment) {
    begin(768);
    goTo(Town);
    const auto isLarge = [](const engine::Sprite& it) { return it.getContentSize().width > 450; };
    const auto comesLate = [&](const engine::Node& where, const std::string& name, const auto& begin) {
        server.control("error?kind=file&times=200");
        begin();
        person->play(1);
        server.control("calm");
        const auto isShown = [&] { return GameStage::findIn<engine::Sprite>(&where, isLarge) != nullptr; };
        EXPECT_FALSE(isShown()) << name;
        until(isShown);
        picture("late_" + name);
    };
    GUIWidget& worldMap = *gui().getMapWindow();
    comesLate(worldMap, "map", [&] { worldMap.open(); });
    worldMap.close();

    GUISubAreaWindow& inn = *gui().getSubAreaWindow();
    comesLate(inn, "inn", [] { goBy(Inn); });
    inn.close();

    comesLate(*getMainArea(), "chapel", [this] { change(R"({"areaId": 8})"); });
    until([] { return areBeastsHere(); });
    until([] {
        std::set<float> places;
        map().forEach([&](const MapObject& it) {
            if (it.getKind() == MapObject::Bot) places.insert(it.getPosition().x);
        });
        return places.size() > 1;  // they know their ways
    });

    ResourceManager::sharedInstance()->removeAllDownloadedResources();
    server.control("error?kind=file&times=200");
    change(R"({"areaId": 1})");
    person->play(1);
    server.control("calm");
    arrive(Town);
    person->play(5);
    tapThing(Fountain);
    until([] {
        bool isSparkling = false;
        map().forEach([&](MapObject& it) { isSparkling |= GameStage::findIn<VideoSprite>(&it) != nullptr; });
        return isSparkling;
    });

    comesLate(*gui().window(MainGUI::Window::FightWidgets), "arena", [] { Net::attackBot(Hen); });
}

/// An evening on the world map: the clan's war from its declaration to its end, and who travels meanwhile.
TEST_F(WaysInGerman, OnTheMapThroughAnEvening) {
    begin(600);
    goTo(Town);
    GUIWidget& map = *gui().getMapWindow();
    map.open();
    picture("map");
    const auto pass = [this](int seconds) {
        server.control("clock?forward=" + std::to_string(seconds));
        person->play(1);
    };
    server.control("lively?on=1");
    pass(601);
    picture("map_declared");
    EXPECT_FALSE(user().clan.isAtWar());
    pass(301);
    until([] { return user().clan.isAtWar(); });
    until([this] { return sees("Клановые войны"); });
    picture("map_war");
    server.control("event", R"({"evt": "farmPointAttacked", "id": 6,
                                "pretender": {"nick": "Thistle", "level": 6, "kind": 2}})");
    until([this] { return sees("Ваши работники атакованы!"); });
    picture("map_attacked");
    pass(900);
    until([] { return !user().clan.isAtWar(); });
    until([this] { return !sees("Клановые войны"); });
    picture("map_peace");
    EXPECT_TRUE(map.getIsOpen());
    tap(world().areas.get(Moor)->title);
    until([] { return gui().window(MainGUI::Window::Popup)->getIsOpen(); });
    picture("map_offer");
}
