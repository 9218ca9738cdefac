#pragma once

#include "game/gui/lists/scroll.h"

class GUILabel;
class GUISpriteButton;

/// A horizontal scroll bar between two arrows, with the number of the page below it. It reports ScrollChosen
/// when the player turns the page.
class GUIArrowScroll : public GUIFrame {
public:
    /// Only horizontal ones are drawn; a vertical one stays empty.
    static GUIArrowScroll* crearteArrowScroll(bool vertical, bool granulated);
    GUIArrowScroll(bool vertical, bool granulated);

    void setScrollLength(int length);
    int getScrollLength() const { return scroll ? scroll->getScrollLength() : 0; }
    void setScrollPosition(int position);
    int getScrollPosition() const { return scroll ? scroll->getScrollPosition() : 0; }
    void refreshScrollLabel();
    /// Turns a grid to that page, or to its first one when there is no such page any more.
    template <class Cells>
    void turn(Cells& cells, int& toPage) {
        if (toPage >= cells.getPageCount()) toPage = 0;
        cells.setPage(toPage);
        setScrollLength(cells.getPageCount());
        setScrollPosition(toPage);
    }

    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUISpriteButton* addArrow(float direction);
    void turnBy(int pages);
    void report(int action, int param);

    GUISpriteButton* previous = nullptr;
    GUISpriteButton* next = nullptr;
    GUIScroll* scroll = nullptr;
    GUILabel* page = nullptr;
};
