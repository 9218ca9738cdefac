#pragma once

#include <map>
#include <vector>

#include "game/core/amf_map.h"

/// What the player's books and lists depend on. News that change none of it leave them alone.
class PlayerSnapshot {
public:
    /// Whether something is different since the last call.
    bool update();

private:
    bool operator==(const PlayerSnapshot&) const = default;

    long level = 0, trend = 0;
    std::vector<long> spells;
    std::map<std::string, long> attrs;
    std::map<std::pair<long, bool>, long> items;  // by template; in the bag, or in a collection
};
