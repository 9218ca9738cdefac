#include "game/events/trade.h"

EVENT_READER(TradeInfoEvent)
EVENT_READER(TradeOppItemInfoEvent)
EVENT_READER(TradeOppItemDropEvent)
EVENT_READER(TradeOppMoneyEvent)
EVENT_READER(TradeOppNoteEvent)
EVENT_READER(AuctionQueryReply)
