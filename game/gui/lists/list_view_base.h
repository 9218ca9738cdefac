#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/gui/lists/list_view_item.h"
#include "game/gui/widgets/frame.h"

/// A column of a list: how wide its cells are, and who makes them.
class GUIListViewColumn {
public:
    /// Without a factory the cells are labels.
    static GUIListViewColumn* column(const std::string& title, long width, IListViewItemFactory* factory);
    GUIListViewColumn(const std::string& title, long width, IListViewItemFactory* factory);

    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    long getWidth() const { return width; }
    void setWidth(long value) { width = value; }
    IListViewItemFactory* getFactory() const { return factory.get(); }
    void setFactory(IListViewItemFactory* value) { factory.reset(value); }

private:
    std::string title;  // the owner's: nothing draws it
    long width;
    std::unique_ptr<IListViewItemFactory> factory;
};

/// Keeps the columns, and their place above the rows.
class GUIListViewHeader : public GUIFrame {
public:
    /// Takes the column over. A negative index appends.
    void addColumn(GUIListViewColumn* column, long index);
    /// The column is the caller's again.
    GUIListViewColumn* removeColumn(long index);
    GUIListViewColumn* getColumn(long index) const { return columns.at(index).get(); }
    int columnsCount() const { return int(columns.size()); }
    /// 0 at first: no header.
    void setViewHeight(long height);

private:
    std::vector<std::unique_ptr<GUIListViewColumn>> columns;
};

/// The parts of a list: a header, and below it a viewport that shows a piece of the content with the rows.
class GUIListViewBase : public GUIFrame {
public:
    explicit GUIListViewBase(const engine::Size& size);

    GUIListViewBase* addColumn(GUIListViewColumn* column, long index = -1);
    GUIListViewHeader* getHeader() const { return header; }
    GUIFrame* getViewport() const { return viewport; }
    GUIFrame* getContent() const { return content; }
    void updateClient() override;

private:
    GUIListViewHeader* header;
    GUIFrame* viewport;
    GUIFrame* content;
};
