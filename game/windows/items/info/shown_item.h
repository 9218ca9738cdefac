#pragma once

#include <optional>
#include <string>

#include "game/data/npcs.h"
#include "game/events/records/item_data.h"
#include "game/windows/items/cells/buff_frame.h"

/// What the item window is open for.
struct ShownItem {
    std::string place;  // where the player looks: see ItemPlace
    long itemTplId = 0;
    ItemData item{};  // empty for offers, buffs and enchantments
    NpcItem offer{};
    GUIBuffData buff{};
    long chestId = 0;  // the house whose chest is open
    bool fromTrade = false;
    bool fromStore = false;
    bool hasAdvice = false;  // there is better equipment: finding it takes too long for each frame

    /// Null when the tables don't know it.
    const ItemTpl* article() const;
    /// It is one of the player's things.
    bool isOwn() const;
    /// Where its pieces lie, as the server knows it.
    std::string lies() const;
    long countThere() const { return item.getPlaceCount(lies()); }
    long countInBag() const;
};

/// How many pieces of an offer the player may still buy; nothing for no limit.
std::optional<long> purchaseLimit(const NpcItem& offer);
