/*
 * Narrows the bag's list to what the chest of the open house takes.
 */
#include "game/windows/items/chest_bag.h"

#include "game/data/areas.h"

GUIChestBag* GUIChestBag::chestBag() { return engine::create<GUIChestBag>(); }

GUIChestBag::GUIChestBag() : GUITypedItemsPanel(ChestColumns, chestRows()) {}

void GUIChestBag::openHouse(long id) {
    setHouse(id);
    const House* const house = getHouse();
    if (!house) return;
    // A clan's house also asks for tradable things. An unknown house leaves the earlier filter.
    filter.flags = house->clan ? ItemFilter::WithWeight | ItemFilter::Tradable : long(ItemFilter::WithWeight);
    filter.kinds = house->itemKinds;
}
