#include "game/gui/kit/layout.h"

#include "game/gui/widgets/frame.h"

namespace Gui::Layout {

namespace {

struct Axis {
    int along, across;  // the layouts that stand in line and side by side
    int (GUIFrame::*room)() const;
    int (GUIWidget::*length)() const;
};
constexpr Axis Horizontal{GUIFrame::Row, GUIFrame::Column, &GUIFrame::getClientWidth, &GUIWidget::getWidth};
constexpr Axis Vertical{GUIFrame::Column, GUIFrame::Row, &GUIFrame::getClientHeight, &GUIWidget::getHeight};

/// extraWidgets: how many more than those that count need a space.
template <class Condition>
int freeSpace(const GUIFrame& frame, const Axis& axis, int extraWidgets, const Condition& counts) {
    int room = (frame.*axis.room)();
    if (frame.getLayout() == axis.across) return room;
    if (frame.getLayout() != axis.along || frame.getWidgets().empty()) return 0;
    for (const auto& widget : frame.getWidgets()) {
        if (counts(*widget)) room -= (*widget.*axis.length)() + frame.getLayoutSpace();
    }
    return std::max(room - extraWidgets * frame.getLayoutSpace(), 0);
}

int spaceIn(const GUIFrame& frame, const Axis& axis) {
    return freeSpace(frame, axis, -1, [](const GUIWidget&) { return true; });
}

int spaceFor(const GUIWidget& widget, const Axis& axis) {
    return freeSpace(*widget.getParentFrame(), axis, 0, [&](const GUIWidget& other) {
        return &other != &widget && other.getIsVisible() && !other.getIsPined();
    });
}

}  // namespace

int getFrameFreeHorizontalSpace(const GUIFrame* frame) { return spaceIn(*frame, Horizontal); }
int getFrameFreeVerticalSpace(const GUIFrame* frame) { return spaceIn(*frame, Vertical); }
int getWidgetMaxWidth(const GUIWidget* widget) { return spaceFor(*widget, Horizontal); }
int getWidgetMaxHeight(const GUIWidget* widget) { return spaceFor(*widget, Vertical); }

void setWidgetWidthToMax(GUIWidget* widget) { widget->setWidth(getWidgetMaxWidth(widget)); }
void setWidgetHeightToMax(GUIWidget* widget) { widget->setHeight(getWidgetMaxHeight(widget)); }

void setWidgetWidthAndHeightToMax(GUIWidget* widget) {
    setWidgetWidthToMax(widget);
    setWidgetHeightToMax(widget);
}

}  // namespace Gui::Layout
