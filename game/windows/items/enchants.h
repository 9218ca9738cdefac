#pragma once

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"
#include "game/windows/items/enchant_panels.h"

class GUIArrowScroll;
class GUIItemCells;
class GUIListPanel;
class GUISetButton;

/// Puts enchantments into the slots of an item. Those that the player adds are pending until he applies them
/// all at once; applied ones come out again for money.
class GUIEnchants : public Gui::Showing<GUIWindow2> {
public:
    static GUIEnchants* enchantsWindow();
    GUIEnchants();

    void openWithItemInfo(const ItemData& newItem);
    /// Into a free slot. Only as many are pending as lie in the bag.
    void addEnchant(long enchantTplId);
    bool canAdd(long enchantTplId);
    /// Out of the slot that the player has touched last.
    void removeEnchant(long enchantTplId);
    void applyEnchants();
    void resetEnchants();
    const EnchantsInfo& getPending() const { return pending; }

    void onClose() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    GUIFrame* createBagColumn();
    GUIFrame* createItemColumn(int height);
    /// The player has changed something: what he had selected is no longer there.
    void redraw();
    void refreshButtons();
    void askToRemove(const std::string& slotCode, int row, long price);
    long countPending(long enchantTplId) const;
    /// Of the set where it has a free slot; null when there is none.
    AmfMap<long>* roomFor(const ItemTpl& enchant);
    /// The player may have sold what was pending, or the slot is taken by now.
    void dropImpossible();

    ItemData item;
    EnchantsInfo pending;

    GUIItemCells* bag;
    GUIArrowScroll* pages;
    GUIEnchantsLeftPanel* panel;
    GUIListPanel* list;
    GUISetButton* apply;
    GUISetButton* reset;
};
