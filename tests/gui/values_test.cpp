/*
 * Checks what number pad, money, timer, period and separator widgets show and report for given
 * values. The fixture puts one pad on the stage and makes the game's showNumpad service open it,
 * so a tap on a money field leads to the pad, press() types there, and the result returns to the
 * field. Several tests send a table of cases through one widget, so each case has to set the state
 * it depends on. Listeners that are not on the stage get their actions when the test updates them
 * by hand.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/input_number.h"
#include "game/gui/values/money.h"
#include "game/gui/values/numpad.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/time_period.h"
#include "game/gui/widgets/timer.h"
#include "tests/stage/gui_stage.h"

using testing::ElementsAre;

namespace {

class Values : public testing::Test {
protected:
    Values() {
        stage.root.addWidget(numpad);
        Gui::game().showNumpad = [this](GUIWidget* target, const std::string& title, const std::string& icon,
                                        int value, int maximum, engine::Point) {
            // The target goes last: it is the widget that hears of the accepted number. The screen
            // position the service is offered stays unused, as the pad already has its place on
            // the stage.
            numpad->initWith(title, icon, value, maximum, target);
            numpad->open();
        };
    }

    /// Each letter is a key: a digit, "<" to delete, "v" to accept, "x" to cancel.
    void press(const std::string& keys) {
        for (const char key : keys) {
            stage.clock += 1;
            // The pad's keys are found by id: a digit has its own value, so '7' gives 7, and the
            // three other keys have the negative ids -3, -2 and -1.
            stage.tap(numpad->getWidgetById(key == '<' ? -3 : key == 'v' ? -2 : key == 'x' ? -1 : key - '0'));
            stage.frame();
        }
    }
    /// The visible numbers and dots of a widget, from the left.
    static std::string shown(GUIFrame* frame) {
        std::string text;
        for (const auto& widget : frame->getWidgets()) {
            if (!widget->getIsVisible()) continue;
            if (const auto* const number = dynamic_cast<GUIInputNumber*>(widget.get()))
                text += number->getValue();
            if (const auto* const label = dynamic_cast<GUILabel*>(widget.get())) text += label->getString();
            if (dynamic_cast<GUISprite*>(widget.get())) text += "*";
        }
        return text;
    }

    // Declared before the pad, so the stage already exists when the pad is created.
    GuiStage stage;
    GUINumpad* numpad = GUINumpad::createNumpad();
};

}  // namespace

TEST_F(Values, NumberPadTakesWhatIsTyped) {
    // The first digit replaces the starting value (25, then 7, gives 7), and deleting at once
    // clears it whole. A digit that would pass the maximum is refused: 123 up to 99 stays at 12.
    // With maximum 0 the limit is a million, to which 1234567 is cut. A starting value above the
    // maximum survives if nothing fits, and maximum -1 lets no digit through.
    const struct {
        int value, maximum;
        const char* keys;
        int expected;
    } cases[] = {
        {25, 0, "v", 25},      {25, 0, "7v", 7},          {25, 0, "<v", 0},
        {0, 0, "123<4v", 124}, {0, 0, "999999v", 999999}, {0, 0, "1234567v", 1000000},
        {0, 99, "95v", 95},    {0, 99, "123v", 12},       {25, 5, "7v", 25},
        {0, -1, "10v", 0},
    };
    const auto listener = engine::adopt(new Listener);
    for (const auto& it : cases) {
        numpad->initWith("", "", it.value, it.maximum, listener.get());
        numpad->open();
        press(it.keys);
        // What the listener heard in the previous case is dropped; the update then delivers what
        // this case has sent.
        listener->heard.clear();
        listener->update(0);
        const auto accepted =
            std::find_if(listener->heard.begin(), listener->heard.end(),
                         [](const auto& heard) { return heard.action == GUIWidget::NumberAccepted; });
        // Stops the test here if nothing was accepted, since the next line reads through the
        // iterator.
        ASSERT_NE(accepted, listener->heard.end()) << it.keys;
        EXPECT_EQ(accepted->param, it.expected) << it.keys << " from " << it.value << " up to " << it.maximum;
        EXPECT_FALSE(numpad->getIsOpen());
    }
}

TEST_F(Values, MoneyShowsItsCoins) {
    GUIMoney* const money = GUIMoney::createMoneyWithSize(false);
    // A part is worth 10000, 100 or 1, so 1234567 splits into 123, 45 and 67. Hiding zero parts
    // still leaves one "0" for an empty amount.
    const struct {
        int amount;
        bool hideZeroParts;
        const char *expected, *compact;
    } cases[] = {
        {1234567, true, "*123*45*67", "*123.45.67"},
        {10000, true, "*1", "*1"},
        {5, true, "*5", "*5"},
        {0, true, "*0", "*0"},
        {0, false, "*0*0*0", "*0.0.0"},
        {205, true, "*2*5", "*2.5"},
    };
    for (const auto& it : cases) {
        // Also undoes the compact form the previous case left behind, as the first check expects
        // one coin per part again.
        money->setMoney(it.amount, it.hideZeroParts);
        EXPECT_EQ(shown(money), it.expected);
        EXPECT_EQ(money->getMoney(), it.amount);
        money->minimizeWidth();
        EXPECT_EQ(shown(money), it.compact);
    }
    // The value counts hundredths. A zero at the end goes (1250 is 12.5), one in the middle stays
    // (1205 is 12.05), and negative values become 0.
    for (const auto& [hundredths, expected] : std::map<int, std::string>{
             {-5, "*0"}, {1200, "*12"}, {1205, "*12.05"}, {1250, "*12.5"}, {1234, "*12.34"}, {53, "*0.53"}}) {
        money->setReal(hundredths);
        EXPECT_EQ(shown(money), expected);
        EXPECT_EQ(money->getReal(), std::max(hundredths, 0));
    }
}

TEST_F(Values, MoneyIsEnteredCoinByCoinUpToWhatThePlayerHas) {
    int changes = 0;
    GUIMoney* const money = GUIMoney::createMoneyWithSize(true, true, [&] { ++changes; });
    // Zero parts stay visible, because enter() picks a field by its place among the visible ones
    // and needs three of them.
    money->setMoney(0, false);
    money->setMaxHeroMoney(true);
    stage.root.addWidget(money);
    const auto enter = [&](int coin, const std::string& keys) {
        stage.clock += 1;
        std::vector<GUIInputNumber*> fields;
        for (const auto& widget : money->getWidgets()) {
            auto* const field = dynamic_cast<GUIInputNumber*>(widget.get());
            if (field && field->getIsVisible()) fields.push_back(field);
        }
        stage.tap(fields[coin]);
        stage.frame();
        press(keys);
        stage.frame();
        return money->getMoney();
    };
    // One coin of the first kind is worth 10000, so with 9999 not even a single one can be
    // entered.
    Gui::game().money = [] { return 9999L; };
    EXPECT_EQ(enter(0, "1v"), 0) << "the player has no gold";
    Gui::game().money = [] { return 2147483647L; };
    EXPECT_EQ(enter(0, "12v"), 120000);
    // A third digit would pass 99, so 345 ends as 34 and adds 3400 to 120000.
    EXPECT_EQ(enter(1, "345v"), 123400);
    EXPECT_EQ(enter(2, "5x"), 123400);
    EXPECT_EQ(changes, 3);
    // 214748 * 10000 + 3400 is 2147483400, still within a 32-bit int. 99 in the second field would
    // make 2147489900, so the amount has to stop at 2147483647.
    EXPECT_EQ(enter(0, "214748v"), 2147483400);
    enter(1, "99v");
    EXPECT_EQ(enter(2, "99v"), 2147483647) << "as much as an amount can be";
}

TEST_F(Values, TimersRunAndEndOnce) {
    const std::string& font = Gui::Default::Font::normal();
    GUITimer* const timer = GUITimer::timerWithText("t ", font);
    const auto listener = engine::adopt(new Listener);
    timer->setDelegate(listener.get(), 4);
    stage.root.addWidget(timer);
    const auto text = [&] { return dynamic_cast<GUILabel&>(*timer->children().front()).getString(); };
    const struct {
        int format;
        double time;
        const char* expected;
    } cases[] = {
        {0, 3599, "t 59m, 59s"}, {0, 3600, "t 1h, 0m"}, {0, 90000, "t 1d, 1h"},
        {1, 75, "t 15"},         {1, 5, "t 05"},        {2, 3725, "t 02:05"},
        {3, 3725, "t 01:02:05"}, {4, 90061, "t 01:01"}, {9, 5, ""},
        {2, -5, "t 00:00"},      {2, 1e300, "t 46:40"},
    };
    for (const auto& it : cases) {
        timer->setTimeFormat(it.format);
        timer->setTime(it.time);
        EXPECT_EQ(text(), it.expected);
    }
    // The format is still 2 from the last case. After one second 0.5 is left and reads "00:00";
    // the second frame passes the end, and the third would reveal a repeated TimerEnded.
    timer->setTime(1.5);
    timer->startTime(true);
    timer->startTime(false);  // it runs already
    stage.frame(1);
    EXPECT_EQ(text(), "t 00:00");
    stage.frame(1);
    stage.frame(1);
    listener->update(0);
    const auto actions = listener->actions();
    EXPECT_EQ(std::count(actions.begin(), actions.end(), GUIWidget::TimerEnded), 1);
    EXPECT_FALSE(timer->isRunning());
}

TEST_F(Values, PeriodsAreShort) {
    // A month counts as 28 days and is the largest unit, so 12 of them do not turn into a year.
    // Units that are zero are skipped: 30 months and a second has nothing in between.
    constexpr long Day = 86400, Month = 28 * Day;
    const std::pair<long, const char*> cases[] = {
        {3725, "1ч.2м.5с."},
        {Day, "1д."},
        {7 * Day, "1н."},
        {0, ""},
        {-5, ""},
        {Month, "1мес."},
        {12 * Month, "12мес."},
        {30 * Month + 1, "30мес.1с."},
    };
    for (const auto& [seconds, expected] : cases) EXPECT_EQ(GUITimePeriod::formatPeriod(seconds), expected);
}

TEST_F(Values, SeparatorsFollowTheirFrameUnlessTheyHaveALength) {
    const std::string line = "static/data/gui/separators/horizontal_yellow.png";
    // Length 0 means the separator takes the frame's width. It has to follow setWidth at once,
    // since no stage frame passes before the check.
    GUISeparator* const free = GUISeparator::createWithImage(line, 0, false);
    GUISeparator* const fixed = GUISeparator::createWithImage(line, 120, false);
    GUIFrame* const frame = GUIFrame::frame(300, 50);
    frame->setLayout(GUIFrame::Column)->addWidget(free)->addWidget(fixed);
    EXPECT_EQ(free->getWidthAndHeight(), (engine::Size{300, 3}));
    EXPECT_EQ(fixed->getWidthAndHeight(), (engine::Size{120, 3}));
    frame->setWidth(200);
    EXPECT_EQ(free->getWidth(), 200);
}
