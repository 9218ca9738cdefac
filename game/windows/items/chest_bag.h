#pragma once

#include "game/windows/items/items_panel.h"

/// The things of the bag that may go into the open chest.
class GUIChestBag : public GUITypedItemsPanel {
public:
    static GUIChestBag* chestBag();
    GUIChestBag();

    void openHouse(long id);
};
