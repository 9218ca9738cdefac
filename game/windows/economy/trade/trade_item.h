#pragma once

#include <boost/function.hpp>
#include <string>

#include "game/events/records/item_data.h"
#include "game/gui/kit/resting_frame.h"

class GUIItemCell;
class GUILabel;

/// A thing that one side of a trade offers.
class GUITradeItem : public GUIRestingFrame {
public:
    /// Takes the item back, and answers the command's number.
    using Drop = boost::function<long(const std::string& itemId)>;

    /// Without drop the row has no button.
    static GUITradeItem* item(const ItemData& item, long count, const Drop& drop = {});
    GUITradeItem(const ItemData& item, long count, const Drop& drop);

    void setItem(const ItemData& item, long count);
    void setQuantity(long count);
    /// Of all the pieces that are offered, in the smallest coin.
    long long getItemPrice() const;

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    Drop drop;
    GUIItemCell* cell;
    GUILabel* title;
    GUIWidget* dropButton = nullptr;
};
