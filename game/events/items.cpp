/*
 * Supplies the item, buff and gift readers, two of them by hand.
 */
#include "game/events/items.h"

// Both bases read the same record before the item's own fields are read.
ItemInfo::ItemInfo(const core::Amf& event) : TypedEvent(event), ItemState(event) {
    core::readRecord(*this, event);
}

EVENT_READER(ItemDrop)
EVENT_READER(AddBuff)
EVENT_READER(DropBuff)
EVENT_READER(AddGift)
EVENT_READER(DropGift)

AddAttr::AddAttr(const core::Amf& event) : TypedEvent(event) {
    core::readRecord(*this, event);
    // WholeRow takes in the event's own keys too. They must go, or they would pass for attributes:
    // of evt, seq, time and "str" 2, only "str" remains.
    for (const char* name : {"evt", "seq", "time"}) m_AddAttrs.erase(name);
}
