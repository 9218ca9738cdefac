/*
 * Builds the tables of levels, ranks and reputations from AMF, and finds a player's place on a
 * reputation ladder. The ranks of reputations are kept twice: by id in the base map, and as copies
 * in one sorted list for each reputation. Both are filled in the constructor, so a later change to
 * one doesn't reach the other.
 */
#include "game/data/levels.h"

#include <algorithm>

#include "game/data/table_reader.h"

Level::Level(const core::Amf& row) { core::readRecord(*this, row); }
LevelInfo::LevelInfo(const core::Amf& row) { core::readRecord(*this, row); }
Rank::Rank(const core::Amf& row) { core::readRecord(*this, row); }
Rank2::Rank2(const core::Amf& row) { core::readRecord(*this, row); }
Reputation::Reputation(const core::Amf& row) { core::readRecord(*this, row); }
ReputationRank::ReputationRank(const core::Amf& row) { core::readRecord(*this, row); }

ReputationRanks::ReputationRanks(const core::Amf& table) : AmfLongMap(table) {
    for (const auto& [id, rank] : *this) ranksByRepId[rank.reputationId].push_back(rank);
    // getCurrentRank relies on this rising order.
    for (auto& [id, ranks] : ranksByRepId)
        ranks.sort([](const auto& a, const auto& b) { return a.attrValue < b.attrValue; });
}

// Returns a copy of the ladder, empty for an unknown reputation.
std::list<ReputationRank> ReputationRanks::getRanksByRepId(long reputationId) const {
    const auto ranks = ranksByRepId.find(reputationId);
    return ranks == ranksByRepId.end() ? std::list<ReputationRank>() : ranks->second;
}

const ReputationRank* ReputationRanks::getCurrentRank(long reputationId, long value) const {
    const auto ranks = ranksByRepId.find(reputationId);
    if (ranks == ranksByRepId.end()) return nullptr;
    const ReputationRank* current = nullptr;
    // The last rung that fits wins: with rungs at 0, 100 and 500, a value of 250 ends on 100. A
    // value below the first rung leaves null.
    for (const ReputationRank& rank : ranks->second)
        if (rank.attrValue <= value) current = &rank;
    return current;
}

// Searches the base map, so its pointer is to another copy of the rank than the one getCurrentRank
// gives. Compare ids, not addresses.
const ReputationRank* ReputationRanks::getRankByQuality(long reputationId, long quality) const {
    const auto rank = std::ranges::find_if(*this, [&](const auto& entry) {
        return entry.second.reputationId == reputationId && entry.second.quality == quality;
    });
    return rank == end() ? nullptr : &rank->second;
}

TABLE_READER(AmfLongMap<Level>)
TABLE_READER(AmfLongMap<Rank>)
TABLE_READER(AmfLongMap<Rank2>)
TABLE_READER(AmfLongMap<Reputation>)
TABLE_READER(ReputationRanks)
TABLE_READER(AmfLongMap<LevelInfo>)
