#pragma once

#include <map>
#include <string>

/// Tells the device's achievement service what the player has reached. Records that name no achievement, or
/// that the tables lack, are left out.
class VeskoAchievments {
public:
    enum ReportState { Known, Reporting, Reported, Failed };

    static VeskoAchievments* sharedInstance();
    /// Forgets what became of the reports.
    static void purgeInstance() { *sharedInstance() = {}; }

    void onLevelAchievment(long level) const;
    void onRankAchievment(long rankId) const;
    void onRank2Achievment(long rank2Id) const;
    void onReputationAchievment(long reputationRankId) const;
    void onCollectionAchievment(long collectionId) const;

    // What became of each achievement, by its name: a service fills this.
    const std::map<std::string, ReportState>& getReports() const { return reports; }
    /// All that are still to be reported are on their way.
    void makeReports();
    void reportFinish(const std::string& name, bool success);

private:
    /// Android has no such service of its own: nothing leaves the device.
    void reportAchievment(const std::string&) const {}
    template <class Table>
    void report(const Table& table, long id) const;

    std::map<std::string, ReportState> reports;
};
