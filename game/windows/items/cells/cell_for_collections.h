#pragma once

#include "game/windows/items/cells/item_cell.h"

/// How much the player has of an item, and how much he needs: 3/5, with a tick or a cross.
class GUICellForCollections : public GUIItemCell {
public:
    /// place: in "professions" what lies in collections counts, too.
    static GUICellForCollections* cell(long itemTplId, long neededCount, const std::string& place,
                                       const std::string& background);
    GUICellForCollections(long itemTplId, long neededCount, const std::string& place,
                          const std::string& background);

    /// The player's things have changed.
    void refresh();
    void updateItemsCount();
    void updateConditionIcon();
    void updateConditionOverlay() { updateOverlayEnable(); }
    void showConditionIcon(bool show);
    void showConditionOverlay(bool) { updateConditionOverlay(); }
    bool hasEnough() const { return getQuantity() >= getRequiredCount(); }

private:
    std::string buildProgressText() const;

    GUIFrame* plate = nullptr;
    GUISprite* icon = nullptr;
};
