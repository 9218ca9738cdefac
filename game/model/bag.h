#pragma once

#include <string>

#include "game/events/records/item_data.h"

/// Everything that the player owns, wherever it lies: in the bag, on belts, worn, on his mounts, in chests.
class Bag {
public:
    /// By their ids, and looked through in that order.
    AmfMap<ItemData> items;

    void setItems(const AmfMap<ItemData>& value) { items = value; }
    /// Null when he has none of that id.
    const ItemData* getItem(const std::string& id) const { return items.get(id); }
    /// The first of that template; with a place, only one that lies there.
    const ItemData* getItemDataByItemTplId(long itemTplId, const std::string& place) const;
    AmfMap<ItemData> getItemsByPlace(const std::string& place) const;
    /// What he gathers with.
    const ItemData* getToolItem() const;

    /// How many cells are taken.
    long getTotalCellWeight(const std::string& place) const;
    long getBeltWeight(const std::string& place) const;

    // Changes. With the last piece of an item its shortcut goes, too.
    /// The server doesn't know yet what a running fight has used up: that is taken off, in the news as well.
    void onItemInfo(ItemInfo& news);
    void removeItem(const std::string& id);
    void setItemCount(const std::string& id, const std::string& place, long count);
    void changeItemCount(const std::string& id, const std::string& place, long difference);

private:
    void dropShortcutOfLastPiece(const ItemTpl* article);
};

/// Whether he has all the items of a collection.
bool isCollectionFull(const Bag& bag, const Collection& collection);
