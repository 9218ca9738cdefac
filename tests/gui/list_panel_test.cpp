/*
 * Drives the scrolling lists and the scroll panel with additions, removals, simulated touches and
 * time. Items are stored from the bottom up, so the highest index is the topmost item, while a
 * scroll position of 0 in the list panel shows the top and grows downwards. Layout and the hiding
 * of items out of view happen in a stage frame, which is why tests run one after changing items.
 * Dragging adds speed over several frames, so the tests about coasting and snapping also let time
 * pass after the release.
 */
#include "game/gui/lists/list_panel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/gui/lists/expand.h"
#include "game/gui/lists/list_view_simple.h"
#include "game/gui/lists/scroll_panel.h"
#include "tests/stage/gui_stage.h"

using engine::create;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

GUIWidget* item(int id, int height = 100) {
    GUIWidget* const made = GUIWidget::widget();
    made->setWidthAndHeight(150, height);
    made->setId(id);
    return made;
}

class ListPanel : public testing::Test {
protected:
    ListPanel() {
        stage.root.addWidget(list);
        list->setPosition(100, 100, Place::BottomLeft);
        list->setWidthAndHeight(200, 300);
    }
    // Ends with a frame, so items are laid out and those out of view are hidden before a test
    // looks at them.
    void fill(int count) {
        for (int i = 0; i < count; ++i) list->addListItem(item(i));
        stage.frame();
    }
    // Counts down because the item with the highest index stands at the top.
    std::vector<int> fromTheTop() {
        std::vector<int> ids;
        for (int i = list->getListSize() - 1; i >= 0; --i) ids.push_back(list->getListItem(i)->getId());
        return ids;
    }
    // Relies on the list hiding items that lie wholly outside its view.
    std::vector<int> seen() {
        std::vector<int> ids;
        for (const int id : fromTheTop()) {
            if (!list->getListItemById(id)->getIsHidden()) ids.push_back(id);
        }
        return ids;
    }

    GuiStage stage;
    GUIListPanel* list = GUIListPanel::listPanel(false);
};

}  // namespace

TEST_F(ListPanel, ItemsStandInTheOrderInWhichTheyCame) {
    fill(4);
    list->removeListItem(list->getListItemById(1));
    list->addListItem(item(4));
    EXPECT_THAT(fromTheTop(), ElementsAre(0, 2, 3, 4));
    EXPECT_GT(list->getListItemById(0)->getBottom(), list->getListItemById(4)->getBottom());

    list->insertListItem(item(9), 0);
    // Among items of equal order, addListItem puts the new one below the others and insertListItem
    // above them.
    EXPECT_THAT(fromTheTop(), ElementsAre(9, 0, 2, 3, 4)) << "in front of its equals";
    list->clearList();
    // With a comparison, an item that ranks as smaller ends up nearer to the top, whatever the
    // order of arrival.
    const auto byId = [](GUIWidget* a, GUIWidget* b) { return a->getId() < b->getId(); };
    for (const int id : {5, 2, 8, 3, 1, 9}) list->insertListItem(item(id), byId);
    EXPECT_THAT(fromTheTop(), ElementsAre(1, 2, 3, 5, 8, 9));
}

TEST_F(ListPanel, ScrollsWithinItsItems) {
    fill(2);
    EXPECT_EQ(list->getScrollLength(), 0);
    // The top is the last pixel inside the height of 300, hence 299.
    EXPECT_EQ(list->getContent()->getTop(), 299) << "a short list hangs from the top";
    EXPECT_THAT(seen(), ElementsAre(0, 1));

    list->clearList();
    fill(10);
    // Ten items of 100 make 1000, less the view of 300. At 150 the view covers 150 to 450, which
    // touches the items 1 to 4.
    EXPECT_EQ(list->getScrollLength(), 700);
    EXPECT_THAT(seen(), ElementsAre(0, 1, 2));
    list->setScrollPosition(150);
    EXPECT_EQ(list->getScrollPosition(), 150);
    EXPECT_THAT(seen(), ElementsAre(1, 2, 3, 4));
    list->setWidthAndHeight(200, 310);
    EXPECT_EQ(list->getScrollPosition(), 150);
    list->setScrollPosition(1000);
    // The view has grown to 310, so the end is at 1000 - 310 = 690 and larger values are cut to
    // it.
    EXPECT_EQ(list->getScrollPosition(), 690);
    list->setScrollPositionToWidget(list->getListItemById(4));
    EXPECT_EQ(list->getScrollPosition(), 400);

    list->addListItem(item(10));
    stage.frame();
    EXPECT_EQ(list->getScrollPosition(), 400) << "new items don't move the others";
}

TEST_F(ListPanel, TellsWhatLiesBeyondItsEnds) {
    const auto listener = engine::adopt(new Listener);
    list->setDelegate(listener.get(), 3);
    // The listener stands in no frame, so its update is called by hand. The old reports are
    // cleared first, and a new one must have come before back() is read.
    const auto beyond = [&] {
        listener->heard.clear();
        listener->update(0);
        return listener->heard.back().param;
    };
    fill(10);
    // The parameter combines two bits: 2 while there is more further down, 1 while there is more
    // above. In the middle both are set, in an empty list neither.
    EXPECT_EQ(beyond(), 2);
    list->setScrollPosition(100);
    EXPECT_EQ(beyond(), 3);
    list->setScrollPosition(700);
    EXPECT_EQ(beyond(), 1);
    list->clearList();
    EXPECT_EQ(beyond(), 0);
}

TEST_F(ListPanel, CoastsAfterTheFingerAndStopsAtTheEnd) {
    fill(100);
    // Half a second at 500 points a second.
    stage.drag({200, 140}, {200, 390}, 30);
    const int released = list->getScrollPosition();
    EXPECT_NEAR(released, 250, 2);
    stage.run(4);
    // From 500 points a second, slowing by 200 each second, it takes 2.5 seconds and 500 * 500 /
    // (2 * 200) = 625 points to stop. Four seconds are enough, and 100 items leave room for it.
    EXPECT_NEAR(list->getScrollPosition() - released, 625, 60) << "it slows by 200 each second";

    list->setScrollPosition(100);
    // The quick drag back covers 50 of the 100 points; coasting would go far past the start, but
    // the position stops at 0.
    stage.drag({200, 390}, {200, 340}, 5);
    stage.run(1);
    EXPECT_EQ(list->getScrollPosition(), 0);

    stage.drag({200, 140}, {200, 390}, 30);
    // A finger put down during the coasting stops it, and the list stays put while it is held.
    stage.touch(engine::TouchPhase::Began, {200, 200});
    stage.frame();
    const int held = list->getScrollPosition();
    stage.run(0.5f);
    EXPECT_EQ(list->getScrollPosition(), held);
}

TEST_F(ListPanel, ItemsThatGoUnderAFingerFlingNothing) {
    fill(30);
    list->setScrollPosition(2700);
    stage.touch(engine::TouchPhase::Began, {200, 200});
    stage.frame();
    const auto moveTo = [&](float y) {
        stage.touch(engine::TouchPhase::Moved, {200, y});
        stage.frame();
    };
    for (const float y : {190, 180, 170, 160}) moveTo(y);
    // The list stands near 2660 when twenty items go, and the position is cut to 1000 - 300 = 700.
    // That jump of almost 2000 points isn't a movement of the finger, so it must not turn into
    // speed on release. The two last moves of one point each lead to 698.
    for (int id = 10; id < 30; ++id) list->removeListItem(list->getListItemById(id));
    stage.frame();
    EXPECT_EQ(list->getScrollPosition(), 700);
    moveTo(159);
    moveTo(158);
    stage.touch(engine::TouchPhase::Ended, {200, 158});
    stage.run(1);
    EXPECT_NEAR(list->getScrollPosition(), 698, 10);
}

TEST_F(ListPanel, KeepsItsSpaceWhileItIsFilledWithoutLayout) {
    list->setListSpace(5);
    list->stopListLayout();
    fill(2);
    list->refreshListLayout();
    // Two items of 100 and one space of 5. The space set before the layout was stopped must still
    // apply when it is refreshed.
    EXPECT_EQ(list->getContentHeight(), 205);
}

TEST_F(ListPanel, SelectsByIndexAsFarAsThereAreItems) {
    // An empty list has nothing to select and answers -1; otherwise an index out of range is drawn
    // to the nearest end.
    EXPECT_EQ(list->selectListItemByIndex(0), -1);
    fill(3);
    EXPECT_EQ(list->selectListItemByIndex(7), 2);
    EXPECT_EQ(list->selectListItemByIndex(-4), 0);
    EXPECT_EQ(list->selectListItemById(0), 2) << "the first item has the highest index";
    EXPECT_TRUE(list->getListItemById(0)->getIsSelected());
}

TEST_F(ListPanel, AHorizontalListRunsToTheRight) {
    auto* const row = GUIListPanel::listPanel(true);
    stage.root.addWidget(row);
    row->setClientMargin(10, 0, 0, 0);
    row->setWidthAndHeight(300, 50);
    for (int i = 0; i < 5; ++i) row->addListItem(item(i, 80));
    stage.frame();
    EXPECT_EQ(row->getHeight(), 80) << "across its direction nothing is cut";
    // The left margin of 10 leaves 300 - 10 = 290 of the width for the five items of 150.
    EXPECT_EQ(row->getScrollLength(), 5 * 150 - 290);
    row->setScrollPosition(50);
    EXPECT_EQ(row->getScrollPosition(), 50);
    EXPECT_LT(row->getListItemById(0)->getLeft(), row->getListItemById(1)->getLeft());
}

TEST(SimpleList, LoadsItsEntriesAndStaysWhereItIsLeft) {
    struct Entry : GUILoadableFrame {
        Entry() { setWidthAndHeight(150, 100); }
        void onLoad() override { ++loaded; }
        void onUnload() override { --loaded; }
        // Loads less unloads: 1 while loaded, 0 when the calls are balanced.
        int loaded = 0;
    };
    GuiStage stage;
    auto* const list = GUIListViewSimple::listView({200, 200});
    stage.root.addWidget(list);
    // Holds its own references, so the removed entry can still be examined afterwards.
    std::vector<engine::intrusive_ptr<Entry>> entries;
    for (int i = 0; i < 5; ++i) list->addItem(entries.emplace_back(create<Entry>()).get());
    stage.frame();
    EXPECT_GT(entries[4]->getBottom(), entries[0]->getBottom()) << "the newest is on top";

    stage.drag({100, 40}, {100, 160}, 5);
    stage.run(1);
    // Exactly the 120 points of the drag: unlike the list panel, this view doesn't coast on after
    // a quick release.
    EXPECT_EQ(list->getScrollPosition(), 120);
    list->removeItem(entries[1].get());
    stage.frame();
    EXPECT_EQ(list->getScrollPosition(), 0);
    EXPECT_EQ(entries[0]->loaded, 1);
    EXPECT_EQ(entries[1]->loaded, 0);
}

TEST(ExpandableList, StandsWithinItsMargins) {
    struct Owner : Gui::Expand::List::Observer {
        void onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame*) override {}
        void onExpandItemFrameSetIsSelected(Gui::Expand::Item::Frame*) override {}
    } owner;
    GuiStage stage;
    auto* const list = create<Gui::Expand::List::Frame>(&owner, 300, 200);
    list->setClientMargin(5, 0, 0, -4);
    EXPECT_EQ(list->getWidget(0)->getLeft(), 5);
    EXPECT_EQ(list->getWidget(0)->getWidth(), 295);
    // The top margin of -4 adds to the height, 200 + 4 = 204, while the left margin takes 5 from
    // the width.
    EXPECT_EQ(list->getWidget(0)->getHeight(), 204) << "it reaches over the upper edge";
}

namespace {

struct Faded : GUIScrollItem {
    Faded() { setWidthAndHeight(60, 40); }
    void setItemOpacity(int value) override { opacity = value; }
    int opacity = -1;
};

class ScrollPanel : public testing::Test {
protected:
    ScrollPanel() {
        for (int i = 0; i < 10; ++i) {
            items[i] = create<Faded>();
            items[i]->setId(i);
            panel->addScrollItem(items[i]);
        }
        // The height for four items of 40 shows 160 of the 400 points, which leaves 240 to scroll.
        panel->setWidthAndHeight(60, panel->getGranulatedHeight(4));
        panel->setPosition(100, 100, Place::BottomLeft);
        stage.root.addWidget(panel);
        stage.frame();
    }
    void tapArrow(bool up) {
        // Moves the clock on, so that two taps in a row aren't taken for a double tap. The tap
        // lands 5 points inside the upper or lower edge, and the second after it lets the glide
        // finish.
        stage.clock += 1;
        stage.tap(130, up ? panel->getTop() - 5 : panel->getBottom() + 5);
        stage.run(1);
    }

    GuiStage stage;
    GUIScrollPanel* panel = GUIScrollPanel::scrollPanel();
    Faded* items[10];
};

}  // namespace

TEST_F(ScrollPanel, ArrowsGlideByOneItemAndStopAtTheEnds) {
    EXPECT_EQ(panel->getScrollY(), 0);
    tapArrow(false);
    EXPECT_EQ(panel->getScrollY(), 40);
    tapArrow(true);
    EXPECT_EQ(panel->getScrollY(), 0);
    tapArrow(true);
    EXPECT_EQ(panel->getScrollY(), 0);
    panel->setScrollDown();
    EXPECT_EQ(panel->getScrollY(), 240);
    tapArrow(false);
    EXPECT_EQ(panel->getScrollY(), 240);

    panel->setScrollUp();
    panel->scrollDown(80);
    stage.run(0.1f);
    const int onTheWay = panel->getScrollY();
    // The item arrives in the middle of a glide. The position may move on a little in the next two
    // frames but must not jump, and the glide still ends at its target of 80.
    panel->addScrollItem(create<Faded>());
    stage.frame();
    stage.frame();
    EXPECT_NEAR(panel->getScrollY(), onTheWay, 5) << "items that come don't push the others";
    stage.run(1);
    EXPECT_EQ(panel->getScrollY(), 80);
}

TEST_F(ScrollPanel, ItemsFadeAtTheEdgesAndSnapAfterADrag) {
    panel->setScrollY(10);
    // Ten of the item's 40 points are cut off. This fits a fade that ends at half the height: 255
    // * (20 - 10) / 20 = 127. With 30 cut off the item is hidden.
    EXPECT_EQ(items[0]->opacity, 127);
    EXPECT_EQ(items[1]->opacity, 255);
    panel->setScrollY(30);
    EXPECT_TRUE(items[0]->getIsHidden());
    EXPECT_TRUE(items[5]->getIsHidden());

    const auto afterDragBy = [&](float points) {
        panel->setScrollUp();
        stage.drag({130, 200}, {130, 200 + points}, 5);
        stage.run(1);
        return panel->getScrollY();
    };
    // After the release the panel settles on the nearest multiple of 40: 15 falls back to 0, while
    // 25 is past the half and goes on to 40.
    EXPECT_EQ(afterDragBy(15), 0);
    EXPECT_EQ(afterDragBy(25), 40);
}

TEST_F(ScrollPanel, KeepsTheActiveItemInTheMiddle) {
    panel->setActiveItem(4);
    // Index 4 counts from the bottom, so of ten items it is items[5]. Its bottom plus half its
    // height, 20, gives its middle, and the content's bottom brings that into the panel's
    // coordinates.
    const int middle = items[5]->getBottom() + 20 + panel->getContent()->getBottom();
    EXPECT_EQ(middle, panel->getHeight() / 2);
    panel->setActiveItem(9);
    // Index 9 is the topmost item; centring it would leave empty room above, so the position stops
    // at 0.
    EXPECT_EQ(panel->getScrollY(), 0) << "without a gap";
}
