/*
 * Gathers the player's state anew on each call, keeps it, and reports whether it differs from the
 * one kept before.
 */
#include "game/windows/character/player_snapshot.h"

#include <utility>

#include "game/app/world.h"
#include "game/data/items.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/windows/items/item_place.h"

bool PlayerSnapshot::update() {
    const UserVO& user = *World::sharedInstance()->user();
    PlayerSnapshot now;
    now.level = user.getLevel();
    now.trend = user.trend;
    now.spells = user.getSpellIds();
    now.attrs = user.attrs;
    for (const auto& [id, item] : user.bag.items) {
        if (!item.getArticle()) continue;
        // Entries that share a template are summed.
        now.items[{item.getArticle()->id, true}] += item.getPlaceCount(ItemPlace::Bag);
        now.items[{item.getArticle()->id, false}] += item.getPlaceCount(ItemPlace::Collections);
    }
    // The copy leaves now intact for the comparison with the old state.
    return std::exchange(*this, now) != now;
}
