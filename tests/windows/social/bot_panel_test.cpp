#include "game/windows/social/bot_panel.h"

#include <gmock/gmock.h>

#include "game/area/map/bot_object.h"
#include "game/area/screen/main_area_frame.h"
#include "game/data/bots.h"
#include "game/data/game_settings.h"
#include "tests/area/area_stage.h"

using namespace testing;

namespace {

constexpr long Wolves = 1;  // of the moor

class BotPanel : public Test {
protected:
    BotPanel() {
        stage.arrive(AreaStage::Moor);
        stage.meet({{7, {Wolves, ""}}, {8, {Wolves, "f1"}}});
        stage.settleDown();
        stage.sent();
    }
    void touch(long botId) {
        BotObject2* const bot = getMainArea()->getAreaMapIntrusivePtr()->getBot(botId, AreaStage::Moor);
        ASSERT_TRUE(bot);
        stage.screen.showBotPanel(bot, {});
    }
    GUIBotPanel& panel() { return *stage.screen.getBotPanel(); }
    BotTpl& wolf() { return stage.world.botTpls.at(1); }

    AreaStage stage;
};

TEST_F(BotPanel, LeadsIntoAFight) {
    touch(7);
    stage.load();
    EXPECT_TRUE(panel().getIsOpen());
    stage.picture("bot_panel");
    stage.tap("Напасть");
    EXPECT_FALSE(panel().getIsOpen());
    touch(8);
    stage.load();
    stage.tap("Напасть");
    EXPECT_THAT(stage.sent(), ElementsAre("attackBot id=7", "attack fightId=f1 team=0"));
}

/// It waits for its portrait, and he for it.
TEST_F(BotPanel, TakesTheNextTapAtOnce) {
    wolf().avatar = "images/bots/nowhere.png";
    stage.run(1);
    touch(7);
    for (int i = 0; i < 90 && !panel().getIsOpen(); ++i) stage.frame();
    const engine::Point edge = panel().toWorld({float(panel().getWidth() - 47), 21});
    stage.touch(engine::TouchPhase::Began, edge);
    stage.frame();
    stage.touch(engine::TouchPhase::Ended, edge);
    stage.frame();
    EXPECT_THAT(stage.sent(), ElementsAre("attackBot id=7"));
}

TEST_F(BotPanel, StaysForWhoTapsOnItsBeast) {
    AreaMap& map = *getMainArea()->getAreaMapIntrusivePtr();
    const engine::Point wolf = map.getBot(8, AreaStage::Moor)->getPosition() + engine::Point{0, 20};
    getMainArea()->followCameraToPosition(wolf);
    stage.run(3);
    const auto tapOn = [&](int times) {
        for (int i = 0; i < times; ++i) {
            stage.touch(engine::TouchPhase::Began, map.toWorld(wolf));
            stage.frame();
            stage.touch(engine::TouchPhase::Ended, map.toWorld(wolf));
            stage.run(0.3f);
        }
        stage.load();
        return panel().getIsOpen();
    };
    for (const int times : {1, 2, 1, 4}) {
        EXPECT_TRUE(tapOn(times)) << times;
        stage.run(1);
    }
}

TEST_F(BotPanel, AttacksTheBeastAsItIsNow) {
    touch(8);
    stage.load();
    stage.meet({{8, {Wolves, ""}}});
    stage.tap("Напасть");
    EXPECT_THAT(stage.sent(), ElementsAre("attackBot id=8")) << "its fight is over";

    touch(7);
    stage.load();
    stage.hear("areaBotsDead", {{"areaId", long(AreaStage::Moor)}, {"ids", std::vector<core::Amf>{7L}}});
    stage.frame();
    EXPECT_FALSE(panel().getIsOpen());
}

TEST_F(BotPanel, OpensWithoutItsPortraitButNotInAnotherArea) {
    wolf().avatar = "images/bots/nowhere.png";
    for (int i = 0; i < 4; ++i) {
        touch(7);
        stage.run(0.35f);
    }
    EXPECT_TRUE(panel().getIsOpen());
    stage.picture("bot_panel_no_portrait");
    panel().close();

    wolf().avatar = "images/bots/nowhere_else.png";
    touch(7);
    stage.arrive(AreaStage::Town);
    stage.settleDown();
    EXPECT_FALSE(panel().getIsOpen());
}

TEST_F(BotPanel, KillsForMoneyOnceInAWhile) {
    wolf().instantKill = true;
    stage.user().attrs["instantKillMaxLevel"] = 1;
    stage.world.settings.instantKillCooldown = 60;
    touch(7);
    stage.load();
    stage.picture("bot_panel_kill");
    stage.tap("Убить за");
    touch(7);
    stage.load();
    stage.tap("Убить за");
    EXPECT_THAT(stage.sent(), ElementsAre("instantKill botTplId=1")) << "the first one isn't answered yet";
    stage.reply("instantKill", {{"status", false}, {"error", "Не хватает денег"}});
    stage.screen.window(MainGUI::Window::Alert)->close();
    stage.run(0.1f);

    touch(7);
    stage.load();
    stage.tap("Убить за");
    EXPECT_THAT(stage.sent(), SizeIs(1)) << "a refusal costs no time";
    stage.reply("instantKill");

    touch(7);
    stage.load();
    stage.tap("Убить за");
    EXPECT_THAT(stage.sent(), IsEmpty());
    stage.clock += 62;
    stage.run(0.1f);
    stage.tap("Убить за");
    EXPECT_THAT(stage.sent(), SizeIs(1));
}

TEST_F(BotPanel, AsksTheWeakFirst) {
    stage.user().hpT0 = stage.clock;
    stage.user().hpT1 = stage.clock + 100000;
    stage.user().autoUseItemTpls.clear();
    ASSERT_TRUE(stage.user().shouldShowAttackWarning());
    touch(7);
    stage.load();
    stage.tap("Напасть");
    stage.picture("bot_panel_weak");
    stage.tap("Нет");
    EXPECT_TRUE(panel().getIsOpen());
    EXPECT_THAT(stage.sent(), IsEmpty());
    stage.tap("Напасть");
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), ElementsAre("attackBot id=7"));
}

}  // namespace
