#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>

#include "game/gui/lists/list_panel.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/root_frame.h"
#include "tests/stage/gui_stage.h"

using engine::create;
using engine::intrusive_ptr;
using engine::Point;
using engine::TouchPhase;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

using W = GUIWidget;

namespace {

/// A button deep inside two frames that don't care for touches themselves.
class Touches : public testing::Test {
protected:
    Touches() {
        root.addWidget(outer);
        outer->setPosition(100, 100, Place::BottomLeft);
        outer->addWidget(inner);
        inner->setPosition(50, 50, Place::BottomLeft);
        inner->addWidget(button);
        button->setPosition(25, 25, Place::Centre);
        button->setWidthAndHeight(30, 30);
        button->setDelegate(listener.get(), 7);
        root.addWidget(listener.get());
    }

    /// Of the button, on the screen.
    static constexpr Point Middle{175, 175};

    std::vector<int> afterTap(Point at = Middle) {
        stage.clock += 1;
        stage.tap(at.x, at.y);
        return listener->actions();
    }

    GuiStage stage;
    GUIFrame& root = stage.root;
    GUIFrame* outer = GUIFrame::frame(400, 400);
    GUIFrame* inner = GUIFrame::frame(300, 300);
    GUIWidget* button = GUIWidget::widget();
    intrusive_ptr<Listener> listener{create<Listener>()};
};

}  // namespace

TEST_F(Touches, TheOwnerHearsOfAClickWithItsNextUpdate) {
    stage.touch(TouchPhase::Began, Middle);
    stage.frame();
    EXPECT_TRUE(button->getIsTouched());
    EXPECT_THAT(listener->actions(), ElementsAre(W::TouchBegan));

    root.removeWidget(listener.get());
    stage.touch(TouchPhase::Ended, Middle);
    stage.frame();
    EXPECT_FALSE(button->getIsTouched());
    EXPECT_THAT(listener->actions(), IsEmpty());
    listener->update(0);
    ASSERT_EQ(listener->heard.size(), 2u);
    EXPECT_EQ(listener->heard[0].sender, button);
    EXPECT_EQ(listener->heard[0].id, 7);
    EXPECT_EQ(W::touchPoint(listener->heard[0].param), Middle);
    EXPECT_THAT(listener->actions(), ElementsAre(W::Click, W::TouchEnded));
}

TEST_F(Touches, ASecondClickWithinHalfASecondIsADoubleClick) {
    const auto click = [&](double after, Point at = Middle) {
        stage.clock += after;
        stage.touch(TouchPhase::Began, at);
        stage.frame();
        stage.touch(TouchPhase::Ended, at);
        stage.frame();
        return listener->actions()[1];
    };
    stage.clock = 0.1;  // just after the start
    EXPECT_EQ(click(0), W::Click);
    EXPECT_EQ(click(0.4), W::DoubleClick);
    EXPECT_EQ(click(0.3), W::Click) << "the third one starts anew";
    EXPECT_EQ(click(0.5), W::Click);
    EXPECT_EQ(click(-60), W::Click) << "the server set its clock back";
    EXPECT_EQ(click(0.2), W::DoubleClick);

    button->setWidthAndHeight(100, 100);
    stage.frame();
    listener->actions();
    EXPECT_EQ(click(1), W::Click);
    EXPECT_EQ(click(0.2, {Middle.x - 40, Middle.y}), W::Click) << "something else on a large one";
}

TEST_F(Touches, WhoDoesntTakePartTakesNoTouch) {
    const auto expectNothing = [&](const char* why) { EXPECT_THAT(afterTap(), IsEmpty()) << why; };
    EXPECT_THAT(afterTap({159, 175}), IsEmpty()) << "beside the button";

    button->setIsHidden(true);
    expectNothing("hidden");
    button->setIsHidden(false);
    inner->setIsVisible(false);
    expectNothing("in an invisible frame");
    inner->setIsVisible(true);
    outer->setIsEnabled(false);
    expectNothing("in a disabled frame");
    outer->setIsEnabled(true);
    button->setDelegate(nullptr, 0);
    expectNothing("without an owner");
    engine::TouchSet touches{{0, engine::Screen::shared().toView(Middle)}};
    EXPECT_FALSE(root.touchesBegan(&touches, nullptr)) << "so that what lies below may have it";

    button->setDelegate(listener.get(), 0);
    EXPECT_THAT(afterTap(), Contains(W::Click));
}

TEST_F(Touches, AFingerThatLeavesOrIsLostDoesntClick) {
    stage.drag(Middle, Middle + Point{100, 0}, 1);
    EXPECT_THAT(listener->actions(), ElementsAre(W::TouchBegan, W::TouchMoved, W::TouchEnded));

    stage.touch(TouchPhase::Began, Middle);
    stage.touch(TouchPhase::Cancelled, Middle);
    stage.frame();
    EXPECT_THAT(listener->actions(), ElementsAre(W::TouchBegan, W::TouchEnded));
    EXPECT_THAT(afterTap(), ElementsAre(W::TouchBegan, W::Click, W::TouchEnded));
}

TEST_F(Touches, AFingerThatHasGoneSomeWayDoesntClick) {
    button->setWidthAndHeight(300, 300);
    stage.frame();
    const auto isClick = [&](const std::vector<Point>& way) {
        listener->heard.clear();
        stage.clock += 1;
        stage.touch(TouchPhase::Began, Middle);
        for (const Point& by : way) {
            stage.touch(TouchPhase::Moved, Middle + by);
            stage.frame();
        }
        stage.touch(TouchPhase::Ended, Middle + (way.empty() ? Point() : way.back()));
        stage.frame();
        return std::ranges::count(listener->actions(), int(W::Click)) == 1;
    };
    EXPECT_TRUE(isClick({{8, 0}, {8, 6}})) << "no finger is steady";
    EXPECT_FALSE(isClick({{40, 0}}));
    EXPECT_FALSE(isClick({{0, 40}, {0, 0}})) << "there and back";
    EXPECT_TRUE(isClick({}));
}

TEST_F(Touches, AMovableWidgetFollowsTheFingerAfterFivePoints) {
    button->setIsMovableX(true);
    stage.touch(TouchPhase::Began, Middle);
    const auto moveBy = [&](float x) {
        stage.touch(TouchPhase::Moved, Middle + Point{x, 30});
        stage.frame();
        return button->getX();
    };
    EXPECT_EQ(moveBy(4.9), 25);
    EXPECT_EQ(moveBy(5.1), 30);
    EXPECT_EQ(moveBy(6.2), 31);
    for (float x = 6.2; x < 9; x += 0.5) moveBy(x);
    EXPECT_EQ(moveBy(9.2), 34) << "slow steps add up";
    EXPECT_EQ(button->getY(), 25);
    stage.touch(TouchPhase::Ended, Middle + Point{9.2, 30});
    stage.frame();
    const auto actions = listener->actions();
    EXPECT_EQ(actions[1], W::TouchMoved);
    EXPECT_EQ(actions[2], W::Drag);
    EXPECT_EQ(actions.back(), W::TouchEnded);
    EXPECT_THAT(actions, Not(Contains(W::Click)));
}

TEST_F(Touches, ALongContentScrollsWithinItsFrameAndTakesTheTouchFromItsChildren) {
    auto* list = GUIFrame::frame(300, 500);
    inner->addWidget(list);
    list->setIsTransparent(false);
    list->setIsScrollable(true);
    list->setIsMovableX(false);
    auto* row = GUIWidget::widget();
    row->setWidthAndHeight(300, 500);
    row->setDelegate(listener.get(), 1);
    list->addWidget(row);

    stage.drag({300, 300}, {300, 250});
    EXPECT_EQ(list->getBottom(), -50);
    const auto actions = listener->actions();
    EXPECT_EQ(actions.front(), W::TouchBegan);
    EXPECT_THAT(actions, Not(Contains(W::Click)));
    EXPECT_FALSE(row->getIsTouched());

    stage.drag({300, 400}, {300, 150});
    EXPECT_EQ(list->getBottom(), -200) << "it covers its frame";
    list->scrollDown();
    EXPECT_EQ(list->getBottom(), 0);
    stage.frame();
    listener->heard.clear();
    stage.drag({300, 300}, {300, 302}, 1);
    EXPECT_THAT(listener->actions(), Contains(W::Click)) << "an unsteady finger doesn't drag";

    list->setHeight(300);
    stage.drag({300, 300}, {300, 250});
    EXPECT_EQ(list->getBottom(), 0) << "it fits and stays";
}

TEST_F(Touches, HoldingReportsOnceAndTakesTheClick) {
    button->setIsHoldEnabled(true);
    for (const bool isStill : {false, true}) {
        button->setIsStill(isStill);
        stage.touch(TouchPhase::Began, Middle);
        stage.run(0.4);
        EXPECT_THAT(listener->actions(), ElementsAre(W::TouchBegan));
        stage.run(0.2);
        EXPECT_THAT(listener->actions(), ElementsAre(W::Hold));
        stage.touch(TouchPhase::Ended, Middle);
        stage.frame();
        EXPECT_THAT(listener->actions(), IsEmpty());
    }
}

TEST_F(Touches, TwoFingersPinch) {
    button->setWidthAndHeight(200, 200);
    stage.frame();
    listener->heard.clear();
    stage.pinch(Middle, 50, 100, 2);
    ASSERT_GE(listener->heard.size(), 4u);
    const auto& last = listener->heard[listener->heard.size() - 2];
    EXPECT_EQ(last.action, W::Pinch);
    EXPECT_EQ(last.param, 100);
    const auto actions = listener->actions();
    EXPECT_EQ(actions.front(), W::TouchBegan);
    EXPECT_EQ(actions.back(), W::TouchEnded);
    EXPECT_THAT(actions, Not(Contains(W::Click)));
    EXPECT_THAT(afterTap(), Contains(W::Click));
}

TEST_F(Touches, TheTopmostWidgetTakesTheTouchAndKeepsIt) {
    auto* above = GUIWidget::widget();
    above->setWidthAndHeight(300, 300);
    above->setDelegate(listener.get(), 8);
    inner->addWidget(above);
    stage.touch(TouchPhase::Began, Middle);
    stage.frame();
    inner->moveWidgetOnTop(button);
    stage.touch(TouchPhase::Ended, Middle);
    stage.frame();
    ASSERT_EQ(listener->heard.size(), 3u);
    for (const auto& it : listener->heard) EXPECT_EQ(it.id, 8);
    listener->heard.clear();

    stage.tap(Middle.x, Middle.y);
    EXPECT_EQ(listener->heard[0].id, 7);
}

TEST_F(Touches, AModalFrameTakesWhatNothingInItTakes) {
    auto* dialog = GUIFrame::frame(50, 50);
    dialog->setPosition(600, 600, Place::BottomLeft);
    root.addWidget(dialog);
    dialog->setIsModal(true);
    EXPECT_THAT(afterTap(), IsEmpty());
    dialog->setIsVisible(false);
    EXPECT_THAT(afterTap(), Contains(W::Click));
}

TEST_F(Touches, AClippedFrameAnswersOnlyInside) {
    inner->setWidthAndHeight(20, 300);  // the button reaches beyond
    EXPECT_THAT(afterTap(), Contains(W::Click));
    EXPECT_TRUE(inner->isTouchContent(Middle));
    inner->setIsClipChildren(true, false);
    EXPECT_THAT(afterTap(), IsEmpty());
    EXPECT_FALSE(inner->isTouchContent(Middle));
    EXPECT_THAT(afterTap({165, 175}), Contains(W::Click));
}

TEST_F(Touches, AHandlerMayRemoveItsButtonOrClearTheWholeFrame) {
    struct Cleaner : GUIWidget {
        void onWidgetAction(GUIWidget*, int, int action, int) override {
            if (action != Click) return;
            getParentFrame()->removeAllWidgets();
            setWidthAndHeight(1, 1);  // still alive
        }
    };
    auto* cleaner = create<Cleaner>();
    cleaner->setWidthAndHeight(300, 300);
    cleaner->setDelegate(cleaner, 0);
    inner->addWidget(cleaner);
    stage.tap(cleaner);
    EXPECT_EQ(inner->getWidgetCount(), 0);
    stage.tap(Middle.x, Middle.y);
}

TEST_F(Touches, AButtonThatWasTakenAwayUnderTheFingerClicksWhenItIsBack) {
    const intrusive_ptr<GUIWidget> kept(button);
    for (const bool all : {false, true}) {
        stage.touch(TouchPhase::Began, Middle);
        stage.frame();
        all ? inner->removeAllWidgets() : inner->removeWidget(button);
        stage.touch(TouchPhase::Ended, Middle);
        stage.frame();
        inner->addWidget(button);
        listener->heard.clear();
        EXPECT_THAT(afterTap(), ElementsAre(W::TouchBegan, W::Click, W::TouchEnded)) << all;
    }
}

TEST_F(Touches, AnOwnerThatDiesIsForgotten) {
    root.removeWidget(listener.get());
    listener = nullptr;
    stage.frame();
    EXPECT_EQ(button->getDelegate(), nullptr);
    stage.tap(button);
}

TEST_F(Touches, AnActionFromAHandlerWaitsForTheNextUpdate) {
    struct Echo : Listener {
        void onWidgetAction(GUIWidget* sender, int id, int action, int param) override {
            Listener::onWidgetAction(sender, id, action, param);
            if (id == 1) addWidgetAction(this, 2, Note, 0);
        }
    };
    const auto echo = engine::adopt(new Echo);
    echo->addWidgetAction(echo.get(), 1, W::Note, 0);
    echo->update(0);
    EXPECT_EQ(echo->heard.size(), 1u);
    echo->update(0);
    EXPECT_EQ(echo->heard.size(), 2u);
}

namespace {

/// A button, and another one that comes into its place.
class Impatience : public Touches {
protected:
    enum Buttons { First = 1, Second };

    Impatience() {
        root.removeAllWidgets();
        root.addWidget(screen);
        screen->setWidthAndHeight(root.getWidth(), root.getHeight());
        for (GUIWidget* const it : {second, first}) {
            screen->addWidget(it);
            it->setWidthAndHeight(60, 40);
            it->setPosition(int(Middle.x), int(Middle.y), Place::Centre);
        }
        first->setDelegate(listener.get(), First);
        second->setDelegate(listener.get(), Second);
        root.addWidget(listener.get());
    }
    void wait(double seconds) {
        stage.clock += seconds;
        stage.run(float(seconds));
    }
    /// The buttons that heard of it.
    std::vector<int> tap(Point at = Middle) {
        listener->heard.clear();
        stage.touch(TouchPhase::Began, at);
        stage.frame();
        stage.touch(TouchPhase::Ended, at);
        stage.frame();
        std::vector<int> ids;
        for (const auto& it : listener->heard) {
            if (it.action == W::Click || it.action == W::DoubleClick) ids.push_back(it.id);
        }
        return ids;
    }

    GUIRootFrame* screen = create<GUIRootFrame>();
    GUIWidget *first = GUIWidget::widget(), *second = GUIWidget::widget();
};

}  // namespace

TEST_F(Impatience, DoesntTapWhatTookTheButtonsPlace) {
    EXPECT_THAT(tap(), ElementsAre(First));
    wait(1);  // the answer comes late
    first->setIsVisible(false);
    EXPECT_THAT(tap(), IsEmpty());
    wait(0.3);
    EXPECT_THAT(tap(), IsEmpty()) << "he goes on";
    wait(0.7);
    EXPECT_THAT(tap(), ElementsAre(Second)) << "he has seen it";
}

TEST_F(Impatience, HitsWhatItHasJustMissed) {
    wait(1);
    EXPECT_THAT(tap({Middle.x, Middle.y - 28}), IsEmpty());
    wait(0.1);
    EXPECT_THAT(tap({Middle.x, Middle.y - 12}), ElementsAre(First));
}

TEST_F(Impatience, MeansWhatItBeganWithHoweverLongItLasts) {
    tap();
    first->setIsVisible(false);
    for (int i = 0; i < 10; ++i) {
        EXPECT_THAT(tap(), IsEmpty()) << i;
        wait(0.6);
    }
    wait(0.1);
    EXPECT_THAT(tap(), ElementsAre(Second)) << "he has seen it";
}

TEST_F(Impatience, DoesntReadWhatItsButtonDoesByNow) {
    tap();
    first->setMeaning(1);
    for (int i = 0; i < 10; ++i) {
        wait(0.5);
        EXPECT_THAT(tap(), IsEmpty()) << i;
    }
    wait(0.7);
    EXPECT_THAT(tap(), ElementsAre(First));
}

TEST_F(Impatience, IsHeardByAButtonThatStays) {
    for (int i = 0; i < 5; ++i) {
        EXPECT_THAT(tap(), ElementsAre(First)) << i;
        wait(0.1);
    }
}

TEST_F(Impatience, GoesOnWithWhatComesBack) {
    tap();
    first->setIsVisible(false);
    wait(0.2);
    EXPECT_THAT(tap(), IsEmpty());
    first->setIsVisible(true);
    EXPECT_THAT(tap(), ElementsAre(First));
}

TEST_F(Impatience, TurnsToNoPageBelow) {
    auto* const tabs = GUITabPanel::tabPanelSmall(400);
    for (const int id : {1, 2}) {
        GUIWidget* const title = GUIWidget::widget();
        title->setWidthAndHeight(150, 20);
        tabs->addTab(title, id);
    }
    screen->addWidget(tabs, -1);
    tabs->setPosition(int(Middle.x) - 250, int(Middle.y), Place::Left | Place::CentreY);
    ASSERT_EQ(tabs->getSelectedTab()->getId(), 1);
    EXPECT_THAT(tap(), ElementsAre(First));
    first->setIsVisible(false);
    second->setIsVisible(false);
    wait(0.3);
    tap();
    EXPECT_EQ(tabs->getSelectedTab()->getId(), 1);
    wait(0.7);
    tap();
    EXPECT_EQ(tabs->getSelectedTab()->getId(), 2) << "he has seen it";
}

/// While his finger was elsewhere.
TEST_F(Impatience, LooksAtWhatComesByItself) {
    const Point aside = Middle + Point{150, 0};
    const auto place = [](GUIWidget* it, const Point& at) {
        it->setPosition(int(at.x), int(at.y), Place::Centre);
    };
    const struct {
        const char* what;
        std::function<void()> before, news;
        int button;
    } cases[] = {
        {"appears", [&] { first->setIsVisible(false); }, [&] { first->setIsVisible(true); }, First},
        {"slides", [&] { place(first, aside); }, [&] { place(first, Middle); }, First},
        {"is left behind", [&] { place(first, Middle); }, [&] { place(first, aside); }, Second},
    };
    for (const auto& [what, before, news, button] : cases) {
        SCOPED_TRACE(what);
        before();
        stage.drag({20, 20}, {120, 20});
        wait(1);
        news();
        EXPECT_THAT(tap(), IsEmpty());
        wait(0.3);
        EXPECT_THAT(tap(), IsEmpty());
        wait(0.3);
        EXPECT_THAT(tap(), ElementsAre(button)) << "he has seen it";
    }
}

TEST_F(Impatience, KnowsWhatItsOwnTapBrings) {
    first->setIsVisible(false);
    second->setPosition(100, 100, Place::Centre);
    wait(1);
    stage.touch(TouchPhase::Began, {100, 100});
    stage.frame();
    stage.touch(TouchPhase::Ended, {100, 100});
    stage.frame();
    first->setIsVisible(true);
    wait(0.2);
    EXPECT_THAT(tap(), ElementsAre(First));
}

/// A window that waits for its picture, or for an answer.
TEST_F(Impatience, KnowsWhatItsOwnTapBringsLate) {
    for (const bool isElsewhere : {false, true}) {
        first->setIsVisible(false);
        wait(1);
        stage.tap(100, 100);
        const auto expect = screen->awaitEffect();
        wait(0.5);
        if (isElsewhere) stage.tap(200, 100);
        wait(0.3);
        expect();
        first->setIsVisible(true);
        wait(0.2);
        EXPECT_EQ(tap().empty(), isElsewhere);
    }
}

/// Rows move behind the edge of a list, and the button below it stays.
TEST_F(Impatience, OnlyLooksAtWhatCanBeSeen) {
    GUIFrame* const list = GUIFrame::frame(200, 100);
    list->setPosition(int(Middle.x), int(Middle.y) + 100, Place::Centre);
    list->setIsClipChildren(false, true);
    screen->addWidget(list);
    GUIWidget* const row = GUIWidget::widget();
    row->setWidthAndHeight(200, 40);
    row->setDelegate(listener.get(), Second);
    list->addWidget(row);
    wait(1);
    row->setPosition(0, -60, Place::BottomLeft);
    wait(0.1);
    EXPECT_THAT(tap(), ElementsAre(First));
}

TEST_F(Impatience, LooksAtAButtonThatMeansSomethingElse) {
    first->setMeaning(1);
    tap();
    wait(1);
    EXPECT_THAT(tap(), ElementsAre(First));
    wait(1);
    first->setMeaning(2);
    EXPECT_THAT(tap(), IsEmpty());
    wait(0.7);
    EXPECT_THAT(tap(), ElementsAre(First));
}

/// What glides by under the finger isn't meant. The list stops all the same.
TEST_F(Impatience, StopsAListThatGlides) {
    GUIListPanel* const list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(200, 300);
    list->setPosition(600, 300, Place::Centre);
    for (int i = 0; i < 100; ++i) {
        GUIWidget* const row = GUIWidget::widget();
        row->setWidthAndHeight(200, 40);
        row->setDelegate(listener.get(), First);
        list->addListItem(row);
    }
    screen->addWidget(list);
    wait(1);
    stage.drag({600, 200}, {600, 400}, 20);
    wait(0.5);
    const int before = list->getScrollPosition();
    wait(0.1);
    ASSERT_GT(list->getScrollPosition(), before) << "it glides";
    listener->heard.clear();
    stage.touch(TouchPhase::Began, {600, 300});
    stage.frame();
    stage.touch(TouchPhase::Ended, {600, 300});
    stage.frame();
    stage.frame();
    const int after = list->getScrollPosition();
    wait(0.5);
    EXPECT_EQ(list->getScrollPosition(), after);
    EXPECT_THAT(listener->actions(), Not(Contains(W::Click)));
}

TEST_F(Impatience, MayHoldAtOnce) {
    second->setIsHoldEnabled(true);
    tap();
    first->setIsVisible(false);
    stage.touch(TouchPhase::Began, Middle);
    wait(0.6);
    EXPECT_THAT(listener->actions(), Contains(W::Hold));
}

TEST_F(Impatience, MayDragAtOnce) {
    tap();
    first->setIsVisible(false);
    second->setIsMovable(true);
    const int before = second->getX();
    stage.drag(Middle, Middle + Point{100, 0});
    EXPECT_EQ(second->getX(), before + 100);
}
