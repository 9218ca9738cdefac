#include "game/windows/economy/trade/trade_dialog.h"

#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/events/records/user_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/separator.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/notifications/request_notices.h"
#include "game/screens/main/widgets_holder.h"
#include "game/windows/economy/trade/my_trade_frame.h"
#include "game/windows/economy/trade/opp_trade_frame.h"
#include "game/windows/economy/trade/trade_condition.h"
#include "game/windows/items/item_place.h"

namespace Request = Vesko::Network::Default::Request;
using RequestNotice = Modules::Notifications::Request::Trade::ItemFrame;

namespace {

std::set<std::string> itemsInTrade() {
    std::set<std::string> offered;
    for (const auto& [id, item] : user().bag.items) {
        if (item.getPlaceCount(ItemPlace::Trade)) offered.insert(id);
    }
    return offered;
}

}  // namespace

GUITradeDialog* GUITradeDialog::create() { return engine::create<GUITradeDialog>(); }

GUITradeDialog::GUITradeDialog() : Showing(Big) {
    setSuperTitle(TRANSLATE("Торговля"));
    setDefaultSizeAndPlace();
    setIsHideChat(true);
    setDelaydOpenAfterFight(true);
    setLayout(Row);
    myFrame = engine::create<GUIMyTradeFrame>(*this, trade, getClientHeight());
    oppFrame = engine::create<GUIOppTradeFrame>(*this, trade, getClientHeight());
    const auto addHalf = [this](GUIFrame* side) {
        GUIFrame* const half = frame(getClientWidth() / 2, getClientHeight());
        half->setLayout(Row);
        half->addWidget(side);
        addWidget(half);
    };
    addHalf(myFrame);
    addWidget(GUISeparator::createWithImage("static/data/gui/separators/vertical_yellow.png",
                                            getClientHeight(), true));
    addHalf(oppFrame);
    follow({EvtGameEntered, EvtUserEntered, EvtBagChanged, EvtTradeInfo, EvtTradeClosed, EvtTradeOppCancelled,
            EvtTradeOppConfirmed, EvtTradeOppItemDropped, EvtTradeOppItemAdded, EvtTradeOppMoney,
            EvtTradeOppNote});
}

/// They lie over everything, so they belong to the main screen.
void GUITradeDialog::createConditions() {
    auto* const holder = screen().getWidgetsHolder();
    holder->addWidget(myCond, GUITradeCondition::cond(
                                  true, [this](const std::string& text) { myFrame->setCondition(text); }));
    holder->addWidget(oppCond, GUITradeCondition::cond(false));
}

// The trade

void GUITradeDialog::onNews(Evt evt, const EventParams& params) {
    switch (evt) {
        case EvtTradeInfo: return onTradeInfo(params);
        case EvtTradeClosed: return end();
        case EvtBagChanged: return onBag();
        case EvtGameEntered:
            // After a lost connection the server tells of the trade next, if it still lasts.
            if (trade.isOn && !user().inTrade) end();
            return;
        case EvtTradeOppCancelled: trade.oppAgreedAt = 0; return;
        case EvtTradeOppConfirmed: trade.oppAgreedAt = eventParam<double>(params, "time"); return;
        case EvtTradeOppItemDropped:
            if (!trade.oppItems.erase(eventParam<std::string>(params, "itemId"))) return;
            break;
        case EvtTradeOppItemAdded: {
            const auto& item = eventParam<ItemData>(params, "item");
            trade.oppItems[item.getId()] = item;
            break;
        }
        case EvtTradeOppMoney: trade.opp.money = eventParam<long>(params, "amount"); break;
        case EvtTradeOppNote:
            trade.opp.note = eventParam<std::string>(params, "text");
            if (oppCond) oppCond->setString(trade.opp.note);
            break;
        default: return;
    }
    trade.oppAgreedAt = 0;
    myFrame->dropAgreement(eventParam<double>(params, "time"));
}

void GUITradeDialog::onTradeInfo(const EventParams& params) {
    const auto& opp = eventParam<Opp>(params, "opp");
    if (!myCond) createConditions();
    const bool isNew = !getIsOpen() || trade.oppNick != opp.user.nick;
    if (isNew) end();
    trade.isOn = true;
    trade.mine = {eventParam<long>(params, "money"), eventParam<std::string>(params, "note")};
    trade.hasAgreed = eventParam<bool>(params, "confirm");
    trade.agreedAt = trade.hasAgreed;  // whenever that was
    trade.myItems = itemsInTrade();
    trade.opp = {opp.money, opp.note};
    trade.oppAgreedAt = opp.confirm;
    trade.changedAt = 0;
    trade.oppNick = opp.user.nick;
    trade.oppItems = opp.user.getItems();
    oppCond->setString(trade.opp.note);
    if (isNew) myCond->setString(trade.mine.note);
    if (isNew) myFrame->reset();
    myFrame->refreshBtnsFrame();
    if (eventParam<bool>(params, "ready"))
        open();
    else if (isNew)
        screen().addNotificationItem(engine::create<RequestNotice>(opp.user));
}

void GUITradeDialog::onBag() {
    if (!trade.isOn || !user().inTrade) return;  // the line was lost, and the trade may be over
    for (const std::string& id : std::exchange(trade.myItems, itemsInTrade())) {
        if (!user().bag.getItem(id)) myFrame->change(Request::tradeRemoveItem(id));
    }
}

/// The server knows. A word to it would end the next trade, which may have begun meanwhile.
void GUITradeDialog::end() {
    screen().removeNotificationItem(RequestNotice::Key);
    trade.isOn = false;
    close();
}

// The window

void GUITradeDialog::open() {
    if (trade.isOn || trade.oppNick.empty()) Showing::open();
}

/// It takes the place of other windows, but gives its own to none: the trade would be over.
void GUITradeDialog::onOpen() {
    if (GUIFrame* const frame = getParentFrame()) frame->closeStayAloneWidgetsExcept(this);
    Showing::onOpen();
}

void GUITradeDialog::onClose() {
    screen().hideNumpad();
    for (const auto& condition : {myCond, oppCond}) {
        if (condition) condition->close();
    }
    if (std::exchange(trade.isOn, false)) {
        if (std::exchange(trade.agreedAt, 0)) Request::tradeCancel();  // takes back no more than that
        Request::tradeCancel();
    }
    Showing::onClose();
}

void GUITradeDialog::fill() {
    myFrame->fill();
    oppFrame->fill();
}
