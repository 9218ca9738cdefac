/*
 * Shows the chest of a room and lets the player rent or buy the room. Filling the panel sets the
 * header from the player's record of the house, then the cells and how full the chest is. While a
 * rent runs, update keeps the time left in the tab's title. A click on an offer checks the money,
 * sends the request and refreshes the panel once the reply is there.
 */
#include "game/windows/items/chest_panel.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/areas.h"
#include "game/events/records/clan_data.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/values/money_thin_button.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/replies.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace {

enum { Purchase = 1, Rent = 2 };
constexpr int Margin = 4;

// Clamped before the cast, since a double beyond the range of int has no defined conversion. A
// rent that has run out gives 0 instead of a negative time.
std::string period(double seconds) {
    return Utils::secondsToStr(int(std::clamp(seconds, 0., double(INT32_MAX))), false, 2);
}

}  // namespace

GUIChestPanel* GUIChestPanel::chestPanel() { return engine::create<GUIChestPanel>(); }

GUIChestPanel::GUIChestPanel() : GUIItemsPanel(ChestColumns, chestRows(), ""), offers(row(Margin)) {
    offers->setPosition(Margin, caption->getHeight() / 2, Place::Left | Place::CentreY);
    caption->addWidget(offers);
    setTabTitle("");
    follow({EvtBagChanged, EvtUserEntered});
}

void GUIChestPanel::openHouse(long id) {
    setHouse(id);
    // Prices belong to the house. As -1 matches no number of offers, the next fill builds the
    // buttons anew.
    shownOffers = -1;
}

void GUIChestPanel::fill() {
    const House* const house = getHouse();
    if (!house) return;
    fillHeader(*house);
    if (cells->getPlace() != house->chest) cells->setPlace(house->chest);
    cells->refreshWithBagFilter(ItemFilter::AllItems, 0, {});
    showPage();
    showLoad(TRANSLATE("Занято"), World::sharedInstance()->user()->bag.getTotalCellWeight(house->chest),
             house->chestSize);
}

void GUIChestPanel::fillHeader(const House& house) {
    const World& world = *World::sharedInstance();
    const UserHouse* const own = World::sharedInstance()->user()->houses.get(houseId);
    const bool isBought = own && own->bought > 0;
    // A purchase outweighs a rent: a record with both counts as bought, and no countdown runs.
    const bool isRented = own && !isBought && own->rent > 0;
    // Above 0 this makes update write the title, which is why no title is set here for a rented
    // room.
    rentEnd = isRented ? own->rent : 0;
    cells->setIsEnabled(isBought || isRented);
    if (isBought) setTabTitle(TRANSLATE("Комната выкуплена"));
    if (!isBought && !isRented)
        setTabTitle(Vesko::format(TRANSLATE("Выкупить навсегда или арендовать на %s?"),
                                  period(double(house.rentPeriod))));

    // The number also says which offers: none for a bought room, 1 for a rented one that can still
    // be bought, 2 for one that can be bought or rented. The buttons are left alone while it stays
    // the same.
    const int wanted = isBought ? 0 : isRented ? 1 : 2;
    if (shownOffers == wanted) return;
    shownOffers = wanted;
    offers->removeAllWidgets();
    if (wanted >= 1) addOffer(Purchase, TRANSLATE("Выкупить"), house.buyPrice, true);
    if (wanted >= 2)
        addOffer(Rent, TRANSLATE("Арендовать"), house.rentPrice,
                 house.rentMoneyType == world.getEnum("moneyType", "real"));
}

void GUIChestPanel::addOffer(int id, const std::string& text, long price, bool real) {
    GUIMoneyThinButton* const button = GUIMoneyThinButton::moneyThinButton();
    button->initWithData("Green", text, true, price, real);
    button->setDelegate(this, id);
    offers->addWidget(button);
}

void GUIChestPanel::update(float dt) {
    // Both times are the server's: with an end at 10,000 and a clock at 9,400 the title shows a
    // period of 600 seconds.
    if (rentEnd > 0)
        setTabTitle(Vesko::format(TRANSLATE("Аренда заканчивается через %s"),
                                  period(rentEnd - core::services().serverTime())));
    GUIItemsPanel::update(dt);
}

void GUIChestPanel::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    // Buttons are recognised by the row they lie in, so ids used elsewhere in the panel can't be
    // mistaken for an offer. Other events go to the base class.
    if (action == Click && sender->getParentFrame() == offers) return take(id == Purchase);
    GUIItemsPanel::onWidgetAction(sender, id, action, param);
}

void GUIChestPanel::take(bool forGood) {
    const House* const house = getHouse();
    if (!house) return;
    // A purchase is paid in real money, as its button says; for a rent the house names the kind.
    // This must agree with what fillHeader shows.
    const bool real =
        forGood || house->rentMoneyType == World::sharedInstance()->getEnum("moneyType", "real");
    const bool canPay = checkMoney(
        forGood ? house->buyPrice : house->rentPrice, real,
        forGood ? TRANSLATE("Недостаточно денег для выкупа комнаты. Воспользуйтесь банком для пополнения "
                            "своего счета.")
                : TRANSLATE("Недостаточно денег для аренды комнаты. Воспользуйтесь банком для пополнения "
                            "своего счета."));
    if (!canPay) return;
    const long command = Vesko::Network::Default::Request::cmdRentHouse(houseId, forGood);
    // The reply may come when the panel is gone, so the weak handle is asked before the panel is
    // touched.
    awaitReply(command, [this, alive = getWeak()](const Reply&) {
        if (!alive.expired()) refresh();
    });
}

bool GUIChestPanel::checkMoney(long price, bool real, const std::string& shortage) const {
    World& world = *World::sharedInstance();
    const long money = real ? world.user()->realCoins : world.user()->gameCoins;
    // A balance equal to the price is enough.
    if (money >= price) return true;
    world.gui()->showAlert(TRANSLATE("Аренда комнаты"), shortage, {{TRANSLATE("Закрыть"), "Green"}});
    return false;
}
