#pragma once

#include "game/gui/widgets/frame.h"

class GUISpriteButton;

/// An item of a GUIScrollPanel, which fades it at both ends. Items decide what that looks like.
class GUIScrollItem : public GUIFrame {
public:
    virtual void setItemOpacity(int /*opacity*/) {}
    virtual void setItemColor(const engine::Rgb& /*color*/) {}
};

/// A strip of items between two arrows. It glides in steps, so that no item stays half in sight.
///
///     panel->setHeight(panel->getGranulatedHeight(5));  // room for five items
class GUIScrollPanel : public GUIFrame {
public:
    static GUIScrollPanel* scrollPanel();
    GUIScrollPanel();

    // Items, from the top.
    virtual void addScrollItem(GUIScrollItem* item);
    virtual void removeScrollItem(GUIScrollItem* item);
    virtual void removeAllScrollItems();
    int getScrollItemsCount() const { return content->getWidgetCount(); }
    GUIScrollItem* getScrollItem(int index) const { return content->getWidget<GUIScrollItem>(index); }
    GUIScrollItem* getScrollItemById(int id) const;
    /// The frame that holds the items.
    GUIFrame* getContent() const { return content; }

    /// In points per second.
    void setScrollSpeed(float value) { speed = value; }
    /// What an arrow moves; at first the height of the first item.
    void setScrollAmount(float value) { step = value; }
    /// The height of a panel with room for so many steps.
    int getGranulatedHeight(int steps) const;
    /// Keeps this item in the middle; -1 for none.
    void setActiveItem(int index);

    // At once:
    void setScrollUp();    // to the first item
    void setScrollDown();  // to the last
    void setScrollY(int y);
    /// How far the items have moved up.
    int getScrollY() const;
    // Gliding, by so many points:
    void scrollUp(int points) { glideTo(getScrollY() - points); }    // towards the first item
    void scrollDown(int points) { glideTo(getScrollY() + points); }  // towards the last
    void stopScroll() { gliding = false; }

    void refresh();

    void update(float dt) override;
    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    int topEdge() const { return getHeight() - getClientTop(); }
    void glideTo(int scrollY);
    void moveContentTo(int bottom);
    void showEnds();
    void fadeItems();
    void snap();

    GUISpriteButton* upButton;
    GUISpriteButton* downButton;
    GUIFrame* content;
    float speed = 100, step = 0;
    int activeItem = -1, nextOrder = 0;
    bool gliding = false;
    int target = 0;      // the scroll position that the items glide to
    float position = 0;  // the one they have now, with its fraction
};
