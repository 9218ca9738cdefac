#pragma once

#include "game/events/records/item_data.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

class GUICustomRichTextView;
class GUIDurabilityWidget;
class GUILabel;

/// Repairs one of the player's things for money. What was worn can go back to its slot at once.
class GUIRepairWindow : public Gui::Showing<GUIWindow2> {
public:
    static GUIRepairWindow* createRepairWindow();
    GUIRepairWindow();

    /// Doesn't open without the thing.
    void openWithItem(const ItemData& newItem, bool putOn);

protected:
    void fill() override;

private:
    void repair();
    void repairAndPutOn();
    void repairForMount(const ItemTpl& article);

    ItemData item;
    bool equipAfterRepair = false;

    GUILabel* title;
    GUIDurabilityWidget* durability;
    GUICustomRichTextView* cost;
    GUICustomRichTextView* advice;
};
