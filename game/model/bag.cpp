/*
 * Holds the player's items and answers questions about them by walking the whole map, so nothing
 * is cached that could go stale. News and count changes come in through the lower methods, which
 * alter one entry. Those that can take away a last piece then look for others of the same template
 * before the shortcut goes.
 */
#include "game/model/bag.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/data/collections.h"
#include "game/data/find.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/events/items.h"
#include "game/model/player_services.h"
#include "game/model/user_vo.h"

const ItemData* Bag::getItemDataByItemTplId(long itemTplId, const std::string& place) const {
    return findIf(items, [&](const ItemData& item) {
        return item.getArticle() && item.getArticle()->id == itemTplId &&
               (place.empty() || item.getPlaceCount(place) != 0);
    });
}

AmfMap<ItemData> Bag::getItemsByPlace(const std::string& place) const {
    AmfMap<ItemData> found;
    for (const auto& [id, item] : items)
        if (item.getPlaceCount(place) > 0) found.emplace(id, item);
    return found;
}

const ItemData* Bag::getToolItem() const {
    const World* world = World::sharedInstance();
    // The slot is recognised by its mask from the enum table; an item whose slot is unknown is
    // passed over.
    const long mask = world->getEnum("slotMask", "tool");
    return findIf(items, [&](const ItemData& item) {
        const Slot* slot = world->getSlotByMask(item.getSlot());
        return slot && slot->getMask() == mask;
    });
}

// Counts entries, not pieces: a stack of 20 takes one cell. Items marked noWeight, or without a
// template, take none.
long Bag::getTotalCellWeight(const std::string& place) const {
    return std::ranges::count_if(items, [&](const auto& entry) {
        const ItemTpl* article = entry.second.getArticle();
        return article && !article->noWeight && entry.second.getPlaceCount(place) > 0;
    });
}

// Here each piece weighs: 3 pieces of weight 2 add 6. A negative count adds nothing instead of
// lowering the sum.
long Bag::getBeltWeight(const std::string& place) const {
    long weight = 0;
    for (const auto& [id, item] : items)
        if (const ItemTpl* article = item.getArticle())
            weight += std::max(0L, item.getPlaceCount(place)) * article->weight;
    return weight;
}

void Bag::onItemInfo(ItemInfo& news) {
    // The entry is built from the news only when the id is new; a known one is updated in place
    // and keeps its address.
    const auto [entry, isNew] = items.try_emplace(news.id, news);
    ItemData& item = entry->second;
    if (!isNew) item.updateWithItemInfo(news);
    item.setSkipSpellCountChange(false);

    // What the player uses up comes with the news; everything else was counted before the fight.
    const auto used = playerServices().usedInFight(news.itemTplId);
    // Outside a fight there is no used count, and the news is taken as it stands.
    if (!used || !news.getPlace().isStockable() || news.getOwnerPackage() == "useItem") return;
    const bool isMorok = item.getArticle() && item.getArticle()->morok;
    const std::string& belt = isMorok ? "moroksBelt" : World::sharedInstance()->user()->getCurrentBelt();
    for (const std::string& place : {std::string("bag"), belt}) {
        if (!item.getPlace().counts.contains(place)) continue;
        // With 10 pieces in the news and 3 used, 7 remain here.
        item.changePlaceCount(place, -*used);
        item.setSkipSpellCountChange(true);
    }
    // The corrected counts go back into the caller's news, so that whoever reads it next sees the
    // same numbers as the bag.
    news.setPlace(item.getPlace());
}

void Bag::removeItem(const std::string& id) {
    const auto item = items.find(id);
    if (item == items.end()) return;
    // The template is fetched while the entry still exists. The erase must come before the search
    // for further pieces, or the search would find this very item.
    const ItemTpl* article = item->second.getArticle();
    items.erase(item);
    dropShortcutOfLastPiece(article);
}

void Bag::setItemCount(const std::string& id, const std::string& place, long count) {
    const auto item = items.find(id);
    if (item == items.end()) return;
    item->second.setPlaceCount(place, count);
    dropShortcutOfLastPiece(item->second.getArticle());
}

void Bag::changeItemCount(const std::string& id, const std::string& place, long difference) {
    const auto item = items.find(id);
    if (item == items.end()) return;
    item->second.changePlaceCount(place, difference);
    dropShortcutOfLastPiece(item->second.getArticle());
}

// Shortcuts belong to a template, not to an item, so another stack of the same template keeps the
// shortcut alive.
void Bag::dropShortcutOfLastPiece(const ItemTpl* article) {
    if (!article) return;
    const bool hasMore = findIf(items, [&](const ItemData& item) {
        return item.getArticle() == article && !item.getMyPlace().empty();
    });
    if (!hasMore) World::sharedInstance()->user()->removeShortcut(article->id);
}

bool isCollectionFull(const Bag& bag, const Collection& collection) {
    // Pieces that lie elsewhere, such as on a belt, don't count. A collection without items counts
    // as full.
    return std::ranges::all_of(collection.items, [&](const auto& item) {
        return bag.getItemDataByItemTplId(item.second, "bag") ||
               bag.getItemDataByItemTplId(item.second, "collections");
    });
}
