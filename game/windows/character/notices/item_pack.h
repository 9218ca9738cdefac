#pragma once

#include "game/windows/items/cells/item_packer.h"

class GUIListPanel;

namespace Gui::Levelup {

/// Adds a titled block with the cells of these items. False when there are none.
bool setupItemPack(GUIListPanel* list, const ItemGroup* group, const Item::Packing::ItemTplPtrRange& items);

}  // namespace Gui::Levelup
