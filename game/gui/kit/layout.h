#pragma once

#include <algorithm>

class GUIFrame;
class GUIWidget;

/// How much room is left in columns and rows, and widgets that take it. Never negative; 0 in other layouts.
namespace Gui::Layout {

/// Of the client area, all children counted.
int getFrameFreeHorizontalSpace(const GUIFrame* frame);
int getFrameFreeVerticalSpace(const GUIFrame* frame);

/// What the widget's siblings leave to it; invisible and pinned ones need nothing. The widget must be in a
/// frame.
int getWidgetMaxWidth(const GUIWidget* widget);
int getWidgetMaxHeight(const GUIWidget* widget);
void setWidgetWidthToMax(GUIWidget* widget);
void setWidgetHeightToMax(GUIWidget* widget);
void setWidgetWidthAndHeightToMax(GUIWidget* widget);

/// Makes all frames as large as the largest of them:
/// setSizeIToMax<&GUIWidget::getHeight, &GUIWidget::setHeight, &GUIFrame::setIsAutoHeight>(frames)
template <auto getter, auto setter, auto autoSetter, class Range>
void setSizeIToMax(const Range& frames) {
    int largest = 0;
    for (GUIFrame* frame : frames) largest = std::max(largest, (frame->*getter)());
    for (GUIFrame* frame : frames) {
        (frame->*autoSetter)(false);
        (frame->*setter)(largest);
    }
}

}  // namespace Gui::Layout
