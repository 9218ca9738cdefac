#pragma once

// Item cells, until they are written.
#if __has_include("game/windows/items/cells/item_cells.h")
#include "game/windows/items/cells/belt_progress.h"
#include "game/windows/items/cells/buff_frame.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_cells.h"
#else
#include <set>

#include "game/core/amf_map.h"
#include "game/events/records/item_data.h"
#include "game/gui/widgets/frame.h"

struct NoItemFrame : GUIFrame {
    void setItem(const ItemData&, int) {}
    void setItem(long) {}
    void setCell(long) {}
    void setQuantity(int) {}
    void showOverlay(const engine::Rgb&) {}
};
class GUIItemCell : public NoItemFrame {
public:
    static GUIItemCell* itemCell(const std::string&, const std::string&) {
        return engine::create<GUIItemCell>();
    }
};
class GUIItemCells : public NoItemFrame {
public:
    enum Filter : int { AllItems = -1 };
    std::string place;
    static GUIItemCells* createItemCells(const std::string&, int, int, const std::string&) {
        return engine::create<GUIItemCells>();
    }
    void setPlace(const std::string& value) { place = value; }
    const std::string& getPlace() const { return place; }
    void refreshWithBagFilter(int, long, const AmfLongMap<long>&) {}
    void clearCells() {}
    long getTotalWeight() const { return 0; }
    void refreshAutocharge() {}
    void updateEnableState() {}
};
class GUIBeltProgress : public NoItemFrame {
public:
    static GUIBeltProgress* beltProgress() { return engine::create<GUIBeltProgress>(); }
    void refreshBeltProgress(int, int) {}
    void setLength(float) {}
};
#endif
