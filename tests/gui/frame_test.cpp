/*
 * Exercises frames as containers: how they place, order, update, open, clip and lay out the
 * widgets they hold. The fixture hangs one empty frame under the root of a stage; a test fills it,
 * triggers a change and compares rectangles, list order or counters with figures worked out by
 * hand. Some tests call the frame's update directly to step one pass at a time, others let the
 * stage run whole frames, after which pixels can be read. Work handed to `Busy` runs inside the
 * frame's update, which is how changes and exceptions in the middle of a pass are produced.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>

#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "tests/stage/gui_stage.h"

using engine::create;
using engine::intrusive_ptr;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Rect = std::array<int, 4>;

// Gives left, bottom, width and height in that order, with y growing upwards; the expected values
// below are written the same way.
Rect place(const GUIWidget* widget) {
    return {widget->getLeft(), widget->getBottom(), widget->getWidth(), widget->getHeight()};
}

// Keeps the order of getWidgets(), which the layouts follow. It differs from children(), whose
// last entry is the one on top.
std::vector<Rect> places(const GUIFrame* frame) {
    std::vector<Rect> result;
    for (const auto& widget : frame->getWidgets()) result.push_back(place(widget.get()));
    return result;
}

GUIWidget* box(int width, int height) {
    GUIWidget* const widget = GUIWidget::widget();
    widget->setWidthAndHeight(width, height);
    return widget;
}

/// Does something during its own update.
struct Busy : GUIWidget {
    void update(float) override {
        // The work is swapped for a no-op before it runs, so it runs once even if it throws, and
        // it may set new work for a later update.
        std::exchange(work, [] {})();
    }
    std::function<void()> work = [] {};
};

class Frames : public testing::Test {
protected:
    Frames() { stage.root.addWidget(frame); }

    std::vector<GUIWidget*> widgets() const {
        std::vector<GUIWidget*> result;
        for (const auto& widget : frame->getWidgets()) result.push_back(widget.get());
        return result;
    }
    GUIWidget* add(GUIWidget* widget) {
        frame->addWidget(widget);
        return widget;
    }

    // Members are initialised in this order, so the stage exists before the frame is made, and
    // both exist when the constructor's body joins them.
    GuiStage stage;
    GUIFrame* frame = GUIFrame::frame();
};

}  // namespace

// The position names a point that the flags tie to an edge or the middle of the widget, and it
// must hold when the size changes later. With 5x7 at (10, 20), Centre gives 10 - 5/2 = 8 and 20 -
// 7/2 = 17 in whole numbers. Right and top edges are the last pixel inside the widget, so Right |
// Top gives 10 - 5 + 1 = 6 and 20 - 7 + 1 = 14.
TEST_F(Frames, PlaceFlagsSayWhatAPositionMeans) {
    const struct {
        int flags;
        Rect expected;
    } cases[] = {{Place::BottomLeft, {10, 20, 5, 7}},
                 {Place::Centre, {8, 17, 5, 7}},
                 {Place::Right | Place::Top, {6, 14, 5, 7}},
                 {Place::CentreX | Place::Bottom, {8, 20, 5, 7}}};
    for (const auto& it : cases) {
        GUIWidget* const widget = box(1, 1);
        widget->setPosition(10, 20, it.flags);
        widget->setWidthAndHeight(5, 7);
        EXPECT_EQ(place(widget), it.expected) << it.flags;
    }
}

TEST_F(Frames, TheListRunsFromTheHighestOrderDownAndEqualsAsTheyCame) {
    GUIWidget *a = box(1, 1), *b = box(1, 1), *c = box(1, 1);
    // The third argument is the order in the list: b has 5 and goes first, a and c share the
    // default and keep the order of their arrival.
    frame->addWidget(a)->addWidget(b, 0, 5)->addWidget(c);
    EXPECT_THAT(widgets(), ElementsAre(b, a, c));

    auto* other = GUIFrame::frame();
    // Adding a widget to another frame takes it out of the old one without an explicit removal.
    other->addWidget(a);
    EXPECT_THAT(widgets(), ElementsAre(b, c)) << "a widget is in one frame only";
    EXPECT_EQ(a->getParentFrame(), other);
}

// The frame walks its list while its children update, so additions and removals made by a child
// are held back until the walk ends. The fourth argument of addWidget asks for the change at once.
TEST_F(Frames, WhatChildrenChangeWhileTheyUpdateWaitsForTheEndOfTheUpdate) {
    auto* busy = create<Busy>();
    GUIWidget *old = add(box(1, 1)), *added = box(1, 1), *withdrawn = box(1, 1), *urgent = box(1, 1);
    add(busy);
    busy->work = [&] {
        frame->removeWidget(old);
        frame->addWidget(added);
        frame->addWidget(withdrawn);
        frame->removeWidget(withdrawn);
        frame->addWidget(urgent, 0, 0, true);
        // Still inside the update: `old` hasn't left and `added` hasn't come, but `urgent` is
        // already listed. Afterwards `withdrawn` is absent too, because its removal cancels its
        // waiting addition.
        EXPECT_THAT(widgets(), ElementsAre(old, busy, urgent));
    };
    frame->update(0);
    EXPECT_THAT(widgets(), ElementsAre(busy, urgent, added));

    busy->work = [&] {
        frame->addWidget(old);
        // This has to drop the waiting addition of `old` as well as the listed widgets, and the
        // widget whose update is running must survive until it returns.
        frame->removeAllWidgets();
        busy->setId(1);  // still alive
    };
    frame->update(0);
    EXPECT_THAT(widgets(), IsEmpty());

    busy->work = [&] { throw std::runtime_error("a handler failed"); };
    add(busy);
    // The frame must leave its updating state when an exception passes through. Otherwise the
    // removal below would be held back and `busy` would still be listed.
    EXPECT_THROW(frame->update(0), std::runtime_error);
    frame->removeWidget(busy);
    EXPECT_THAT(widgets(), IsEmpty()) << "the frame isn't in its update any more";
}

// Both widgets rest in a still frame, and a reported action has to wake them. The first update
// ends with the exception of `failing` before `next` gets its turn. In the second, the work of
// `failing` is already a no-op, so the pass gets through to `next`, whose wake-up must not have
// been lost.
TEST_F(Frames, WhoeverWaitsBehindAFailedHandlerIsReachedWithTheNextUpdate) {
    int reached = 0;
    auto *failing = create<Busy>(), *next = create<Busy>();
    for (Busy* const widget : {failing, next}) widget->setIsStill(true);
    add(GUIFrame::frame()->addWidget(failing)->addWidget(next));
    for (int i = 0; i < 5; ++i) frame->update(0);  // until all of them rest

    failing->work = [&] { throw std::runtime_error("a handler failed"); };
    next->work = [&] { ++reached; };
    for (Busy* const widget : {failing, next}) widget->addWidgetAction(widget, 0, GUIWidget::Note, 0);
    EXPECT_THROW(frame->update(0), std::runtime_error);
    frame->update(0);
    EXPECT_EQ(reached, 1);
}

// Counts full updates and resting calls of a window. A closed window gets updateClosed in place of
// update, apart from single full updates when something happened that it or its contents must
// handle.
TEST_F(Frames, AClosedWindowRestsButHearsWhatIsReportedToIt) {
    struct Window : GUIFrame {
        void update(float dt) override {
            ++updates;
            GUIFrame::update(dt);
        }
        void updateClosed(float) override { ++rests; }
        void onWidgetAction(GUIWidget*, int, int action, int) override { heard.push_back(action); }

        int updates = 0, rests = 0;
        std::vector<int> heard;
    };
    auto* const window = create<Window>();
    auto* const page = create<Window>();
    GUIWidget* const button = box(10, 10);
    button->setDelegate(page, 0);
    page->addWidget(button);
    window->addWidget(page);
    frame->addWidget(window);
    window->close();
    // Resets both counters, so a pair tells what happened in these frames alone: full updates
    // first, resting calls second.
    const auto play = [&](int frames) {
        window->updates = window->rests = 0;
        for (int i = 0; i < frames; ++i) frame->update(0);
        return std::pair(window->updates, window->rests);
    };
    EXPECT_EQ(play(3), std::pair(1, 2)) << "once more, for what belongs to its end";

    page->heard.clear();
    // The page is the button's delegate and lies inside the closed window, so the report has to
    // wake the window for one full update to get through. After it the window rests again, hence
    // (1, 2).
    button->dispatchAction(0, GUIWidget::ImageSet, 1);
    EXPECT_EQ(play(3), std::pair(1, 2));
    EXPECT_THAT(page->heard, ElementsAre(GUIWidget::ImageSet));

    window->open();
    EXPECT_EQ(play(3), std::pair(3, 0));

    // An open window that is still gets neither call, unlike a closed one, which gets
    // updateClosed.
    window->setIsStill(true);
    EXPECT_EQ(play(3), std::pair(0, 0));
    auto* const picture = create<GUISprite>();
    page->addWidget(picture);
    picture->setAnimHilight(true);
    EXPECT_EQ(play(3), std::pair(3, 0)) << "something in it pulses";
    picture->setAnimHilight(false);
    // One more update follows the end of the pulsing, then the window is still again.
    EXPECT_EQ(play(3), std::pair(1, 0));
}

TEST_F(Frames, OpeningAWidgetClosesThoseThatGiveWay) {
    GUIFrame& root = stage.root;
    const auto window = [&](bool alone, bool autoClose, bool modal) {
        auto* made = GUIFrame::frame();
        root.addWidget(made);
        made->setIsStayAlone(alone);
        made->setIsAutoClose(autoClose);
        made->setIsModal(modal);
        return made;
    };
    GUIFrame *large = window(true, false, false), *otherLarge = window(true, false, false);
    GUIFrame *popup = window(false, true, false), *modalPopup = window(false, true, true);
    GUIFrame* plain = window(false, false, false);
    // The two passes settle a known start: `large` is opened after `otherLarge` and closes it,
    // then the popups and `plain` are opened again. Closing and opening the given window after
    // that shows what its opening alone closes.
    const auto openAfter = [&](GUIFrame* opened) {
        for (GUIFrame* it : {large, otherLarge, popup, modalPopup, plain}) it->open();
        for (GUIFrame* it : {large, popup, modalPopup, plain}) it->open();
        opened->close();
        opened->open();
        return std::vector<bool>{large->getIsOpen(), otherLarge->getIsOpen(), popup->getIsOpen(),
                                 modalPopup->getIsOpen(), plain->getIsOpen()};
    };
    // A window that stays alone closes the popups, the modal one included, and leaves `plain`. A
    // modal popup closes nothing here, while an ordinary popup closes the modal one.
    EXPECT_THAT(openAfter(large), ElementsAre(true, false, false, false, true));
    EXPECT_THAT(openAfter(modalPopup), ElementsAre(true, false, true, true, true));
    EXPECT_THAT(openAfter(popup), ElementsAre(true, false, true, false, true));
    EXPECT_FALSE(otherLarge->getIsVisible());
    // With no widget given as the exception, the popup stays open.
    root.closeAutoWidgetsExcept(nullptr);
    EXPECT_TRUE(popup->getIsOpen());
}

TEST_F(Frames, ModalAndForegroundWidgetsStayAboveOthersThatComeOnTop) {
    GUIWidget *note = box(1, 1), *first = box(1, 1), *second = box(1, 1);
    frame->addWidget(note)->addWidget(first, 3)->addWidget(second);
    // The second argument of addWidget raises `first` to 3, above the two that have the default,
    // though `second` came later.
    EXPECT_EQ(frame->getTopWidget(), first);
    second->setIsMoveTopSelected(true);
    second->setIsSelected(true);
    EXPECT_EQ(frame->getTopWidget(), second);
    note->setIsForeground(true);
    frame->moveWidgetOnTop(first);
    EXPECT_EQ(frame->getTopWidget(), note);
    // A hidden widget keeps its place but doesn't count as the top one.
    note->setIsHidden(true);
    EXPECT_EQ(frame->getTopWidget(), first);

    note->setIsHidden(false);
    second->setIsModal(true);
    frame->moveWidgetOnTop(second);
    frame->moveWidgetOnTop(note);
    frame->moveWidgetOnTop(first);
    // `second` is modal and `note` is in the foreground, so neither yields to `first`. Between
    // these two the later move decides.
    EXPECT_EQ(frame->children().back(), note) << "the last one to come on top is still above the other";
}

TEST_F(Frames, AWindowMayWaitForTheEndOfAFightAndTakeTheChatsPlace) {
    std::vector<std::string> calls;
    bool fight = true;
    // The hooks refer to `fight` and `calls`, so flipping the flag below changes what the window
    // sees in its next frame.
    Gui::game().isFightMode = [&] { return fight; };
    Gui::game().hideChat = [&](GUIWidget*) { calls.push_back("hide"); };
    Gui::game().restoreChat = [&](GUIWidget*) { calls.push_back("restore"); };
    GUIWidget* const window = add(GUIFrame::frame());
    stage.run(0.1);
    window->close();
    stage.run(0.1);  // it rests
    window->setDelaydOpenAfterFight(true);
    window->setIsHideChat(true);
    // During the fight this call merely leaves a wish to open; the window carries it out in a
    // frame after the fight is over. The chat is hidden once for the opening and restored once by
    // close().
    window->open();
    stage.frame();
    EXPECT_FALSE(window->getIsOpen());
    fight = false;
    stage.frame();
    EXPECT_TRUE(window->getIsOpen());
    window->close();
    EXPECT_THAT(calls, ElementsAre("hide", "restore"));
}

TEST_F(Frames, ClippedContentIsSeenInsideItsFrameAndWholeInATexture) {
    GUIWidget* const content = add(box(100, 100));
    content->addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Button::greenH39()));
    content->setPosition(-50, -50, Place::BottomLeft);
    frame->setWidthAndHeight(100, 100);
    frame->setPosition(500, 500, Place::BottomLeft);
    frame->setClientMargin(10, 0, 0, 0)->setIsClipChildren(true, true);
    stage.frame();
    // Background pixels are black, so another colour means that something was drawn. The three
    // points lie on the content: (515, 515) is in the client area, (505, 515) in the left margin
    // of 10, and (515, 495) below the frame, whose bottom is at 500.
    const auto isDrawn = [&](float x, float y) { return stage.pixel(x, y) != engine::Rgba{0, 0, 0}; };
    EXPECT_TRUE(isDrawn(515, 515));
    EXPECT_FALSE(isDrawn(505, 515));
    EXPECT_FALSE(isDrawn(515, 495));

    engine::Texture* const picture = frame->contentToTexture(0, 0, 0, 0);
    // With the frame out of sight, what is lit below comes from the picture alone. It has to be
    // there again after the surface is lost.
    frame->setIsVisible(false);
    stage.add(create<engine::Sprite>(picture), 50, 50);
    stage.frame();
    EXPECT_TRUE(isDrawn(25, 75)) << "upside down";
    stage.loseSurface(true);
    stage.frame();
    EXPECT_TRUE(isDrawn(25, 75));
}

TEST_F(Frames, ColumnsAndRows) {
    add(box(10, 10));
    add(box(20, 20));
    add(box(50, 30));
    frame->setLayout(GUIFrame::Column, 5)->setLayoutAnchor(Place::BottomLeft)->setIsAutoHeight(true);
    // The first widget stands lowest. Bottoms are 0, then 0 + 10 + 5 = 15, then 15 + 20 + 5 = 40,
    // and the last one ends the height at 40 + 30 = 70.
    EXPECT_THAT(places(frame), ElementsAre(Rect{0, 0, 10, 10}, Rect{0, 15, 20, 20}, Rect{0, 40, 50, 30}));
    EXPECT_EQ(frame->getHeight(), 70);

    frame->setIsAutoHeight(false)->setLayoutAnchor(Place::Centre)->setWidthAndHeight(50, 100);
    // The column of 70 is centred in 100, so it starts at 15. Widgets are centred one by one
    // across it, the first at (50 - 10) / 2 = 20.
    EXPECT_THAT(places(frame), ElementsAre(Rect{20, 15, 10, 10}, Rect{15, 30, 20, 20}, Rect{0, 55, 50, 30}));

    // An invisible widget gives up its room in the layout, a hidden one keeps it.
    frame->getWidget(0)->setIsVisible(false);
    frame->getWidget(1)->setIsHidden(true);
    frame->setLayout(GUIFrame::Row, 2)->setLayoutAnchor(Place::Right | Place::Top);
    frame->setClientMargin(1, 2, 3, 4)->setIsAutoWidth(true)->setIsAutoHeight(true);
    // Margins are left, bottom, right, top. The hidden widget starts at 1 and the next at 1 + 20 +
    // 2 = 23; the width is 23 + 50 + 3 = 76 and the height 2 + 30 + 4 = 36. At the top, the lower
    // widget stands at 2 + 30 - 20 = 12.
    EXPECT_EQ(places(frame)[1], (Rect{1, 12, 20, 20}));
    EXPECT_EQ(places(frame)[2], (Rect{23, 2, 50, 30}));
    EXPECT_EQ(place(frame), (Rect{0, 0, 76, 36}));

    frame->setClientMargin(0, 5, 0, 7)->removeAllWidgets();
    // An empty frame with automatic size shrinks to its margins: 5 + 7 = 12.
    EXPECT_EQ(place(frame), (Rect{0, 0, 0, 12}));
}

// Two widgets of 40 with their spaces of 10 fill the width of 100, so the third starts a new row.
// Rows follow each other without a space, and an anchor without a vertical flag means the top.
TEST_F(Frames, BlocksWrapFromTheTop) {
    for (int i = 0; i < 4; ++i) add(box(40, 20));
    frame->setWidthAndHeight(100, 100);
    frame->setLayout(GUIFrame::Block, 10);
    const struct {
        int anchor, firstRow, secondRow;
    } cases[] = {{Place::Left, 80, 60}, {Place::BottomLeft, 20, 0}, {Place::Left | Place::CentreY, 50, 30}};
    for (const auto& [anchor, first, second] : cases) {
        frame->setLayoutAnchor(anchor);
        EXPECT_THAT(places(frame), ElementsAre(Rect{0, first, 40, 20}, Rect{50, first, 40, 20},
                                               Rect{0, second, 40, 20}, Rect{50, second, 40, 20}));
    }
    frame->getWidget(3)->setWidthAndHeight(200, 10);
    frame->setLayoutAnchor(Place::CentreX)->setIsAutoHeight(true);
    // The wide widget gets a row of its own, and the height becomes 20 + 20 + 10 = 50. The space
    // after a row's last widget counts when centring: (100 - 50) / 2 = 25 for the single one and
    // (100 - 210) / 2 = -55 for the wide one.
    EXPECT_THAT(places(frame), ElementsAre(Rect{0, 30, 40, 20}, Rect{50, 30, 40, 20}, Rect{25, 10, 40, 20},
                                           Rect{-55, 0, 200, 10}));
}

TEST_F(Frames, AutoSizesGrowThroughAllFramesAbove) {
    auto* inner = GUIFrame::frameAuto();
    inner->setLayout(GUIFrame::Column)->setClientMargin(1, 1, 1, 1);
    frame->setLayout(GUIFrame::Row)->setIsAutoWidth(true)->setIsAutoHeight(true);
    add(inner);
    GUIWidget* const content = box(10, 10);
    inner->addWidget(content);
    // The inner margins add 1 on either side, 10 + 2 = 12, and the outer frame takes that size
    // over at once, without a stage frame.
    EXPECT_EQ(place(frame), (Rect{0, 0, 12, 12}));
    content->setWidthAndHeight(30, 40);
    EXPECT_EQ(place(frame), (Rect{0, 0, 32, 42}));
}

TEST_F(Frames, ALayoutTouchesOnlyWhatDependsOnIt) {
    struct Counting : GUIFrame {
        // Replaces the real layout by a counter, so nothing is moved here.
        void updateClient() override { ++layouts; }
        int layouts = 0;
    };
    auto *fixed = create<Counting>(), *neighbour = create<Counting>();
    frame->setLayout(GUIFrame::Column);
    add(fixed);
    add(neighbour);
    fixed->setWidthAndHeight(100, 100);
    GUIWidget* const content = box(10, 10);
    fixed->addWidget(content);
    fixed->layouts = neighbour->layouts = 0;
    // `fixed` has a size of its own that its content can't change, so the layout runs there once
    // and needn't go on to the frame above or to the neighbour.
    content->setWidthAndHeight(20, 20);
    EXPECT_EQ(fixed->layouts, 1);
    EXPECT_EQ(neighbour->layouts, 0);

    fixed->setInstanceLayout(false);
    // With instant layout off, ten additions only mark the frame; the next stage frame makes one
    // layout for them together.
    for (int i = 0; i < 10; ++i) fixed->addWidget(box(1, 1));
    EXPECT_EQ(fixed->layouts, 1);
    stage.frame();
    EXPECT_EQ(fixed->layouts, 2);
}

TEST_F(Frames, AChildMayStretchWithItsFrame) {
    struct Line : GUIWidget {
        // The frame tells its children the size inside its margins, so the line gets 100 - 5 - 5 =
        // 90, and 190 after the frame is widened.
        void onParentClientSize(int width, int) override { setWidth(width); }
    };
    frame->setLayout(GUIFrame::Column)->setClientMargin(5, 0, 5, 0)->setWidthAndHeight(100, 50);
    GUIWidget* const line = add(create<Line>());
    EXPECT_EQ(place(line), (Rect{5, 25, 90, 0}));
    frame->setWidth(200);
    EXPECT_EQ(place(line), (Rect{5, 25, 190, 0}));
}
