/*
 * Answers questions about a ShownItem from the tables and the player's bag, and works out how many
 * pieces of an offer he may still buy.
 */
#include "game/windows/items/info/shown_item.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/data/items.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/windows/items/item_place.h"

const ItemTpl* ShownItem::article() const { return World::sharedInstance()->itemTpls.get(itemTplId); }

bool ShownItem::isOwn() const {
    return !item.isEmpty() && World::sharedInstance()->user()->bag.getItem(item.getId());
}

std::string ShownItem::lies() const { return ItemPlace::of(item, place); }
long ShownItem::countInBag() const { return isOwn() ? item.getPlaceCount(ItemPlace::Bag) : 0; }

std::optional<long> purchaseLimit(const NpcItem& offer) {
    World& world = *World::sharedInstance();
    std::optional<long> limit;
    if (world.npcItemGroups.get(offer.npcItemGroupId))
        limit = std::max(world.user()->getNpcItemMaxCount(offer), 0L);
    // Never raises a limit: without one it gives 1, a limit of 5 becomes 1, and 0 stays 0.
    if (offer.single) limit = std::min(limit.value_or(1), 1L);
    return limit;
}
