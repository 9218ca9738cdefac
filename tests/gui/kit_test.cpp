/*
 * Tests the layout helpers on bare frames and the ready-made buttons through simulated taps. The
 * helper tests set up a frame and compare the room reported with sums of margins, spaces and
 * widths. The button tests add a button to the root of the stage, tap it or set its state, and
 * then look at callback results and at which of its two tilesets is visible.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/gui/kit/default_buttons.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "tests/stage/gui_stage.h"

using namespace Gui::Layout;
using testing::ElementsAre;
namespace Button = Gui::Default::Button;

namespace {

GUIFrame* box(int width, int height) { return GUIFrame::frame(width, height); }

}  // namespace

// The frame of 320 with side margins of 10 offers 300. In a row, widths and the space between them
// are used up: 300 - 100 - 50 - 10 = 140, while the height of 100 stays free across it. A widget's
// own maximum leaves itself out: 300 - 50 - 10 = 240.
TEST(LayoutHelpers, TellTheRoomThatIsLeft) {
    GuiStage stage;
    GUIFrame* const frame = GUIFrame::frame(320, 100);
    GUIFrame *first = box(100, 10), *second = box(50, 20);
    frame->setClientMargin(10, 0, 10, 0)->setLayout(GUIFrame::Row, 10);
    EXPECT_EQ(getFrameFreeHorizontalSpace(frame), 0) << "nothing stands in it";
    frame->addWidget(first)->addWidget(second);
    EXPECT_EQ(getFrameFreeHorizontalSpace(frame), 140);
    EXPECT_EQ(getFrameFreeVerticalSpace(frame), 100);
    EXPECT_EQ(getWidgetMaxWidth(first), 240);
    second->setIsVisible(false);
    // The two helpers treat an invisible neighbour differently: the maximum width ignores it, the
    // free space still counts it.
    EXPECT_EQ(getWidgetMaxWidth(first), 300);
    EXPECT_EQ(getFrameFreeHorizontalSpace(frame), 140);
    second->setWidth(500);
    // 300 - 100 - 500 - 10 is negative, and the result stops at 0.
    EXPECT_EQ(getFrameFreeHorizontalSpace(frame), 0);

    setWidgetWidthAndHeightToMax(first);
    EXPECT_EQ(first->getWidthAndHeight(), (engine::Size{300, 100}));
    frame->setLayout(GUIFrame::Block);
    // No maximum is worked out for a widget in a block layout, where rows wrap.
    EXPECT_EQ(getWidgetMaxWidth(first), 0);
}

TEST(LayoutHelpers, MakeFramesAsLargeAsTheLargest) {
    GuiStage stage;
    const std::vector<GUIFrame*> frames = {box(1, 40), box(1, 60), box(1, 10)};
    frames[2]->setIsAutoHeight(true);
    // The getter, the setter and the switch for automatic size are template arguments, so one
    // helper can serve either direction. Automatic height must go off, or the third frame would
    // fall back to the size of its content.
    setSizeIToMax<&GUIWidget::getHeight, &GUIWidget::setHeight, &GUIFrame::setIsAutoHeight>(frames);
    for (const GUIFrame* frame : frames) EXPECT_EQ(frame->getHeight(), 60);
    EXPECT_FALSE(frames[2]->getIsAutoHeight());
}

class Buttons : public testing::Test {
protected:
    // Returns the type it was given, so the tests can call what a particular button adds to a
    // widget.
    template <class T>
    T* add(T* button) {
        stage.root.addWidget(button);
        return button;
    }
    // Tileset 0 is the normal look and 1 the pressed one. Exactly one may be visible, which is
    // checked with each call.
    static bool looksPressed(const GUIWidget* button) {
        EXPECT_NE(button->getTileset(0)->getIsVisible(), button->getTileset(1)->getIsVisible());
        return button->getTileset(1)->getIsVisible();
    }

    GuiStage stage;
};

TEST_F(Buttons, RunTheirCallbackUntilAnotherDelegateTakesOver) {
    int clicks = 0;
    auto* button = add(Button::Detail::createThinButtonFrame(
        Button::Detail::thinButtonNormalTilesetPatternName(),
        Button::Detail::thinButtonPressedTilesetPatternName(), "Да", [&] { ++clicks; }, 200));
    EXPECT_EQ(button->getWidthAndHeight(), (engine::Size{200, 34}));
    stage.doubleTap(button);
    stage.frame();
    EXPECT_EQ(clicks, 1) << "two quick taps are one click";

    auto* listener = add(engine::create<Listener>());
    // Setting a delegate replaces the callback: the click count stays at 1 and the tap arrives
    // with the id 7.
    button->setDelegate(listener, 7);
    stage.tap(button);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(listener->heard.back().id, 7);
}

TEST_F(Buttons, LookPressedWhileTouchedOrSelected) {
    auto* button = add(Button::createThinButtonFrame("Да"));
    EXPECT_EQ(button->getWidth(),
              20 + GUILabel::labelWithString("Да", Gui::Default::Font::normal())->getWidth());
    EXPECT_FALSE(looksPressed(button));
    button->setIsTouched(true);
    EXPECT_TRUE(looksPressed(button));
    button->setIsSelected(true);
    button->setIsTouched(false);
    EXPECT_TRUE(looksPressed(button));
    // Being disabled outranks being selected, even if the selection is set again afterwards.
    button->setIsEnabled(false);
    EXPECT_FALSE(looksPressed(button));
    button->setIsSelected(true);
    EXPECT_FALSE(looksPressed(button)) << "disabled";
}

TEST_F(Buttons, CheckBoxesTellEveryChangeOnce) {
    std::vector<bool> states;
    const auto listen = [&](bool checked) { states.push_back(checked); };
    auto* box =
        add(engine::create<Gui::CheckButton>(listen, Button::Detail::thinButtonNormalTilesetPatternName(),
                                             Button::Detail::thinButtonPressedTilesetPatternName(),
                                             [](GUIFrame* frame) { frame->setWidthAndHeight(50, 34); }));
    stage.tap(box);
    EXPECT_TRUE(looksPressed(box));
    box->setIsChecked(true);
    stage.tap(box);
    EXPECT_FALSE(looksPressed(box));
    // The first false is told before any tap. Setting the checked state it already has adds
    // nothing, so the two taps account for the other two entries.
    EXPECT_THAT(states, ElementsAre(false, true, false));
}

TEST_F(Buttons, CheckBoxesShowTheirMark) {
    auto* box = add(Button::createThinCheckboxWithImageAndTextH44("", "Лечить всех"));
    EXPECT_EQ(box->getHeight(), 44);
    const auto* mark = stage.find<GUILazySprite>([](GUILazySprite& it) { return it.getIsPined(); });
    ASSERT_TRUE(mark);
    // Each round checks the mark first and then taps, so the next round expects the opposite
    // state.
    for (const bool checked : {false, true, false}) {
        EXPECT_EQ(mark->getIsVisible(), checked);
        stage.tap(box);
    }
}

TEST_F(Buttons, ACallbackMayRemoveItsButton) {
    // The callback captures this variable by reference because the button doesn't exist yet when
    // the lambda is written. By the time of the tap it is set.
    Gui::TextButton* button = nullptr;
    button = add(Button::createWindowGuiButtonFrame("Прочь", [&] {
        stage.root.removeAllWidgets();
        // The button is already out of its frame here, yet it must stay alive until its own
        // callback returns.
        button->setText("Готово");
    }));
    stage.tap(button);
    EXPECT_EQ(stage.root.getWidgetCount(), 0);
}
