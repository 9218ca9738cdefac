#include "game/windows/economy/trade/my_trade_frame.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/trade/trade_condition.h"
#include "game/windows/economy/trade/trade_dialog.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_cells.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Request = Vesko::Network::Default::Request;

namespace {

constexpr int PagesHeight = 50, NarrowWidth = 120, BagWidth = 300;
constexpr long BronzeInGold = 10000;
constexpr float ToBeSeen = 4;  // seconds: until the other one has heard of a change and can have answered

GUIItemCells* createBagPage(int width, int height) {
    const std::string tile = "static/data/gui/bagtile.png";
    const auto count = [](int room, int size) { return room / (size > 0 ? size : 40); };
    const GUIWidget* const size = GUISprite::spriteWithName(tile);
    return GUIItemCells::createItemCells(tile, count(width, size->getWidth()),
                                         count(height, size->getHeight()), ItemPlace::Bag);
}

}  // namespace

long long tradeDuty(long long worth, long long money) {
    if (worth + money < 1) return 0;
    // Half the rate for each hundredfold of the value, as at the auction.
    const double rate = 0.04 * std::pow(double(worth / BronzeInGold), -std::log10(2) / 2);
    return std::max(1LL, (long long)(std::clamp(rate, 0.01, 0.06) * double(worth) + 0.01 * double(money)));
}

GUIMyTradeFrame::GUIMyTradeFrame(GUITradeDialog& dialog, Trade& trade, int height)
    : GUITradeSide(TRANSLATE("Имя игрока"),
                   GUIMoney::createMoneyWithSize(true, true, [this] { onActionNumpad(); })),
      dialog(dialog),
      trade(trade),
      listFrame(frame()),
      moneyFrame(engine::create<GUIRestingFrame>()),
      duty(GUICustomRichTextView::customRichText({0, 0})),
      buttons(engine::create<GUIRestingFrame>(Margin)) {
    moneyFrame->addWidget(money);
    duty->pushDecoration({false, Font::normalBold(), Brown});
    duty->setIsAutoWidth(true);
    arrange(height, listFrame, createConditionButtons(), TRANSLATE("Какую сумму Вы хотите отдать?"),
            moneyFrame, {duty}, buttons);
    fillListFrame();
    showMode();
    refreshBtnsFrame();
}

/// Either what he offers, or his bag.
void GUIMyTradeFrame::fillListFrame() {
    openBag = createGreenButton(
        TRANSLATE("Добавить предметы из рюкзака"), [this] { switchListFrame(); }, BagWidth);
    closeBag = createGreenButton(
        TRANSLATE("Закрыть рюкзак"), [this] { switchListFrame(); }, BagWidth);
    const int room = listFrame->getHeight() - openBag->getHeight() - Space;
    listPanel->setWidthAndHeight(Width, room);
    pages = GUIArrowScroll::crearteArrowScroll(false, true);
    pages->setWidthAndHeight(Width, PagesHeight);
    pages->setDelegate(this, 0);
    itemCells = createBagPage(Width, room - PagesHeight);
    itemCells->setCellsDelegate(this);
    bagFrame = frame(Width, room);
    bagFrame->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column);
    stack(bagFrame, {itemCells, pages});
    listFrame->setLayoutAnchor(Place::CentreX | Place::Bottom)->setLayout(Column, Space);
    stack(listFrame, {listPanel, bagFrame, openBag, closeBag});
}

GUIFrame* GUIMyTradeFrame::createConditionButtons() {
    Gui::ThinButton* const toggle = createYellowButton(
        "", [this] { screen().openIfCloseAndCloseIfOpen(dialog.getMyCond()); }, ToggleWidth);
    toggle->addWidget(GUISprite::spriteWithName("static/data/gui/scroll/scroll_left.png"));
    addCondition = createGreenButton(
        TRANSLATE("Добавить Ваше условие"), [this] { switchCondition(); }, ConditionWidth);
    removeCondition = createGreenButton(
        TRANSLATE("Удалить Ваше условие"), [this] { switchCondition(); }, ConditionWidth);
    return createRow(Width, {toggle, addCondition, removeCondition}, {}, Margin);
}

// What is shown

void GUIMyTradeFrame::reset() {
    payment.forget();
    isListMode = true;
    isCondAddMode = trade.mine.note.empty();
    listPanel->setScrollPosition(0);
    itemCells->setPage(0);
    pages->setScrollPosition(0);
    showMode();
}

void GUIMyTradeFrame::showMode() {
    for (GUIWidget* const widget : {(GUIWidget*)listPanel, openBag}) widget->setIsVisible(isListMode);
    for (GUIWidget* const widget : {(GUIWidget*)bagFrame, closeBag}) widget->setIsVisible(!isListMode);
    addCondition->setIsVisible(isCondAddMode);
    removeCondition->setIsVisible(!isCondAddMode);
}

void GUIMyTradeFrame::fill() {
    nickLabel->setString(user().nick);
    rows.show(user().bag.items, [this](const ItemData& item, GUITradeItem* row) -> GUITradeItem* {
        const long count = item.getPlaceCount(ItemPlace::Trade);
        if (!count) return nullptr;
        if (!row) {
            row = GUITradeItem::item(
                item, count, [this](const std::string& id) { return change(Request::tradeRemoveItem(id)); });
        }
        row->setItem(item, count);
        return row;
    });
    offerLabel->setString(Vesko::format(TRANSLATE("Вы предлагаете (предметов: %s)"), rows.size()));
    if (money->getMoney() != trade.mine.money) money->setMoney(int(trade.mine.money), false);
    fillDuty();
    if (!isListMode) fillBag();
}

void GUIMyTradeFrame::fillBag() {
    itemCells->refreshWithBagFilter(ItemFilter::AllItems, ItemFilter::Tradable | ItemFilter::NotOfClan, {});
    const int count = itemCells->getPageCount();
    if (pages->getScrollLength() != count) pages->setScrollLength(count);
}

void GUIMyTradeFrame::fillDuty() {
    long long worth = 0;
    for (const auto& [id, row] : rows) worth += row->getItemPrice();
    duty->setText(Vesko::format(TRANSLATE("Налог") + ":%1%",
                                "{MONEY " + std::to_string(tradeDuty(worth, trade.mine.money)) + "}"));
}

void GUIMyTradeFrame::refreshBtnsFrame() {
    if (trade.hasAgreed && buttons->getWidgetCount() == 1) return;  // "Отмена" is there
    buttons->removeAllWidgets();
    const auto add = [this](const std::string& text, const Callback& onClick) {
        buttons->addWidget(createGreenButton(text, onClick, NarrowWidth));
    };
    if (trade.hasAgreed) return add(TRANSLATE("Отмена"), [this] { disagree(); });
    add(TRANSLATE("Закрыть"), [this] { dialog.close(); });
    add(TRANSLATE("Согласен"), [this] { agree(); });
}

// What the player does

void GUIMyTradeFrame::await(long command, const ReplyCallback& callback) {
    awaitReply(command, [this, alive = getWeak(), callback](const Reply& reply) {
        if (alive.expired()) return;
        const bool hadAgreed = trade.hasAgreed;
        callback(reply);
        if (trade.hasAgreed != hadAgreed) refreshBtnsFrame();
    });
}

long GUIMyTradeFrame::change(long command) {
    if (command <= 0) return command;
    trade.hasAgreed = false;
    ++unansweredChanges;
    refreshBtnsFrame();
    await(command, [this](const Reply& reply) {
        --unansweredChanges;
        sinceChange = 0;
        if (reply.isAccepted()) {
            trade.agreedAt = 0;
            trade.changedAt = reply.time;
            dialog.refresh();
        } else {
            trade.hasAgreed = trade.agreedAt && !unansweredChanges;  // to what he still offers
        }
    });
    return command;
}

void GUIMyTradeFrame::addItemToList(const ItemData& item, long count) {
    change(Request::tradeAddItem(item.getId(), count));
}

void GUIMyTradeFrame::switchListFrame() {
    isListMode = !isListMode;
    showMode();
    fill();
}

void GUIMyTradeFrame::onActionNumpad() {
    const long before = std::exchange(trade.mine.money, money->getMoney());
    const long command = change(Request::tradeSetMoney(trade.mine.money));
    moneyFrame->restFor(command);
    payment.await(command, [=, this](const Reply& reply) {
        if (reply.outcome == Reply::Refused) trade.mine.money = before;
        fill();
    });
    fill();
}

void GUIMyTradeFrame::switchCondition() {
    GUITradeCondition* const condition = dialog.getMyCond();
    if (!condition) return;
    if (isCondAddMode) {
        condition->open();
        isCondAddMode = false;
        return showMode();
    }
    condition->close();
    condition->setString("");
    setCondition("");
}

void GUIMyTradeFrame::setCondition(const std::string& text) {
    trade.mine.note = text;
    change(Request::tradeSetNote(text));
    isCondAddMode = text.empty();
    showMode();
}

void GUIMyTradeFrame::agree() {
    if (!Request::takeTap()) return;
    trade.hasAgreed = true;
    refreshBtnsFrame();
}

/// The server makes the trade as soon as both agree, to whatever is offered by then. So it hears of his
/// agreement only when the other one can have seen his last change, and taken back what he had agreed to.
void GUIMyTradeFrame::update(float dt) {
    sinceChange += dt;
    if (trade.isOn && trade.hasAgreed && !trade.agreedAt && !unansweredChanges && sinceChange > ToBeSeen) {
        trade.agreedAt = Trade::Soon;
        await(Request::tradeConfirm(), [this](const Reply& reply) {
            trade.agreedAt = std::min(trade.agreedAt, reply.time);  // 0 when it is void already
            if (!reply.isAccepted()) trade.disagree();
        });
    }
    GUITradeSide::update(dt);
}

/// The server forgets with each change what both have agreed to. What it hears only then it takes for an
/// agreement to the new offer. Any change takes that back: the same condition again, as money can be refused.
void GUIMyTradeFrame::dropAgreement(double changedAt) {
    trade.hasAgreed = false;
    refreshBtnsFrame();
    const double agreedAt = std::exchange(trade.agreedAt, 0);
    if (agreedAt && agreedAt >= changedAt && user().inTrade) change(Request::tradeSetNote(trade.mine.note));
}

/// The answer decides: the other one may have agreed meanwhile, and the trade is made. After a change of his
/// own that has no answer yet, the server may have forgotten his agreement, and that word would end the
/// trade. Another change takes it back either way.
void GUIMyTradeFrame::disagree() {
    Request::takeTap();  // who taps on doesn't agree again
    if (!trade.agreedAt) {
        trade.hasAgreed = false;
        return refreshBtnsFrame();
    }
    if (unansweredChanges) {
        change(Request::tradeSetNote(trade.mine.note));
        return;
    }
    const long command = Request::tradeCancel();
    buttons->restFor(command);
    await(command, [this](const Reply& reply) {
        if (reply.isAccepted()) trade.disagree();
    });
}

void GUIMyTradeFrame::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender == pages && action == ScrollChosen) itemCells->setPage(param);
    const auto* const cell = dynamic_cast<GUIItemCell*>(sender);
    if (action == Click && cell) screen().showTradeItemInfo(cell->getItem());
}
