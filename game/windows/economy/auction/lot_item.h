#pragma once

#include <vector>

#include "game/events/records/user_data.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/frame.h"
#include "game/windows/economy/auction/lots_header.h"

class GUILabel;

/// A lot in the list.
class GUILotItem : public GUIFrame {
public:
    static GUILotItem* lotItem(const Lot& lot, const std::vector<LotColumn>& columns);
    GUILotItem(const Lot& lot, const std::vector<LotColumn>& columns);

    const Lot& getLot() const { return lot; }
    void setIsSelected(bool selected) override;

private:
    /// Null for a column that it doesn't know.
    static GUIWidget* createColumn(const LotColumn& column, const Lot& lot, int height);

    Lot lot;
};

/// The picture of what is sold, and how many pieces of it. A touch tells more about it.
class GUILotIcon : public GUILazySprite {
public:
    static GUILotIcon* lotIcon(const Lot& lot);
    explicit GUILotIcon(const Lot& lot);

    void setIsTouched(bool touched) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void updateSize() override;

private:
    ItemData item;
    GUILabel* countLabel;
};
