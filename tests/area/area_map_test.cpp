#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "engine/data.h"
#include "engine/sound.h"
#include "game/area/map/bot_object.h"
#include "game/area/screen/main_area_frame.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/areas.h"
#include "game/data/farms.h"
#include "game/data/levels.h"
#include "game/gui/widgets/action_pointer.h"
#include "tests/area/area_stage.h"

using namespace testing;

namespace {

constexpr long Wolves = 1;  // of the moor

AreaMap& map() { return *getMainArea()->getAreaMapIntrusivePtr(); }

Zone zone(long width, long height, long subdivs, const std::string& ground) {
    Zone made;
    made.setX(100);
    made.setY(200);
    made.setWidth(width);
    made.setHeight(height);
    made.setSubdivs(subdivs);
    Zone::Cells cells;
    for (const char cell : ground) cells.push_back(cell == '1');
    made.setFills(cells);
    return made;
}

}  // namespace

TEST(BotZone, IsADiamondInItsRectangle) {
    BotZone ground;
    ground.initFromTemplate(zone(200, 100, 2, "0111"));
    ASSERT_TRUE(ground.isInit());
    EXPECT_EQ(ground.getStart(), (BotZone::Cell{1, 0}));
    const auto middle = ground.getAlignPosition({0, 0}, {1, 1}, 0.5f);
    EXPECT_NEAR(middle.x, 200, 0.01);
    EXPECT_NEAR(middle.y, -250, 0.01);
    EXPECT_FALSE(ground.getFieldID({0, 0}));
    EXPECT_FALSE(ground.getFieldID({-1, 1}));
    EXPECT_FALSE(ground.getFieldID({0, 2}));
}

TEST(BotZone, WithoutGroundIsNone) {
    for (const Zone& bad : {zone(0, 100, 2, "1111"), zone(200, 0, 2, "1111"), zone(200, 100, 0, "1"),
                            zone(200, 100, 2, "0000"), zone(200, 100, 2, "")}) {
        BotZone ground;
        ground.initFromTemplate(bad);
        EXPECT_FALSE(ground.isInit());
    }
    BotZone cut;
    cut.initFromTemplate(zone(200, 100, 3, "1"));
    EXPECT_FALSE(cut.getFieldID({2, 2})) << "beyond what the file has";
}

TEST(AreaMap, BeastsComeFightAndDie) {
    AreaStage stage;
    stage.arrive(AreaStage::Moor);
    stage.meet({{7, {Wolves, ""}}, {8, {Wolves, "f1"}}});
    stage.settleDown();
    BotObject2* const free = map().getBot(7, AreaStage::Moor);
    BotObject2* const fighting = map().getBot(8, AreaStage::Moor);
    ASSERT_TRUE(free && fighting);
    const engine::Point before = fighting->getPosition();
    for (int i = 0; i < 20; ++i) stage.frame(0.5f);
    EXPECT_EQ(fighting->getPosition(), before) << "it walks away from its fight";
    while (std::abs(free->getPosition().x - before.x) < 150) stage.frame(0.5f);  // one may hide the other
    EXPECT_EQ(map().selectObjectLocalSpace(free->getPosition() + engine::Point{0, 20}, 0), free);

    stage.hear("areaBotsDead", {{"areaId", 2L}, {"ids", std::vector<core::Amf>{7L}}});
    EXPECT_EQ(map().getBot(7, AreaStage::Moor), nullptr);

    // The line was lost: the server names those who are left.
    stage.enter();
    stage.arrive(AreaStage::Moor);
    stage.frame();
    EXPECT_FALSE(map().getBot(8, AreaStage::Moor) && map().getBot(8, AreaStage::Moor)->getIsVisible());
}

TEST(AreaMap, WhoHasMissedMayTapAgainAtOnce) {
    AreaStage stage;
    stage.arrive(AreaStage::Moor);
    stage.meet({{8, {Wolves, "f1"}}});
    stage.settleDown();
    BotObject2* const wolf = map().getBot(8, AreaStage::Moor);
    ASSERT_TRUE(wolf);
    getMainArea()->followCameraToPosition(wolf->getPosition());
    stage.run(2);
    engine::Point edge = wolf->getPosition() + engine::Point{0, 20};
    while (map().selectObjectLocalSpace(edge, 0) == wolf) edge.x += 1;
    map().unselectAllObjects();
    for (const float way : {6, -6}) {
        stage.tapAtOnce(map().toWorld(edge + engine::Point{way, 0}));
        EXPECT_EQ(map().getSelectedObject(), way < 0 ? wolf : nullptr);
    }
}

/// What the player buys, earns, drinks or learns is his own affair.
TEST(AreaMap, NewsOfThePlayerScareNoBeastsAndCloseNoList) {
    AreaStage stage;
    stage.arrive(AreaStage::Moor);
    stage.meet({{7, {Wolves, ""}}});
    stage.settleDown();
    BotObject2* const wolf = map().getBot(7, AreaStage::Moor);
    ASSERT_TRUE(wolf);
    stage.tap("Переходы");
    GameStage::Row marks;
    for (const auto& [id, status] : stage.user().areaLinks) marks[std::to_string(id)] = 1L;
    for (const GameStage::Row& news : std::vector<GameStage::Row>{
             {{"money", rows({{"1", 7}})}}, {{"exp", 9L}, {"hpT0", 1.5}}, {{"areaLinks", rows(marks)}}}) {
        stage.hear("userInfo", news);
        stage.frame();
        EXPECT_EQ(map().selectObjectLocalSpace(wolf->getPosition() + engine::Point{0, 20}, 0), wolf);
        EXPECT_THAT(stage.texts(), Contains("Запас бодрости:")) << "the list of ways";
    }
}

TEST(AreaMap, BedsInviteAsLongAsThePlayerCanSow) {
    AreaStage stage;
    stage.user().activeFarmProf = 1;
    for (const auto& [id, reputation] : stage.world.reputations)
        stage.user().attrs[reputation.attr] = 100'000;
    stage.world.farms.at(1).maxActivePointsCnt = 1;
    stage.arrive(AreaStage::Moor);
    stage.hear("userInfo", {{"farmPoints", rows({})}});
    stage.settleDown();
    const auto invitations = [&] {
        int count = 0;
        GameStage::findIn<ActionPointer>(&map(), [&](ActionPointer&) { return ++count, false; });
        return count;
    };
    const int all = invitations();
    const auto bed = [&](long state) {
        stage.hear("farmPointUpdated", {{"id", 4L}, {"state", state}, {"seedId", 1L}, {"watered", true}});
        stage.settleDown();
    };
    bed(1);
    stage.picture("area_beds_full");
    EXPECT_EQ(invitations(), all - 4) << "the one that grows, and three that would be too many";
    bed(0);
    EXPECT_EQ(invitations(), all);
}

TEST(AreaMap, BeastsThatAreToldWithTheJourneyAreThere) {
    AreaStage stage;
    stage.arrive(AreaStage::Town);
    AreaBotInfo wolf;
    wolf.setId(7);
    wolf.setAreaBotId(Wolves);
    AmfLongMap<AreaBotInfo> beasts;
    beasts[7] = wolf;
    // Both reach the map with the same frame.
    stage.user().setArea(AreaStage::Moor);
    Model::sharedInstance()->scheduleEvent(EvtAreaBots, {{"bots", beasts}});
    stage.settleDown();
    EXPECT_NE(map().getBot(7, AreaStage::Moor), nullptr);
}

TEST(AreaMap, AnUnknownAreaHasBareGroundAndTheWayBack) {
    AreaStage stage;
    stage.arrive(AreaStage::Town);
    stage.settleDown();
    stage.hear("userInfo", {{"areaId", 999L}, {"areaLinks", rows({{"1", 0L}})}});
    stage.settleDown();
    EXPECT_EQ(getMainArea()->getAreaId(), 999);
    EXPECT_TRUE(map().getIsVisible());
    stage.arrive(AreaStage::Town);
    stage.settleDown();
    EXPECT_EQ(getMainArea()->getAreaId(), AreaStage::Town);
    stage.tap("Персонажи");
    EXPECT_THAT(stage.texts(), Contains("Old Tomas"));
}

TEST(MainArea, APartOfASharedPictureIsShownWhereverThePlayerComesFrom) {
    AreaStage stage;
    Area& harbour = stage.world.areas[AreaStage::Harbour];
    const Area& town = stage.world.areas[AreaStage::Town];
    harbour.areaFrontSwf = town.areaFrontSwf;
    harbour.subAreaId = town.subAreaId;
    std::vector<engine::Point> targets;
    for (const long from : {AreaStage::Moor, AreaStage::Town}) {
        for (const long area : {from, long(AreaStage::Harbour)}) {
            stage.arrive(area);
            stage.settleDown();
        }
        targets.push_back(getMainArea()->getCameraTarget());
    }
    EXPECT_EQ(targets[0], targets[1]);
}

TEST(MainArea, ATuneThatComesLateSilencesNothing) {
    AreaStage stage;
    stage.user().globalSettings["soundEnabled"] = true;
    stage.world.areas[AreaStage::Harbour].soundIntro = "sounds/late.mp3";
    stage.arrive(AreaStage::Harbour);
    stage.settleDown();
    ASSERT_TRUE(engine::Sound::shared().isMusicPlaying());
    const auto silence = engine::adopt(new engine::Data("", 0));
    Model::sharedInstance()->dispatchEvent(
        EvtResourceLoaded,
        {{"url", std::string("sounds/late.mp3")}, {"success", true}, {"retina", false}, {"data", silence}});
    for (int i = 0; i < 20; ++i) {
        stage.frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));  // sounds have a thread of their own
    }
    EXPECT_TRUE(engine::Sound::shared().isMusicPlaying());
}
