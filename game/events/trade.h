#pragma once

#include "game/events/base_event.h"
#include "game/events/records/user_data.h"

// Trade between two players.

struct TradeInfoEvent : TypedEvent<BaseEvent::TypeTradeInfo> {
    RECORD(TradeInfoEvent)
    FIELD(long, money)  // the player's own side
    FIELD(std::string, note)
    FIELD(bool, ready)
    FIELD(bool, confirm)
    FIELD(Opp, opp)
};

struct TradeOppItemInfoEvent : TypedEvent<BaseEvent::TypeTradeOppItemInfo> {
    RECORD(TradeOppItemInfoEvent)
    PROPERTY(ItemData, Item, core::WholeRow)
};

struct TradeOppItemDropEvent : TypedEvent<BaseEvent::TypeTradeOppItemDrop> {
    RECORD(TradeOppItemDropEvent)
    FIELD(std::string, id)
};

struct TradeOppMoneyEvent : TypedEvent<BaseEvent::TypeTradeOppMoney> {
    RECORD(TradeOppMoneyEvent)
    FIELD(long, amount)
};

struct TradeOppNoteEvent : TypedEvent<BaseEvent::TypeTradeOppNote> {
    RECORD(TradeOppNoteEvent)
    FIELD(std::string, text)
};

using TradeOppConfirmEvent = TypedEvent<BaseEvent::TypeTradeOppConfirm>;
using TradeOppCancelEvent = TypedEvent<BaseEvent::TypeTradeOppCancel>;
using TradeCloseEvent = TypedEvent<BaseEvent::TypeTradeClose>;

// The auction's replies.

struct AuctionQueryReply : TypedEvent<BaseEvent::TypeAuctionQuery> {
    RECORD(AuctionQueryReply)
    PROPERTY(bool, Overflow, "overflow")  // there are more lots than these
    PROPERTY(AmfLongMap<Lot>, Lots, "lots")
};

using AuctionCmdReply = TypedEvent<BaseEvent::TypeAuctionCmd>;
