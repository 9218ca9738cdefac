// The bars around the game screen: what they show of the player, and what he does with them.
#include <gmock/gmock.h>

#include "game/area/travel/area_links.h"
#include "game/chat/chat_panel.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/interface.h"
#include "game/data/quests.h"
#include "game/events/records/quest_data.h"
#include "game/gui/kit/button.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/bag.h"
#include "game/model/task_vo.h"
#include "game/screens/main/global_settings.h"
#include "game/screens/main/hud/avatar_circle.h"
#include "game/screens/main/hud/battle_button.h"
#include "game/screens/main/hud/bottom_panel.h"
#include "game/screens/main/hud/button_panel.h"
#include "game/screens/main/hud/events_pad.h"
#include "game/screens/main/hud/pers_panel.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/windows/items/cells/buff_frame.h"
#include "game/windows/items/cells/item_cells.h"
#include "tests/stage/game_stage.h"

using namespace testing;
using Window = MainGUI::Window;

namespace {

class Bars : public testing::Test {
protected:
    /// Nothing can be touched while the area loads.
    Bars() { screen.hideLoader(); }
    std::string texts(Window name) const {
        std::string all;
        for (const std::string& line : GameStage::texts(screen.window(name))) all += line + "|";
        return all;
    }
    GUISpriteButton* button(const std::string& picture) const {
        return stage.find<GUISpriteButton>(
            [&](GUISpriteButton& it) { return it.getPath().ends_with(picture); });
    }
    GUIItemCells* cells(const std::string& place) const {
        return stage.findIn<GUIItemCells>(screen.getBottomPanel(),
                                          [&](GUIItemCells& it) { return it.getPlace() == place; });
    }

    GameStage stage;
    MainGUI& screen = stage.screen;
};

void beginMarbleFair(GameStage& stage) {
    const core::Amf fair = rows({{"id", 1},
                                 {"active", true},
                                 {"finishTime", stage.clock + 4000},
                                 {"attrs", rows({{"marbles", 30}, {"marblesGoal", 90}})}});
    stage.hear("eventsInfo", {{"events", rows({{"1", fair}})}});
}

}  // namespace

TEST_F(Bars, TheTopBarFollowsThePlayer) {
    EXPECT_THAT(texts(Window::TopPanel),
                AllOf(HasSubstr("Rowan"), HasSubstr("Rowanford"), HasSubstr("480/")));
    stage.player["level"] = 6;
    stage.player["nick"] = "Rowan the Elder";
    stage.player["money"] = rows({{"1", 12345}, {"2", 700}});
    stage.player["buffs"] =
        rows({{"1", rows({{"id", 1}, {"itemTplId", 201}, {"expireTime", stage.clock + 900}})}});
    stage.enter();
    EXPECT_THAT(texts(Window::TopPanel), AllOf(HasSubstr("Elder"), HasSubstr("Эффекты")));
    stage.picture("bars/top");

    stage.player["nick"] = std::string(20, 'W');
    stage.enter();
    const auto* const name =
        stage.find<GUILabel>([](GUILabel& it) { return it.getString().starts_with("WWW"); });
    ASSERT_TRUE(name);
    EXPECT_LT(name->getHeight(), 20) << "there is room for one line";

    stage.user().areaId = 123456;
    Model::sharedInstance()->scheduleEvent(EvtUserAreaChanged, {{"areaId", 123456L}});
    stage.frame();
    EXPECT_THAT(texts(Window::TopPanel), Not(HasSubstr("Rowanford"))) << "the tables lack that area";
}

TEST_F(Bars, EffectsStayWhereTheyAreWhenAnotherCoinComes) {
    stage.hear("userInfo",
               {{"buffs", rows({{"1", rows({{"id", 1}, {"itemTplId", 201}, {"expireTime", 0.}})}})}});
    const boost::intrusive_ptr<GUIBuffCell> effect = stage.find<GUIBuffCell>();
    ASSERT_TRUE(effect);
    stage.hear("userInfo", {{"money", rows({{"1", 12345}})}});
    EXPECT_EQ(stage.find<GUIBuffCell>(), effect.get()) << "a new one blinks until its picture is there";
}

TEST_F(Bars, WhoLeavesIsAskedFirst) {
    stage.tap(button("btn_logout.png"));
    EXPECT_THAT(texts(Window::Alert), HasSubstr("еще"));
    stage.tap("Отмена");
    EXPECT_EQ(screen.getState(), MainGUI::Normal);
}

TEST_F(Bars, TheBagShowsWhenItIsFull) {
    const long used = stage.user().bag.getTotalCellWeight("bag");
    const auto shown = [=](long room) { return std::to_string(used) + "/" + std::to_string(room); };
    EXPECT_THAT(texts(Window::BottomPanel), HasSubstr(shown(stage.user().getSkill("bagSize"))));
    stage.user().skills["bagSize"] = double(used);
    Model::sharedInstance()->scheduleEvent(EvtBagChanged);
    stage.frame();
    EXPECT_THAT(texts(Window::BottomPanel), HasSubstr(shown(used)));
}

TEST_F(Bars, TheSlidersShareTheRoomOutAndStayWhereTheyWereLeft) {
    stage.user().skills["moroksBeltSize"] = 0;
    Model::sharedInstance()->scheduleEvent(EvtBagChanged);
    stage.frame();
    auto* const slider = button("slider.png");
    const int cell = 44;
    const int before = cells("belt")->getWidth();
    EXPECT_EQ(before % cell, 0) << "whole cells";
    stage.sent();
    const engine::Point from = slider->getWorldCenter();
    stage.drag(from, {from.x + 3 * cell + 5, from.y});
    stage.frame();
    EXPECT_EQ(cells("belt")->getWidth(), before + 3 * cell);
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("bottomPanelSettingsMobile")));

    engine::Point finger = slider->getWorldCenter();
    stage.touch(engine::TouchPhase::Began, finger);
    for (int i = 0; i < 2 * cell / 11; ++i) {
        finger.x -= 11;
        stage.touch(engine::TouchPhase::Moved, finger);
        Model::sharedInstance()->scheduleEvent(EvtBagChanged);
        stage.frame();
    }
    stage.touch(engine::TouchPhase::Ended, finger);
    stage.frame();
    EXPECT_EQ(cells("belt")->getWidth(), before + cell) << "news come meanwhile";

    stage.drag(slider->getWorldCenter(), {0, from.y});
    stage.frame();
    EXPECT_EQ(cells("belt")->getWidth(), cell);

    stage.user().bottomPanelSettings = rows({{"belt", "belt"}});
    Model::sharedInstance()->scheduleEvent(EvtCustomSettingsLoaded,
                                           {{"key", std::string("bottomPanelSettingsMobile")}});
    stage.frame();
    EXPECT_EQ(cells("belt")->getWidth(), cell) << "nothing was stored of the sliders";

    stage.user().skills["moroksBeltSize"] = 5;
    Model::sharedInstance()->scheduleEvent(EvtBagChanged);
    stage.frame();
    ASSERT_TRUE(cells("moroksBelt"));
    EXPECT_GE(cells("moroksBelt")->getWidth(), cell);
    EXPECT_GE(cells("linkedCells")->getWidth(), cell);
    stage.picture("bars/bottom");
}

TEST_F(Bars, EachButtonOpensItsWindowAndTheChatComesBack) {
    const auto press = [&](GUIWidget* it) {
        ASSERT_TRUE(it);
        it->getDelegate()->addWidgetAction(it, it->getDelegateId(), GUIWidget::Click, 0);
        stage.run(0.1f);
    };
    stage.tap("Развернуть");
    const std::pair<const char*, Window> ways[] = {{"ButtonShop.png", Window::Store},
                                                   {"ButtonQuests.png", Window::Quests},
                                                   {"ButtonReputation.png", Window::Reputations},
                                                   {"ButtonSpellbook.png", Window::Book},
                                                   {"ButtonCollections.png", Window::Collections},
                                                   {"ButtonAuction.png", Window::Auction},
                                                   {"ButtonProfession.png", Window::Professions},
                                                   {"btn_map.png", Window::Map},
                                                   {"btn_bank.png", Window::Bank},
                                                   {"btn_settings.png", Window::GlobalSettings},
                                                   {"btn_fights.png", Window::AreaFights},
                                                   {"ButtonRating.png", Window::Web}};
    Window before = Window::Store;
    for (const auto& [picture, name] : ways) {
        SCOPED_TRACE(picture);
        press(button(picture));
        EXPECT_TRUE(screen.window(name)->getIsOpen());
        if (before != name) screen.window(before)->close();
        before = name;
    }
    screen.window(before)->close();
    stage.run(0.1f);
    EXPECT_TRUE(screen.getChatPanel()->isChatOpen());
    press(stage.findIn<GUIAvatarCircle>(screen.getPersPanel()));
    EXPECT_TRUE(screen.window(Window::Pers)->getIsOpen());
}

TEST_F(Bars, AButtonThatOpensAndClosesDoesItOnceForTapsInARow) {
    const auto expectOnce = [&](GUIWidget* it, const std::function<bool()>& isOn) {
        for (const float pause : {0.3f, 0.55f}) {
            SCOPED_TRACE(pause);
            const bool before = isOn();
            stage.tap(it);
            for (int i = 0; i < 3; ++i) {
                stage.run(pause);
                stage.tapAtOnce(it);
                EXPECT_NE(isOn(), before);
            }
            stage.tap(it);
            EXPECT_EQ(isOn(), before);
        }
    };
    const std::pair<const char*, Window> ways[] = {{"ButtonShop.png", Window::Store},
                                                   {"btn_bank.png", Window::Bank},
                                                   {"btn_fights.png", Window::AreaFights}};
    for (const auto& [picture, name] : ways) {
        SCOPED_TRACE(picture);
        expectOnce(button(picture), [&] { return screen.window(name)->getIsOpen(); });
    }
    auto* const people = stage.find<GUIAreaLinksButton>();
    expectOnce(people, [&] { return people->getIsSelected(); });
    screen.getGlobalSettings()->open();
    stage.frame();
    auto* const option = stage.find<Gui::CheckButton>();
    expectOnce(option, [&] { return option->getIsChecked(); });
}

TEST_F(Bars, LockedButtonsSayFromWhichLevel) {
    stage.world.menuButtons["auction"].level = 40;
    stage.tap(button("ButtonAuction.png"));
    EXPECT_FALSE(screen.window(Window::Auction)->getIsOpen());
    EXPECT_THAT(texts(Window::Alert), HasSubstr("40"));
}

TEST_F(Bars, AQuestPointsAtTheButtonThatItNeeds) {
    TargetObjectVO target("type:interface, subType:craftItem");
    screen.getButtonPanel()->setGoalHilight(target);
    screen.getBottomPanel()->setGoalHilight(target);
    screen.getTopPanel()->setGoalHilight(target);
    stage.picture("bars/goals");
    screen.getButtonPanel()->removeGoalHilight();
}

/// A wolf that dies for another quest is news, too.
TEST_F(Bars, TheMenuLeadsToAGoalOnceAndThenStaysWhereThePlayerTakesIt) {
    stage.world.taskGoals[3].setTaskId(1);
    stage.world.taskGoals[3].setHilights("{type:interface, subType:buyInStore}");
    const auto progress = [&](long count) {
        stage.user().updateTask(TaskData(
            rows({{"taskId", 1}, {"goals", rows({{"3", rows({{"taskGoalId", 3}, {"count", count}})}})}})));
        stage.frame();
    };
    GUIButtonPanel& menu = *screen.getButtonPanel();
    const int top = menu.getScrollY();
    menu.setScrollY(1000);
    const int end = menu.getScrollY();
    ASSERT_GT(end, top);
    progress(0);
    stage.user().setFollowGoal(3);
    stage.frame();
    EXPECT_EQ(menu.getScrollY(), top);
    menu.setScrollY(1000);
    progress(1);
    EXPECT_EQ(menu.getScrollY(), end);
    screen.setState(MainGUI::Fight);
    stage.run(0.1f);
    screen.setState(MainGUI::Normal);
    stage.run(0.1f);
    EXPECT_EQ(menu.getScrollY(), end) << "after a fight";
}

TEST_F(Bars, WaitingForABattleBlinksUntilItIsOver) {
    GUIBattleButton& button = *screen.getTopPanel()->getBattleButton();
    button.showTimer();
    button.setTimer("01:30");
    button.setQueueLabel("Бой 3 на 3");
    EXPECT_THAT(texts(Window::TopPanel), AllOf(HasSubstr("В ожидании"), HasSubstr("01:30")));
    stage.picture("bars/waiting");
    button.hideTimer();
    EXPECT_THAT(texts(Window::TopPanel), AllOf(HasSubstr("Сражения"), Not(HasSubstr("01:30"))));
}

TEST_F(Bars, EventsShowHowFarTheyAreAndMoreWhenTouched) {
    beginMarbleFair(stage);
    EXPECT_THAT(texts(Window::EventsPad), AllOf(HasSubstr("Marble fair"), HasSubstr("30/100")));
    EXPECT_THAT(texts(Window::EventsPad), Not(HasSubstr("подробнее")));
    stage.picture("bars/event");
    stage.tap(stage.findIn<GUICustomRichTextView>(screen.getEventsPad()));
    EXPECT_THAT(texts(Window::EventsPad), HasSubstr("подробнее"));
    stage.picture("bars/event_open");

    stage.hear("eventsInfo", {{"events", rows({})}});
    EXPECT_EQ(texts(Window::EventsPad), "") << "it is over";
}

/// When all the world takes part, they come all the time.
TEST_F(Bars, AnEventOpensAlsoRightAfterItsNews) {
    beginMarbleFair(stage);
    stage.run(1);
    stage.hear("eventUpdated", {{"id", 1L}, {"attrs", rows({{"marbles", 31}, {"marblesGoal", 90}})}});
    const engine::Point counts = screen.getEventsPad()->getWorldCenter();
    for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
        stage.touch(phase, counts);
        stage.frame();
    }
    EXPECT_THAT(texts(Window::EventsPad), AllOf(HasSubstr("31/100"), HasSubstr("подробнее")));
}

/// A beast behind it couldn't be touched, nor a request.
TEST(BarsOnALowScreen, AnEventIsAStripUntilItIsTouchedAndLiesBelowRequests) {
    GameStage stage(MainGUI::Normal, 1024, 600);
    stage.screen.hideLoader();
    beginMarbleFair(stage);
    GUIEventsPad& pad = *stage.screen.getEventsPad();
    const engine::Point strip = pad.getWorldCenter();
    const int height = pad.getHeight();
    EXPECT_LT(height, 30);
    stage.picture("bars/low_event");
    stage.tap(strip.x, strip.y);
    EXPECT_THAT(GameStage::texts(&pad), Contains(HasSubstr("30/100")));
    stage.tap(strip.x, strip.y);
    EXPECT_EQ(pad.getHeight(), height);

    stage.tap(strip.x, strip.y);
    for (const char* const nick : {"Juniper", "Pebble", "Thistle", "Ilse"})
        stage.hear("friendRequest", {{"nick", nick}, {"level", 5}});
    stage.picture("bars/low_event_and_requests");
    const engine::Point middle = pad.getWorldCenter();
    ASSERT_TRUE(stage.screen.window(Window::NotificationItems)->isTouchContent(middle));
    stage.tap(middle.x, middle.y);
    EXPECT_GT(pad.getHeight(), height) << "the request took the touch";
}

TEST_F(Bars, SettingsAreStoredAndTheServerHearsOfItsOwn) {
    screen.getGlobalSettings()->open();
    stage.sent();
    stage.tap("Не отображать шлем");
    EXPECT_TRUE(bool(stage.user().globalSettings["noHelmet"]));
    EXPECT_THAT(stage.sent(), UnorderedElementsAre(HasSubstr("noHelmet"), HasSubstr("globalSettings")));
    stage.tap("Звук в игре");
    EXPECT_FALSE(stage.user().isMusicEnabled());

    stage.user().globalSettings = rows({{"noHelmet", false}, {"hideQuestNote", false}});
    Model::sharedInstance()->scheduleEvent(EvtCustomSettingsLoaded, {{"key", std::string("globalSettings")}});
    stage.frame();
    EXPECT_TRUE(bool(stage.user().globalSettings["showBattleConfirm"])) << "the default is stored";
    stage.picture("bars/settings");
}
