/*
 * Keeps child widgets in a list sorted by order and passes updates, touches, drawing and layout on
 * to them. The list decides who is updated and placed first, while the z of the nodes decides what
 * is drawn above and touched first. Changes asked for while the children update are queued and
 * applied once that pass has ended. A new size or widget marks the layout dirty, and it is worked
 * out at once or, with instant layout off, in the next update. One captured child hears of a touch
 * until it is released.
 */
#include "game/gui/widgets/frame.h"

#include <algorithm>
#include <initializer_list>
#include <optional>
#include <utility>

#include "engine/screen.h"
#include "engine/touch.h"
#include "game/core/image.h"

using engine::Event;
using engine::intrusive_ptr;
using engine::Node;
using engine::Point;
using engine::Rect;
using engine::Screen;
using engine::TouchSet;

namespace {

/// Layouts can change sizes that other layouts depend on. Those that never agree go on with the next frame.
constexpr int MaxLayoutRounds = 4;

enum Side { Near, Middle, Far };
constexpr int SideFlags[2][3] = {{Place::Left, Place::CentreX, Place::Right},
                                 {Place::Bottom, Place::CentreY, Place::Top}};

int lengthOf(const GUIWidget& widget, int axis) { return axis == 0 ? widget.getWidth() : widget.getHeight(); }

/// Where something begins in the room of its frame; nothing when the flags don't say.
std::optional<int> placeIn(int room, int length, int flags, int axis,
                           std::initializer_list<Side> precedence) {
    for (const Side side : precedence) {
        if (!(flags & SideFlags[axis][side])) continue;
        // Content longer than its room gets a negative start: 60 in 40 gives 20 - 30 = -10 for the
        // middle and -20 for the far side.
        return side == Near ? 0 : side == Middle ? room / 2 - length / 2 : room - length;
    }
    return {};
}

/// Raises a flag for a scope, also one that an exception ends.
class Raised {
public:
    explicit Raised(bool& flag) : flag(flag) { flag = true; }
    // Lowers the flag whatever it was before, so two scopes on one flag must not nest; applyLayout
    // returns early when its flag is up.
    ~Raised() { flag = false; }
    Raised(const Raised&) = delete;
    Raised& operator=(const Raised&) = delete;

private:
    bool& flag;
};

class Clipped {
public:
    explicit Clipped(const Rect& rect) { Image::pushClipRect(rect); }
    ~Clipped() { Image::popClipRect(); }
    Clipped(const Clipped&) = delete;
    Clipped& operator=(const Clipped&) = delete;
};

}  // namespace

GUIFrame* GUIFrame::frame() { return frame(0, 0); }

GUIFrame* GUIFrame::frame(int width, int height) {
    auto* const plain = engine::create<GUIFrame>(width, height);
    // Set here and not in a constructor, which subclasses run too: a subclass may have work in its
    // own update() and must not rest just because its children do.
    plain->isPlain = true;
    return plain;
}

GUIFrame* GUIFrame::frame(const engine::Size& size) { return frame(int(size.width), int(size.height)); }
GUIFrame* GUIFrame::frameAuto() { return frame()->setIsAutoHeight(true)->setIsAutoWidth(true); }

GUIFrame* GUIFrame::column(int space, int placeFlags) {
    return frameAuto()->setLayoutAnchor(placeFlags)->setLayout(Column, space);
}
GUIFrame* GUIFrame::row(int space, int placeFlags) {
    return frameAuto()->setLayoutAnchor(placeFlags)->setLayout(Row, space);
}

GUIFrame::GUIFrame() = default;
GUIFrame::GUIFrame(int width, int height) { GUIFrame::setWidthAndHeight(width, height); }

GUIFrame::~GUIFrame() {
    // Others may still hold a widget when the frame is gone, and it must not point back to a
    // destroyed parent.
    for (const auto& widget : widgets) widget->parentFrame = nullptr;
}

void GUIFrame::update(float dt) {
    updateWidgets(dt);
    GUIWidget::update(dt);
    // Runs after updateWidgets has lowered inUpdate; before that, both calls would only queue the
    // changes again.
    applyPendingChanges();
}

void GUIFrame::updateWidgets(float dt) {
    const Raised updating(inUpdate);
    // Catches up on a layout that was put off or didn't settle, so the children update in their
    // new places.
    if (layoutDirty) applyLayout();
    // allRest is still the result of the previous pass, so a plain frame becomes still one update
    // after all its widgets were found at rest.
    if (isPlain) setIsStill(allRest);
    if (allRest) return;
    bool isQuiet = true;
    // By index and with the size read anew, since a widget's update may change the list at once
    // through now or removeAllWidgets.
    for (size_t i = 0; i < widgets.size(); ++i) {
        if (i + 1 < widgets.size()) __builtin_prefetch(&widgets[i + 1]->awake);
        if (widgets[i]->rests()) continue;
        isQuiet = false;
        const intrusive_ptr<GUIWidget> widget = widgets[i];  // it may remove itself at once
        // Cleared before the call, so a flag raised during the update counts for the next one.
        const bool isAwake = std::exchange(widget->awake, false);
        const bool isClosed = !widget->isOpen && !widget->getIsVisible();
        isClosed && !isAwake ? widget->updateClosed(dt) : widget->update(dt);
    }
    allRest = isQuiet;
}

// Children.

GUIFrame* GUIFrame::addWidget(GUIWidget* widget, int z, int order, bool now) {
    if (!widget || widget == this) return this;
    if (inUpdate && !now) {
        additions.push_back({widget, z, order});
        return this;
    }
    const intrusive_ptr<GUIWidget> kept(widget);
    widget->removeFromParent(false);
    // A removal still waiting from before would otherwise take the widget out again at the end of
    // the update.
    std::erase(removals, kept);
    widget->setParentFrame(this);
    widget->order = order;
    // Stops at the first lower order, so equals keep their order of addition: 3 added to 5, 3, 1
    // goes between 3 and 1.
    const auto below =
        std::find_if(widgets.begin(), widgets.end(), [&](const auto& other) { return other->order < order; });
    widgets.insert(below, kept);
    addChild(widget, z);
    widget->wake();
    updateLayout();
    return this;
}

void GUIFrame::removeWidget(GUIWidget* widget, bool cleanup, bool now) {
    if (!widget) return;
    // Also calls off an addition that still waits, so the later of two calls in one update wins.
    std::erase_if(additions, [&](const Addition& addition) { return addition.widget == widget; });
    if (!holds(widget)) return;
    if (inUpdate && !now) {
        removals.push_back(widget);
        return;
    }
    removeChild(widget, cleanup);
}

void GUIFrame::removeAllWidgets(bool cleanup) {
    additions.clear();
    captureWidget(nullptr);
    if (widgets.empty()) return;
    const auto removed = std::exchange(widgets, {});
    for (const auto& widget : removed) {
        widget->setParentFrame(nullptr);
        GUIWidget::removeChild(widget.get(), cleanup);
        keepForThisFrame(widget.get());
    }
    updateLayout();
}

void GUIFrame::removeChild(Node* child, bool cleanup) {
    const auto it = std::find(widgets.begin(), widgets.end(), child);
    if (it == widgets.end()) return GUIWidget::removeChild(child, cleanup);
    const intrusive_ptr<GUIWidget> widget = std::move(*it);
    widgets.erase(it);
    // Ends its touch while the widget still knows its parent, and keeps the plain pointer in
    // captured from outliving the widget.
    if (captured == widget) captureWidget(nullptr);
    widget->setParentFrame(nullptr);
    GUIWidget::removeChild(child, cleanup);
    keepForThisFrame(widget.get());
    updateLayout();
}

void GUIFrame::keepForThisFrame(GUIWidget* widget) {
    // The extra reference is given back when the autorelease pool drains, so a widget that removes
    // itself in a callback isn't destroyed under its own running code.
    widget->retain();
    widget->autorelease();
}

void GUIFrame::applyPendingChanges() {
    // Removals go first: a widget removed and then added again in one update ends up in the frame.
    // The lists are taken out beforehand because the calls change the members.
    for (const auto& widget : std::exchange(removals, {})) removeWidget(widget.get(), false);
    for (const Addition& it : std::exchange(additions, {})) addWidget(it.widget.get(), it.z, it.order);
}

bool GUIFrame::holds(const GUIWidget* widget) const {
    return std::find(widgets.begin(), widgets.end(), widget) != widgets.end();
}

GUIWidget* GUIFrame::getWidget(int index) const {
    return index >= 0 && index < int(widgets.size()) ? widgets[index].get() : nullptr;
}

GUIWidget* GUIFrame::getWidgetById(int id) const {
    const auto it = std::find_if(widgets.begin(), widgets.end(),
                                 [&](const auto& widget) { return widget->getId() == id; });
    return it == widgets.end() ? nullptr : it->get();
}

int GUIFrame::getTotalWidgets() const {
    int total = 1;
    for (const auto& widget : widgets) total += widget->getTotalWidgets();
    return total;
}

GUIWidget* GUIFrame::getTopWidget() const {
    GUIWidget* top = nullptr;
    for (const auto& widget : widgets) {
        if (widget->isShown() && (!top || widget->z() > top->z())) top = widget.get();
    }
    return top;
}

void GUIFrame::moveWidgetOnTop(GUIWidget* widget) {
    if (!holds(widget)) return;
    const int top = children().back()->z();
    setChildZ(widget, top + 1);
    if (widget->modal || widget->foreground) return;
    const auto nodes = children();  // a copy, from the lowest up: they keep their order among themselves
    for (const auto& node : nodes) {
        const auto* const other = dynamic_cast<const GUIWidget*>(node.get());
        if (!other || other->parentFrame != this) continue;
        // Open modal and foreground widgets go back above the raised one: with top at 7 it gets 8
        // and they get 9.
        if ((other->modal || other->foreground) && other->isOpen) setChildZ(node.get(), top + 2);
    }
}

void GUIFrame::arrangeWidgets(const std::vector<GUIWidget*>& first) {
    // Three widgets get 3, 2 and 1. The others keep their orders, so they need 0 or less to be
    // sure of coming after.
    int order = int(first.size());
    for (GUIWidget* const widget : first) widget->order = order--;
    const auto isAbove = [](const auto& a, const auto& b) { return a->order > b->order; };
    if (std::is_sorted(widgets.begin(), widgets.end(), isAbove)) return;
    std::stable_sort(widgets.begin(), widgets.end(), isAbove);
    updateLayout();
}

int GUIFrame::selectWidget(GUIWidget* widget) {
    int index = -1;
    for (int i = 0; i < int(widgets.size()); ++i) {
        const intrusive_ptr<GUIWidget> child = widgets[i];
        child->setIsSelected(child == widget);
        if (child == widget) index = i;
    }
    return index;
}

void GUIFrame::setChildsTransparent(bool transparent) {
    for (const auto& widget : widgets) widget->setIsTransparent(transparent);
}

// Opening and closing.

void GUIFrame::onOpen() {
    setIsVisible(true);
    GUIFrame* const frame = getParentFrame();
    if (!frame) return;
    // Closing comes before raising, because moveWidgetOnTop lifts modal and foreground widgets
    // that are still open above this one.
    frame->closeAutoWidgetsExcept(this);
    if (getIsStayAlone()) frame->closeStayAloneWidgetsExcept(this);
    if (getIsMoveTopSelected() || getIsModal() || getIsForeground()) frame->moveWidgetOnTop(this);
}

void GUIFrame::onClose() { setIsVisible(false); }

/// What only comes in front of the others leaves them open: news would end a purchase, and whoever taps on
/// would buy something else.
void GUIFrame::closeAutoWidgetsExcept(GUIWidget* widget) {
    // When false, autoClose widgets of both kinds are closed; when true, just those that are modal
    // as well.
    const bool onlyModal = !widget || widget->modal || (widget->foreground && !widget->autoClose);
    closeWidgets([&](const GUIWidget& other) {
        return &other != widget && other.autoClose && (other.modal || !onlyModal);
    });
}

void GUIFrame::closeStayAloneWidgetsExcept(GUIWidget* widget) {
    closeWidgets([&](const GUIWidget& other) { return &other != widget && other.stayAlone; });
}

template <class Condition>
void GUIFrame::closeWidgets(const Condition& gives) {
    const auto all = widgets;  // a window that closes may change the list
    for (const auto& widget : all) {
        if (gives(*widget)) widget->close();
    }
}

// Touches.

GUIFrame* GUIFrame::setIsClipChildren(bool x, bool y) {
    clipX = x;
    clipY = y;
    return this;
}

void GUIFrame::captureWidget(GUIWidget* widget) {
    // captured is cleared before the calls, so one that leads back here, as by removing the
    // widget, finds nothing left to release.
    if (const intrusive_ptr<GUIWidget> released = std::exchange(captured, nullptr)) {
        released->setIsTouched(false);
        released->resetTouches();
    }
    captured = widget;
    if (widget && widget->moveOnTop) moveWidgetOnTop(widget);
}

bool GUIFrame::isWithin(const Point& world, bool x, bool y) const {
    // An axis that isn't asked about takes the frame's centre, which passes the test there: with y
    // off, a frame 100 high is tested at its own y of 50.
    const Point centre = toWorld({getWidth() / 2.f, getHeight() / 2.f});
    return isIntersect({x ? world.x : centre.x, y ? world.y : centre.y});
}

bool GUIFrame::isTouchContent(const Point& world) const {
    if (!isShown()) return false;
    if (GUIWidget::isTouchContent(world)) return true;
    if ((clipX || clipY) && !isWithin(world, clipX, clipY)) return false;
    return std::any_of(widgets.begin(), widgets.end(),
                       [&](const auto& widget) { return widget->isTouchContent(world); });
}

void GUIFrame::listTouchable(const Point& parent, const Rect& room, std::vector<Gui::Touchable>& list) {
    if (!isShown()) return;
    GUIWidget::listTouchable(parent, room, list);
    const Point origin = parent + getPosition();
    Rect within{origin.x, origin.y, float(getWidth()), float(getHeight())};
    // An axis that isn't clipped takes the parent's whole room, as children may reach beyond the
    // frame. With origin (15, 25), size 100 by 50 and only y clipped, they get the full width of
    // room and y from 25 to 75, cut to room below.
    if (!clipX) within = {room.left(), within.bottom(), room.size.width, within.size.height};
    if (!clipY && !clipTouchesY) within = {within.left(), room.bottom(), within.size.width, room.size.height};
    within = intersection(within, room);
    for (const auto& node : children()) {
        auto* const widget = dynamic_cast<GUIWidget*>(node.get());
        if (widget && widget->getParentFrame() == this) widget->listTouchable(origin, within, list);
    }
}

void GUIFrame::setIsTouched(bool touched) {
    GUIWidget::setIsTouched(touched);
    // Asks for the resulting state instead of relying on the argument. A frame that is no longer
    // touched lets go of its child too.
    if (!getIsTouched()) captureWidget(nullptr);
}

bool GUIFrame::touchesBegan(TouchSet* touches, Event* event) {
    if (!isShown() || !getIsEnabled()) return false;
    const Point point = Screen::shared().toScene(touches->any().location);
    if (!clipTouchesY || isWithin(point, false, true)) {
        if (captured) {
            const intrusive_ptr<GUIWidget> widget(captured);
            widget->touchesBegan(touches, event);
        } else if ((clipX || clipY) && !isWithin(point, clipX, clipY)) {
            return false;
        } else {
            offerTouch(touches, event);
        }
    }
    if (!captured) return GUIWidget::touchesBegan(touches, event) || getIsModal();

    // The base didn't see this touch begin, so its state is set here; touchesMoved may later hand
    // it the moves.
    setIsTouched(true);
    lastTouch = point;
    if (isIntersect(point)) dispatchAction(getDelegateId(), TouchBegan, touchParam(point));
    return true;
}

void GUIFrame::offerTouch(TouchSet* touches, Event* event) {
    const auto nodes = children();  // a copy: what is touched may come on top
    for (auto node = nodes.rbegin(); node != nodes.rend() && !captured; ++node) {
        auto* const widget = dynamic_cast<GUIWidget*>(node->get());
        if (!widget || widget->getParentFrame() != this) continue;
        if (widget->touchesBegan(touches, event)) captureWidget(widget);
    }
}

bool GUIFrame::touchesMoved(TouchSet* touches, Event* event) {
    if (!isShown() || !getIsEnabled()) return false;
    if (!captured) return GUIWidget::touchesMoved(touches, event) || getIsModal();

    const intrusive_ptr<GUIWidget> widget(captured);
    if (widget->touchesMoved(touches, event)) return true;
    // The child left the move alone, so the frame judges it. Once it counts as moved, the child
    // loses the touch and later moves go straight to the base.
    GUIWidget::touchesMoved(touches, event);
    if (moved) captureWidget(nullptr);
    return moved || getIsModal();
}

bool GUIFrame::touchesEnded(TouchSet* touches, Event* event) {
    if (!isShown() || !getIsEnabled()) return false;
    if (captured) {
        const intrusive_ptr<GUIWidget> widget(captured);
        // The child hears of the end before it is released, since captureWidget resets its
        // touches.
        widget->touchesEnded(touches, event);
        captureWidget(nullptr);
    }
    return GUIWidget::touchesEnded(touches, event) || getIsModal();
}

void GUIFrame::resetTouches() {
    for (const auto& widget : widgets) widget->resetTouches();
    GUIWidget::resetTouches();
}

// Drawing.

void GUIFrame::visit() {
    if (!clipX && !clipY) return GUIWidget::visit();
    if (!isShown()) return;

    const engine::Space inner(getPosition());
    // Comes before the clip, so it may cover the margins as well.
    drawTilesets();
    const Point client = toWorld({float(getClientLeft()), float(getClientBottom())});
    const engine::Size window = Screen::shared().windowSize();
    // An axis without clipping spans the whole window. Margins larger than the frame give a
    // negative client size, which becomes 0.
    const Clipped clipped({clipX ? client.x : 0, clipY ? client.y : 0,
                           clipX ? std::max<float>(getClientWidth(), 0) : window.width,
                           clipY ? std::max<float>(getClientHeight(), 0) : window.height});
    drawNodeContent();
}

// Layout.

GUIFrame* GUIFrame::setLayout(int newLayout, int space) {
    layout = newLayout;
    layoutSpace = space;
    // Switching to NoLayout leaves the widgets where the last layout put them.
    if (layout != NoLayout) updateLayout();
    return this;
}

GUIFrame* GUIFrame::setLayoutAnchor(int placeFlags) {
    layoutAnchor = placeFlags;
    updateLayout();
    return this;
}

GUIFrame* GUIFrame::setClientMargin(int left, int bottom, int right, int top) {
    marginLeft = left;
    marginBottom = bottom;
    marginRight = right;
    marginTop = top;
    updateLayout();
    return this;
}

GUIFrame* GUIFrame::setIsAutoWidth(bool on) {
    autoWidth = on;
    updateLayout();
    return this;
}

GUIFrame* GUIFrame::setIsAutoHeight(bool on) {
    autoHeight = on;
    updateLayout();
    return this;
}

GUIFrame* GUIFrame::setInstanceLayout(bool on) {
    instantLayout = on;
    if (on) applyLayout();
    return this;
}

void GUIFrame::setWidthAndHeight(int width, int height) {
    // The margins are the least size: 20 wide with margins of 15 and 10 becomes 25.
    width = std::max({width, marginLeft + marginRight, 0});
    height = std::max({height, marginBottom + marginTop, 0});
    // This lets the rounds of applyLayout end: a layout that sets the size the frame already has
    // doesn't mark it dirty again.
    if (width == getWidth() && height == getHeight()) return;
    GUIWidget::setWidthAndHeight(width, height);
    updateLayout();
}

void GUIFrame::updateLayout() {
    layoutDirty = true;
    if (instantLayout) applyLayout();
    // Still dirty when the layout is put off, already running or unsettled after the last round;
    // waking the frame lets update() get to it.
    if (layoutDirty) wake();
}

void GUIFrame::applyLayout() {
    if (inLayout) return;  // the one that runs goes another round
    const Raised running(inLayout);
    for (int round = 0; layoutDirty && round < MaxLayoutRounds; ++round) {
        // Cleared before the work, so a change made by the layout itself asks for another round.
        // An auto column that grows in the first round usually finds its size unchanged in the
        // second and stops.
        layoutDirty = false;
        switch (layout) {
            case Column: layoutColumn(layoutSpace); break;
            case Row: layoutRow(layoutSpace); break;
            case Block: layoutBlock(layoutSpace); break;
            case StretchRow: layoutStretchRow(); [[fallthrough]];
            default: updateClient();
        }
    }
}

void GUIFrame::layoutColumn(int space) { layoutLine(1, space); }
void GUIFrame::layoutRow(int space) { layoutLine(0, space); }

/// Columns and rows are the same but for the axis: 0 is x, 1 is y.
void GUIFrame::layoutLine(int along, int space) {
    const int across = 1 - along;
    const auto takesPart = [](const GUIWidget& widget) { return widget.getIsVisible() && !widget.pinned; };
    int content[2] = {0, 0};
    for (const auto& widget : widgets) {
        if (!takesPart(*widget)) continue;
        // The space after the last widget comes off below: three of 10 with space 4 give 42 - 4 =
        // 38.
        content[along] += space + lengthOf(*widget, along);
        content[across] = std::max(content[across], lengthOf(*widget, across));
    }
    if (content[along] > 0) content[along] -= space;
    content[along] = std::max(content[along], 0);

    const int near[2] = {marginLeft, marginBottom}, far[2] = {marginRight, marginTop};
    const bool isAuto[2] = {autoWidth, autoHeight};
    int size[2], room[2];
    for (const int axis : {0, 1}) {
        const int wanted = isAuto[axis] ? near[axis] + content[axis] + far[axis] : lengthOf(*this, axis);
        size[axis] = std::max(wanted, 0);
        room[axis] = std::max(size[axis] - near[axis] - far[axis], 0);
    }

    // Without a flag for the across axis no widget is moved, but the frame still gets its size.
    const bool isPlaced = placeIn(0, 0, layoutAnchor, across, {Near, Middle, Far}).has_value();
    // Centring wins here over either end. With a height of 100, margins of 10 and content of 38,
    // the room is 80 and the content starts at 10 + 40 - 19 = 31.
    const auto start = placeIn(room[along], content[along], layoutAnchor, along, {Middle, Near, Far});
    int at[2] = {0, 0};
    if (start) at[along] = near[along] + *start;
    for (size_t i = 0; isPlaced && i < widgets.size(); ++i) {
        GUIWidget& widget = *widgets[i];
        if (!takesPart(widget)) continue;
        // Comes before measuring, because a widget may fit its size to the room.
        widget.onParentClientSize(room[0], room[1]);
        // In a row Top beats CentreY, in a column CentreX beats Right. There is a value to read,
        // since isPlaced looked for the same three flags.
        const auto side = placeIn(room[across], lengthOf(widget, across), layoutAnchor, across,
                                  {Near, along == 0 ? Far : Middle, along == 0 ? Middle : Far});
        at[across] = near[across] + *side;
        widget.setPosition(at[0], at[1], Place::BottomLeft);
        at[along] += space + lengthOf(widget, along);
    }
    // Comes last: a new size marks the layout dirty, and the next round places the widgets in the
    // new room.
    setWidthAndHeight(size[0], size[1]);
}

void GUIFrame::layoutBlock(int space) {
    if (autoWidth) return layoutRow(space);
    int total = 0;
    for (size_t first = 0, end = 0; first < widgets.size(); first = end) {
        int used = 0, tallest = 0;
        for (; end < widgets.size(); ++end) {
            const int next = widgets[end]->getWidth() + space;
            // A line takes at least one widget, however wide, or end would not move on. The space
            // after each widget counts too: three of 30 with space 10 need 120.
            if (end > first && used + next > getWidth()) break;
            used += next;
            tallest = std::max(tallest, widgets[end]->getHeight());
        }
        total += tallest;
        const int free = getWidth() - used;
        int x = layoutAnchor & Place::CentreX ? free / 2 : layoutAnchor & Place::Right ? free : 0;
        for (size_t i = first; i < end; ++i) {
            // Lines hang below 0 for now, since the total height isn't known yet; a widget stands
            // on the bottom of its line.
            widgets[i]->setPosition(x, -total, Place::BottomLeft);
            x += widgets[i]->getWidth() + space;
        }
    }

    const int height = autoHeight ? total : getHeight();
    const int free = height - total;
    const int down = layoutAnchor & Place::CentreY ? free / 2 : layoutAnchor & Place::Bottom ? free : 0;
    for (const auto& widget : widgets) {
        // Lifts the lines into the frame. With lines of 20 and 30, a height of 80 and Bottom set,
        // down is 30: they go from -20 and -50 to 30 and 0.
        widget->setPosition(widget->getLeft(), widget->getBottom() + height - down, Place::BottomLeft);
    }
    setHeight(height);
}

void GUIFrame::layoutStretchRow() {
    // Needs exactly two widgets; with another number nothing is moved or resized.
    if (widgets.size() != 2) return;
    GUIWidget &first = *widgets[0], &second = *widgets[1];
    first.setPosition(marginLeft, marginBottom, Place::BottomLeft);
    second.setPosition(getWidth() - marginRight - second.getWidth(), marginBottom, Place::BottomLeft);
    if (autoHeight) setHeight(std::max(first.getHeight(), second.getHeight()) + marginBottom + marginTop);
}
