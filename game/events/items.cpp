#include "game/events/items.h"

ItemInfo::ItemInfo(const core::Amf& event) : TypedEvent(event), ItemState(event) {
    core::readRecord(*this, event);
}

ItemDrop::ItemDrop(const core::Amf& event) : TypedEvent(event) { core::readRecord(*this, event); }
AddBuff::AddBuff(const core::Amf& event) : TypedEvent(event) { core::readRecord(*this, event); }
DropBuff::DropBuff(const core::Amf& event) : TypedEvent(event) { core::readRecord(*this, event); }
AddGift::AddGift(const core::Amf& event) : TypedEvent(event) { core::readRecord(*this, event); }
DropGift::DropGift(const core::Amf& event) : TypedEvent(event) { core::readRecord(*this, event); }

AddAttr::AddAttr(const core::Amf& event) : TypedEvent(event) {
    core::readRecord(*this, event);
    for (const char* name : {"evt", "seq", "time"}) m_AddAttrs.erase(name);
}
