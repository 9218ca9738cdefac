#include "game/app/vesko_achievments.h"

#include "game/app/world.h"
#include "game/data/collections.h"
#include "game/data/levels.h"

VeskoAchievments* VeskoAchievments::sharedInstance() {
    static VeskoAchievments instance;
    return &instance;
}

template <class Table>
void VeskoAchievments::report(const Table& table, long id) const {
    const auto* record = table.get(id);
    if (record && !record->gcAchievement.empty()) reportAchievment(record->gcAchievement);
}

void VeskoAchievments::onLevelAchievment(long level) const { report(World::sharedInstance()->levels, level); }
void VeskoAchievments::onRankAchievment(long id) const { report(World::sharedInstance()->ranks, id); }
void VeskoAchievments::onRank2Achievment(long id) const { report(World::sharedInstance()->ranks2, id); }

void VeskoAchievments::onReputationAchievment(long id) const {
    report(World::sharedInstance()->reputationRanks, id);
}

void VeskoAchievments::onCollectionAchievment(long id) const {
    report(World::sharedInstance()->collections, id);
}

void VeskoAchievments::makeReports() {
    for (auto& [name, state] : reports) {
        if (state == Known) state = Reporting;
    }
}

void VeskoAchievments::reportFinish(const std::string& name, bool success) {
    reports[name] = success ? Reported : Failed;
}
