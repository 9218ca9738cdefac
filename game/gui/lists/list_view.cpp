#include "game/gui/lists/list_view.h"

#include <algorithm>
#include <cmath>

#include "engine/log.h"
#include "engine/screen.h"
#include "engine/touch.h"
#include "game/core/image.h"
#include "game/gui/game_services.h"
#include "game/gui/lists/chat_rows.h"
#include "game/gui/lists/scroll.h"

using engine::Event;
using engine::Point;
using engine::Screen;
using engine::TouchSet;

namespace {

constexpr int UsualRowHeight = 20;  // for rows that were never seen
constexpr int CellSpace = 5;
constexpr int ScrollSteps = 100;
constexpr float DragStart = 5;       // points
constexpr double RestTime = 0.1;     // seconds: a finger that rests before it leaves flings nothing
constexpr float FlingDamping = 0.9;  // each frame

enum { RowId = 989, FirstCellId = 111, ArrowId = -162 };
constexpr int ArrowColumn = 1;

}  // namespace

GUIListView* GUIListView::listView(const engine::Size& size, const Point& position) {
    return engine::create<GUIListView>(size, position);
}

GUIListView::GUIListView(const engine::Size& size, const Point& position)
    : GUIListViewBase(size), scroll(GUIScroll::createScroll(true, false, 60)) {
    setPosition(position);
    scroll->setIsPined(true);
    scroll->setScrollLength(ScrollSteps);
    addWidget(scroll, 1);
}

GUIListView::~GUIListView() = default;

void GUIListView::setDataSource(IListViewData* source) {
    data = source;
    refresh();
}

void GUIListView::updateClient() {
    GUIListViewBase::updateClient();
    scroll->setWidthAndHeight(scroll->getWidth(), getHeight());
    scroll->setPosition(getWidth() + 5, 0, Place::BottomLeft);
    showRows();
}

// Rows.

/// The first of the rows in sight that is still there stays where it is, also when rows above it have gone.
void GUIListView::refresh() {
    const long count = data ? data->listView_Count() : 0;
    std::vector<int> rowHeights(count, UsualRowHeight);
    isMeasured.assign(count, false);
    int kept = -1, wasAt = 0;
    for (long i = 0; i < count; ++i) {
        const auto seen = kept < 0 ? rows.find(data->listView_RowHash(i)) : rows.end();
        if (seen != rows.end()) {
            kept = int(i);
            wasAt = heights.top(seen->second->getId());
        }
        const long height = data->listView_RowHeight(i);
        if (height < 0) continue;
        rowHeights[i] = std::max(int(height), 1);
        isMeasured[i] = true;
    }
    heights.assign(rowHeights);
    if (kept >= 0) {
        scrollPosition += float(heights.top(kept) - wasAt);
        topRow = kept;
    }
    showRows();
}

void GUIListView::showRows() {
    if (heights.count() != (data ? data->listView_Count() : 0)) return refresh();
    if (stickAgain && scrollPosition > float(maxScroll())) stuck = true;
    int first, last;
    do {
        limitScroll();
        first = heights.rowAt(int(std::ceil(scrollPosition)));
        last = std::min(heights.rowAt(int(scrollPosition) + viewHeight() + 1), heights.count() - 1);
    } while (measureRows(first, last));
    placeRows(first, last);
    const int hiddenHeight = heights.total() - viewHeight();
    scroll->setScrollPosition(hiddenHeight > 0 ? int(scrollPosition / hiddenHeight * ScrollSteps) : 0);
}

/// False when nothing was new. What the player has seen last stays where it is while rows above it turn out
/// to be higher or lower than thought.
bool GUIListView::measureRows(int first, int last) {
    bool isNew = false;
    for (int i = first; i <= last; ++i) {
        if (isMeasured[i]) continue;
        const int height = std::max(rowFrame(i)->getHeight(), 1);
        if (i < topRow && topRow <= last) scrollPosition += height - heights.height(i);
        heights.set(i, height);
        data->listView_SetRowHeight(i, height);
        isMeasured[i] = isNew = true;
    }
    return isNew;
}

void GUIListView::placeRows(int first, int last) {
    Rows seen;
    for (int i = first; i <= last; ++i) {
        const auto [place, isNew] = seen.emplace(data->listView_RowHash(i), rowFrame(i));
        if (!isNew) {
            engine::log("ListView cache: hash function is not OK!");
            continue;
        }
        GUIFrame* const row = place->second.get();
        row->setId(i);
        if (!row->getParentFrame()) {
            getContent()->addWidget(row);
            row->setDelegate(this, RowId);
        }
        const int top = heights.top(i) - int(scrollPosition);
        row->setPosition(0, viewHeight() - top - row->getHeight(), Place::BottomLeft);
    }
    topRow = first;

    const size_t kept = seen.size();
    for (const auto& [hash, row] : rows) {
        if (!seen.contains(hash)) getContent()->removeWidget(row.get(), false, true);
    }
    const bool someLeft = rows.size() > kept;
    rows = std::move(seen);
    if (someLeft) Image::removeUnusedTextures();
}

GUIFrame* GUIListView::rowFrame(int row) {
    auto& frame = rows[data->listView_RowHash(row)];
    if (!frame) frame = createRow(row);
    return frame.get();
}

GUIFrame* GUIListView::createRow(int row) {
    GUIFrame* const made = decorator ? decorator->createRowBackground(this, row) : frame();
    made->setIsAutoWidth(true)->setIsAutoHeight(true);
    made->setLayoutAnchor(Place::Left | Place::Top)->setLayout(GUIFrame::Row, CellSpace);
    for (int i = 0; i < getHeader()->columnsCount(); ++i) {
        const GUIListViewColumn& column = *getHeader()->getColumn(i);
        std::set<std::string> nicks;
        void* const content = data->listView_CellData(row, i, nicks);
        IListViewItem* const cell = column.getFactory()->createNew(this);
        GUIWidget* const widget = cell->asWidget();
        if (i == 0) widget->setDelegate(this, FirstCellId);
        widget->setWidthAndHeight(int(column.getWidth()), std::max(int(data->listView_RowHeight(row)), 0));
        cell->setItemData(content);
        if (i == ArrowColumn && !nicks.empty()) {
            GUIWidget* const arrow = PrivateMsgArrow::createPrivateMsgArrow(nicks);
            arrow->setDelegate(this, ArrowId);
            made->addWidget(arrow);
        }
        made->addWidget(widget);
    }
    return made;
}

void GUIListView::onRowResized(const GUIWidget& row) {
    const int index = row.getId();
    if (row.getParentFrame() != getContent() || index >= heights.count()) return;
    const int height = std::max(row.getHeight(), 1);
    heights.set(index, height);
    data->listView_SetRowHeight(index, height);
    showRows();
}

// Scrolling.

GUIListView* GUIListView::stickToEnd(bool on) {
    stuck = on;
    showRows();
    return this;
}

void GUIListView::setScrollPosition(float position) {
    if (std::abs(scrollPosition - position) < 1) return;
    scrollPosition = position;
    showRows();
}

int GUIListView::maxScroll() const { return std::max(heights.total() - viewHeight(), 0); }

void GUIListView::limitScroll() {
    const float end = float(maxScroll());
    scrollPosition = stuck ? end : std::clamp(scrollPosition, 0.f, end);
}

long GUIListView::itemByXY(const Point& point) const {
    const int y = int(scrollPosition + float(getViewport()->getBottom() + viewHeight()) - point.y);
    const int row = heights.rowAt(y);
    return y >= 0 && row < heights.count() ? row : -1;
}

void GUIListView::update(float dt) {
    clock += dt;
    if (flingSpeed != 0) fling(dt);
    GUIListViewBase::update(dt);
}

/// Never beyond the end: only a finger sticks the list to it.
void GUIListView::fling(float dt) {
    const float before = scrollPosition;
    setScrollPosition(std::clamp(before + flingSpeed * dt, 0.f, float(maxScroll())));
    flingSpeed = scrollPosition == before ? 0 : flingSpeed * FlingDamping;
}

// Touches. The rows hear only of taps.

bool GUIListView::touchesBegan(TouchSet* touches, Event*) {
    const Point point = Screen::shared().toScene(touches->any().location);
    if (!isShown() || !getIsEnabled() || !isIntersect(point)) return false;
    if (getParentFrame() && getParentFrame()->getCapturedWidget() == this) return true;  // a second finger
    lastTouch = point;
    dragged = false;
    fingerSpeed = flingSpeed = 0;
    return true;
}

bool GUIListView::touchesMoved(TouchSet* touches, Event*) {
    const Point point = Screen::shared().toScene(touches->any().location);
    if (!isShown() || !isIntersect(point)) return false;
    if (!dragged && std::hypot(point.x - lastTouch.x, point.y - lastTouch.y) <= DragStart) return true;
    const float way = point.y - lastTouch.y;
    if (dragged && clock > lastMove) fingerSpeed = float(way / (clock - lastMove));
    lastMove = clock;
    lastTouch = point;
    dragged = true;
    stuck = false;
    scrollPosition += way;
    showRows();
    return true;
}

bool GUIListView::touchesEnded(TouchSet* touches, Event* event) {
    if (dragged) {
        if (clock - lastMove < RestTime) flingSpeed = fingerSpeed;
        return true;
    }
    const Point point = Screen::shared().toScene(touches->any().location);
    if (!isIntersect(point)) return true;
    const long row = itemByXY(toLocal(point));
    if (listDelegate && row >= 0) listDelegate->listView_itemPushed(this, row, -1);
    return GUIListViewBase::touchesBegan(touches, event);
}

void GUIListView::dispatchItemAction(GUIWidget* widget) {
    if (listDelegate) listDelegate->listView_itemPushed(widget, -1, -1);
}

void GUIListView::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    if (id == RowId && action == Resized) return onRowResized(*sender);
    if (action != TouchBegan) return;
    if (id == FirstCellId) {
        const GUIFrame* const row = sender->getParentFrame();
        if (!row || row->getParentFrame() != getContent()) return;  // it has just left
        if (!complaint) complaint = std::make_unique<ChatComplaint>();
        complaint->askAbout(row->getId());
    }
    if (id == ArrowId) {
        Gui::game().writePrivatelyTo(static_cast<const PrivateMsgArrow*>(sender)->getNicks());
    }
}
