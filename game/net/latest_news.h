#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/core/amf.h"

/// Commands and the long poll have a line each, and one can overtake the other: then older news would replace
/// newer ones, until something changes again.
class LatestNews {
public:
    /// Takes out of a frame that comes late what newer ones have told already. Where it tells of a whole
    /// group or trade, it tells again what has changed there since.
    void bringUpToDate(core::Amf& frame);

private:
    struct Told {
        double time = 0;
        long long number = 0;
    };
    /// A part of something that another event tells whole.
    struct Change {
        Told at;
        std::string whole;
        core::Amf event;
    };

    static bool isOlder(const Told& now, const Told& before);
    /// Remembers what is told now; false when something newer is known.
    bool learn(const std::string& subject, const Told& now);
    void dropOutdatedParts(core::Amf& userInfo, const Told& now);

    std::map<std::string, Told> told;  // in the last minute, by what it is about
    std::vector<Change> changes;       // in the last minute, as they came
    double latest = 0;
};
