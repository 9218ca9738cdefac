#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>

#include "game/gui/lists/list_view_base.h"
#include "game/gui/lists/row_heights.h"

class ChatComplaint;
class GUIListView;
class GUIScroll;

/// Where a list gets its rows from. Call GUIListView::refresh() whenever they have changed.
class IListViewData {
public:
    virtual long listView_Count() = 0;
    /// -1 until the list has measured the row.
    virtual long listView_RowHeight(long row) = 0;
    virtual void listView_SetRowHeight(long row, long height) = 0;
    /// Stands for the row's content: while it stays the same, and in sight, so does the row's widget.
    virtual long listView_RowHash(long row) = 0;
    /// For the cell of that column, in the type that its factory expects; valid until the next call. Nicks
    /// that are added for the column 1 put an arrow before the cell that writes to them.
    virtual void* listView_CellData(long row, long column, std::set<std::string>& nicks) = 0;

protected:
    ~IListViewData() = default;
};

class ListViewDelegate {
public:
    /// The player tapped a row.
    virtual void listView_itemPushed(GUIWidget* sender, long row, long column) = 0;

protected:
    ~ListViewDelegate() = default;
};

class ListViewDecorationDelegate {
public:
    /// The frame that becomes the row.
    virtual GUIFrame* createRowBackground(GUIListView* view, long row) = 0;

protected:
    ~ListViewDecorationDelegate() = default;
};

/// A list of any length: only the rows in sight are widgets. The player flings it with a finger.
///
///     GUIListView* const list = GUIListView::listView({300, 200}, {10, 10});
///     list->addColumn(GUIListViewColumn::column("Text", 300, new ListViewRichTextViewFactory(style)));
///     list->setDataSource(&messages);
///     list->stickToEnd(true);
///
/// It serves the chat: a tap on a row's first cell asks whether to complain about the message.
class GUIListView : public GUIListViewBase {
public:
    static GUIListView* listView(const engine::Size& size, const engine::Point& position);
    GUIListView(const engine::Size& size, const engine::Point& position);
    ~GUIListView() override;

    // None of these is owned: take them back before they go.
    void setDataSource(IListViewData* data);
    void setDelegate(ListViewDelegate* value) { listDelegate = value; }
    using GUIListViewBase::setDelegate;
    /// The delegate hears of a widget that belongs to no row.
    void dispatchItemAction(GUIWidget* widget);
    void setDecorationDelegate(ListViewDecorationDelegate* value) { decorator = value; }

    /// The data has changed.
    void refresh();

    /// Shows the last rows, also when others come, until the player scrolls.
    GUIListView* stickToEnd(bool on);
    bool getIsStuckToEnd() const { return stuck; }
    /// Scrolling beyond the end sticks to it again.
    void setStickAgainAtEnd(bool on) { stickAgain = on; }

    /// In points from the first row. Rows that were never seen count with a usual height.
    float getScrollPosition() const { return scrollPosition; }
    void setScrollPosition(float position);
    int maxScroll() const;
    int totalListHeight() const { return heights.total(); }
    /// The row at a point of the list, or -1.
    long itemByXY(const engine::Point& point) const;

    void update(float dt) override;
    void updateClient() override;
    bool touchesBegan(engine::TouchSet* touches, engine::Event* event) override;
    /// The rows always move, and may be tapped all the same.
    void listTouchable(const engine::Point&, const engine::Rect&, std::vector<Gui::Touchable>&) override {}
    bool touchesMoved(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesEnded(engine::TouchSet* touches, engine::Event* event) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    using Rows = std::map<long, engine::intrusive_ptr<GUIFrame>>;  // by hash

    int viewHeight() const { return getViewport()->getHeight(); }
    void showRows();
    void limitScroll();
    bool measureRows(int first, int last);
    void placeRows(int first, int last);
    GUIFrame* rowFrame(int row);
    GUIFrame* createRow(int row);
    void onRowResized(const GUIWidget& row);
    void fling(float dt);

    IListViewData* data = nullptr;
    ListViewDelegate* listDelegate = nullptr;
    ListViewDecorationDelegate* decorator = nullptr;
    GUIScroll* scroll;
    std::unique_ptr<ChatComplaint> complaint;

    RowHeights heights;
    std::vector<bool> isMeasured;
    Rows rows;
    int topRow = 0;
    float scrollPosition = 0;
    bool stuck = false, stickAgain = false;

    engine::Point lastTouch;
    bool dragged = false;
    double clock = 0, lastMove = 0;         // in seconds
    float fingerSpeed = 0, flingSpeed = 0;  // in points per second, towards the end
};
