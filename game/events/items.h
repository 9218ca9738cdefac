/*
 * Describes changes to items, buffs, gifts and attributes as typed events. Changes in the clan's
 * chest reuse the item event under another tag, so both are read alike.
 */
#pragma once

#include <optional>

#include "game/events/base_event.h"
#include "game/events/records/buff_data.h"
#include "game/events/records/item_data.h"

/// An item is new or has changed.
struct ItemInfo : TypedEvent<BaseEvent::TypeItemInfo>, ItemState {
    // The optionals tell a value that wasn't sent from a false or empty one.
    RECORD(ItemInfo)
    FIELD(std::string, id)
    FIELD(long, itemTplId)
    FIELD(std::optional<bool>, tradable)
    FIELD(long, trade)
    FIELD(std::optional<ItemTarget>, target)
};

/// The same in the clan's chest.
struct ClanItemInfoEvent : ItemInfo {
    // ItemInfo's base has already set TypeItemInfo, so the type is replaced once that constructor
    // is done. A cast to ItemInfo works for both kinds; only the type tells the chest from the
    // player's own items.
    explicit ClanItemInfoEvent(const core::Amf& event = {}) : ItemInfo(event) { setType(TypeClanItemInfo); }
};

struct ItemDrop : TypedEvent<BaseEvent::TypeItemDrop> {
    RECORD(ItemDrop)
    PROPERTY(std::string, Id, "id")
};

struct AddBuff : TypedEvent<BaseEvent::TypeAddBuff> {
    RECORD(AddBuff)
    PROPERTY(BuffData, Data, core::WholeRow)
};

struct DropBuff : TypedEvent<BaseEvent::TypeDropBuff> {
    RECORD(DropBuff)
    PROPERTY(long, Id, "id")
};

struct AddGift : TypedEvent<BaseEvent::TypeAddGift> {
    RECORD(AddGift)
    PROPERTY(long, Id, "id")
    PROPERTY(long, GiftTplId, "giftTplId")
    PROPERTY(double, CreateTime, "createTime")
    PROPERTY(double, ExpireTime, "expireTime")
    PROPERTY(std::string, Author, "author")
    PROPERTY(std::string, Note, "note")
};

struct DropGift : TypedEvent<BaseEvent::TypeDropGift> {
    RECORD(DropGift)
    PROPERTY(long, Id, "id")
};

/// What is added to the player's attributes.
struct AddAttr : TypedEvent<BaseEvent::TypeAddAttr> {
    // Holds just attributes once constructed, as the constructor takes out the event's own keys.
    RECORD(AddAttr)
    PROPERTY(AmfMap<long>, AddAttrs, core::WholeRow)
};
