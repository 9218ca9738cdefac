#pragma once

#include <string>

#include "game/gui/widgets/window.h"

class GUILabel;
class GUIListPanel;

/// The best enchantments that the player can get for a slot. Red ones can't be bought.
class GUIRecommendedEnchantsWindow : public GUIWindow2 {
public:
    static GUIRecommendedEnchantsWindow* createRecommendedEnchantsWindow();
    GUIRecommendedEnchantsWindow();

    /// itemTplId: the item that has the slot; 0 for none in particular.
    void openWithEnchant(const std::string& slotCode, long itemTplId);

private:
    GUILabel* slotLabel;
    GUIListPanel* list;
    GUILabel* emptyLabel;
};
