#pragma once

#include <deque>

#include "game/gui/lists/list_view.h"

/// Rows that a GUIListView shows. A row keeps its number, so that the list knows it again.
template <class T>
class ListViewData : public IListViewData {
public:
    struct RowType {
        T item;
        long hash;
        long height = -1;  // the list measures it
    };

    long listView_Count() override { return long(rows.size()); }
    long listView_RowHeight(long row) override { return rows.at(row).height; }
    void listView_SetRowHeight(long row, long height) override { rows.at(row).height = height; }
    long listView_RowHash(long row) override { return rows.at(row).hash; }

protected:
    ~ListViewData() = default;
    RowType newRow(const T& item) { return {item, rowCounter++}; }
    void addItem(const T& item) { rows.push_back(newRow(item)); }

    std::deque<RowType> rows;

private:
    long rowCounter = 1;
};
