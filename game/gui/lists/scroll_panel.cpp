/*
 * Scrolls a column of items between two arrows by moving the frame that holds them. Arrows, glides
 * and direct jumps go through moveContentTo(), which keeps the content within its ends and then
 * updates arrows and fading. A drag moves the content by itself, so onWidgetAction() calls
 * showEnds() for it and lets snap() tidy up when the touch ends. Heights count up from the bottom
 * of the panel, so the scroll position grows as the content rises.
 */
#include "game/gui/lists/scroll_panel.h"

#include <algorithm>

#include "game/gui/widgets/sprite_button.h"

GUIScrollPanel* GUIScrollPanel::scrollPanel() { return engine::create<GUIScrollPanel>(); }

GUIScrollPanel::GUIScrollPanel() : content(column()) {
    const auto addArrow = [this] {
        auto* const button = GUISpriteButton::buttonWithName("static/data/gui/main_menu/main_scroll_btn.png");
        button->setIsPined(true);
        button->setDelegate(this, 0);
        addWidget(button, 1);
        return button;
    };
    setIsClipTouchesY(true);
    downButton = addArrow();
    upButton = addArrow();
    upButton->setSpriteScaleY(-1);
    // Keeps the client area clear of both arrows; topEdge() and the lower limit of the content are
    // taken from it.
    setClientMargin(0, downButton->getHeight(), 0, upButton->getHeight());
    content->setDelegate(this, 0);
    content->setIsScrollable(true);
    content->setPosition(0, 0, Place::Left | Place::Top);
    addWidget(content);
}

void GUIScrollPanel::addScrollItem(GUIScrollItem* item) {
    if (!item) return;
    // The first item sets the step unless the owner has already chosen one. The order number only
    // grows, so a new item comes after the earlier ones even when some were removed.
    if (step == 0) step = float(item->getHeight());
    content->addWidget(item, 0, nextOrder++);
}

void GUIScrollPanel::removeScrollItem(GUIScrollItem* item) { content->removeWidget(item, false); }
void GUIScrollPanel::removeAllScrollItems() { content->removeAllWidgets(false); }

GUIScrollItem* GUIScrollPanel::getScrollItemById(int id) const {
    return dynamic_cast<GUIScrollItem*>(content->getWidgetById(id));
}

// With a step of 40 and arrows of 20, five steps need 240. The step is 0 until an item is added or
// setScrollAmount() is called, so ask after that.
int GUIScrollPanel::getGranulatedHeight(int steps) const {
    return int(steps * step + getClientBottom() + getClientTop());
}

void GUIScrollPanel::setActiveItem(int index) {
    activeItem = index;
    refresh();
}

void GUIScrollPanel::refresh() {
    content->setIsVisible(getClientWidth() > 0 && getClientHeight() > 0);
    upButton->setPosition((getWidth() - upButton->getWidth()) / 2, getHeight() - 1, Place::Left | Place::Top);
    downButton->setPosition((getWidth() - downButton->getWidth()) / 2, 0, Place::BottomLeft);
    const GUIScrollItem* const active = getScrollItem(activeItem);
    // Puts the middle of the active item on the middle of the panel: in a height of 240, an item
    // of 40 that begins at 120 in the content needs the content at 120 - 20 - 120 = -20. Near the
    // ends the limits win. Without an active item this only applies the limits again.
    moveContentTo(active ? getHeight() / 2 - active->getHeight() / 2 - active->getBottom()
                         : content->getBottom());
}

void GUIScrollPanel::setWidthAndHeight(int width, int height) {
    GUIFrame::setWidthAndHeight(width, height);
    refresh();
}

// Where the items are.

/// As far as the ends allow: short contents hang from the top, long ones leave no gap.
void GUIScrollPanel::moveContentTo(int bottom) {
    const int first = topEdge() - content->getHeight();
    // At first the content touches the top edge. With edges at 20 and 220, a content of 400 may
    // lie from -180 to 20, while one of 100 can only lie at 120. The inner max also keeps the
    // bounds in order for std::clamp.
    const int top = std::clamp(bottom, first, std::max(first, getClientBottom())) + content->getHeight() - 1;
    // Placed by its top, so that the items stay where they are when others come.
    content->setPosition((getWidth() - content->getWidth()) / 2, top, Place::Left | Place::Top);
    showEnds();
}

void GUIScrollPanel::setScrollUp() { moveContentTo(topEdge() - content->getHeight()); }
void GUIScrollPanel::setScrollDown() { moveContentTo(getClientBottom()); }

void GUIScrollPanel::setScrollY(int y) {
    moveContentTo(topEdge() - content->getHeight() + y);
    // While there is an active item, this centres it again, so y lasts only without one.
    refresh();
}

int GUIScrollPanel::getScrollY() const { return content->getBottom() + content->getHeight() - topEdge(); }

void GUIScrollPanel::showEnds() {
    const bool visible = content->getIsVisible();
    downButton->setIsVisible(visible && content->getBottom() < getClientBottom());
    upButton->setIsVisible(visible && getScrollY() > 0);
    fadeItems();
}

/// Items that reach over an edge fade until half of them is beyond it.
void GUIScrollPanel::fadeItems() {
    for (int i = 0; i < getScrollItemsCount(); ++i) {
        GUIScrollItem& item = *getScrollItem(i);
        const int bottom = item.getBottom() + content->getBottom(), top = bottom + item.getHeight();
        const int middle = (bottom + top) / 2, half = std::max(item.getHeight() / 2, 1);
        // Runs from half at full sight down to 0 when the middle is on the edge: an item of 40
        // whose middle is 10 inside gets 10 * 255 / 20 = 127. Half is at least 1, so a flat item
        // doesn't divide by zero.
        const int inside = bottom < getClientBottom() ? middle - getClientBottom()
                           : top > topEdge()          ? topEdge() - middle
                                                      : half;
        item.setIsHidden(inside < 0);
        if (inside >= 0) item.setItemOpacity(inside * 255 / half);
    }
}

// Gliding.

void GUIScrollPanel::glideTo(int scrollY) {
    gliding = true;
    target = scrollY;
    // Starts from where the items are now, not from the old target, so quick clicks on an arrow
    // don't add up.
    position = float(getScrollY());
}

void GUIScrollPanel::update(float dt) {
    if (gliding) {
        const float way = speed * dt;
        // Goes towards the target without passing it. The fraction is kept between frames: at 1.6
        // points a frame, 10 becomes 11.6 and then 13.2, shown as 11 and 13.
        position = std::clamp(float(target), position - way, position + way);
        const int wanted = int(position);
        moveContentTo(topEdge() - content->getHeight() + wanted);
        // When the content isn't where it was sent, it has met an end, and the glide would never
        // arrive.
        if (position == target || getScrollY() != wanted) stopScroll();
    }
    GUIFrame::update(dt);
}

void GUIScrollPanel::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action == Click || action == DoubleClick) {
        if (sender == upButton) scrollUp(int(step));
        if (sender == downButton) scrollDown(int(step));
    }
    if (sender != content) return;
    if (action == Drag) {
        stopScroll();
        showEnds();
    }
    if (action == TouchEnded) snap();
    if (action == Resized) refresh();
}

/// An item that the upper edge cuts glides into sight, or out of it, whichever is nearer.
void GUIScrollPanel::snap() {
    for (const auto& item : content->getWidgets()) {
        const int bottom = item->getBottom() + content->getBottom(), top = bottom + item->getHeight();
        if (bottom >= topEdge() || top <= topEdge()) continue;
        // With the edge at 220, an item from 190 to 230 has its middle at 210, below the edge, so
        // it comes down by 10 into sight. One from 210 to 250 goes up by 10 and out.
        const bool mostlyInside = topEdge() > (bottom + top) / 2;
        return mostlyInside ? scrollUp(top - topEdge()) : scrollDown(topEdge() - bottom);
    }
}
