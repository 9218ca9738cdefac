#pragma once

#include <algorithm>
#include <boost/function.hpp>
#include <boost/range/any_range.hpp>
#include <map>
#include <vector>

#include "game/data/forward.h"

/// Cuts lists of items into titled groups.
///
///     ItemGroupPtrToItemTplPtrsPacker pack{getItemGroupPtrByItemTplPtr, [this](group, items) { ... }};
///     pack(items);
namespace Gui::Item::Packing {

using ItemTplPtrRange = boost::any_range<const ItemTpl*, boost::forward_traversal_tag, const ItemTpl*>;

/// Map: from what a group is called by to its items.
template <class Map>
class Packer {
public:
    using Key = typename Map::key_type;
    /// Answers whether it has shown something.
    using Pack = boost::function<bool(const Key& key, const ItemTplPtrRange& items)>;
    using KeyOf = boost::function<Key(const ItemTpl* item)>;

    Packer(const KeyOf& keyOf, const Pack& pack) : pack(pack), keyOf(keyOf) {}

    /// Packs each group, in the order of the keys, with its items as they came; those of earlier calls come
    /// empty. Answers whether something was shown.
    bool operator()(const ItemTplPtrRange& items) {
        for (auto& [key, group] : groups) group.clear();
        for (const ItemTpl* item : items) groups[keyOf(item)].push_back(item);
        bool shown = false;
        for (const auto& [key, group] : groups) shown = pack(key, group) || shown;
        return shown;
    }

private:
    Pack pack;
    KeyOf keyOf;
    Map groups;
};

namespace Detail {

/// Null without a kind or a group.
const ItemGroup* getItemGroupPtrByItemTplPtr(const ItemTpl* item);

/// As the tables order them; what has no group comes last.
struct ItemGroupPtrLess {
    bool operator()(const ItemGroup* a, const ItemGroup* b) const;
};

}  // namespace Detail

using ItemGroupPtrToItemTplPtrsPacker =
    Packer<std::map<const ItemGroup*, std::vector<const ItemTpl*>, Detail::ItemGroupPtrLess>>;

}  // namespace Gui::Item::Packing
