#pragma once

#include <list>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "game/data/forward.h"

class Tables;

/// Look-ups that would have to walk whole tables. Each is made when it is first asked for; all are dropped
/// when a table is installed, as they point into the old ones.
class Indexes {
public:
    using Ids = std::set<long>;
    using Offers = std::unordered_map<long, const NpcItem*>;  // by item template

    explicit Indexes(const Tables& tables) : tables(tables) {}
    void clear() { made = {}; }

    const Ids& itemsBySlot(long slotId);
    const Ids& itemsByEnchantSlot(const std::string& code);
    const std::map<long, const Slot*>& slotsByMask();
    /// The templates of the bots that stand in each area.
    const std::map<long, Ids>& botsByArea();
    /// The ways that lead from each area to another one.
    const std::map<long, std::list<long>>& linksByArea();
    /// One offer for each item that an NPC sells: that for real money, if there is one.
    const std::unordered_map<long, Offers>& offersByNpc();
    /// Every offer of an item, by anyone.
    const std::vector<const NpcItem*>& offersOfItem(long itemTplId);
    /// The recipes that make an item.
    const std::vector<const Recipe*>& recipesOfItem(long itemTplId);

private:
    struct Items {
        std::unordered_map<long, Ids> bySlot;
        std::unordered_map<std::string, Ids> byEnchantSlot;
    };
    const Items& items();

    struct Made {
        std::optional<Items> items;
        std::optional<std::map<long, const Slot*>> slotsByMask;
        std::optional<std::map<long, Ids>> botsByArea;
        std::optional<std::map<long, std::list<long>>> linksByArea;
        std::optional<std::unordered_map<long, Offers>> offersByNpc;
        std::optional<std::unordered_map<long, std::vector<const NpcItem*>>> offersByItem;
        std::optional<std::unordered_map<long, std::vector<const Recipe*>>> recipesByItem;
    };

    const Tables& tables;
    Made made;
};
