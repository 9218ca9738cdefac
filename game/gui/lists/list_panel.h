#pragma once

#include <boost/function.hpp>
#include <vector>

#include "game/gui/lists/scroll.h"

class GUISprite;

/// A list that scrolls: a column or a row of any widgets, moved by a finger and coasting after it. All items
/// live as long as they are listed; for thousands of rows take a GUIListView.
///
///     GUIListPanel* const list = GUIListPanel::listPanel(false);
///     list->setWidthAndHeight(250, 300);
///     for (const Friend& it : friends) list->addListItem(row(it));
///
/// It tells its delegate in ShadowsChanged whether more lies before or behind what is seen.
class GUIListPanel : public GUIFrame {
public:
    static GUIListPanel* listPanel(bool horizontal, bool scrollBarOnLeft = false);
    explicit GUIListPanel(bool horizontal, bool scrollBarOnLeft = false);

    // Items, from the top or the left. Index 0 of a vertical list is the lowest one.
    void addListItem(GUIWidget* widget);
    /// Lower orders come first in a vertical list, higher ones in a horizontal one.
    void insertListItem(GUIWidget* widget, int order);
    /// In front of the first item that comesBefore(widget, item) names; otherwise at the end.
    void insertListItem(GUIWidget* widget, const boost::function<bool(GUIWidget*, GUIWidget*)>& comesBefore);
    void removeListItem(GUIWidget* widget);
    void clearList();
    GUIWidget* getListItem(int index) const { return content->getWidget(index); }
    GUIWidget* getListItemById(long id) const { return content->getWidgetById(int(id)); }
    int getListSize() const { return content->getWidgetCount(); }
    /// The frame that holds the items.
    GUIFrame* getContent() const { return content; }

    // Each answers the index of the selected item, or -1.
    int selectListItem(GUIWidget* widget) { return content->selectWidget(widget); }
    int selectListItemById(long id) { return selectListItem(getListItemById(id)); }
    /// The nearest one that there is.
    int selectListItemByIndex(int index);

    // Layout of the items.
    void setListSpace(int space);
    int getListSpace() const { return content->getLayoutSpace(); }
    void setListMargin(int left, int bottom, int right, int top);
    void setListItemsAnchor(int placeFlags) { content->setLayoutAnchor(placeFlags); }
    /// Where a list stands that is shorter than the panel.
    void setMinListAnchor(int placeFlags) { shortAnchor = placeFlags; }
    /// Items stay where they are until refreshListLayout().
    void stopListLayout() { content->setLayout(NoLayout, getListSpace()); }
    void refreshListLayout();
    int getContentWidth() const { return content->getWidth(); }
    int getContentHeight() const { return content->getHeight(); }
    int getListClientWidth() const;
    int getListClientHeight() const;
    void resizeByContent(bool byWidth, bool byHeight);

    // Scrolling, in points from the first item.
    int getScrollPosition() const;
    /// How much doesn't fit.
    int getScrollLength() const;
    void setScrollPosition(int position);
    /// Vertical lists only: puts the widget, an item or part of one, at the top.
    void setScrollPositionToWidget(GUIWidget* widget);
    void setScrollMode(GUIScroll::Mode mode) { scroll->setScrollMode(mode); }
    void stopInertiaAction();

    // What is seen at the ends: the shadow while items lie beyond, the edge otherwise. Null for nothing.
    void setLowShadow(GUISprite* shadow, GUISprite* edge);
    void setHighShadow(GUISprite* shadow, GUISprite* edge);
    /// Off: the owner places them.
    void setAutoShadowPosition(bool on) { autoShadows = on; }
    void refreshShadows();
    void refreshShadowsPositions();

    void refreshList();
    /// Hides the items that can't be seen.
    void refreshListItemVisible();

    void update(float dt) override;
    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void updateClient() override;

private:
    enum class Inertia { Idle, Dragged, Coasting };
    struct End {
        GUISprite* shadow = nullptr;
        GUISprite* edge = nullptr;
    };

    int offset() const;
    void append(GUIWidget* widget);
    void setEnd(End& end, GUISprite* shadow, GUISprite* edge);
    void measureSpeed(float dt);
    void coast(float dt);

    bool horizontal, scrollBarOnLeft;
    GUIFrame* content;
    GUIScroll* scroll;
    End low, high;
    bool autoShadows = true;
    int shortAnchor;
    int nextOrder = 0;

    Inertia inertia = Inertia::Idle;
    std::vector<float> speeds;  // of the drag, the newest last
    float sampleTime = 0, speed = 0;
    int lastPosition = 0;  // when the speed was last measured, or the list refreshed
    float rest = 0;        // of a point, for the next step
};
