#include "game/events/trade.h"

#include "game/core/events.h"
#include "game/model/updates/updates.h"
#include "game/model/user_vo.h"

// The window of the trade keeps its state; the player only knows that he trades.

namespace {

void tradeInfo(UserVO& user, const TradeInfoEvent& trade) {
    user.inTrade = true;
    announce(EvtTradeInfo, {{"money", trade.money},
                            {"note", trade.note},
                            {"ready", trade.ready},
                            {"confirm", trade.confirm},
                            {"opp", trade.opp}});
}

void oppItemInfo(UserVO&, const TradeOppItemInfoEvent& news) {
    announce(EvtTradeOppItemAdded, {{"item", news.getItem()}, {"time", news.getEvtTime()}});
}

void oppItemDrop(UserVO&, const TradeOppItemDropEvent& news) {
    announce(EvtTradeOppItemDropped, {{"itemId", news.id}, {"time", news.getEvtTime()}});
}

void oppMoney(UserVO&, const TradeOppMoneyEvent& news) {
    announce(EvtTradeOppMoney, {{"amount", news.amount}, {"time", news.getEvtTime()}});
}

void oppNote(UserVO&, const TradeOppNoteEvent& news) {
    announce(EvtTradeOppNote, {{"text", news.text}, {"time", news.getEvtTime()}});
}

void oppConfirm(UserVO&, const TradeOppConfirmEvent& news) {
    announce(EvtTradeOppConfirmed, {{"time", news.getEvtTime()}});
}

void oppCancel(UserVO&, const TradeOppCancelEvent&) { announce(EvtTradeOppCancelled); }

void tradeClose(UserVO& user, const TradeCloseEvent&) {
    user.inTrade = false;
    announce(EvtTradeClosed);
}

void auctionQuery(UserVO&, const AuctionQueryReply& reply) {
    announce(EvtAuctionQueryReply,
             {{"seq", reply.getSeq()}, {"lots", reply.getLots()}, {"overflow", reply.getOverflow()}});
}

void auctionCmd(UserVO&, const AuctionCmdReply& reply) {
    announce(EvtAuctionCmdReply, {{"seq", reply.getSeq()}});
}

}  // namespace

Updates tradeUpdates() {
    return {
        on(tradeInfo),  on(oppItemInfo), on(oppItemDrop), on(oppMoney),     on(oppNote),
        on(oppConfirm), on(oppCancel),   on(tradeClose),  on(auctionQuery), on(auctionCmd),
    };
}
