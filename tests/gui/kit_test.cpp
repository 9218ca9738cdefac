#include <gtest/gtest.h>

#include "game/gui/kit/layout.h"
#include "tests/stage/gui_stage.h"

using namespace Gui::Layout;

namespace {

GUIFrame* box(int width, int height) { return GUIFrame::frame(width, height); }

}  // namespace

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
    EXPECT_EQ(getWidgetMaxWidth(first), 300);
    EXPECT_EQ(getFrameFreeHorizontalSpace(frame), 140);
    second->setWidth(500);
    EXPECT_EQ(getFrameFreeHorizontalSpace(frame), 0);

    setWidgetWidthAndHeightToMax(first);
    EXPECT_EQ(first->getWidthAndHeight(), (engine::Size{300, 100}));
    frame->setLayout(GUIFrame::Block);
    EXPECT_EQ(getWidgetMaxWidth(first), 0);
}

TEST(LayoutHelpers, MakeFramesAsLargeAsTheLargest) {
    GuiStage stage;
    const std::vector<GUIFrame*> frames = {box(1, 40), box(1, 60), box(1, 10)};
    frames[2]->setIsAutoHeight(true);
    setSizeIToMax<&GUIWidget::getHeight, &GUIWidget::setHeight, &GUIFrame::setIsAutoHeight>(frames);
    for (const GUIFrame* frame : frames) EXPECT_EQ(frame->getHeight(), 60);
    EXPECT_FALSE(frames[2]->getIsAutoHeight());
}
