/*
 * Builds the small buttons beside an item and decides which of them stands there: the one for
 * buying, the one for the auction, or none. The variant frame holds at most one button. Its
 * setData stores what is asked for, and updateWidgets picks the button from the mode, the offer
 * and the player's own item. A click then goes by the button that is shown.
 */
#include "game/windows/items/cells/offer_buttons.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/offers.h"
#include "game/windows/items/info/item_info_state.h"

namespace Gui::Item {

namespace {

GUILabel* caption(const std::string& text) {
    return GUILabel::labelWithString(text, Gui::Default::Font::smallGradient());
}

}  // namespace

BasicButton::Frame* BasicButton::Frame::createGuiItemBasicButtonFrame() {
    return engine::create<BasicButton::Frame>();
}

BasicButton::Frame::Frame() {
    setupWidgets("static/data/gui/panels/button_light_yellow");
    setWidthAndHeight(80, 42);
    setClientMargin(5, 0, 5, 0)->setLayout(Column);
}

BuyInStoreButton::Frame* BuyInStoreButton::Frame::createGuiItemBuyInStoreButtonFrame(const NpcItem& offer) {
    return engine::create<BuyInStoreButton::Frame>(offer);
}

BuyInStoreButton::Frame::Frame(const NpcItem& offer) {
    addWidget(createPrice(offer, 1, false))->addWidget(caption(TRANSLATE("Купить")));
}

FindOnAuctionButton::Frame* FindOnAuctionButton::Frame::createGuiItemFindOnAuctionButtonFrame() {
    return engine::create<FindOnAuctionButton::Frame>();
}

FindOnAuctionButton::Frame::Frame() { addWidget(caption(TRANSLATE("Найти"))); }

namespace VariantButton {

Frame::Frame(long itemTplId, const NpcItem& offer, Mode mode) : Frame(itemTplId, offer, "", mode) {}

Frame::Frame(long itemTplId, const NpcItem& offer, const std::string& place, Mode mode) {
    setLayoutAnchor(Place::Left | Place::Top)->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    // The frame is its own delegate, so its clicks arrive in its own onWidgetAction.
    setDelegate(this, 0);
    setData(itemTplId, offer, place, mode);
}

void Frame::setData(long newItemTplId, const NpcItem& newOffer, const std::string& newPlace, Mode newMode) {
    itemTplId = newItemTplId;
    offer = newOffer;
    place = newPlace;
    mode = newMode;
    updateWidgets();
}

// Used by the next click, which hands the number to the item window. The button keeps the price of
// one piece, and negative numbers become 0.
void Frame::setCount(int number) { count = std::max(number, 0); }

void Frame::updateWidgets() {
    const ItemData* const owned = World::sharedInstance()->user()->bag.getItemDataByItemTplId(itemTplId, "");
    // A copy, or an empty record when the player has none. It stays as it is until the next
    // update, so a change in the bag needs another call.
    item = owned ? *owned : ItemData();
    removeAllWidgets();
    // The shop goes first: under StoreOrAuction the auction gets its button only when the offer
    // can't be bought. Under StoreOnly a closed offer leaves the frame empty.
    if (canBuy())
        addWidget(BuyInStoreButton::Frame::createGuiItemBuyInStoreButtonFrame(offer));
    else if (mode != StoreOnly && isTradable())
        addWidget(FindOnAuctionButton::Frame::createGuiItemFindOnAuctionButtonFrame());
}

// An offer with id 0 counts as no offer, and its conditions aren't evaluated.
bool Frame::canBuy() const { return mode != AuctionOnly && offer.id != 0 && isOfferOpen(offer); }

bool Frame::isTradable() const {
    // The player's own piece answers for itself. The template is asked only when he has none, and
    // an unknown one counts as not tradable.
    if (!item.isEmpty()) return item.getTradable();
    const ItemTpl* const article = World::sharedInstance()->itemTpls.get(itemTplId);
    return article && article->tradable;
}

void Frame::onWidgetAction(GUIWidget* sender, int, int action, int) {
    MainGUI* const screen = World::sharedInstance()->gui();
    if (action != Click || sender != this || !screen) return;
    // The first child tells which button is shown, so the click does what the player sees even if
    // the offer's conditions have changed since the last update.
    if (getWidget<BuyInStoreButton::Frame>(0))
        screen->showItemInfo(place, itemTplId, item, offer, InfoStateBuy, count);
    else if (!isEmpty())
        screen->auctionWithItemTplFinding(itemTplId);
}

}  // namespace VariantButton
}  // namespace Gui::Item

Gui::Item::VariantButton::Frame* createGuiItemVariantButtonFrame(long itemTplId, const NpcItem& offer,
                                                                 const std::string& place) {
    using Gui::Item::VariantButton::Frame;
    return engine::create<Frame>(itemTplId, offer, place, Frame::StoreOrAuction);
}
