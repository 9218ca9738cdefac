#pragma once

#include <map>
#include <string>

#include "game/events/records/result_data.h"

/// The results of the player's fights. Each is shown half a second after it came: in its window, or as a
/// notice when he has gone on to something else.
class FightResultsCL {
public:
    void addResult(const FightResultVO& result);
    void removeResult(const std::string& fightId);
    /// An empty one when there is none.
    const FightResultVO& getResult(const std::string& fightId) const;
    /// Whether it is too late to skin what the fight has left.
    bool skinProductsExpired(const FightResultVO& result) const;

    /// Once in each frame.
    void update(float dt);

private:
    struct Entry {
        FightResultVO result;
        bool showWindow = false;
        double delay = 0;
    };

    static bool belongsToScreen(const FightResultVO& result);
    static void dispathResult(const FightResultVO& result, bool showWindow);

    std::map<std::string, Entry> results;
    std::string skinnerFightId;  // the last fight that left something
};
