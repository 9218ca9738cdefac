#include <gmock/gmock.h>

#include "game/area/travel/area_fights_dialog.h"
#include "game/core/model.h"
#include "game/data/queues.h"
#include "game/events/records/queue_data.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/task_vo.h"
#include "game/screens/main/hud/battle_button.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/social/arena/arena_reminder.h"
#include "game/windows/social/arena/arena_window.h"
#include "game/windows/social/arena/queue_rules.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

enum Queues : long { Ring = 1, Bridge, Chapel, Regatta };  // a duel, two sides, an instance, not for phones

class Arena : public Test {
protected:
    Arena() : Arena(1024, 768) {}
    Arena(int width, int height) : stage(MainGUI::Normal, width, height) { stage.sent(); }

    static core::Amf counts(const std::map<std::string, core::Amf>& byGroup) { return rows(byGroup); }
    GameStage::Row queue(long id, double secondsToStart) const {
        GameStage::Row record{{"id", id}, {"queueTplId", id}};
        if (id == Ring || id == Regatta) record["info"] = counts({{"1", 4}, {"11", 9}});
        if (id == Bridge)
            record["teamInfo"] = counts({{"16", rows({{"1", 9}})}, {"5", rows({{"1", 3}, {"2", 5}})}});
        if (id == Chapel) record["kindInfo"] = counts({{"5", rows({{"1", 2}, {"2", 7}})}});
        if (id != Chapel) record["startTime"] = stage.clock + secondsToStart;
        return record;
    }
    void join(long id, double secondsToStart, long team = 0) {
        GameStage::Row record = queue(id, secondsToStart);
        record["teamId"] = team;
        stage.hear("queueUpdated", record);
    }
    void leave(long id) { stage.hear("queueDeclined", {{"id", id}}); }
    void openWindow() {
        window.open();
        stage.run(0.1f);
    }
    void answerList() {
        std::map<std::string, core::Amf> list;
        for (const long id : {Ring, Bridge, Chapel, Regatta}) list[std::to_string(id)] = rows(queue(id, 150));
        stage.reply("getQueuesInfo", {{"queueList", rows(list)}});
    }
    std::vector<std::string> button() {
        return GameStage::texts(stage.screen.getTopPanel()->getBattleButton());
    }

    GameStage stage;
    GUIArenaWindow& window = *stage.screen.getArenaWindow();
    GUIArenaReminder& reminder = *stage.screen.getArenaReminder();
};

TEST_F(Arena, ThePlayerJoinsAndLeavesQueues) {
    openWindow();
    answerList();
    stage.picture("arena");
    EXPECT_THAT(stage.sent(), ElementsAre("getQueuesInfo"));
    stage.tap("Встать в очередь");
    stage.tap("Встать в очередь");  // no answer yet
    EXPECT_THAT(stage.sent(), ElementsAre("queueJoin queueTplId=1"));
    join(Ring, 150);
    stage.reply("queueJoin");
    stage.picture("arena_joined");
    EXPECT_THAT(stage.texts(&window), Contains(HasSubstr("В очереди 4")));

    stage.tap("Battle for the bridge");
    stage.picture("arena_sides");
    stage.tap("Встать в очередь");
    join(Bridge, 100, 1);
    stage.reply("queueJoin");
    stage.picture("arena_sides_joined");
    EXPECT_THAT(stage.texts(&window), Contains(HasSubstr("В очереди 5/3")));
    stage.tap("Выйти из очереди");
    EXPECT_THAT(stage.sent(), ElementsAre("queueJoin queueTplId=2 team=1", "queueDecline id=2"));

    stage.tap("The harbour regatta");
    stage.picture("arena_not_mobile");
    EXPECT_THAT(stage.texts(&window), Not(Contains("Встать в очередь")));
}

/// The way out takes the place of the way in.
TEST_F(Arena, WhoTapsAgainStillWaits) {
    openWindow();
    answerList();
    stage.load();
    const auto* const button = stage.find<GUISetButton>([](GUISetButton& it) {
        return GameStage::texts(&it) == std::vector<std::string>{"Встать в очередь"};
    });
    ASSERT_TRUE(button);
    const engine::Point place = button->getWorldCenter();
    stage.tap(button);
    const auto tapOn = [&](int times, float pause = 0.5f) {
        for (int i = 0; i < times; ++i) {
            stage.touch(engine::TouchPhase::Began, place);
            stage.frame();
            stage.touch(engine::TouchPhase::Ended, place);
            stage.run(pause);
        }
    };
    tapOn(1);
    join(Ring, 150);
    stage.reply("queueJoin");
    tapOn(5);
    tapOn(3, 1.1f);
    EXPECT_THAT(stage.sent(), Not(Contains(HasSubstr("queueDecline"))));
    stage.run(0.2f);
    stage.tap(place.x, place.y);
    EXPECT_THAT(stage.sent(), Contains(HasSubstr("queueDecline"))) << "now he means it";
}

TEST_F(Arena, KnowsWhatThePlayerHasJoinedBefore) {
    join(Chapel, 0);
    EXPECT_THAT(button(), Contains("Игроков: 2"));
    join(Bridge, 200.9, 2);
    join(Ring, 100.9);
    EXPECT_THAT(button(), AllOf(Contains("До старта: 1м40с"), Contains("Игроков: 4")));
    leave(Ring);
    EXPECT_THAT(button(), AllOf(Contains("До старта: 3м20с"), Contains("Игроков: 5/3")));
    stage.picture("arena_button");
    openWindow();
    EXPECT_THAT(stage.texts(&window), Contains("Выйти из очереди")) << "before the list is here";
    leave(Bridge);
    leave(Chapel);
    EXPECT_THAT(button(), ElementsAre("Сражения"));
}

TEST_F(Arena, ALevelThatDoesntFitIsNamed) {
    stage.user().level = 40;
    openWindow();
    answerList();
    stage.picture("arena_too_old");
    EXPECT_THAT(stage.texts(&window),
                AllOf(Contains("Сражение доступно c 1 по 30 уровень"), Not(Contains("Встать в очередь"))));
    join(Ring, 150);
    EXPECT_THAT(stage.texts(&window), Contains("Выйти из очереди")) << "he has outgrown it";
}

TEST_F(Arena, AQuestLeadsToItsQueue) {
    openWindow();
    answerList();
    window.setGoalHilight(TargetObjectVO("type:interface, subType:enterToBattle, id:3"));
    stage.run(0.1f);
    stage.picture("arena_goal");
    EXPECT_THAT(stage.texts(&window), AllOf(Contains("The drowned chapel"), Not(Contains("The ring"))));
}

TEST_F(Arena, WhoWaitsThereSeesTheCallIntoHisInstance) {
    openWindow();
    answerList();
    stage.hear("queueRequest", {{"id", Chapel}, {"expireTime", stage.clock + 60}});
    stage.run(0.1f);
    stage.picture("arena_called");
    stage.sent();
    stage.tap("Принять");
    EXPECT_THAT(stage.sent(), ElementsAre("acceptQueueRequest id=3"));
}

TEST_F(Arena, TheListIsAskedForUntilItIsHere) {
    openWindow();
    stage.reply("getQueuesInfo", {{"status", false}});
    window.close();
    openWindow();
    answerList();
    window.close();
    openWindow();
    EXPECT_THAT(stage.sent(), ElementsAre("getQueuesInfo", "getQueuesInfo"));
    stage.user().onSessionReset();
    stage.enter();
    EXPECT_THAT(stage.sent(), Contains("getQueuesInfo"));
}

// The question before a battle

class Reminder : public Arena {
protected:
    /// Time goes on, as far as the player is concerned.
    void pass(double seconds) {
        stage.clock += seconds;
        stage.run(1.1f, 0.25f);
    }
};

TEST_F(Reminder, AsksAMinuteBefore) {
    join(Ring, 90);
    pass(0);
    EXPECT_FALSE(reminder.getIsOpen());
    pass(35);
    ASSERT_TRUE(reminder.getIsOpen());
    stage.picture("arena_reminder");
    stage.tap("Подтвердить");
    pass(52);
    EXPECT_THAT(stage.sent(), IsEmpty());

    join(Ring, 180);  // too few have come
    pass(0);
    pass(125);
    stage.tap("Отказаться");
    EXPECT_THAT(stage.sent(), ElementsAre("queueDecline id=1"));
    pass(52);
    EXPECT_THAT(stage.sent(), IsEmpty());
}

TEST_F(Reminder, SilenceLeavesTheQueue) {
    join(Ring, 90);
    join(Bridge, 100, 1);
    pass(0);
    pass(87);
    EXPECT_THAT(stage.sent(), ElementsAre("queueDecline id=1"));
    pass(0);
    EXPECT_TRUE(reminder.getIsOpen()) << "the other battle begins, too";
    EXPECT_THAT(stage.texts(&reminder), Contains("Battle for the bridge"));
}

/// Which comes back when another window closes.
TEST_F(Reminder, StaysInFrontOfTheChat) {
    stage.screen.onWidgetAction(nullptr, MainGuiEventId::Chat, GUIWidget::Click, 0);
    stage.screen.getAreaFightsDialog()->open();
    join(Ring, 90);
    pass(0);
    pass(35);
    stage.screen.getAreaFightsDialog()->close();
    stage.run(0.6f);
    stage.picture("reminder_chat");
    stage.tap("Подтвердить");
    EXPECT_FALSE(reminder.getIsOpen());
}

TEST_F(Reminder, WaitsForTheEndOfAFight) {
    join(Ring, 90);
    pass(0);
    pass(35);
    ASSERT_TRUE(reminder.getIsOpen());
    stage.screen.setState(MainGUI::Fight);
    pass(10);
    EXPECT_FALSE(reminder.getIsOpen());
    stage.screen.setState(MainGUI::Normal);
    pass(10);
    EXPECT_TRUE(reminder.getIsOpen()) << "he hasn't answered yet";
}

TEST_F(Reminder, ComesBackWithTheConnection) {
    join(Ring, 90);
    pass(0);
    pass(35);
    ASSERT_TRUE(reminder.getIsOpen());
    stage.user().onSessionReset();
    pass(2);
    EXPECT_FALSE(reminder.getIsOpen());
    join(Ring, 50);
    pass(0);
    EXPECT_TRUE(reminder.getIsOpen());
    pass(47);
    EXPECT_THAT(stage.sent(), ElementsAre("queueDecline id=1")) << "silence means no";
}

TEST_F(Reminder, CanBeSwitchedOff) {
    stage.user().globalSettings = rows({{"showBattleConfirm", false}});
    join(Ring, 90);
    for (const double seconds : {0, 35, 52}) pass(seconds);
    EXPECT_FALSE(reminder.getIsOpen());
    EXPECT_THAT(stage.sent(), IsEmpty());
}

TEST_F(Reminder, WhoComesLateIsntAsked) {
    join(Ring, 45);
    for (const double seconds : {0, 10, 33}) pass(seconds);
    EXPECT_FALSE(reminder.getIsOpen());
    EXPECT_THAT(stage.sent(), IsEmpty());
}

}  // namespace
