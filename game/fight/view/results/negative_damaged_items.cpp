/*
 * Draws a cell for each kind of thing destroyed and each item worn in a fight, in rows of up to
 * six. The lost amounts are stored, while the current durability is read from the user's bag in
 * each refreshCells, so a repaired item drops out at the next call. Destroyed things come first,
 * then broken ones, then those merely worn.
 */
#include "game/fight/view/results/negative_damaged_items.h"

#include <algorithm>
#include <vector>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/events/records/result_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/windows/items/cells/item_cell.h"

using namespace Gui::Kit;

namespace {

constexpr char CellPicture[] = "static/data/gui/bottom/bottom_cell.png";
constexpr size_t Columns = 6;
constexpr int Space = 2;

// Destroyed things are known only by template and count, so this cell is built without an item
// from the bag.
GUICell* destroyedCell(long itemTplId, long count) {
    GUICell* const cell = GUICell::cell(CellPicture, "");
    cell->setCell(itemTplId);
    cell->setQuantity(int(count));
    cell->setIsEnabled(false);
    cell->showOverlay({0, 0, 0});
    return cell;
}

GUICell* damagedCell(const ItemData& item, long lost) {
    GUIItemCell* const cell = GUIItemCell::itemCell(CellPicture, item.getMyPlace());
    // The loss goes in as a negative quantity: 3 lost points become -3. The label is switched on
    // so that the number can be seen.
    cell->setItem(item, int(-lost));
    cell->setIsVisibleQuantityLabel(true);
    cell->setIsEnchantsVisible(false);  // they would cover the minus
    if (item.getDurability() <= 0) cell->showOverlay({255, 0, 0});
    return cell;
}

}  // namespace

GUINegativeDamagedItems* GUINegativeDamagedItems::negativeDamagedItems(int width,
                                                                       const FightResultVO& result) {
    return engine::create<GUINegativeDamagedItems>(width, result.getDamagedItems(),
                                                   result.getDestroyedItems());
}

GUINegativeDamagedItems* GUINegativeDamagedItems::negativeDamagedItems(int width,
                                                                       const AmfMap<long>& damaged) {
    // This caller has no destroyed things to give, so an empty map stands for them and the cells
    // come from damaged alone.
    return engine::create<GUINegativeDamagedItems>(width, damaged, AmfLongMap<long>());
}

GUINegativeDamagedItems::GUINegativeDamagedItems(int width, const AmfMap<long>& damaged,
                                                 const AmfLongMap<long>& destroyed)
    : GUIFrame(width, 0), damagedItems(damaged), destroyedItems(destroyed), cellsFrame(frame()) {
    setIsAutoHeight(true)->setLayout(Column, 4)->setClientMargin(4, 4, 4, 4);
    addTileset(Tileset::tilesetWithBody(0, "static/data/gui/fight/redC.png"));
    stack(this, {createLabel(TRANSLATE("Вы сломали следующие вещи:"), {255, 184, 93},
                             Gui::Default::Font::smallOutlined()),
                 cellsFrame});
    refreshCells();
}

void GUINegativeDamagedItems::refresh(const AmfMap<long>& damaged) {
    // A caller may pass the very map it got from getDamagedItems. Copying it onto itself is
    // skipped, but the cells are still rebuilt.
    if (&damaged != &damagedItems) damagedItems = damaged;
    refreshCells();
}

void GUINegativeDamagedItems::refreshCells() {
    cellsFrame->removeAllWidgets();
    const Bag& bag = World::sharedInstance()->user()->bag;
    std::vector<GUICell*> broken, cells;
    for (const auto& [itemId, lost] : damagedItems) {
        const ItemData* const item = bag.getItem(itemId);
        // An item that isn't in the bag or is at full durability gets no cell. Its entry stays in
        // damagedItems, so it can appear again in a later call.
        if (!item || item->getDurability() == item->getArticleMaxDurability()) continue;
        (item->getDurability() < 1 ? broken : cells).push_back(damagedCell(*item, lost));
    }
    // Reversed, so items found broken in the order 1, 2, 3 are shown as 3, 2, 1, ahead of the worn
    // ones.
    cells.insert(cells.begin(), broken.rbegin(), broken.rend());
    // The growing position keeps destroyed things in the order of their map; inserting each at the
    // very front would reverse them.
    size_t position = 0;
    for (const auto& [itemTplId, count] : destroyedItems)
        cells.insert(cells.begin() + long(position++), destroyedCell(itemTplId, count));
    if (cells.empty()) return;

    // The gap is counted with each cell and taken off once at the end. Eight cells of 40 by 40
    // make 6 columns and (8 + 5) / 6 = 2 rows, so the frame is 6 * 42 - 2 = 250 wide and 2 * 42 -
    // 2 = 82 high.
    const int width = cells[0]->getWidth() + Space, height = cells[0]->getHeight() + Space;
    const int columns = int(std::min(cells.size(), Columns));
    const int rows = int((cells.size() + Columns - 1) / Columns);
    cellsFrame->setWidthAndHeight(columns * width - Space, rows * height - Space);
    // Rows run downward while y grows upward, hence the subtraction. In that frame the cell with
    // index 7 is in column 1 of row 1, at x 42 with its top at 82 - 42 = 40.
    for (int i = 0; i < int(cells.size()); ++i) {
        cells[size_t(i)]->setPosition(i % columns * width, cellsFrame->getHeight() - i / columns * height,
                                      Place::Left | Place::Top);
        cellsFrame->addWidget(cells[size_t(i)]);
    }
}
