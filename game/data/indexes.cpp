/*
 * Answers reverse lookups over the world tables, such as the items of a slot or the recipes for an
 * item. Each index is built by make on the first call that needs it and kept in made; entry then
 * picks one key. Several indexes hold pointers into the tables, so those records must stay in
 * place while an index is in use, and rows added after it was built don't appear in it.
 */
#include "game/data/indexes.h"

#include "game/data/areas.h"
#include "game/data/crafting.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/data/tables.h"

namespace {

constexpr long RealMoney = 2;

/// The entry under a key, or an empty one.
template <class Index, class Key>
const typename Index::mapped_type& entry(const Index& index, const Key& key) {
    // Static because a reference to it is returned; a local would be gone by then.
    static const typename Index::mapped_type none;
    const auto found = index.find(key);
    return found == index.end() ? none : found->second;
}

/// Fills an index that doesn't exist yet.
template <class Index, class Fill>
const Index& make(std::optional<Index>& index, Fill&& fill) {
    // The optional marks an index as made, not its size, so one that came out empty isn't filled
    // again.
    if (!index) fill(index.emplace());
    return *index;
}

}  // namespace

const Indexes::Items& Indexes::items() {
    // One pass over the items fills both maps.
    return make(made.items, [this](Items& items) {
        for (const auto& [id, item] : tables.itemTpls) {
            items.bySlot[item.slotId].insert(id);
            items.byEnchantSlot[item.enchantSlot].insert(id);
        }
    });
}

const Indexes::Ids& Indexes::itemsBySlot(long slotId) { return entry(items().bySlot, slotId); }

const Indexes::Ids& Indexes::itemsByEnchantSlot(const std::string& code) {
    return entry(items().byEnchantSlot, code);
}

const std::map<long, const Slot*>& Indexes::slotsByMask() {
    return make(made.slotsByMask, [this](auto& index) {
        // Slots with mask 0 are left out. If two share a mask, the later one in the table wins.
        for (const auto& [id, slot] : tables.slots)
            if (slot.getMask()) index[slot.getMask()] = &slot;
    });
}

const std::map<long, Indexes::Ids>& Indexes::botsByArea() {
    return make(made.botsByArea, [this](auto& index) {
        // Collects the ids of bot templates, not of the areaBots rows.
        for (const auto& [id, bot] : tables.areaBots) index[bot.areaId].insert(bot.botTplId);
    });
}

const std::map<long, std::list<long>>& Indexes::linksByArea() {
    return make(made.linksByArea, [this](auto& index) {
        // Only links that lead somewhere and take stamina or a price: with toId 7 and both amounts
        // 0 a link is left out, with agilAmount 5 it is listed under its fromId.
        for (const auto& [id, link] : tables.areaLinks)
            if (link.getToId() && (link.getAgilAmount() > 0 || link.getCost() > 0))
                index[link.getFromId()].push_back(id);
    });
}

const std::unordered_map<long, Indexes::Offers>& Indexes::offersByNpc() {
    return make(made.offersByNpc, [this](auto& index) {
        for (const auto& [id, offer] : tables.npcItems) {
            // Keeps one offer for each item of an npc: the first, unless a later one has moneyType
            // 2. Of offers with types 1, 2, 1 the second stays.
            const auto [known, isNew] = index[offer.npcId].emplace(offer.itemTplId, &offer);
            if (!isNew && offer.moneyType == RealMoney) known->second = &offer;
        }
    });
}

const std::vector<const NpcItem*>& Indexes::offersOfItem(long itemTplId) {
    const auto& index = make(made.offersByItem, [this](auto& index) {
        // Unlike offersByNpc, this keeps each offer of the item, in table order.
        for (const auto& [id, offer] : tables.npcItems) index[offer.itemTplId].push_back(&offer);
    });
    // An item that nobody offers gets the shared empty vector.
    return entry(index, itemTplId);
}

const std::vector<const Recipe*>& Indexes::recipesOfItem(long itemTplId) {
    const auto& index = make(made.recipesByItem, [this](auto& index) {
        // Keyed by what the recipe makes, not by its ingredients.
        for (const auto& [id, recipe] : tables.recipes) index[recipe.itemTplId].push_back(&recipe);
    });
    return entry(index, itemTplId);
}
