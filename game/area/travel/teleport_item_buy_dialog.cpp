/*
 * Sells the item that teleporting needs and then takes the player where he wanted to go, or just
 * asks for the fare if he has it. Each opening rebuilds the content from the flags it is given.
 * The green button either pays at once or orders the item, and the server's answer comes back as
 * an event that pays for the trip or shows the dialog anew. A link id of 0 marks a trip to an
 * area; otherwise the trip follows that link. The mark of a pending purchase survives closing and
 * reopening, so the item isn't ordered twice meanwhile.
 */
#include "game/area/travel/teleport_item_buy_dialog.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/travel/teleport_dialog.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/chat_view.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/offers.h"

namespace Font = Gui::Default::Font;
namespace Net = Vesko::Network::Default::Request;
using namespace Gui::Kit;
using Window = MainGUI::Window;

namespace {

constexpr int TextWidth = 350;

/// Sealed letters and their like.
bool hasForbiddingItem() {
    // The setting is a map whose values are the template ids. Things in the bag without a known
    // template are passed over.
    const auto& forbidding = World::sharedInstance()->getSettings().noTeleportItemTpls;
    return std::ranges::any_of(user().bag.items, [&](const auto& item) {
        const ItemTpl* const article = item.second.getArticle();
        return article &&
               std::ranges::any_of(forbidding, [&](const auto& it) { return it.second == article->id; });
    });
}

GUIFrame* createPriceRow(const std::string& caption, GUIWidget* price) {
    GUIFrame* const row = GUIFrame::row(5);
    row->addWidget(createLabel(caption + ":", Brown, Font::normalBold()))->addWidget(price);
    return row;
}

}  // namespace

GUITeleportItemBuyDialog* GUITeleportItemBuyDialog::create() {
    return engine::create<GUITeleportItemBuyDialog>();
}

GUITeleportItemBuyDialog::GUITeleportItemBuyDialog() : GUIWindow2(Titled), content(column(10)) {
    setTitle(TRANSLATE("Перемещение"), Centre);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::Centre)->setLayout(Column);
    setIsForeground(true);
    content->setClientMargin(20, 10, 20, 10);
    addWidget(content);
    setPositionToWinCenter(this, Place::Centre);
    // One brings the answer to a purchase, the other tells that the player is in the game again
    // and an old answer may never come.
    for (const Evt evt : {EvtNpcItemResult, EvtGameEntered})
        Model::sharedInstance()->addEventListener(evt, weakFromThis());
}

void GUITeleportItemBuyDialog::openWithAreaId(long id, bool isArea, bool ownsItem, bool isOverloaded,
                                              bool isTired) {
    // The id is that of an area or of a link, depending on isArea. An unknown link leaves the
    // dialog as it was.
    const AreaLink* const link = isArea ? nullptr : World::sharedInstance()->areaLinks.get(id);
    if (!isArea && !link) return;
    areaLinkId = isArea ? 0 : id;
    route = PaidRoute::to(isArea ? id : link->getToId());
    hasItem = ownsItem;
    overloaded = isOverloaded;
    tired = isTired;
    // Reopening cancels the wish to leave but not the purchase. If the player orders for one area
    // and reopens for another before the answer, he gets the offer for the second and isn't sent
    // off unasked; pressing the button again there sets the wish anew.
    isLeaving = false;

    content->removeAllWidgets();
    const auto add = [this](GUIWidget* widget) { content->addWidget(widget, 0, content->getWidgetCount()); };
    add(createText(message(), TextWidth, Centre, Font::normalBold()));
    // Has to come before createMoveButton, which reads the offer that is found here to decide
    // whether there is anything to buy.
    if (!hasItem) addOffer(add);
    GUIFrame* const buttons = row(10);
    if (GUIWidget* const button = createMoveButton()) buttons->addWidget(button);
    buttons->addWidget(createColorButton(TRANSLATE("Отказаться"), "Red", [this] { close(); }));
    add(buttons);
    open();
}

void GUITeleportItemBuyDialog::addOffer(const std::function<void(GUIWidget*)>& add) {
    const long itemTplId = World::sharedInstance()->getSettings().teleportItemTplId;
    GUIItemCell* const cell = GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", "emptyPlace");
    cell->setItem(itemTplId);
    cell->setDelegate(nullptr, 0);
    // An id of 0 means that there is no offer to buy from: then both the price of the item and the
    // button for buying are left out, and the player can just decline.
    offer = cell->getNpcItem();
    add(cell);
    if (const ItemTpl* const article = World::sharedInstance()->itemTpls.get(itemTplId))
        add(createText(article->description, TextWidth, Left, Font::normalBold()));
    if (offer.id) add(createPriceRow(TRANSLATE("Стоимость предмета"), createPrice(offer, 1, false)));
    GUIMoney* const cost = GUIMoney::createMoneyWithSize(false);
    cost->setMoney(int(route.cost), true);
    add(createPriceRow(TRANSLATE("Стоимость перемещения"), cost));
}

/// Null when he can't be taken there either.
GUIWidget* GUITeleportItemBuyDialog::createMoveButton() {
    // A forbidding item comes first, because neither buying nor paying would help while it is in
    // the bag. Then the button buys and travels, or shows the fare if the item is there.
    if (hasForbiddingItem()) return nullptr;
    if (!hasItem) {
        if (!offer.id) return nullptr;
        return createColorButton(TRANSLATE("Купить и переместиться"), "Green", [this] { buy(); });
    }
    return route.createButton("%s " + TRANSLATE("Переместиться"), [this] { pay(); });
}

std::string GUITeleportItemBuyDialog::message() const {
    if (!areaLinkId)
        return TRANSLATE("Для перемещения посредством телепортации вам нужно купить этот предмет") + ":";
    // If he is both overloaded and tired, the load is named here; with the item in his bag, both
    // reasons are given further down.
    if (!hasItem && overloaded)
        return TRANSLATE(
            "Ваш рюкзак перегружен, вы больше не можете передвигаться пешком. Однако вы сможете перемещаться "
            "с "
            "помощью телепортации, если купите этот предмет");
    if (!hasItem && tired)
        return TRANSLATE(
            "У Вас недостаточно бодрости, вы больше не можете передвигаться пешком. Однако вы сможете "
            "перемещаться с помощью телепортации, если купите этот предмет");
    if (!hasItem) return "";
    // Both together must be tested first, or the case of tiredness alone would catch them.
    const std::string reason = overloaded && tired ? TRANSLATE("Недостаточно бодрости и рюкзак перегружен")
                               : tired      ? TRANSLATE("Недостаточно бодрости")
                               : overloaded ? TRANSLATE("Рюкзак перегружен")
                                            : "";
    return reason + ". " +
           (hasForbiddingItem()
                ? TRANSLATE("И вы не можете телепортироваться, так как у вас есть предмет, запрещающий "
                            "телепортацию")
                : TRANSLATE("Перемещение возможно только посредством телепортации."));
}

void GUITeleportItemBuyDialog::pay() {
    // The coins are counted now and not when the dialog opened, as buying the item may have cost
    // some. The dialog closes either way, leaving the alert about the bank if they don't suffice.
    route.isAffordable() ? move() : showPoorAlert();
    close();
}

/// An item that is on its way already will do, wherever he wanted to go with it, and so will one that he has
/// got since: the answer may have been lost with the line.
void GUITeleportItemBuyDialog::buy() {
    if (GUITeleportDialog::hasTeleportItem()) return pay();
    // With an order under way no second one is sent; the press just renews the wish to leave. If
    // buyNpcItem answers false, nothing is awaited, and the dialog stays open for another try.
    if (!isBuying)
        isBuying = user().buyNpcItem(offer, 1,
                                     TRANSLATE("Недостаточно денег для покупки предмета. Воспользуйтесь "
                                               "банком для пополнения своего счета."));
    isLeaving = isBuying;
}

void GUITeleportItemBuyDialog::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (evt == EvtGameEntered) {  // the answer was lost with the connection
        isBuying = false;
        return;
    }
    // Other purchases report through the same event, so the id has to match the offer.
    if (!isBuying || eventParam<long>(params, "npcItemId") != offer.id) return;
    // Cleared before the test for an open dialog: otherwise an answer that came after closing
    // would block later purchases. In that case the item is bought, but no trip follows.
    isBuying = false;
    if (!getIsOpen()) return;
    // If the player still wants to leave, success pays for the trip and failure closes the dialog.
    // If he reopened it meanwhile, success shows it again as for an owner of the item, and failure
    // changes nothing.
    const bool isBought = eventParam<bool>(params, "result");
    if (isLeaving)
        isBought ? pay() : close();
    else if (isBought)
        openWithAreaId(areaLinkId ? areaLinkId : route.areaId, !areaLinkId, true, overloaded, tired);
}

void GUITeleportItemBuyDialog::move() {
    // A link sends just its id and a flag, while a trip to an area sends the price and the links
    // that PaidRoute worked out. The windows that would cover the new place are closed after
    // either, but the chat just after a trip to an area.
    areaLinkId ? Net::processLink(areaLinkId, true) : Net::teleport(route.areaId, route.cost, route.links);
    screen().hideGUIMap();
    if (GUIWidget* const quest = screen().window(Window::Task)) quest->close();
    screen().closePersWindow();
    auto* const chat = screen().window<ChatView>(Window::ChatPanel);
    if (chat && !areaLinkId) chat->closeChat();
}
