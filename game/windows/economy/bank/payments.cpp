#include "game/windows/economy/bank/payments.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/vesko_store.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/npcs.h"
#include "game/events/records/item_data.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/layout.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/bank/bank_collections.h"
#include "game/windows/items/cells/cell.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Green{0, 102, 0}, White{255, 255, 255};
constexpr int Space = 4, Margin = 10, AmountSpace = 8, ButtonEnds = 36;
constexpr double StoreOpens = 2;  // seconds

}  // namespace

// The page

GUIPayPage* GUIPayPage::payPage(GUILabel* caption) { return engine::create<GUIPayPage>(caption); }

GUIPayPage::GUIPayPage(GUILabel* caption)
    : GUIPropertyPage("static/data/gui/bank/icon_bank1.png", Image::m_retina, TRANSLATE("Покупка")),
      caption(caption) {}

void GUIPayPage::onLoad() {
    caption->setString(TRANSLATE("Покупка реалов и золота"));
    setLayoutAnchor(Place::Centre)->setLayout(Column, 10);
    GUIListPanel* const list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(getClientWidth(), getClientHeight());
    addWidget(list);
    list->addListItem(GUIPayments::payments(list->getListClientWidth()));
    list->addListItem(GUIBankCollections::bankCollections(list->getListClientWidth()));
}

GUIPayments* GUIPayments::payments(int width) { return engine::create<GUIPayments>(width); }

GUIPayments::GUIPayments(int width) {
    setWidth(width);
    setClientMargin(2 * Margin, Margin, 2 * Margin, Margin);
    setLayoutAnchor(Place::Top | Place::CentreX)->setIsAutoHeight(true)->setLayout(Row, Space);
    const int half = getClientWidth() / 2 - Space / 2;
    addWidget(createOffers("real", half))->addWidget(createOffers("game", half));
}

GUIFrame* GUIPayments::createOffers(const std::string& moneyType, int width) {
    std::vector<const Payment*> offers;
    for (const auto& [key, offer] : world().iosPayments) {
        if (offer.moneyType == world().getEnum("moneyType", moneyType)) offers.push_back(&offer);
    }
    std::ranges::stable_sort(offers, {}, &Payment::amount);
    GUIFrame* const column = GUIFrame::column(Space, Place::Left | Place::Top);
    int order = 0;
    for (const Payment* offer : offers)
        column->addWidget(GUIPayment::payment(*this, *offer, width), 0, ++order);
    return column;
}

/// The money comes once the server has seen the purchase.
void GUIPayments::buy(const Payment& offer) {
    const double now = core::services().serverTime(), pause = now - askedAt;
    if (!Vesko::Network::Default::Request::takeTap()) return;
    if (pause >= 0 && pause < StoreOpens) return;  // the clock may have been set back
    askedAt = now;
    if (!VeskoStore::sharedInstance()->purchaseProduct(offer.bundleId))
        world().gui()->showAlert(TRANSLATE("Банк"), TRANSLATE("Невозможно осуществить покупку"));
}

// An offer

GUIPayment* GUIPayment::payment(GUIPayments& owner, const Payment& offer, int width) {
    return engine::create<GUIPayment>(owner, offer, width);
}

GUIPayment::GUIPayment(GUIPayments& owner, const Payment& offer, int width) : owner(owner), offer(offer) {
    Tileset* const skin = Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Button::yellowGradient());
    addTileset(skin);
    setWidthAndHeight(width, skin->getTilesetHeight());
    setClientMargin(Margin, 2, Margin, 2);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, AmountSpace);
    follow({EvtUserEntered, EvtProductsLoaded});
}

/// The bonus ends by itself.
void GUIPayment::update(float dt) {
    if (!bonus.empty() && getBonus().empty()) refresh();
    Showing::update(dt);
}

void GUIPayment::fill() {
    const std::string newBonus = getBonus(), newPrice = getPrice();
    if (newBonus == bonus && newPrice == price) return;
    bonus = newBonus;
    price = newPrice;
    removeAllWidgets();
    GUIMoney* const amount = GUIMoney::createMoneyWithSize(true);
    isGold() ? amount->setMoney(int(offer.amount), true) : amount->setReal(int(offer.amount));
    addWidget(amount);
    if (!bonus.empty()) addWidget(createLabel(bonus, Green));
    if (offer.chestTplId) addChest();
    addBuyButton();
}

bool GUIPayment::isGold() const { return offer.moneyType == world().getEnum("moneyType", "game"); }

/// What a running bonus adds, in reals or gold coins; empty without one.
std::string GUIPayment::getBonus() const {
    const MoneyBonus& running = world().user()->moneyBonus;
    if (running.expireTime <= core::services().serverTime()) return {};
    const double extra = float(running.bonus) / 100 * float(offer.amount) / 100;
    return "+ " + Utils::ftoa(isGold() ? extra / 100 : extra, 2);
}

/// Until the store has told its own, that of the table.
std::string GUIPayment::getPrice() const {
    const std::string own = VeskoStore::sharedInstance()->getLocalizedPrice(offer.bundleId);
    return own.empty() ? Vesko::format("$%i,%02i", offer.price / 100, offer.price % 100) : own;
}

void GUIPayment::addChest() {
    GUICell* const chest = GUICell::cell("static/data/gui/bank/cell_small.png", "");
    chest->setCell(offer.chestTplId);
    chest->setDelegate(this, 0);
    addWidget(createLabel("+", Green))->addWidget(chest);
}

/// Half as wide as the row, or as wide as the rest leaves it.
void GUIPayment::addBuyButton() {
    const int room = Gui::Layout::getFrameFreeHorizontalSpace(this) - 2 * AmountSpace - ButtonEnds;
    GUILabel* const text = createLabel(TRANSLATE("Купить за") + " " + price, White, Font::normal());
    GUIFrame* const content = frame(std::min(getClientWidth() / 2, room), text->getHeight());
    content->setLayout(Row);
    content->addWidget(text);
    GUIWidget* const button = createColorButton(
        content, isGold() ? ButtonColor::DarkGreen : ButtonColor::Blue, [this] { owner.buy(offer); });
    button->setIsPined(true);
    button->setPosition(getWidth() - getClientRight(), getClientHeight() / 2, Place::Right | Place::CentreY);
    addWidget(button);
}

void GUIPayment::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action == Click && dynamic_cast<GUICell*>(sender))
        world().gui()->showItemInfo("", offer.chestTplId, ItemData(), NpcItem());
}
