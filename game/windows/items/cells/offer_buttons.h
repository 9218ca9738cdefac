#pragma once

#include <string>

#include "game/data/npcs.h"
#include "game/events/records/item_data.h"
#include "game/gui/kit/button.h"

/// The small button beside an item that the player may want: to buy it, or else to find it in the auction.
namespace Gui::Item {

namespace BasicButton {
class Frame : public Gui::Button::Basic::Frame {
public:
    static Frame* createGuiItemBasicButtonFrame();
    Frame();
};
}  // namespace BasicButton

namespace BuyInStoreButton {
class Frame : public BasicButton::Frame {
public:
    static Frame* createGuiItemBuyInStoreButtonFrame(const NpcItem& offer);
    explicit Frame(const NpcItem& offer);
};
}  // namespace BuyInStoreButton

namespace FindOnAuctionButton {
class Frame : public BasicButton::Frame {
public:
    static Frame* createGuiItemFindOnAuctionButtonFrame();
    Frame();
};
}  // namespace FindOnAuctionButton

namespace VariantButton {

class Frame : public GUIFrame {
public:
    enum Mode { StoreOrAuction = 0, StoreOnly = 1, AuctionOnly = 2 };

    Frame(long itemTplId, const NpcItem& offer, Mode mode);
    /// place: that of the item's window.
    Frame(long itemTplId, const NpcItem& offer, const std::string& place, Mode mode);

    void setData(long itemTplId, const NpcItem& offer, const std::string& place, Mode mode);
    /// How many the window offers to buy.
    void setCount(int number);
    /// What the player has, or may buy, has changed.
    void updateWidgets();
    /// There is no way to get the item.
    bool isEmpty() const { return getWidgetCount() == 0; }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    bool canBuy() const;
    bool isTradable() const;

    long itemTplId;
    std::string place;
    Mode mode;
    NpcItem offer;
    ItemData item;  // the player's, or empty
    int count = 0;
};

}  // namespace VariantButton
}  // namespace Gui::Item

Gui::Item::VariantButton::Frame* createGuiItemVariantButtonFrame(long itemTplId, const NpcItem& offer,
                                                                 const std::string& place = "");
