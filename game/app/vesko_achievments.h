#pragma once

#include <string>

/// Tells the device's achievement service what the player has reached. Records that name no achievement, or
/// that the tables lack, are left out.
class VeskoAchievments {
public:
    static VeskoAchievments* sharedInstance();

    void onLevelAchievment(long level) const;
    void onRankAchievment(long rankId) const;
    void onRank2Achievment(long rank2Id) const;
    void onReputationAchievment(long reputationRankId) const;
    void onCollectionAchievment(long collectionId) const;

private:
    /// Android has no such service of its own: nothing leaves the device.
    void reportAchievment(const std::string&) const {}
    template <class Table>
    void report(const Table& table, long id) const;
};
