/*
 * Shows a row or column of items through a window that can be dragged and coasts on after the
 * finger lifts. The items live in one content frame, and scrolling moves that frame. Its touches,
 * drags and changes of size arrive in onWidgetAction(). Moves end in refreshList(), which clamps
 * the content and then brings the scroll bar, the hidden items and the shadows into line with it.
 * update() samples the speed during a drag and spends it afterwards, and changes to the list or
 * its size stop the motion.
 */
#include "game/gui/lists/list_panel.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "game/gui/widgets/sprite.h"

namespace {

constexpr float SampleInterval = 0.05;  // seconds
// Ten samples of 0.05 seconds: the speed at release is the mean over the last half second at most.
constexpr size_t MaxSamples = 10;
constexpr float Deceleration = 200;  // points per second, each second

GUISprite* shadowPicture(const char* side) {
    GUISprite* const made =
        GUISprite::spriteWithName(std::string("static/data/gui/listpanel/shadow_") + side + ".png");
    made->setIsVisible(false);
    return made;
}

}  // namespace

GUIListPanel* GUIListPanel::listPanel(bool horizontal, bool scrollBarOnLeft) {
    return engine::create<GUIListPanel>(horizontal, scrollBarOnLeft);
}

GUIListPanel::GUIListPanel(bool horizontal, bool scrollBarOnLeft)
    : horizontal(horizontal),
      scrollBarOnLeft(scrollBarOnLeft),
      content(GUIFrame::frameAuto()),
      scroll(GUIScroll::createScroll(!horizontal, false)),
      shortAnchor(horizontal ? Place::Left | Place::CentreY : Place::CentreX | Place::Top) {
    setIsClipChildren(horizontal, !horizontal);
    content->setPosition(0, 0, shortAnchor);
    content->setLayout(horizontal ? Row : Column);
    // Makes the panel hear of drags, touches and new sizes of the content; refreshing after items
    // change rests on this.
    content->setDelegate(this, 0);
    content->setIsScrollable(true);
    content->setIsPined(true);
    addWidget(content);
    scroll->setIsPined(true);
    scroll->setScrollMode(GUIScroll::AutoHide);
    addWidget(scroll, 1);
    setLowShadow(shadowPicture(horizontal ? "left" : "top"), nullptr);
    setHighShadow(shadowPicture(horizontal ? "right" : "bottom"), nullptr);
}

// Items.

/// A column is built from the bottom up, so that later items need higher orders; a row takes them as they
/// come. Now: a link in a list may fill that list anew, and who fills it measures it right after.
void GUIListPanel::append(GUIWidget* widget) {
    content->addWidget(widget, 0, horizontal ? 0 : nextOrder++, true);
}

void GUIListPanel::addListItem(GUIWidget* widget) {
    if (!widget) return;
    append(widget);
    // The list isn't refreshed here: when the content changes its size, its Resized action does
    // that.
    stopInertiaAction();
}

void GUIListPanel::insertListItem(GUIWidget* widget, int order) {
    content->addWidget(widget, 0, order);
    // Keeps later appended items behind this one: with nextOrder at 3, an order of 7 raises it to
    // 8 and an order of 1 leaves it at 3.
    nextOrder = std::max(nextOrder, order + 1);
    stopInertiaAction();
}

void GUIListPanel::insertListItem(GUIWidget* widget,
                                  const boost::function<bool(GUIWidget*, GUIWidget*)>& comesBefore) {
    auto items = content->getWidgets();
    // A column holds its widgets last first, so they are turned round to be searched in the order
    // of the list.
    if (!horizontal) std::reverse(items.begin(), items.end());
    const auto behind = std::find_if(items.begin(), items.end(),
                                     [&](const auto& item) { return comesBefore(widget, item.get()); });
    addListItem(widget);
    // Appending a widget that is already in the list moves it to the end. To put B into A, C, D, B
    // is appended first, then C and D again, which gives A, B, C, D. The walk goes over a copy, as
    // the content's own order changes meanwhile.
    std::for_each(behind, items.end(), [&](const auto& item) { append(item.get()); });
}

void GUIListPanel::removeListItem(GUIWidget* widget) {
    content->removeWidget(widget, false);
    stopInertiaAction();
}

void GUIListPanel::clearList() {
    content->removeAllWidgets(false);
    nextOrder = 0;
    refreshList();
    stopInertiaAction();
}

int GUIListPanel::selectListItemByIndex(int index) {
    // With four items, 9 becomes 3 and -1 becomes 0. The inner max() keeps the upper bound at 0
    // for an empty list, since std::clamp needs bounds in order.
    return selectListItem(getListItem(std::clamp(index, 0, std::max(getListSize() - 1, 0))));
}

// Layout.

void GUIListPanel::setListSpace(int space) {
    content->setLayout(horizontal ? Row : Column, space);
    stopInertiaAction();
}

void GUIListPanel::refreshListLayout() { content->setLayout(horizontal ? Row : Column, getListSpace()); }

void GUIListPanel::setListMargin(int left, int bottom, int right, int top) {
    content->setClientMargin(left, bottom, right, top);
}

int GUIListPanel::getListClientWidth() const {
    return getClientWidth() - content->getClientLeft() - content->getClientRight();
}

int GUIListPanel::getListClientHeight() const {
    return getClientHeight() - content->getClientTop() - content->getClientBottom();
}

void GUIListPanel::resizeByContent(bool byWidth, bool byHeight) {
    setWidthAndHeight(byWidth ? getClientLeft() + getContentWidth() + getClientRight() : getWidth(),
                      byHeight ? getClientBottom() + getContentHeight() + getClientTop() : getHeight());
}

void GUIListPanel::setWidthAndHeight(int width, int height) {
    // Read before the size changes, because the offset of a column is measured from the panel's
    // top and would come out differently afterwards.
    const int position = getScrollPosition();
    GUIFrame::setWidthAndHeight(width, height);
    if (horizontal) {
        scroll->setWidthAndHeight(getWidth(), scroll->getHeight());
        scroll->setPosition(0, 0, Place::BottomLeft);
        content->setPosition(content->getX(), getClientBottom() + getClientHeight() / 2,
                             content->getPlaceFlags());
    } else {
        scroll->setWidthAndHeight(scroll->getWidth(), getHeight());
        scroll->setPosition(scrollBarOnLeft ? 0 : getWidth() - 1, 0,
                            (scrollBarOnLeft ? Place::Left : Place::Right) | Place::Bottom);
        content->setPosition(getClientLeft() + getClientWidth() / 2, content->getY(),
                             content->getPlaceFlags());
    }
    refreshShadowsPositions();
    setScrollPosition(position);
    stopInertiaAction();
}

/// Across its direction the panel is never smaller than the items.
void GUIListPanel::updateClient() {
    // Once grown, the panel is as large as the content and the test fails, so a further call
    // doesn't resize it again.
    if (horizontal && getClientHeight() < getContentHeight()) resizeByContent(false, true);
    if (!horizontal && getClientWidth() < getContentWidth()) resizeByContent(true, false);
}

// Scrolling.

/// How far the content has moved towards its end; negative while it stands off the beginning.
int GUIListPanel::offset() const {
    if (horizontal) return getClientLeft() - content->getLeft();
    // Heights count from the bottom. Without margins, content 250 high in a panel of 100 has its
    // bottom at -150 at the beginning, so the offset is -150 + 250 - 100 = 0; at the end the
    // bottom is at 0 and the offset is 150, the scroll length.
    return getClientTop() + content->getBottom() + getContentHeight() - getHeight();
}

int GUIListPanel::getScrollPosition() const { return std::max(offset(), 0); }

int GUIListPanel::getScrollLength() const {
    return std::max(
        horizontal ? getContentWidth() - getClientWidth() : getContentHeight() - getClientHeight(), 0);
}

void GUIListPanel::setScrollPosition(int position) {
    // Uses offset() and not getScrollPosition(), so that content standing off the beginning is
    // brought back by the whole distance. To go forward a row moves left and a column moves up.
    const int way = position - offset();
    content->setPosition(content->getX() - (horizontal ? way : 0), content->getY() + (horizontal ? 0 : way),
                         content->getPlaceFlags());
    refreshList();
}

void GUIListPanel::setScrollPositionToWidget(GUIWidget* widget) {
    if (!widget || horizontal) return;
    // Goes through world coordinates, so the widget may also lie deeper inside an item. In content
    // 250 high, a widget 20 high with its bottom at 180 gives position 50, which puts its top at
    // the top of the view.
    const float bottom = content->toLocal(widget->toWorld({})).y;
    setScrollPosition(getContentHeight() - int(bottom) - widget->getHeight());
}

void GUIListPanel::refreshList() {
    // Clamping comes first, since the length and position below are read from where the content
    // then stands.
    horizontal ? content->clampPositionX(shortAnchor) : content->clampPositionY(shortAnchor);
    const int length = getScrollLength();
    scroll->setIsVisible(length > 0);
    if (std::max(length, 1) != scroll->getScrollLength()) scroll->setScrollLength(length);
    scroll->setScrollPosition(getScrollPosition());
    // During a drag lastPosition belongs to measureSpeed(). Moving it along here would make the
    // distance of each sample zero.
    if (inertia != Inertia::Dragged) lastPosition = getScrollPosition();
    refreshListItemVisible();
    refreshShadows();
}

void GUIListPanel::refreshListItemVisible() {
    const int room = horizontal ? getClientWidth() : getClientHeight();
    const int start =
        horizontal ? content->getLeft() - getClientLeft() : content->getBottom() - getClientBottom();
    for (const auto& item : content->getWidgets()) {
        const int at = start + (horizontal ? item->getLeft() : item->getBottom());
        const int length = horizontal ? item->getWidth() : item->getHeight();
        // In a view of 100, an item 20 long is hidden at 100 or at -20, and stays shown at 99 or
        // -19, where a strip of it can still be seen.
        item->setIsHidden(at >= room || at + length <= 0);
    }
}

// Shadows.

void GUIListPanel::setLowShadow(GUISprite* shadow, GUISprite* edge) { setEnd(low, shadow, edge); }
void GUIListPanel::setHighShadow(GUISprite* shadow, GUISprite* edge) { setEnd(high, shadow, edge); }

void GUIListPanel::setEnd(End& end, GUISprite* shadow, GUISprite* edge) {
    // The old pictures leave before the new ones are stored. Null is allowed for either and leaves
    // that picture out.
    removeWidget(end.shadow, false);
    removeWidget(end.edge, false);
    end = {shadow, edge};
    for (GUISprite* const picture : {shadow, edge}) {
        if (!picture) continue;
        picture->setIsPined(true);
        addWidget(picture, 2);
    }
    refreshShadowsPositions();
}

void GUIListPanel::refreshShadows() {
    const int position = getScrollPosition(), length = getScrollLength();
    // At each end the shadow means that there is more and the edge that there is none. The owner
    // gets both as bits: 2 at the beginning, 3 in the middle, 1 at the end and 0 when everything
    // fits.
    const bool before = length > 0 && position > 0, behind = position < length;
    const auto show = [](const End& end, bool more) {
        if (end.shadow) end.shadow->setIsVisible(more);
        if (end.edge) end.edge->setIsVisible(!more);
    };
    show(low, before);
    show(high, behind);
    if (GUIWidget* const owner = getDelegate()) {
        owner->addWidgetAction(this, getDelegateId(), ShadowsChanged, behind * 2 + before);
    }
}

void GUIListPanel::refreshShadowsPositions() {
    if (!autoShadows) return;
    const auto stretch = [&](GUISprite* picture) {
        if (!picture) return;
        const float across = horizontal ? picture->getSpriteHeight() : picture->getSpriteWidth();
        // A picture without size would mean a division by zero. Otherwise one 100 wide gets a
        // scale of 3 in a column panel 300 wide.
        if (across <= 0) return;
        horizontal ? picture->setSpriteScaleY(getHeight() / across)
                   : picture->setSpriteScaleX(getWidth() / across);
    };
    for (GUISprite* const picture : {low.shadow, low.edge, high.shadow, high.edge}) stretch(picture);
    // Only the right end of a row and the top of a column move with the panel's size; the opposite
    // ends aren't placed here.
    const End& far = horizontal ? high : low;
    for (GUISprite* const picture : {far.shadow, far.edge}) {
        if (!picture) continue;
        horizontal ? picture->setPosition(getWidth() - 1, 0, Place::Right | Place::Bottom)
                   : picture->setPosition(0, getHeight() - 1, Place::Left | Place::Top);
    }
}

// Coasting.

void GUIListPanel::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender != content) return;
    switch (action) {
        case TouchBegan: stopInertiaAction(); break;
        case Drag:
            if (inertia != Inertia::Dragged) {
                inertia = Inertia::Dragged;
                // Takes the first sample at once, so that a flick too short for a full interval
                // still has a speed.
                measureSpeed(SampleInterval);
            }
            refreshList();
            break;
        case TouchEnded:
            // Samples of 100, 200 and 300 give 200. Without samples the speed is still 0 from the
            // last stop, and coast() ends at its first call.
            if (!speeds.empty()) speed = std::accumulate(speeds.begin(), speeds.end(), 0.f) / speeds.size();
            speeds.clear();
            inertia = Inertia::Coasting;
            break;
        case Resized: refreshList(); break;
    }
}

void GUIListPanel::update(float dt) {
    if (inertia == Inertia::Dragged) measureSpeed(dt);
    if (inertia == Inertia::Coasting) coast(dt);
    GUIFrame::update(dt);
}

void GUIListPanel::measureSpeed(float dt) {
    sampleTime += dt;
    if (sampleTime < SampleInterval) return;
    // Keeps the remainder: two frames of 0.03 seconds give one sample and leave 0.01. A finger
    // that rests adds zeros, which pull the mean down, so a drag held still before release hardly
    // coasts.
    sampleTime -= SampleInterval;
    if (speeds.size() == MaxSamples) speeds.erase(speeds.begin());
    const int position = getScrollPosition();
    speeds.push_back((position - lastPosition) / SampleInterval);
    lastPosition = position;
}

void GUIListPanel::coast(float dt) {
    const float loss = Deceleration * dt;
    // Stops before the loss could turn the speed round.
    if (std::abs(speed) <= loss) return stopInertiaAction();
    speed -= std::copysign(loss, speed);
    rest += speed * dt;
    // The content moves by whole points and rest keeps the fraction. At speed 100 and dt 0.05 the
    // loss is 10, so 90 * 0.05 = 4.5 moves 4 points and keeps 0.5. int() cuts towards zero, so it
    // works the same backwards.
    const int step = int(rest), wanted = getScrollPosition() + step;
    rest -= step;
    if (step == 0) return;
    setScrollPosition(wanted);
    // setScrollPosition() clamps, so a position other than the wanted one means that the content
    // can go no further.
    if (getScrollPosition() != wanted) stopInertiaAction();  // at an end
}

void GUIListPanel::stopInertiaAction() {
    // Also ends a measurement in the middle of a drag; the next Drag action then starts a new one.
    inertia = Inertia::Idle;
    speeds.clear();
    sampleTime = speed = rest = 0;
}
