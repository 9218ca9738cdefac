#include <gmock/gmock.h>

#include <algorithm>
#include <string>

#include "game/area/worldmap/map.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/widgets/sprite.h"
#include "tests/area/area_stage.h"

using namespace testing;

namespace {

class WorldMap : public Test {
protected:
    WorldMap() {
        stage.arrive(AreaStage::Town);
        stage.screen.getMapWindow()->open();
        stage.load();
    }
    bool isOn(const std::string& name) { return stage.user().getMapSettings(name); }

    AreaStage stage;
};

core::Amf clan(long id, const std::string& title) { return rows({{"id", id}, {"title", title}}); }

}  // namespace

TEST_F(WorldMap, OffersTheWayToAnotherArea) {
    stage.tap("Heather Moor");
    stage.sent();
    stage.tap("ЗАПЛАТИТЬ");
    EXPECT_THAT(stage.sent(), ElementsAre("teleport areaId=2 cost=20 path=[1]"));
    EXPECT_FALSE(stage.screen.getMapWindow()->getIsOpen());
}

TEST_F(WorldMap, ShowsOneKindOfIcons) {
    stage.hear("userInfo", {{"clan", clan(1, "Rooks")}});
    stage.tap("Клан");
    EXPECT_TRUE(isOn("clan"));
    stage.tap("Добывающие профессии");
    EXPECT_TRUE(isOn("proffs") && !isOn("clan"));
}

/// Somebody digs somewhere all the time.
TEST_F(WorldMap, CanBeSetRightAfterNews) {
    stage.run(1);
    stage.hear("areaFarmPointUpdated", {{"id", 6L}, {"state", 0L}});
    stage.tapAtOnce(stage.findIn<Gui::CheckButton>(stage.screen.getMapWindow()));
    EXPECT_TRUE(isOn("available"));
}

TEST_F(WorldMap, OffersItsWaysAlsoWithoutTheirNames) {
    stage.tap("Скрыть названия");
    EXPECT_THAT(stage.texts(stage.screen.getMapWindow()), Not(Contains("Heather Moor")));
    stage.tap(stage.findIn<GUIFrame>(stage.screen.getMapWindow(), [](GUIFrame& it) {
        return it.getDelegate() && it.getId() == AreaStage::Moor;
    }));
    stage.picture("map_without_names");
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("ЗАПЛАТИТЬ")));
}

TEST_F(WorldMap, ShowsWhereTheClanIs) {
    const core::Amf fern = rows({{"nick", "Fern"}, {"level", 6L}, {"online", true}, {"areaId", 2L}});
    const core::Amf moss = rows({{"nick", "Moss"}, {"level", 6L}, {"online", true}, {"areaId", 1L}});
    stage.hear("userInfo", {{"clan", rows({{"id", 1L}, {"members", rows({{"1", fern}, {"2", moss}})}})}});
    if (!isOn("clan")) stage.tap("Клан");
    stage.frame();
    GUIWidget* const onTheMoor = stage.findIn<GUISprite>(
        stage.screen.getMapWindow(), [](GUISprite& it) { return it.getDelegate() && it.getId() == 2; });
    ASSERT_TRUE(onTheMoor);
    stage.tap(onTheMoor);
    stage.run(0.5f);
    EXPECT_THAT(stage.texts(stage.screen.getPopup()), AllOf(Contains("Fern"), Not(Contains("Moss"))));
    stage.tap("Fern");
    stage.reply("getUserPubData", {{"user", fern}});
    stage.run(0.5f);
    stage.picture("map_clan");
    EXPECT_THAT(stage.texts(), Contains("Информация"));
}

TEST_F(WorldMap, TellsOfTheClansWar) {
    stage.hear("userInfo", {{"clan", clan(1, "Rooks")}});
    stage.hear("clanWarStarted", {{"oppClan", clan(2, "Crows")}});
    const core::Amf thistle = rows({{"nick", "Thistle"}, {"level", 6L}});
    const auto attack = [&] {
        stage.hear("farmPointAttacked", {{"id", 6L}, {"pretender", thistle}});
        EXPECT_THAT(stage.texts(), Contains("Ваши работники атакованы!"));
    };
    attack();
    stage.picture("map_war");
    stage.sent();
    stage.tap("Перейти и защитить");
    EXPECT_THAT(stage.sent(), ElementsAre("defendFarmPoint cost=20 farmPointId=6 path=[1]"));
    // To all who are there, and to the owner wherever he is: lost or kept.
    for (const auto& [event, state] : std::vector<std::pair<std::string, long>>{
             {"areaFarmPointUpdated", 0}, {"farmPointUpdated", 0}, {"farmPointUpdated", 1}}) {
        attack();
        stage.hear(event, {{"id", 6L}, {"state", state}});
        EXPECT_THAT(stage.texts(), Not(Contains("Ваши работники атакованы!"))) << event << state;
    }
    stage.hear("clanWarFinished", {{"winner", clan(1, "Rooks")}});
    EXPECT_THAT(stage.texts(), Not(Contains("Клановые войны")));
}

TEST_F(WorldMap, CountsDownToWhatWillBegin) {
    stage.hear("userInfo", {{"calendar", rows({{"2", rows({{"id", 2}, {"next", stage.clock + 90}})}})}});
    const auto left = [&] {
        const auto texts = stage.texts(stage.screen.getMapWindow());
        const auto line =
            std::ranges::find_if(texts, [](const auto& it) { return it.starts_with("До старта 1м"); });
        return line == texts.end() ? 0 : std::stoi(line->substr(std::string("До старта 1м").size()));
    };
    const int before = left();
    EXPECT_GT(before, 20);
    stage.run(5);
    EXPECT_NEAR(left(), before - 5, 1);
}

TEST_F(WorldMap, AnEventTakesItsFlagsWithIt) {
    const engine::Size flag = GUISprite::spriteWithName("static/data/gui/map/flag.png")->getWidthAndHeight();
    const auto isMarked = [&] {
        return stage.findIn<GUISprite>(stage.screen.getMapWindow(), [&](GUISprite& it) {
            return it.getWidthAndHeight() == flag;
        }) != nullptr;
    };
    const core::Amf fair = rows({{"id", 2}, {"inProgress", true}, {"areas", rows({{"0", 1L}})}});
    stage.hear("userInfo", {{"calendar", rows({{"2", fair}})}});
    EXPECT_FALSE(isMarked());
    stage.tap("Активно");
    EXPECT_TRUE(isMarked());
    stage.hear("calendarDiff", {{"calendarOut", rows({{"2", 0}})}});
    EXPECT_FALSE(isMarked());
}
