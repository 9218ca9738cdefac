#pragma once

#include <string>
#include <vector>

#include "game/events/records/item_data.h"
#include "game/windows/items/cells/cell.h"

class GUIItemCell;
struct EnchantSlotGroup;

// The left side of the improvement window: the rules, the item with its enchant slots, and what the
// enchantments in them do.

class GUIRequirementsPanel : public GUIFrame {
public:
    static GUIRequirementsPanel* requirementsPanel(int width);
    explicit GUIRequirementsPanel(int width);
};

/// An enchant slot, with or without an enchantment. Pending ones, which the server hasn't got yet, are
/// darker.
class GUIEnchantCell : public GUICell {
public:
    static GUIEnchantCell* enchantCell(const std::string& background, const EnchantSlot& slot);
    GUIEnchantCell(const std::string& background, const EnchantSlot& slot);

    void setData(long enchantTplId, bool isPending);
    bool getIsPending() const { return pending; }
    const std::string& getSlotCode() const { return code; }
    /// The player has touched a slot of this kind, and needn't be told of it any more.
    void hideQuestionMark();

    void setIsEnabled(bool enabled) override;
    void setIsTouched(bool touched) override;

private:
    bool pending = false;
    std::string code;
    GUISprite* questionMark = nullptr;
};

/// The picture of an item, with a cell for each of its enchant slots.
class GUIEnchantedItem : public GUIFrame {
public:
    /// Under which ids the cells of both slot sets report.
    enum { FirstSet = -117, SecondSet = -118 };

    static GUIEnchantedItem* enchantedItem();
    GUIEnchantedItem();

    void setData(const ItemData& item, const EnchantsInfo& pending, GUIWidget* delegate);
    void clearItem();
    long getItemTplId() const;

private:
    using Enchants = std::vector<AmfMap<long>>;
    static void fillCells(GUIFrame* row, const EnchantSlotGroup& group, const AmfMap<long>& applied,
                          const AmfMap<long>& pending, GUIWidget* delegate, int id);

    GUIItemCell* cell;
    GUIFrame* firstRow;
    GUIFrame* secondRow;
    Enchants shown;  // applied and pending ones, of both sets
};

/// What the enchantments of an item do, one block for each.
class GUIEnchantedStats : public GUIFrame {
public:
    static GUIEnchantedStats* enchantedStats(int width);
    explicit GUIEnchantedStats(int width);

    void setData(const ItemData& item, const EnchantsInfo& pending);
};

/// The item, its bonuses, and the slot that the player has touched last.
class GUIEnchantsLeftPanel : public GUIFrame {
public:
    struct Selection {
        int row = 0;  // the slot set, 1 or 2; 0 for no slot
        long enchantTplId = 0;
        bool isPending = false;
    };

    static GUIEnchantsLeftPanel* enchantsLeftPanel(int width);
    explicit GUIEnchantsLeftPanel(int width);

    void setData(const ItemData& item, const EnchantsInfo& pending);
    const Selection& getSelection() const { return selection; }
    void reset();

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUIEnchantedItem* item;
    GUIEnchantedStats* stats;
    Selection selection;
};

/// What is in an enchant slot: an item template, or 0.
long findEnchant(const AmfMap<long>& enchants, const std::string& slotCode);
/// Adds a block for each enchantment, pending ones first.
void fillEnchantsStats(GUIFrame* frame, const ItemData& item, const EnchantsInfo& pending);
/// Whether the player's attributes are high enough.
bool checkEnchantAttr(const AmfMap<long>& requirements);
