#pragma once

#include <limits>
#include <set>
#include <string>

#include "game/core/amf_map.h"
#include "game/events/records/item_data.h"

/// The trade that the player is in, as far as he has heard of it.
struct Trade {
    /// What one of the two offers besides his things.
    struct Side {
        long money = 0;
        std::string note;
    };

    bool isOn = false;
    Side mine, opp;
    std::set<std::string> myItems;  // their ids; they lie in his bag's place "trade"
    std::string oppNick;
    AmfMap<ItemData> oppItems;

    bool hasAgreed = false;  // to what he sees
    // When the server heard of his agreement, of the other one's, and of his last change; 0 for never.
    double agreedAt = 0, oppAgreedAt = 0, changedAt = 0;
    static constexpr double Soon = std::numeric_limits<double>::infinity();  // until it has answered
    void disagree() { hasAgreed = false, agreedAt = 0; }
    /// Not only to what was offered before.
    bool hasOppAgreed() const { return oppAgreedAt && oppAgreedAt >= changedAt; }
};

/// What an offer costs whoever makes it, in the smallest coin. worth: of his things. Dear things cost a
/// smaller part of their price; money costs a hundredth.
long long tradeDuty(long long worth, long long money);
