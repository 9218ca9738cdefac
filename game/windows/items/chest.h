#pragma once

#include <string>

#include "game/gui/widgets/window.h"

class GUIChestBag;
class GUIChestPanel;
class GUIClanChestPanel;

/// A chest beside the bag: in a room that the player rents, or in a house of his clan. Things move through
/// the item window.
class GUIChest : public GUIWindow2 {
public:
    static GUIChest* chest();
    GUIChest();

    /// In place of the house that is open. An unknown one opens nothing.
    void openWithData(long houseId, const std::string& title);

private:
    GUIChestBag* bag;
    GUIChestPanel* ownChest;
    GUIClanChestPanel* clanChest;
};
