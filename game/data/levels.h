#pragma once

#include <list>
#include <map>
#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"

// The ladders that a player climbs: experience, honour, reputation.

struct Level {
    RECORD(Level)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, level)
    FIELD(long, exp)  // the experience at which it begins
    FIELD(long, rankCap)
    FIELD(long, money)
    FIELD(std::string, link)
    FIELD(std::string, sharePicture)
    FIELD(AmfLongMap<long>, items)
    FIELD(double, expNorm)
    FIELD(double, honorNorm)
    FIELD(double, honor2Norm)
    FIELD(long, instantKillPrice)
    FIELD(long, rank2Cap)
    FIELD(long, tutorialUp)
    FIELD(bool, jsEventCall)
    FIELD(long, rozedNpc)
    FIELD(long, zuvedNpc)
    FIELD(std::string, gcAchievement)
};

/// A line of the window that greets a new level.
struct LevelInfo {
    RECORD(LevelInfo)
    FIELD(long, id)
    FIELD(long, level)
    FIELD(std::string, icon)
    FIELD(std::string, text)
    FIELD(std::string, link)
    FIELD(long, order)
};

struct Rank {
    RECORD(Rank)
    FIELD(long, id)
    FIELD(long, rank)
    FIELD(long, honor)
    FIELD(std::string, title)
    FIELD(std::string, icon, "icon", "bigIconRetina")
    FIELD(AmfLongMap<long>, items)
    FIELD(std::string, infoUrl)
    FIELD(std::string, gcAchievement)
};

/// The same for the second kind of honour.
struct Rank2 {
    RECORD(Rank2)
    FIELD(long, id)
    FIELD(long, rank)
    FIELD(long, honor)
    FIELD(std::string, title)
    FIELD(std::string, icon, "icon", "bigIconRetina")
    FIELD(AmfLongMap<long>, items)
    FIELD(std::string, gcAchievement)
};

struct Reputation {
    RECORD(Reputation)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, attr)  // the player's attribute that measures it
    FIELD(std::string, description)
    FIELD(std::string, icon, "icon", "bigIconRetina")
    FIELD(std::string, infoPicture)
    FIELD(std::string, infoUrl)
    FIELD(long, order)
    FIELD(bool, notRep)  // not shown among the reputations
};

struct ReputationRank {
    RECORD(ReputationRank)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, attrValue)  // reached with this much reputation
    FIELD(std::string, description)
    FIELD(AmfLongMap<long>, items)
    FIELD(std::string, medal)
    FIELD(std::string, medalDescription)
    FIELD(std::string, medalTitle)
    FIELD(long, quality)
    FIELD(long, reputationId)
    FIELD(std::string, sharePicture)
    FIELD(std::string, gcAchievement)
};

/// All ranks by id, and each reputation's ladder from the lowest rung up.
struct ReputationRanks : AmfLongMap<ReputationRank> {
    ReputationRanks() = default;
    explicit ReputationRanks(const core::Amf& table);

    std::list<ReputationRank> getRanksByRepId(long reputationId) const;
    /// The highest rank that the value reaches, or null.
    const ReputationRank* getCurrentRank(long reputationId, long value) const;
    const ReputationRank* getRankByQuality(long reputationId, long quality) const;

    std::map<long, std::list<ReputationRank>> ranksByRepId;
};
