#include "game/windows/economy/auction/my_pages.h"

#include "game/core/image.h"
#include "game/gui/widgets/separator.h"
#include "game/windows/economy/auction/auction_base_page.h"
#include "game/windows/economy/auction/auction_lot.h"
#include "game/windows/economy/auction_button.h"

namespace {

constexpr int BagWidth = 260;

}  // namespace

// Bids, purchases and sales

GUIMyDealsPage::GUIMyDealsPage(const std::string& title, const std::string& mode)
    : GUIPropertyPage("", false, inTwoLines(title)), mode(mode) {}

void GUIMyDealsPage::onLoad() {
    if (!lots) {
        lots = GUIAuctionBasePage::auctionBasePage(
            engine::Size(float(getClientWidth()), float(getClientHeight())), mode);
        lots->setPosition(getClientLeft(), getClientBottom(), Place::BottomLeft);
        addWidget(lots);
    }
    lots->refresh();
}

// Lots

GUIMyLotsPage* GUIMyLotsPage::myLotsPage() { return engine::create<GUIMyLotsPage>(); }

GUIMyLotsPage::GUIMyLotsPage() : GUIPropertyPage("", false, inTwoLines(TRANSLATE("Мои лоты"))) {}

void GUIMyLotsPage::onLoad() {
    if (lots) return;
    const int left = getClientLeft(), bottom = getClientBottom(), height = getClientHeight();
    bag = GUIAuctionBag::auctionBag(BagWidth, height);
    newLot = GUIAuctionLot::auctionLot(this, BagWidth, height);
    GUISeparator* const line =
        GUISeparator::createWithImage("static/data/gui/separators/vertical_yellow.png", height, true);
    lots = GUIAuctionBasePage::auctionBasePage(
        engine::Size(float(getClientWidth() - BagWidth), float(height)), "myLots");
    bag->setPosition(left, bottom, Place::BottomLeft);
    newLot->setPosition(left, bottom, Place::BottomLeft);
    line->setPosition(left + BagWidth, bottom, Place::Right | Place::Bottom);
    lots->setPosition(left + BagWidth, bottom, Place::BottomLeft);
    for (GUIWidget* const part : std::initializer_list<GUIWidget*>{bag, newLot, line, lots}) addWidget(part);
    lots->refresh();
}

void GUIMyLotsPage::onUnload() {
    removeAllWidgets();
    lots = nullptr;
    bag = nullptr;
    newLot = nullptr;
    Image::removeUnusedTextures();
}

void GUIMyLotsPage::switchToCreateMode(const std::string& itemId) {
    if (!lots) return;
    newLot->initWith(itemId);
    newLot->open();
    bag->close();
}

void GUIMyLotsPage::switchToSelectMode() {
    if (!lots) return;
    newLot->close();
    bag->open();
}

long GUIMyLotsPage::auctionStart(const std::string& itemId, long cnt, long price, long buyout,
                                 long duration) {
    return lots ? lots->auctionStart(itemId, cnt, price, buyout, duration) : -1;
}
