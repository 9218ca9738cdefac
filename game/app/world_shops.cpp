// Who sells what, and what is worth buying.

#include <algorithm>
#include <map>

#include "game/app/world.h"
#include "game/core/expression_tree.h"
#include "game/data/bots.h"
#include "game/data/crafting.h"
#include "game/data/find.h"
#include "game/data/game_settings.h"
#include "game/data/indexes.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/model/hero_clan.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "game/screens/main/main_gui.h"

// Offers

const NpcItem* World::getNpcItemPtrByNpcIdAndItemTplId(long npcId, long itemTplId) const {
    const auto& offersByNpc = indexes.offersByNpc();
    const auto offers = offersByNpc.find(npcId);
    if (offers == offersByNpc.end()) return nullptr;
    const auto offer = offers->second.find(itemTplId);
    return offer == offers->second.end() ? nullptr : offer->second;
}

std::set<long> World::getNpcListByItemTplId(long itemTplId) const {
    std::set<long> sellers;
    for (const NpcItem* offer : indexes.offersOfItem(itemTplId))
        if (offer->npcId) sellers.insert(offer->npcId);
    return sellers;
}

std::vector<const NpcItem*> World::getItemsOfNpcByArticleId(long itemTplId, long npcId, bool other) const {
    std::vector<const NpcItem*> offers = indexes.offersOfItem(itemTplId);
    if (npcId >= 0)
        std::erase_if(offers, [&](const NpcItem* offer) { return (offer->npcId == npcId) == other; });
    return offers;
}

bool World::fulfils(const ExpressionTree& condition) {
    ExpressionContext context;
    context.person = user();
    return condition.empty() || condition.apply(context) != 0;
}

bool World::isAllowByRestrict(const NpcItem* offer) {
    return fulfils(offer->condVisible) && offer->restricted.empty() && fulfils(offer->condBuy);
}

const NpcItem* World::getCheckedNpcItem(long itemTplId) const {
    const auto offers = getItemsOfNpcByArticleId(itemTplId, settings.globalStoreNpc, false);
    return offers.empty() ? nullptr : offers.front();
}

bool World::isItemVisible(long itemTplId) {
    const NpcItem* const offer = getCheckedNpcItem(itemTplId);
    return offer && fulfils(offer->condVisible);
}

const NpcItem* World::getNpcItem(long itemTplId) {
    const ItemTpl* const item = itemTpls.get(itemTplId);
    if (!item) return nullptr;
    const std::vector<const Npc*> sellers = item->getNpcsToBuyFrom(true);
    if (sellers.empty()) return nullptr;
    const auto offers = getItemsOfNpcByArticleId(itemTplId, sellers.front()->id, false);
    const auto offer =
        std::ranges::find_if(offers, [this](const NpcItem* offer) { return isAllowByRestrict(offer); });
    return offer == offers.end() ? nullptr : *offer;
}

// Crafts

const std::vector<const Recipe*>& World::getRecipesByItemTplId(long itemTplId) const {
    return indexes.recipesOfItem(itemTplId);
}

/// Only the clan that both factions share knows the hidden recipes.
bool World::itemCanBeCrafted(long itemTplId) {
    const long clan = user()->clan.getId();
    const bool knowsHidden = clan && clan == settings.interKindClan;
    return std::ranges::any_of(getRecipesByItemTplId(itemTplId),
                               [&](const Recipe* recipe) { return knowsHidden || !recipe->hideMissing; });
}

// Recommendations

World::ItemButtonsData World::itemCanBeRecomended(long itemTplId) {
    ItemButtonsData ways{.itemTplId = itemTplId};
    const ItemTpl* const item = itemTpls.get(itemTplId);
    if (!item) return ways;
    ways.inGlobalStore = isItemVisible(itemTplId);
    ways.inNpcStore = !item->getNpcsToBuyFrom(true).empty();
    ways.tradable = item->tradable;
    ways.craftable = itemCanBeCrafted(itemTplId);
    return ways;
}

const std::set<long>& World::getItemsBySlotId(long slotId) const { return indexes.itemsBySlot(slotId); }

namespace {

using Recommendations = std::vector<World::ItemButtonsData>;

void addOnce(Recommendations& list, const World::ItemButtonsData& item) {
    const auto isSame = [&](const auto& known) { return known.itemTplId == item.itemTplId; };
    if (item.canBeGot() && std::ranges::none_of(list, isSame)) list.push_back(item);
}

/// Who wears what is asked for. Equipment grows with the hero's and the dragon's level, and with the mount's
/// quality.
struct Wearer {
    long grade;
    long trend = 0;  // 0 for any
    long ItemTpl::*gradeOfItem = &ItemTpl::level;

    bool canWear(const ItemTpl& item) const {
        return item.*gradeOfItem <= grade && (!item.trend || !trend || item.trend == trend);
    }
};

std::optional<Wearer> findWearer(World& world, const Slot& slot) {
    const UserVO& hero = *world.user();
    if (slot.getMask()) return Wearer{hero.getLevel(), hero.trend};
    if (slot.getVuroduMask()) {
        const BotTpl* const dragon = hero.vurodu.getArticle();
        if (dragon) return Wearer{dragon->level, hero.vurodu.getTrend()};
    } else if (slot.getMountMask() && world.gui()) {
        const MountTpl* const mount = world.mountTpls.get(world.gui()->selectedMountId);
        if (mount) return Wearer{mount->getQuality(), 0, &ItemTpl::quality};
    }
    return {};
}

}  // namespace

std::vector<World::ItemButtonsData> World::getBestAmunitionForSlots(const std::vector<const Slot*>& slots) {
    const auto wearer = slots.empty() ? std::nullopt : findWearer(*this, *slots.front());
    if (!wearer) return {};

    const long rightHand = getEnum("slotMask", "rightHand");
    std::set<long> candidates;
    bool isForRightHand = false;
    for (const Slot* slot : slots) {
        candidates.merge(std::set(getItemsBySlotId(slot->getId())));
        isForRightHand = isForRightHand || slot->getMask() == rightHand;
    }

    std::map<long, Recommendations> grades;
    for (long id : candidates) {
        const ItemTpl& item = itemTpls.at(id);
        if (!wearer->canWear(item)) continue;
        const ItemButtonsData ways = itemCanBeRecomended(id);
        const DoubleHandUpgrade* const upgrade = findBy(doubleHandUpgrades, &DoubleHandUpgrade::to, id);
        if (!upgrade && !ways.canBeGot()) continue;

        // A two-handed weapon comes with the two that it is made of.
        const ItemTpl* const from = upgrade ? itemTpls.get(upgrade->from) : nullptr;
        Recommendations& grade = grades[from && isForRightHand ? from->level : item.*wearer->gradeOfItem];
        if (upgrade) {
            addOnce(grade, itemCanBeRecomended(upgrade->from));
            addOnce(grade, itemCanBeRecomended(upgrade->upgrade));
        }
        addOnce(grade, ways);
    }
    if (grades.empty()) return {};

    // The best that can be had now, after what the player may save up for.
    const auto best = std::find_if(grades.rbegin(), grades.rend(), [this](const auto& grade) {
        return std::ranges::any_of(grade.second, [this](const auto& item) { return canBeGotNow(item); });
    });
    if (best == grades.rend()) return grades.begin()->second;
    Recommendations result = best == grades.rbegin() ? Recommendations() : std::prev(best)->second;
    result.insert(result.end(), best->second.begin(), best->second.end());
    return result;
}

bool World::canBeGotNow(const ItemButtonsData& item) {
    if (!item.inGlobalStore && !item.inNpcStore) return true;
    const NpcItem* const inStore = getCheckedNpcItem(item.itemTplId);
    return (inStore && isAllowByRestrict(inStore)) || (item.inNpcStore && getNpcItem(item.itemTplId));
}

std::vector<World::ItemButtonsData> World::getBestEnchantsForSlot(const std::string& enchantSlot,
                                                                  long itemTplId) {
    const ItemTpl* const item = itemTpls.get(itemTplId);
    if (!item && itemTplId) return {};
    const long highest = item ? item->level : user()->getLevel(), trend = item ? item->trend : user()->trend;
    Recommendations best;
    long level = 0;
    for (long id : indexes.itemsByEnchantSlot(enchantSlot)) {
        const ItemTpl& enchant = itemTpls.at(id);
        if (enchant.level > highest || enchant.level < level) continue;
        if ((trend & enchant.enchantTrendMask) != trend) continue;
        const ItemButtonsData ways = itemCanBeRecomended(id);
        if (!ways.canBeGot()) continue;
        if (enchant.level > level) best.clear();
        level = enchant.level;
        best.push_back(ways);
    }
    return best;
}
