#include "game/windows/character/notices/item_pack.h"

#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/offers.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;

bool Gui::Levelup::setupItemPack(GUIListPanel* list, const ItemGroup* group,
                                 const Item::Packing::ItemTplPtrRange& items) {
    if (items.empty()) return false;
    GUIFrame* const pack = GUIFrame::frame(list->getListClientWidth(), 0);
    pack->setIsAutoHeight(true)->setClientMargin(8, 8, 8, 8)->setLayout(GUIFrame::Column, 4);
    pack->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel10"));

    GUIFrame* const cells = GUIFrame::frame(pack->getClientWidth(), 0);
    cells->setIsAutoHeight(true)->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(GUIFrame::Block, 4);
    for (const ItemTpl* item : items) {
        GUIItemCell* const cell =
            GUIItemCell::itemCell("static/data/gui/bottom/bottom_cell.png", ItemPlace::Levelup);
        cell->setCell(item->id);
        cell->setIsEnchantsVisible(false);  // they would cover the item
        markUnavailable(*cell);
        cells->addWidget(cell);
    }
    stack(pack, {group ? createLabel(group->title, Brown, Default::Font::normalBold()) : nullptr, cells});
    list->addListItem(pack);
    return true;
}
