#pragma once

#include "game/gui/widgets/frame.h"

/// A scroll bar: shows a position out of a number of positions. It moves nothing but its slider; the owner
/// sets length and position, and hears of what the player does to the bar.
class GUIScroll : public GUIFrame {
public:
    enum Mode {
        Hidden = 0,
        Shown = 1,
        AutoHide = 2,  // seen for a moment after each change
    };

    /// granulated: one slot for each position, like the dots of pages. The owner then hears ScrollChosen.
    static GUIScroll* createScroll(bool vertical, bool granulated, int railOpacity = 255);
    GUIScroll(bool vertical, bool granulated, int railOpacity);

    /// At least 1.
    void setScrollLength(int length);
    int getScrollLength() const { return length; }
    /// From 0, which is at the top or the left.
    void setScrollPosition(int position);
    int getScrollPosition() const { return position; }
    void setScrollMode(Mode mode);
    /// An AutoHide bar is seen for both times together, in seconds.
    void setScrollShowTime(float seconds) { showTime = seconds; }
    void setScrollHideTime(float seconds) { hideTime = seconds; }

    void update(float dt) override;
    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    int railLength() const { return vertical ? getHeight() : getWidth(); }
    void addSlots();
    void addSlider();
    void onSliderDragged();
    void choose(const GUIWidget& slot);
    void report(int action, int param);

    bool vertical, granulated;
    Mode mode = Shown;
    int length = 1, position = 0;
    GUIWidget* slider = nullptr;
    float showTime = 1, hideTime = 0, shownFor = 0;
};
