#pragma once

#include <list>
#include <vector>

#include "game/core/amf_map.h"
#include "game/data/npcs.h"
#include "game/gui/widgets/frame.h"

class GUISprite;
struct ItemTpl;

/// Which offers of an NPC the player wants to see.
struct StoreFilter {
    long npcId = 0;
    long trend = 0;  // code of a class; 0 for all
    long minLevel = 1, maxLevel = 0;
    std::list<long> qualities{};  // none for all
    bool showUnavailable = false;
};

/// An offer in the shop: the item with its price, and what it is good for.
class GUIStoreCell : public GUIFrame {
public:
    static GUIStoreCell* storeCell();
    GUIStoreCell();

    /// Stays free when the tables lack the item.
    void setItem(const NpcItem& newOffer);
    void clearCell();
    bool isFree() const { return free; }
    const NpcItem& getOffer() const { return offer; }
    void setIsTouched(bool touched) override;

private:
    GUIFrame* createPriceColumn(const ItemTpl& item);
    GUIWidget* createPriceFrame(int width);
    GUIFrame* createText(const ItemTpl& item, int width, int iconHeight);
    void addBonuses(GUIFrame& block, const ItemTpl& item);

    NpcItem offer;
    bool free = true;
    GUISprite* hilight;
};

/// A page of offers.
class GUIStoreCells : public GUIFrame {
public:
    static GUIStoreCells* storeCells(int columns, int rows);
    GUIStoreCells();
    void resizeStore(int newColumns, int newRows);

    /// All of them, in the order of their ids.
    void setItems(const AmfLongMap<NpcItem>& offers, long npcId);
    /// Those of one kind that pass, in the order of the shop.
    void setItems(const AmfLongMap<NpcItem>& offers, long subType, const StoreFilter& filter);
    /// The nearest one that there is.
    void setPage(int newPage);
    int getPageCount() const;
    void clearStoreCells();
    void setStoreCell(const NpcItem& offer);

    static bool isItemAvailable(const NpcItem& offer, long subType, const StoreFilter& filter);
    static bool isItemsAvailable(const AmfLongMap<NpcItem>& offers, long subType, const StoreFilter& filter);
    static int getItemsCount(const AmfLongMap<NpcItem>& offers, long subType, const StoreFilter& filter);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    int columns = 0, rows = 0, page = 0;
    long npcId = 0;
    std::vector<NpcItem> items;
    std::vector<GUIStoreCell*> cells;
};

/// 0 for an offer that doesn't pass, whatever the kind.
long availableSubType(const NpcItem& offer, const StoreFilter& filter);
/// Whether one offer stands before another one in the shop.
bool sortItemsFunction(const NpcItem& a, const NpcItem& b);
