#pragma once

#include <string>

#include "game/events/records/item_data.h"
#include "game/windows/items/cells/cell.h"

struct NpcItem;

/// The cell of one of the player's things, or of an item that he could have. By itself it opens the item's
/// window, and in a fight it uses the item; a window that wants the taps sets a delegate.
class GUIItemCell : public GUICell {
public:
    /// Under which cells report to their delegate.
    static constexpr int DelegateId = -17;

    static GUIItemCell* itemCell(const std::string& background, const std::string& place,
                                 const std::string& overlay = defaultOverlayImageFileName());
    GUIItemCell(const std::string& background, const std::string& place,
                const std::string& overlay = defaultOverlayImageFileName());

    // What it shows.
    void setCell(long itemTplId) override;
    void clearCell(const std::string& place) override;
    void setItem(const ItemData& item, int count);
    /// Just that kind of thing.
    void setItem(long itemTplId) { setCell(itemTplId); }
    /// How much he has of it at a place, and whether that is enough.
    void setItemWithReq(long itemTplId, int requiredCount, const std::string& place);
    void setItemForCurse(long itemTplId, const std::string& curseName);
    /// Empty when the cell stands for an item that the player hasn't got.
    const ItemData& getItem() const { return item; }
    const std::string& itemId() const { return item.getId(); }
    const std::string& getCurseName() const { return curseName; }

    /// -1: none is needed. updateOverlayEnable() then shows whether there are enough.
    void setRequiredCount(int count) { requiredCount = count; }
    int getRequiredCount() const { return requiredCount; }
    void updateOverlayEnable();
    void setChecked(bool checked);
    bool isChecked() const;
    long getWeight() const;
    /// Of the global store; an empty record when it doesn't sell this.
    const NpcItem& getNpcItem() const;

    void refreshEnchantSlots();

    void defaultAction(bool use) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fightUseItem();
    static void applyEnchants(GUIFrame* row, const AmfMap<long>& enchants);

private:
    void openInfo();

    ItemData item;
    std::string curseName;
    int requiredCount = -1;
    GUISprite* tick = nullptr;
};

/// How many pieces of an item the player has at a place, all his things of that template together.
long countItems(long itemTplId, const std::string& place);
