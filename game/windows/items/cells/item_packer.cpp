/*
 * Finds an item's group through its kind, and orders groups for the packer's map.
 */
#include "game/windows/items/cells/item_packer.h"

#include <tuple>

#include "game/app/world.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"

namespace Gui::Item::Packing::Detail {

const ItemGroup* getItemGroupPtrByItemTplPtr(const ItemTpl* item) {
    const World& world = *World::sharedInstance();
    const ItemKind* const kind = item ? world.itemKinds.get(item->kindId) : nullptr;
    return kind ? world.itemGroups.get(kind->groupId) : nullptr;
}

bool ItemGroupPtrLess::operator()(const ItemGroup* a, const ItemGroup* b) const {
    // Null comes after every group and equals itself, so the order stays strict and all items
    // without a group share one key.
    if (!a || !b) return a && !b;
    return std::tie(a->order, a->id) < std::tie(b->order, b->id);
}

}  // namespace Gui::Item::Packing::Detail
