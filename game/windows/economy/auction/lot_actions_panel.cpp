#include "game/windows/economy/auction/lot_actions_panel.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/windows/economy/auction/auction_base_page.h"
#include "game/windows/economy/auction_button.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::Button;

namespace {

constexpr int SellerWidth = 150, ActionWidth = 100;
constexpr engine::Rgb NoticeBrown{64, 43, 0};

void show(GUIWidget* widget, bool visible) {
    if (widget) widget->setIsVisible(visible);
}

}  // namespace

// The bid

GUIBidField* GUIBidField::bidField(int width) { return engine::create<GUIBidField>(width); }

GUIBidField::GUIBidField(int width) : GUIFrame(width, 40), money(GUIMoney::createMoneyWithSize(true, true)) {
    setClientMargin(4, 2, 4, 2)->setLayout(Row);
    addWidget(createLabel(inTwoLines(TRANSLATE("Текущая ставка") + ":"), AuctionBrown, Font::small()));
    addWidget(money);
}

void GUIBidField::setPrice(long price) { money->setMoney(int(price), false); }
int GUIBidField::getPrice() const { return money->getMoney(); }

// The panel

GUILotActionsPanel* GUILotActionsPanel::lotActionsPanel(GUIAuctionBasePage* page, const std::string& mode,
                                                        int width) {
    return engine::create<GUILotActionsPanel>(page, mode, width);
}

GUILotActionsPanel::GUILotActionsPanel(GUIAuctionBasePage* page, const std::string& mode, int width)
    : page(page), mode(mode) {
    setIsAutoWidth(false)->setIsAutoHeight(false)->setWidthAndHeight(width, 50);
    setClientMargin(4, 2, 4, 2)->setLayoutAnchor(Place::Right | Place::CentreY);
    if (mode == "mySales" || mode == "myBuyings" || mode == "myLots") {
        cleanButton = createButton(TRANSLATE("Очистить историю"));
        if (mode == "myLots") cancelButton = createButton(TRANSLATE("Отменить аукцион"));
    } else {
        sellerButton = GUIAuctionPlayerButton::auctionPlayerButton(SellerWidth);
        sellerButton->setDelegate(this, 0);
        bid = GUIBidField::bidField(getClientWidth() - SellerWidth - 2 * ActionWidth);
        addWidget(sellerButton)->addWidget(bid);
        bidButton = createButton(TRANSLATE("Повысить ставку"));
        buyoutButton = createButton(TRANSLATE("Выкупить предмет"));
        overflowLabel = createText(TRANSLATE("Показаны первые 50 результатов. Уточните критерии поиска."),
                                   getClientWidth(), Centre, Font::normal());
        overflowLabel->setColor(NoticeBrown);
        overflowLabel->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
        addChild(overflowLabel, 1);
    }
    clear(false);
}

GUIAuctionButton* GUILotActionsPanel::createButton(const std::string& text) {
    GUIAuctionButton* const button = GUIAuctionButton::buttonSmallWithLabel(
        ActionWidth, inTwoLines(text), Skin::lightYellowShadowH38(), Skin::lightGreenPressedH38());
    button->setDelegate(this, 0);
    addWidget(button);
    return button;
}

bool GUILotActionsPanel::isMyLot(const Lot& lot) {
    return lot.getUser().nick == World::sharedInstance()->user()->nick;
}

bool GUILotActionsPanel::hasHistory() const { return page->hasHistory(); }

void GUILotActionsPanel::clear(bool overflow) {
    lot.clear();
    for (GUIWidget* const it :
         std::initializer_list<GUIWidget*>{sellerButton, bid, bidButton, buyoutButton, cancelButton})
        show(it, false);
    show(overflowLabel, overflow);
    showCleaning(hasHistory());
}

/// Without a lot the button cleans the whole page.
void GUILotActionsPanel::showCleaning(bool visible) {
    show(cleanButton, visible);
    if (cleanButton) cleanButton->setMeaning(lot.getId());
}

void GUILotActionsPanel::setData(const Lot& newLot) {
    lot = newLot;
    const bool isMine = isMyLot(lot), canBid = !isMine && !lot.getMyBid(),
               canCancel = cancelButton && isMine && lot.getCancel();
    show(overflowLabel, false);
    show(sellerButton, !isMine);
    show(bid, canBid);
    show(bidButton, canBid);
    show(buyoutButton, !isMine && lot.getBuyout() >= 1);
    show(cancelButton, canCancel);
    showCleaning(!canCancel && !lot.getStatus().empty());
    if (sellerButton) sellerButton->setLabel(lot.getUser().nick);
    if (bid) bid->setPrice(lot.getMinPrice() ? lot.getMinPrice() : lot.getPrice());
}

void GUILotActionsPanel::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || !sender || isResting()) return;
    if (sender == sellerButton) {  // it takes the place of the one for bids
        if (Vesko::Network::Default::Request::takeTap()) page->auctionPlayer(lot);
        return;
    }
    if (!page->bringIntoSight()) return;                              // he may mean one of those that he sees
    if (sender == bidButton) page->auctionBid(lot, bid->getPrice());  // he may buy it out all the same
    if (sender == buyoutButton) restFor(page->auctionBuyout(lot));
    if (sender == cleanButton) restFor(page->auctionClean(mode, lot));
    if (sender == cancelButton) restFor(page->auctionCancel(lot.getId()));
}
