/*
 * Gives interface elements their common behaviour: an anchored place, skins, opening and closing,
 * touches, and messages to an owner. The touch handlers tell drags, clicks, pinches and holds
 * apart and pass them to dispatchAction(), which plays the sound and queues the action with the
 * delegate. The owner works through its queue in its own update(), so its reaction comes later
 * than the touch. wake() marks a widget and those above it when there is work for update(), such
 * as a queued action or a finger held down.
 */
#include "game/gui/widgets/widget.h"

#include <GLES/gl.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/canvas.h"
#include "engine/screen.h"
#include "engine/sound.h"
#include "engine/touch.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/gui/game_services.h"
#include "game/gui/widgets/frame.h"
#include "game/gui/widgets/sight.h"
#include "game/gui/widgets/tileset.h"

using engine::Event;
using engine::Point;
using engine::Rect;
using engine::Screen;
using engine::Size;
using engine::TouchSet;

namespace {

constexpr float HoldTime = 0.5;          // seconds
constexpr double DoubleClickTime = 0.5;  // seconds
constexpr float DragStart = 5;           // points
// Every comparison with NaN is false, so a click after it cannot count as the second of a pair.
constexpr double Never = std::numeric_limits<double>::quiet_NaN();

/// The place flags of one axis.
struct Axis {
    // Near is left or bottom, far is right or top. This lets the functions below serve both axes.
    int near, centre, far;
};
constexpr Axis X{Place::Left, Place::CentreX, Place::Right}, Y{Place::Bottom, Place::CentreY, Place::Top};

/// The near edge of something that is placed at a coordinate.
int nearEdge(int at, int length, int flags, Axis axis) {
    // A far coordinate names the last point covered: a length of 10 placed at 99 begins at 90.
    // Centred at 50, a length of 9 begins at 46, as half of it is rounded down.
    if (flags & axis.centre) return at - length / 2;
    if (flags & axis.far) return at + 1 - length;
    return at;
}

// The inverse of nearEdge(), with the same rounding: 90 and a length of 10 give 99 again, and 46
// and a length of 9 give 50.
int fromNearEdge(int edge, int length, int flags, Axis axis) {
    if (flags & axis.centre) return edge + length / 2;
    if (flags & axis.far) return edge + length - 1;
    return edge;
}

/// Where a near edge belongs in a client area: what is longer covers it, what is shorter follows the flags.
int clampedEdge(int edge, int length, int clientEdge, int clientLength, int flags, Axis axis) {
    // For a length of 150 in a client area from 0 to 100 this is -50, so the edge may lie between
    // -50 and 0 and no gap opens at either end.
    const int lastEdge = clientEdge + clientLength - length;
    if (clientLength < length) return std::clamp(edge, lastEdge, clientEdge);
    if (flags & axis.near) return clientEdge;
    if (flags & axis.centre) return clientEdge + clientLength / 2 - length / 2;
    if (flags & axis.far) return lastEdge;
    // With no flags, what is shorter stays where it is.
    return edge;
}

}  // namespace

GUIWidget* GUIWidget::widget() { return createStill<GUIWidget>(); }

GUIWidget::GUIWidget() : lastClick(Never) {}

GUIWidget::~GUIWidget() = default;

void GUIWidget::update(float dt) {
    if (!pendingActions.empty()) updateActions();
    if (holdEnabled) updateHold(dt);
    // Named with its class, so an override of updateClosed() is not called from here.
    GUIWidget::updateClosed(dt);
}

void GUIWidget::updateClosed(float) {
    // An open() put off during a fight is made up for at the first update after it.
    if (!openPending || Gui::game().isFightMode()) return;
    openPending = false;
    open();
}

void GUIWidget::wake() {
    for (GUIWidget* it = this; it;) {
        it->awake = true;
        if (it->parentFrame) it->parentFrame->allRest = false;
        // Frames come first on the way up, other widgets through their parent node. The walk ends
        // at a parent that is no widget.
        it = it->parentFrame ? it->parentFrame : dynamic_cast<GUIWidget*>(it->parent());
    }
}

// Place and size.

void GUIWidget::setPosition(const Point& position) {
    setPosition(int(position.x), int(position.y), Place::BottomLeft);
}

void GUIWidget::setPosition(int newX, int newY, int newPlaceFlags) {
    x = newX;
    y = newY;
    placeFlags = newPlaceFlags;
    updatePosition();
}

// The node always stands at its lower left corner, while x and y keep the coordinate that the
// flags refer to.
void GUIWidget::updatePosition() { Node::setPosition({float(getLeft()), float(getBottom())}); }

void GUIWidget::setWidth(int newWidth) { setWidthAndHeight(newWidth, height); }
void GUIWidget::setHeight(int newHeight) { setWidthAndHeight(width, newHeight); }

void GUIWidget::setWidthAndHeight(int newWidth, int newHeight) {
    newWidth = std::max(newWidth, 0);
    newHeight = std::max(newHeight, 0);
    // Setting the same size again causes no new layout and no Resized action.
    if (newWidth == width && newHeight == height) return;
    width = newWidth;
    height = newHeight;
    setContentSize({float(width), float(height)});
    // The corner depends on the size unless the place is lower left: centred at 50, growing from
    // 10 to 20 moves the left edge from 45 to 40.
    updatePosition();
    resizeShadow();
    for (const auto& tileset : tilesets) placeTileset(*tileset);
    if (parentFrame) parentFrame->updateLayout();
    dispatchAction(delegateId, Resized, 0);
}

int GUIWidget::getLeft() const { return nearEdge(x, width, placeFlags, X); }
int GUIWidget::getBottom() const { return nearEdge(y, height, placeFlags, Y); }
// The last point covered, not the one after it: left 10 and width 5 give 14. An empty widget has
// its right at its left.
int GUIWidget::getRight() const { return getLeft() + std::max(width - 1, 0); }
int GUIWidget::getTop() const { return getBottom() + std::max(height - 1, 0); }
Point GUIWidget::getWorldCenter() const { return toWorld({float(width / 2), float(height / 2)}); }

bool GUIWidget::clampPositionX(int flags) {
    if (!parentFrame) return false;
    const int edge =
        clampedEdge(getLeft(), width, parentFrame->getClientLeft(), parentFrame->getClientWidth(), flags, X);
    // The flags passed in say where to go in the client area. The widget's own flags only say how
    // x is written, and they stay as they were.
    const int newX = fromNearEdge(edge, width, placeFlags, X);
    if (newX == x) return false;
    setPosition(newX, y, placeFlags);
    return true;
}

bool GUIWidget::clampPositionY(int flags) {
    if (!parentFrame) return false;
    const int edge = clampedEdge(getBottom(), height, parentFrame->getClientBottom(),
                                 parentFrame->getClientHeight(), flags, Y);
    const int newY = fromNearEdge(edge, height, placeFlags, Y);
    if (newY == y) return false;
    setPosition(x, newY, placeFlags);
    return true;
}

void GUIWidget::scrollDown() {
    // Only a widget taller than the client area has anything to scroll. Its lower edge is brought
    // to that of the area: from a bottom of -50 to an area beginning at 0, y grows by 50.
    if (!scrollable || !parentFrame || parentFrame->getClientHeight() >= height) return;
    if (touched) moved = true;  // else the next touch would begin as a drag
    setPosition(x, y + parentFrame->getClientBottom() - getBottom(), placeFlags);
}

bool GUIWidget::isIntersectLocal(const Point& inParent) const { return bounds().contains(inParent); }

bool GUIWidget::isIntersect(const Point& world) const {
    if (!parent()) return false;
    Rect area = bounds();
    // Only the corner is converted; width and height are taken over unchanged.
    area.origin = parent()->toWorld(area.origin);
    return area.contains(world);
}

bool GUIWidget::isTouchContent(const Point& world) const {
    return isShown() && !transparent && isIntersect(world);
}

void GUIWidget::listTouchable(const Point& parent, const Rect& room, std::vector<Gui::Touchable>& list) {
    if (!isShown() || transparent) return;
    const Point origin = parent + getPosition();
    // Cut to the room given, so a part that sticks out of it is not listed, and a widget wholly
    // outside is left out.
    const Rect place = intersection({origin.x, origin.y, float(width), float(height)}, room);
    if (place.size.width > 0 && place.size.height > 0) list.push_back({place, getWeak(), meaning});
}

bool GUIWidget::isOutOfClipPlanes() const {
    if (engine::Canvas::isDrawing()) return false;  // clip rectangles are about the screen
    const Rect clip = Image::getClipRect();
    const Point origin = toWorld({});
    return origin.x > clip.right() || origin.y > clip.top() || clip.left() > origin.x + width ||
           clip.bottom() > origin.y + height;
}

// Flags.

void GUIWidget::setIsVisible(bool visible) {
    if (visible == getIsVisible()) return;
    Node::setIsVisible(visible);
    if (!visible && selected) setIsSelected(false);
    // A pinned widget does not make its frame lay out anew.
    if (parentFrame && !pinned) parentFrame->updateLayout();
}

void GUIWidget::setIsEnabled(bool value) {
    // Both must come before the flag changes, because setIsSelected() and setIsTouched() ignore a
    // disabled widget.
    if (!value && selected) setIsSelected(false);
    if (!value && touched) setIsTouched(false);
    enabled = value;
}

void GUIWidget::setIsSelected(bool value) {
    if (!enabled) return;
    selected = value;
    // Sent at every call on an enabled widget, even if the value stays the same.
    dispatchAction(delegateId, Selected, value);
    if (value && moveOnTop && parentFrame) parentFrame->moveWidgetOnTop(this);
}

void GUIWidget::setIsTouched(bool value) {
    if (!enabled) return;
    touched = value;
    if (!value) holdTimer = 0;
    // A held finger is timed in updateHold(), which needs update() to run.
    if (value) wake();
}

void GUIWidget::setIsScrollable(bool value) {
    scrollable = value;
    setIsMovable(value);
}

// Opening and closing.

void GUIWidget::open() {
    if (isOpen) return;
    if (delayedOpen && Gui::game().isFightMode()) {
        openPending = true;
        // The widget is not open yet: no Opened action goes out and onOpen() has not run. update()
        // has to see the pending flag later.
        wake();
        return;
    }
    isOpen = true;
    dispatchAction(delegateId, Opened, 1);
    if (hidesChat) Gui::game().hideChat(this);
    resetTouches();
    onOpen();
}

// Sets the closed state silently, without onClose() or a Closed action.
void GUIWidget::beginClosed() {
    isOpen = false;
    setIsVisible(false);
}

void GUIWidget::close() {
    if (!isOpen) return;
    // Cleared before onClose(), so a close() from within it returns at once.
    isOpen = false;
    onClose();
    resetTouches();
    openPending = false;
    dispatchAction(delegateId, Closed, 1);
    wake();
    if (hidesChat) Gui::game().restoreChat(this);
}

// Skins.

Tileset* GUIWidget::addTileset(Tileset* tileset) {
    if (!tileset) return nullptr;
    // Keeps the skins sorted by id, which is also the order of drawing, so higher ids lie on top.
    // Among equal ids the newest goes last: a second 2 in 1, 2, 3 lands just before the 3.
    const auto above = std::find_if(tilesets.begin(), tilesets.end(),
                                    [&](const auto& other) { return other->getId() > tileset->getId(); });
    tilesets.insert(above, tileset);
    placeTileset(*tileset);
    return tileset;
}

void GUIWidget::placeTileset(Tileset& tileset) const {
    // An outer skin gets the widget's size too and adds its borders itself. Moving it back by the
    // left and bottom border, say to x = -12, puts the widget inside them.
    tileset.setContentSize(getContentSize());
    const bool outer = tileset.getIsOuter();
    tileset.setPosition(outer ? Point{float(-tileset.getTilesetLeft()), float(-tileset.getTilesetBottom())}
                              : Point());
}

Tileset* GUIWidget::getTileset(int tilesetId) const {
    const auto it = std::find_if(tilesets.begin(), tilesets.end(),
                                 [&](const auto& tileset) { return tileset->getId() == tilesetId; });
    return it == tilesets.end() ? nullptr : it->get();
}

void GUIWidget::removeTileset(int tilesetId) {
    // Takes the first skin with this id; others that share it stay. The local pointer keeps it
    // alive until the end of the method.
    const engine::intrusive_ptr<Tileset> tileset(getTileset(tilesetId));
    if (tileset) tilesets.erase(std::find(tilesets.begin(), tilesets.end(), tileset));
}

void GUIWidget::clearTilesets() { tilesets.clear(); }

void GUIWidget::showTileset(int tilesetId) {
    if (Tileset* const tileset = getTileset(tilesetId)) tileset->setIsVisible(true);
}

void GUIWidget::hideTileset(int tilesetId) {
    if (Tileset* const tileset = getTileset(tilesetId)) tileset->setIsVisible(false);
}

void GUIWidget::setCastShadow(bool on) {
    if (on == bool(shadow)) return;
    if (!on) {
        shadow = nullptr;
        return;
    }
    // Kept apart from the other skins, so its id cannot clash with theirs and clearTilesets() does
    // not remove it.
    shadow = Tileset::tilesetWithPattern(1, "static/data/gui/tilesets/shadow/shadow");
    shadow->setOuter(true);
    shadow->setBlend({GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA});
    resizeShadow();
}

void GUIWidget::resizeShadow() {
    if (!shadow) return;
    constexpr int Side = 33, Below = 10, Height = 32;  // how far it stays behind the widget's edges
    // For a widget of 200 by 100 the shadow's inner part is 134 by 68 and lies from (33, 10) to
    // (167, 78). Its borders spread outwards from there.
    shadow->setContentSize({float(width - 2 * Side), float(height - Height)});
    shadow->setPosition(
        Point{float(Side - shadow->getTilesetLeft()), float(Below - shadow->getTilesetBottom())});
}

// Drawing.

void GUIWidget::visit() {
    if (!isShown()) return;
    const engine::Space inner(getPosition());
    drawTilesets();
    drawNodeContent();
}

void GUIWidget::drawTilesets() {
    // First, so that it lies beneath the skins and the children.
    if (shadow) shadow->visit();
    for (const auto& tileset : tilesets) tileset->visit();
}

void GUIWidget::drawNodeContent() { drawWithChildren(); }

engine::Texture* GUIWidget::contentToTexture(int left, int bottom, int right, int top) {
    if (width <= 0 || height <= 0) return nullptr;
    // The four numbers are margins added round the widget, and negative ones cut into it. Drawing
    // goes past visit(), so neither the widget's own position nor isShown() plays a part.
    engine::Canvas* const canvas =
        engine::Canvas::create(width + left + right, height + bottom + top, Image::m_retina);
    if (!canvas) return nullptr;
    canvas->begin();
    {
        // The block ends the shift before the canvas is closed.
        const engine::Space inner(Point{float(left), float(bottom)});
        drawTilesets();
        drawNodeContent();
    }
    canvas->end();
    canvas->keepPicture();
    return canvas->texture();
}

engine::Texture* GUIWidget::renderRectToTexture(int left, int bottom, int rectWidth, int rectHeight) {
    // Turns a rectangle into margins. For a widget 100 wide, left 20 and width 30 give margins of
    // -20 and -50, and so a canvas 30 wide.
    return contentToTexture(-left, -bottom, left + rectWidth - width, bottom + rectHeight - height);
}

// Actions.

void GUIWidget::setDelegate(GUIWidget* owner, int newId) {
    delegate = owner ? owner->getWeak() : std::weak_ptr<GUIWidget>();
    delegateId = newId;
    // Overrides an earlier setIsTransparent(), which therefore has to follow this call to last.
    // Without an owner the widget is not listed as touchable.
    transparent = !owner;
}

GUIWidget* GUIWidget::getDelegate() const { return delegate.lock().get(); }

std::weak_ptr<GUIWidget> GUIWidget::getWeak() {
    // Created on first use, with a deleter that does nothing, since the handle does not own the
    // widget. It goes when the widget does, and getDelegate() then yields null instead of a
    // dangling pointer.
    if (!handle) handle.reset(this, [](GUIWidget*) {});
    return handle;
}

void GUIWidget::dispatchAction(int actionId, int action, int param) {
    // The sound plays at once and needs no owner, except for touch actions. The action itself
    // waits in the owner's queue.
    sndAction(action);
    if (GUIWidget* const owner = getDelegate()) owner->addWidgetAction(this, actionId, action, param);
}

void GUIWidget::addWidgetAction(GUIWidget* sender, int actionId, int action, int param) {
    pendingActions.push_back({sender, actionId, action, param, sender == this ? nullptr : sender});
    wake();
}

void GUIWidget::updateActions() {
    // The queue is emptied before any handler runs. Actions added by a handler go into the new
    // queue and wait for the next update, and the loop's own list does not change under it.
    const auto actions = std::exchange(pendingActions, {});
    for (const WidgetAction& it : actions) onWidgetAction(it.widget, it.event, it.action, it.param);
}

void GUIWidget::setSoundForAction(int action, const std::string& name) {
    // An empty name stays empty, which silences the action. Others are looked up in the sound
    // folder: "button.mp3" becomes "static/data/sounds/button.mp3".
    sounds[action] = name.empty() ? name : "static/data/sounds/" + name;
}

void GUIWidget::sndAction(int action) {
    const auto sound = sounds.find(action);
    if (sound == sounds.end() || sound->second.empty()) return;
    if (isTouchAction(action) && !getDelegate()) return;
    if (!Gui::game().isSoundEnabled()) return;
    // A new sound cuts off the effects still playing.
    engine::Sound::shared().stopEffects();
    engine::Sound::shared().playEffect(sound->second);
}

bool GUIWidget::isTouchAction(int action) {
    // A new touch action belongs in this list, or its sound will also play on widgets without a
    // delegate.
    switch (action) {
        case Click:
        case Drag:
        case TouchEnded:
        case Hold:
        case TouchBegan:
        case TouchMoved:
        case ScrollChosen:
        case ScrollDragged:
        case DoubleClick:
        case Pinch:
        case SelectionChanged:
        case TabChosenAgain: return true;
        default: return false;
    }
}

// Packs x into the upper and y into the lower sixteen bits, without fractions: (3, 5) gives 3 *
// 65536 + 5 = 196613.
int GUIWidget::touchParam(const Point& point) { return int(point.x) << 16 | (int(point.y) & 0xFFFF); }
Point GUIWidget::touchPoint(int param) { return {float(param >> 16), float(param & 0xFFFF)}; }

// Touches.

bool GUIWidget::touchesBegan(TouchSet* touches, Event*) {
    if (!takesTouches()) return false;
    if (touched) {
        // Another finger on a widget already touched. The mark rules out a click, a drag and a
        // hold until the touches are reset.
        pinched = true;
        return true;
    }
    const Point point = Screen::shared().toScene(touches->any().location);
    setIsTouched(isIntersect(point));
    moved = false;
    holdTimer = 0;
    // Asks the flag and not the place, because a disabled widget refuses to be touched.
    if (!touched) return false;
    lastTouch = point;
    dispatchAction(delegateId, TouchBegan, touchParam(point));
    return true;
}

bool GUIWidget::touchesMoved(TouchSet* touches, Event*) {
    if (!takesTouches()) return false;
    // Holds only for one step: dragTo() sets it again if this step drags too. The old value tells
    // it that a drag is already under way.
    const bool wasDragged = std::exchange(moved, false);
    if (!touched) return false;
    if (touches->count() == 2) {
        pinched = true;
        const Point between = touches->begin()[1].location - touches->begin()[0].location;
        // The parameter is the distance between the fingers: 30 across and 40 up give 50.
        dispatchAction(delegateId, Pinch, int(std::hypot(between.x, between.y)));
        return true;
    }
    // After a pinch the remaining finger does not drag.
    if (touches->count() != 1 || pinched) return false;
    // Each move starts the waiting anew, so a hold needs a finger at rest.
    holdTimer = 0;
    const Point point = Screen::shared().toScene(touches->any().location);
    noteWay(point);
    dragTo(point, wasDragged);
    dispatchAction(delegateId, moved ? Drag : TouchMoved, touchParam(point));
    return moved;
}

bool GUIWidget::isOnePlace(const Point& a, const Point& b) {
    constexpr float TapReach = 20;  // points
    return std::hypot(a.x - b.x, a.y - b.y) <= TapReach;
}

/// Also where nothing can be dragged: a swipe is no tap.
void GUIWidget::noteWay(const Point& point) {
    // Stays set until the touches are reset, so coming back to the start does not make a click of
    // it.
    if (!isOnePlace(point, lastTouch)) strayed = true;
}

void GUIWidget::dragTo(const Point& point, bool wasDragged) {
    const Point way = point - lastTouch;
    Point rest;  // widgets move by whole points; what is left over counts in the next step
    // The threshold applies only to the start of a drag. A first way of 7.6 moves the widget by 7
    // and keeps 0.6; half a point more gives 1.1 and moves it by 1, though that is below the
    // threshold. A scrollable widget in a frame moves only along an axis where it is longer than
    // the client area.
    if (movableX && (std::abs(way.x) > DragStart || wasDragged) &&
        (!scrollable || !parentFrame || parentFrame->getClientWidth() < width)) {
        moved = true;
        rest.x = way.x - std::trunc(way.x);
        setPosition(x + int(way.x), y, placeFlags);
        // With no flags the widget is merely kept from leaving a gap in the client area.
        if (scrollable) clampPositionX(0);
    }
    if (movableY && (std::abs(way.y) > DragStart || wasDragged) &&
        (!scrollable || !parentFrame || parentFrame->getClientHeight() < height)) {
        moved = true;
        rest.y = way.y - std::trunc(way.y);
        setPosition(x, y + int(way.y), placeFlags);
        if (scrollable) clampPositionY(0);
    }
    // Without a drag the old point stays, so that small steps add up towards the threshold.
    if (moved) lastTouch = point - rest;
}

bool GUIWidget::touchesEnded(TouchSet* touches, Event*) {
    if (!takesTouches()) return false;
    // Remembered because setIsTouched(false) clears the flag before the result is returned.
    const bool taken = touched;
    if (touched) {
        const Point point = Screen::shared().toScene(touches->any().location);
        setIsTouched(false);
        noteWay(point);
        if (getDelegate()) {
            // Queued before TouchEnded, so the owner handles the click first.
            if (!moved && !pinched && !strayed && isIntersect(point)) reportClick(point);
            dispatchAction(delegateId, TouchEnded, touchParam(point));
        }
    }
    GUIWidget::resetTouches();
    return taken;
}

void GUIWidget::reportClick(const Point& point) {
    const double now = core::services().serverTime();
    const double pause = now - lastClick;
    const bool isSoon = pause >= 0 && pause < DoubleClickTime;  // the clock may have been set back
    const bool isSecond = isSoon && isOnePlace(point, lastClickPlace);
    // Forgetting the time after a pair makes a third click single again: clicks at 0, 0.3 and 0.6
    // seconds report Click, DoubleClick, Click. The owner thus gets a Click before every
    // DoubleClick.
    lastClick = isSecond ? Never : now;
    lastClickPlace = point;
    dispatchAction(delegateId, isSecond ? DoubleClick : Click, touchParam(point));
}

void GUIWidget::updateHold(float dt) {
    if (!touched) return;
    // Asks for another update for as long as the finger is down.
    wake();
    if (moved || pinched) return;
    holdTimer += dt;
    if (holdTimer <= HoldTime) return;
    // Ends the touch here, so that lifting the finger later makes no click. It comes before the
    // Hold action is sent.
    setIsTouched(false);
    holdTimer = 0;
    dispatchAction(delegateId, Hold, 0);
}

void GUIWidget::resetTouches() {
    // Leaves the touched flag alone; that one changes through setIsTouched().
    moved = pinched = strayed = false;
    holdTimer = 0;
}

const engine::Touch* GUIWidget::getTouchWithId(const TouchSet& touches, int touchId) {
    const auto it = std::find_if(touches.begin(), touches.end(),
                                 [&](const engine::Touch& touch) { return touch.id == touchId; });
    // Points into the set and is valid only as long as the set is unchanged.
    return it == touches.end() ? nullptr : &*it;
}

void GUIWidget::setParentFrame(GUIFrame* frame) {
    // The first frame stays until null clears it, so a change of frame takes two calls.
    if (!frame || !parentFrame) parentFrame = frame;
}

void setPositionToWinCenter(GUIWidget* widget, int placeFlags) {
    const Size window = Screen::shared().windowSize();
    // The flags decide which point of the widget lies at the centre. Only with both centre flags
    // does it stand in the middle.
    widget->setPosition(int(window.width * 0.5f), int(window.height * 0.5f), placeFlags);
}

void setContentSizeUsingWinSize(GUIWidget* widget, float width, float height) {
    const Size window = Screen::shared().windowSize();
    // Width and height are shares of the window, rounded down: 0.5 of 1023 gives 511.
    widget->setWidthAndHeight(int(std::floor(window.width * width)), int(std::floor(window.height * height)));
}
