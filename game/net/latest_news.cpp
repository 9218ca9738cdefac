#include "game/net/latest_news.h"

#include <algorithm>
#include <cstdlib>
#include <set>
#include <vector>

namespace {

constexpr double LongestDelay = 60;

/// An event that tells all about one thing: what kind of thing, and where its id stands; null for what the
/// player has once.
struct Subject {
    const char *kind, *id;
};

const std::map<std::string, Subject> subjects = {
    {"itemInfo", {"items", "id"}},
    {"itemDrop", {"items", "id"}},
    {"addBuff", {"buffs", "id"}},
    {"dropBuff", {"buffs", "id"}},
    {"taskInfo", {"tasks", "taskId"}},
    {"taskGoalInfo", {"goals", "taskGoalId"}},
    {"farmPointUpdated", {"farmPoints", "id"}},
    {"areaFarmPointUpdated", {"areaFarmPoints", "id"}},
    {"queueUpdated", {"queues", "id"}},
    {"queueDeclined", {"queues", "id"}},
    {"partyInfo", {"party", nullptr}},
    {"partyDissolved", {"party", nullptr}},
    {"raidInfo", {"raid", nullptr}},
    {"raidDissolved", {"raid", nullptr}},
    {"tradeInfo", {"trade", nullptr}},
    {"tradeClose", {"trade", nullptr}},
};

/// How the events begin that change a part, and the one that tells the whole.
const std::pair<const char*, const char*> parts[] = {
    {"partyMember", "partyInfo"}, {"partyLeader", "partyInfo"}, {"partyDropMode", "partyInfo"},
    {"raidMember", "raidInfo"},   {"raidLeader", "raidInfo"},   {"clanMember", "clanInfo"},
    {"tradeOpp", "tradeInfo"},
};

/// Parts of the player's state whose entries come one by one.
const std::set<std::string> collections = {"attrs",         "customData", "items",  "money",
                                           "npcItemGroups", "queueList",  "recipes"};

/// What there is in the area where he was when they were told.
const std::set<std::string> ofTheArea = {"chatUsers", "chatUsersDiff"};

std::vector<std::string> namesIn(const core::Amf& entries) {
    std::vector<std::string> names;
    for (const auto& [name, value] : entries) names.push_back(name);
    return names;
}

}  // namespace

void LatestNews::bringUpToDate(core::Amf& frame) {
    const core::Amf* const time = frame.find("time");
    if (!time || !frame.isArray()) return;  // taking a part out would empty an object
    Told now{*time};
    latest = std::max(latest, now.time);
    std::erase_if(told, [&](const auto& it) { return it.second.time < latest - LongestDelay; });
    std::erase_if(changes, [&](const Change& it) { return it.at.time < latest - LongestDelay; });
    if (!frame.find("events")) return;
    core::Amf& events = frame["events"];
    std::map<std::pair<double, long long>, core::Amf> again;  // by time and number
    long long last = 0;
    for (const std::string& number : namesIn(events)) {
        now.number = std::atoll(number.c_str());
        last = std::max(last, now.number);
        core::Amf& event = events[number];
        const core::Amf* const evt = event.find("evt");
        if (!evt) continue;
        const std::string name = *evt;
        for (const auto& [part, whole] : parts) {
            if (name.starts_with(part)) changes.push_back({now, whole, event});
        }
        const auto subject = subjects.find(name);
        if (subject != subjects.end()) {
            const auto& [kind, id] = subject->second;
            const core::Amf* const which = id ? event.find(id) : nullptr;
            if (id && !which) continue;
            const std::string about = id ? std::string(kind) + ' ' + std::string(*which) : kind;
            if (!learn(about, now)) {
                events.unset(number);
                continue;
            }
        } else if (ofTheArea.contains(name)) {
            if (isOlder(now, told["areaId"])) events.unset(number);
        } else if (name == "userInfo") {
            dropOutdatedParts(event, now);
        }
        for (const auto& [at, whole, change] : changes) {
            if (whole == name && isOlder(now, at)) again.emplace(std::pair(at.time, at.number), change);
        }
    }
    for (const auto& [at, event] : again) events[std::to_string(++last)] = event;
}

void LatestNews::dropOutdatedParts(core::Amf& userInfo, const Told& now) {
    const bool isWhole = userInfo.find("customData");
    for (const std::string& part : namesIn(userInfo)) {
        if (part == "evt") continue;
        // What a whole state lacks, or a whole bag, would be taken for gone.
        const bool isKept = isWhole || part == "items";
        if (!collections.contains(part)) {
            if (!learn(part, now) && !isKept) userInfo.unset(part);
            continue;
        }
        core::Amf& entries = userInfo[part];
        for (const std::string& entry : namesIn(entries))
            if (!learn(part + ' ' + entry, now) && !isKept) entries.unset(entry);
    }
}

/// Both count: the clocks of two machines that answer may differ, and nobody promises that the numbers go on
/// from one frame to the next.
bool LatestNews::isOlder(const Told& now, const Told& before) {
    return now.time < before.time && now.number < before.number;
}

bool LatestNews::learn(const std::string& subject, const Told& now) {
    Told& before = told[subject];
    if (isOlder(now, before)) return false;
    before = now;
    return true;
}
