#pragma once

#include <boost/optional.hpp>
#include <list>

#include "engine/types.h"
#include "game/data/levels.h"

namespace Gui::Reputations {

/// How the player stands in a reputation. One without ranks has no current and no next one.
class ReputationParameters {
public:
    ReputationParameters() = default;
    explicit ReputationParameters(const Reputation* reputation);

    bool getIsInitialized() const { return reputation; }
    const Reputation* getReputation() const { return reputation; }
    long getReputationId() const { return reputation ? reputation->id : 0; }
    /// From the lowest to the highest.
    const std::list<ReputationRank>& getRanks() const;
    /// Null when there is no such rank.
    static const ReputationRank* getReputationRank(long rankId);
    /// Null when he has reached none.
    const ReputationRank* getCurrentReputationRank() const { return current; }
    boost::optional<long> getCurrentReputationRankIdOptional() const;
    bool getIsReached(const ReputationRank& rank) const;
    /// Null after the highest.
    const ReputationRank* getNextReputationRank() const { return next; }
    bool getNextReputationRankExist() const { return next; }
    /// The points at which it begins.
    boost::optional<long> getNextReputationRankValueOptional() const;
    /// His points.
    long getCurrentReputationRankValue() const;
    /// The points at which the rank after this one begins; for the last one its own. 0 for an unknown rank.
    long getNextReputationRankValue(long rankId) const;
    /// In percent of the next threshold.
    int getCurrentReputationRankProgress() const;
    int getReputationRankProgress(long rankId) const;

    static engine::Rgb getColor(long rankId);
    static engine::Rgb getProgressBarColor(long rankId);

private:
    int percentOf(long threshold) const;

    const Reputation* reputation = nullptr;
    const ReputationRank* current = nullptr;
    const ReputationRank* next = nullptr;
};

}  // namespace Gui::Reputations
