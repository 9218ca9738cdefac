#pragma once

#include <set>
#include <string>
#include <vector>

#include "game/core/amf_map.h"
#include "game/data/forward.h"
#include "game/events/records/item_data.h"
#include "game/gui/widgets/frame.h"

class GUIItemCell;

/// Which things of a place are shown.
struct ItemFilter {
    /// Besides the ids of item types.
    enum Type : int {
        AllItems = -1,
        Damaged = -2,
        FittingEnchants = -3,  // flags: the item template that they are for
    };
    enum Flag : long { WithWeight = 1, Tradable = 2, NotOfClan = 4 };

    int type = AllItems;
    long flags = 0;
    AmfLongMap<long> kinds{};  // none for all

    bool passes(const ItemData& item) const;
};

/// A grid of cells with the player's things of one place, page by page. The owner says when to refresh it.
///
///     GUIItemCells* const grid = GUIItemCells::createItemCells("static/data/gui/bagtile.png", 7, 5, "bag");
///     grid->refreshWithBagFilter(ItemFilter::AllItems, 0, {});
class GUIItemCells : public GUIFrame {
public:
    static GUIItemCells* createItemCells(const std::string& cellBackground, int columns, int rows,
                                         const std::string& place);
    GUIItemCells(const std::string& cellBackground, int columns, int rows, const std::string& place);
    void resizeCells(int columns, int rows);

    // What it shows. Each sorts as the bag does.
    void setPlace(const std::string& place);
    const std::string& getPlace() const { return place; }
    /// Keeps the page.
    void refreshWithBagFilter(int type, long flags, const AmfLongMap<long>& kinds);
    void refreshWithFilterByItemList(const std::set<long>& itemTplIds);
    /// Things that needn't be the player's.
    void refreshWithItems(const AmfMap<ItemData>& items);
    void clearCells();

    /// The nearest one that there is.
    void setPage(int page);
    int getPage() const { return page; }
    int getPageCount() const { return pageCount; }

    // Single cells. What doesn't fit any more is left out.
    void setItem(const ItemData& item, int count);
    void setItemWithTplId(long itemTplId, int count);
    /// Null when it isn't on this page.
    GUIItemCell* getItemById(const std::string& itemId) const;
    GUIItemCell* getItemByTplId(long itemTplId) const;
    GUIItemCell* getLastUsedCellAfter(int index) const;
    std::vector<GUIItemCell*> getCells() const;
    void setCellsDelegate(GUIWidget* delegate);

    // Selection frames.
    void selectCellByIndex(int index);
    void selectCellByTplId(long itemTplId);
    void selectCellsByTplId(const std::vector<long>& itemTplIds);
    void removeSelections();

    /// Of this page.
    long getTotalWeight() const;
    /// Ticks what is used by itself.
    void refreshAutocharge();
    /// Shows what can be used now, and how long the rest takes.
    void updateEnableState();

    static bool findKindFilter(long kindId, const AmfLongMap<long>& kinds);
    static const ItemType* getItemTypeByArticle(const ItemTpl* article);
    /// Whether one thing stands before another one in the bag.
    static bool bagSortFunc(const ItemData& a, const ItemData& b);

private:
    template <class Test>
    void showItems(const AmfMap<ItemData>& from, const Test& passes);
    GUIItemCell* findEmptyCell() const;

    std::string place, cellBackground;
    ItemFilter filter{.type = 0};
    int columns = 1, rows = 1, page = 0, pageCount = 1;
    std::vector<ItemData> items;  // of all pages
};
