#pragma once

class GUIListViewBase;
class GUIWidget;

/// A cell of a list. Which type of data it shows is between the list's data and the column's factory.
class IListViewItem {
public:
    virtual void setItemData(void* data) = 0;
    /// Null for cells that keep none.
    virtual void* getItemData() = 0;
    virtual GUIWidget* asWidget() = 0;

protected:
    ~IListViewItem() = default;  // cells are released as widgets
};

/// Makes the cells of a column.
class IListViewItemFactory {
public:
    virtual ~IListViewItemFactory() = default;
    virtual IListViewItem* createNew(GUIListViewBase* listView) = 0;
};

/// A cell that is some other widget.
template <class T>
class BaseListViewItem : public T, public IListViewItem {
public:
    using T::T;
    GUIWidget* asWidget() override { return this; }
};
