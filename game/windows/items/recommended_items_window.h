#pragma once

#include <vector>

#include "game/gui/widgets/window.h"
#include "game/windows/items/cells/item_packer.h"

class GUILabel;
class GUIListPanel;
class GUISprite;

/// The best equipment that the player can get for some slots.
class GUIRecommendedItemsWindow : public GUIWindow2 {
public:
    static GUIRecommendedItemsWindow* createRecommendedWindow();
    GUIRecommendedItemsWindow();

    void openWithSlots(const std::vector<const Slot*>& slots);

private:
    GUILabel* slotLabel;
    GUIListPanel* list;
    GUISprite* ribbon;
    GUISprite* banner;
    Gui::Item::Packing::ItemGroupPtrToItemTplPtrsPacker packer;
};
