#include "game/windows/economy/auction/auction_base_page.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/events/trade.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/economy/auction/lot_actions_panel.h"
#include "game/windows/economy/auction/lot_item.h"

using namespace Gui::Kit;
namespace Request = Vesko::Network::Default::Request;

namespace {

constexpr int RowId = -51, ListMargin = 8;

std::vector<LotColumn> columnsFor(int width) {
    const auto part = [width](double share) { return int(width * share); };
    return {{"title", TRANSLATE("Название предмета"), TRANSLATE("Предмет"), part(0.45)},
            {"time", TRANSLATE("Время"), TRANSLATE("Время"), part(0.15)},
            {"level", TRANSLATE("Уровень"), TRANSLATE("Ур."), part(0.1)},
            {"price", TRANSLATE("Ставка"), TRANSLATE("Ставка"), part(0.15)},
            {"buyout", TRANSLATE("Выкуп"), TRANSLATE("Выкуп"), part(0.15)}};
}

/// Whether the player can pay that; if not, he learns where to get money.
bool requireMoney(long price, const std::string& title, const std::string& refusal) {
    if (World::sharedInstance()->user()->gameCoins >= price) return true;
    World::sharedInstance()->gui()->showAlert(
        title, refusal, {{TRANSLATE("Закрыть"), "Red"}, {TRANSLATE("Банк"), "Green", MainGuiEventId::Bank}});
    return false;
}

}  // namespace

GUIAuctionBasePage* GUIAuctionBasePage::auctionBasePage(const engine::Size& size, const std::string& mode) {
    return engine::create<GUIAuctionBasePage>(size, mode);
}

GUIAuctionBasePage::GUIAuctionBasePage(const engine::Size& size, const std::string& mode)
    : GUIFrame(int(size.width), int(size.height)),
      rowColumns(columnsFor(getClientWidth())),
      list(GUIListPanel::listPanel(false)),
      message(createLabel(TRANSLATE("Ничего не найдено"), ButtonBrown)),
      mode(mode),
      order("buyout") {
    actions = GUILotActionsPanel::lotActionsPanel(this, mode, getClientWidth());
    GUILotsHeader* const header = GUILotsHeader::lotsHeader(this, rowColumns, order);
    rowColumns.front().width -= ListMargin;
    rowColumns.back().width -= ListMargin;
    list->setClientMargin(ListMargin, 0, ListMargin, 0);
    list->setWidthAndHeight(getClientWidth(), getClientHeight() - header->getHeight() - actions->getHeight());
    GUISeparator* const line = createSeparator(getWidth());
    line->setIsPined(true);
    line->setPosition(0, getClientBottom() + actions->getHeight(), Place::BottomLeft);
    message->setIsPined(true);
    message->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    setLayout(Column);
    stack(this, {header, message, list, line, actions});

    entering.onNews = [this](Evt, const EventParams&) {
        if (std::exchange(isAnswerLost, false)) refresh();
    };
    Model::sharedInstance()->addEventListener(EvtGameEntered, entering.weakFromThis());
}

// Which lots

void GUIAuctionBasePage::refresh() {
    if (list->getListSize()) scrollPosition = list->getScrollPosition();
    clearLots();
    message->setString(TRANSLATE("Подождите") + "...");
    await(
        Request::cmdAuctionQuery(mode, title, minLevel, maxLevel, kindId, categoryId, quality, trend, order),
        [this](const core::Amf& answer) { show(answer); });
}

void GUIAuctionBasePage::await(long command, const std::function<void(const core::Amf& answer)>& onAnswer) {
    question.await(command, [=, this](const Reply& reply) {
        isAnswerLost = reply.outcome == Reply::Unanswered;
        if (!isAnswerLost) onAnswer(reply.record);
    });
}

void GUIAuctionBasePage::search(const std::string& newTitle, int newMinLevel, int newMaxLevel, int newKindId,
                                int newCategoryId, const std::list<long>& newQuality,
                                const std::list<long>& newTrend) {
    const bool isSame =
        std::tie(title, minLevel, maxLevel, kindId, categoryId, quality, trend) ==
        std::tie(newTitle, newMinLevel, newMaxLevel, newKindId, newCategoryId, newQuality, newTrend);
    // All that he does next would wait for each answer.
    if (isSame && question.isAwaited() && !list->getListSize()) return;
    title = newTitle;
    minLevel = newMinLevel;
    maxLevel = newMaxLevel;
    kindId = newKindId;
    categoryId = newCategoryId;
    quality = newQuality;
    trend = newTrend;
    refresh();
    scrollPosition = 0;
}

void GUIAuctionBasePage::setLotsOrder(const std::string& key) {
    order = key;
    refresh();
    scrollPosition = 0;
}

// The list

void GUIAuctionBasePage::show(const core::Amf& answer) {
    const AuctionQueryReply reply(answer);
    clearLots();
    message->setString(TRANSLATE("Ничего не найдено"));
    for (const auto& [key, lot] : reply.getLots()) addLot(lot);
    actions->clear(reply.getOverflow());
    list->setScrollPosition(scrollPosition);
    refreshLotSelection();
}

void GUIAuctionBasePage::clearLots() {
    history = false;
    list->clearList();
    message->setIsVisible(true);
    actions->clear(false);
}

void GUIAuctionBasePage::addLot(const Lot& lot) {
    if (!lot.getStatus().empty()) history = true;
    GUILotItem* const item = GUILotItem::lotItem(lot, rowColumns);
    item->setDelegate(this, RowId);
    list->addListItem(item);
    message->setIsVisible(false);
}

GUILotItem* GUIAuctionBasePage::lotAt(int row) const {
    return static_cast<GUILotItem*>(list->getListItem(list->getListSize() - 1 - row));
}

void GUIAuctionBasePage::choose(GUILotItem* item) {
    const int index = list->selectListItem(item);
    chosenRow = item ? list->getListSize() - 1 - index : -1;
    chosenLotId = item ? item->getLot().getId() : 0;
    if (item) actions->setData(item->getLot());
}

void GUIAuctionBasePage::refreshLotSelection() {
    GUILotItem* item = nullptr;
    for (int row = 0; row < list->getListSize(); ++row) {
        if (lotAt(row)->getLot().getId() == chosenLotId) item = lotAt(row);
    }
    choose(item);
    bringIntoSight();
}

bool GUIAuctionBasePage::bringIntoSight() {
    GUILotItem* const item = lotAt(chosenRow);
    if (!item) return true;
    const int below = chosenRow * item->getHeight() - list->getScrollPosition();
    const bool isSeen = below > -item->getHeight() && below < list->getClientHeight();
    if (!isSeen) list->setScrollPositionToWidget(item);
    return isSeen;
}

void GUIAuctionBasePage::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    const bool isListed = id == RowId && sender->getParentFrame();  // else it has been replaced meanwhile
    if (isListed && action == Click) choose(static_cast<GUILotItem*>(sender));
}

// What the player does

/// Whatever the answer is, the lots may have changed.
long GUIAuctionBasePage::reloadAfter(long command) {
    await(command, [this](const core::Amf&) { refresh(); });
    return command;
}

long GUIAuctionBasePage::auctionStart(const std::string& itemId, long cnt, long price, long buyout,
                                      long duration) {
    return reloadAfter(Request::cmdAuctionStart(itemId, cnt, price, buyout, duration));
}

long GUIAuctionBasePage::auctionBid(const Lot& lot, long price) {
    const bool hasMoney = requireMoney(
        price, TRANSLATE("Повышение ставки по лоту"),
        TRANSLATE("Недостаточно денег для повышения ставки. Воспользуйтесь банком для пополнения "
                  "своего счета."));
    return hasMoney ? reloadAfter(Request::cmdAuctionBid(lot.getId(), price)) : -1;
}

long GUIAuctionBasePage::auctionBuyout(const Lot& lot) {
    const bool hasMoney = requireMoney(
        lot.getBuyout(), TRANSLATE("Выкуп лота"),
        TRANSLATE("Недостаточно денег для выкупа. Воспользуйтесь банком для пополнения своего счета."));
    return hasMoney ? reloadAfter(Request::cmdAuctionBuyout(lot.getId())) : -1;
}

long GUIAuctionBasePage::auctionCancel(long lotId) { return reloadAfter(Request::cmdAuctionCancel(lotId)); }

long GUIAuctionBasePage::auctionClean(const std::string& ofMode, const Lot& lot) {
    return reloadAfter(Request::cmdAuctionClean(ofMode, lot.getId()));
}

void GUIAuctionBasePage::auctionPlayer(const Lot& lot) {
    if (GUIChatPanel* const chat = World::sharedInstance()->gui()->getChatPanel())
        chat->addPrivateMessagesNicks({lot.getUser().nick});
}
