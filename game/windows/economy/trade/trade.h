#pragma once

#include <map>
#include <string>

#include "game/core/amf_map.h"
#include "game/events/records/item_data.h"

/// The trade that the player is in, as far as he has heard of it.
struct Trade {
    /// What one of the two offers besides his things.
    struct Side {
        long money = 0;
        std::string note;
        bool isConfirmed = false;
        bool isHeld = false;                    // he agrees, and the server is still to be told
        double confirmedAt = 0, changedAt = 0;  // when the server heard of it
    };

    bool isOn = false;
    Side mine, opp;
    std::map<std::string, long> myItems;  // how many pieces of each; they lie in his bag's place "trade"
    std::string oppNick;
    AmfMap<ItemData> oppItems;
};

/// What an offer costs whoever makes it, in the smallest coin. worth: of his things. Dear things cost a
/// smaller part of their price; money costs a hundredth.
long long tradeDuty(long long worth, long long money);
