/*
 * Applies news about items, buffs and attributes to the player and announces what changed.
 * Handlers compare the old state with the new one where listeners need the difference: more
 * pieces, a broken item, a new rank. The old state must therefore be read before the change.
 */
#include "game/events/items.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/model/bag.h"
#include "game/model/player_services.h"
#include "game/model/updates/updates.h"
#include "game/model/user_vo.h"

// What the player has, what works on him, and what he has earned.

namespace {

/// Wherever they lie.
long countPieces(const ItemData& item) {
    long pieces = 0;
    // An item can lie in several places at once: 3 pieces in one and 2 in another make 5.
    for (const auto& [place, count] : item.getPlace().counts) pieces += count;
    return pieces;
}

void itemInfo(UserVO& user, ItemInfo& news) {
    // Count and durability are taken out before onItemInfo, since the pointer leads to the bag's
    // own item, which the news change.
    const ItemData* known = user.bag.getItem(news.id);
    const long oldCount = known ? countPieces(*known) : 0;
    const bool wasWhole = known && known->getDurability() > 0;

    user.bag.onItemInfo(news);
    const ItemData& item = *user.bag.getItem(news.id);
    const bool isWorn = item.getArticle() && item.getArticle()->slotId;
    // Tells only of the moment of breaking: durability going from 1 to 0 counts, a second news
    // with 0 doesn't. Items without a slot or with a maximum below 2 are left out.
    const bool hasBroken =
        wasWhole && item.getDurability() == 0 && isWorn && item.getArticleMaxDurability() >= 2;
    // Moving pieces between places doesn't count as more, as the sum stays the same; for a new
    // item the old count is 0.
    announce(EvtItemChanged, {{"itemId", news.id},
                              {"hasMore", countPieces(item) > oldCount},
                              {"showBrokenNotification", hasBroken}});
    announce(EvtBagChanged);
    if (item.getExpireTime() > 0) playerServices().onExpirableItemChanged(item, true);
}

void itemDrop(UserVO& user, const ItemDrop& news) {
    const ItemData* item = user.bag.getItem(news.getId());
    // Has to come before removeItem, because the item still belongs to the bag.
    if (item && item->getExpireTime() > 0) playerServices().onExpirableItemChanged(*item, false);
    user.bag.removeItem(news.getId());
    announce(EvtItemDropped, {{"itemId", news.getId()}});
    announce(EvtBagChanged);
}

void addBuff(UserVO& user, const AddBuff& news) {
    user.buffs[news.getData().getId()] = news.getData();
    announce(EvtBuffsChanged);
}

void dropBuff(UserVO& user, const DropBuff& news) {
    user.buffs.erase(news.getId());
    announce(EvtBuffsChanged);
}

/// The rank of a reputation after its value has changed; 0 when it is the old one, or none.
long newRank(const Reputation& reputation, long from, long to) {
    const ReputationRanks& ranks = World::sharedInstance()->reputationRanks;
    const ReputationRank* rank = ranks.getCurrentRank(reputation.id, to);
    // Ranks are compared by address, so a fall to a lower rank is reported as well as a rise.
    return rank && rank != ranks.getCurrentRank(reputation.id, from) ? rank->id : 0;
}

void addAttr(UserVO& user, const AddAttr& news) {
    if (news.getAddAttrs().empty()) return;
    long rank = 0, otherRank = 0;
    bool rankUp = false;
    for (const auto& [name, amount] : news.getAddAttrs()) {
        // An attribute that he didn't have starts at 0. The value stays old until the loop over
        // the reputations is done: with 90 and an amount of 20, each of them compares 90 with 110.
        long& value = user.attrs[name];
        for (const auto& [id, reputation] : World::sharedInstance()->reputations) {
            if (reputation.attr != name) continue;
            const long reached = newRank(reputation, value, value + amount);
            if (!reached) continue;
            (reputation.notRep ? otherRank : rank) = reached;
            if (!reputation.notRep) rankUp = amount > 0;
        }
        value += amount;
    }

    // Announced after the loop, so that listeners find all the amounts added.
    announce(EvtUserAttrsChanged);
    if (otherRank) announce(EvtReputationRankChanged, {{"repRankId", otherRank}});
    if (!rank) return;
    // Only a rank of a real reputation gets here; one marked notRep is announced above and isn't
    // stored.
    user.repRankId = rank;
    announce(EvtReputationChanged, {{"repRankId", rank}, {"rankUp", rankUp}});
}

}  // namespace

Updates itemUpdates() { return {on(itemInfo), on(itemDrop), on(addBuff), on(dropBuff), on(addAttr)}; }
