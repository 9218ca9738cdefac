#include "game/windows/social/arena/queue_rules.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/queues.h"
#include "game/events/records/queue_data.h"
#include "game/model/user_vo.h"

namespace {

constexpr long NoGroup = -1, HighestLevel = 999;

long countOf(const AmfLongMap<AmfLongMap<long>>& waiting, long group, long side) {
    const AmfLongMap<long>* const sides = waiting.get(group);
    const long* const count = sides ? sides->get(side) : nullptr;
    return count ? *count : 0;
}

/// Instances let him in whenever there is room.
bool beginsBefore(const UserQueue& queue, const UserQueue& other) {
    if (queue.startTime == 0 || other.startTime == 0) return queue.startTime > other.startTime;
    return queue.startTime < other.startTime;
}

}  // namespace

const QueueTpl* templateOf(const UserQueue& queue) { return world().queueTpls.get(queue.queueTplId); }

bool isInstance(const UserQueue& queue) {
    const QueueTpl* const tpl = templateOf(queue);
    return tpl && tpl->getInstanceTplId() != 0;
}

std::vector<const QueueTeam*> getTeamsByQueueTplId(long queueTplId) {
    std::vector<const QueueTeam*> teams;
    for (const auto& [id, team] : world().queueTeams) {
        if (team.getQueueTplId() == queueTplId) teams.push_back(&team);
    }
    return teams;
}

long getBgLevelGroupKey(const UserQueue& queue) {
    const QueueTpl* const tpl = templateOf(queue);
    if (!tpl) return NoGroup;
    if (isInstance(queue)) return user().level;
    for (const auto& [lowest, highest] : tpl->getLevelGroups()) {
        if (lowest <= user().level && user().level <= highest) return lowest;
    }
    return NoGroup;
}

std::pair<long, long> getMinMaxLevel(const QueueTpl& tpl) {
    const AmfLongMap<long>& groups = tpl.getLevelGroups();
    if (groups.empty()) return {0, HighestLevel};
    const auto highest = std::ranges::max_element(groups, {}, [](const auto& group) { return group.second; });
    return {groups.begin()->first, highest->second};
}

long getQueueLength(const UserQueue& queue) {
    const QueueTpl* const tpl = templateOf(queue);
    const long group = getBgLevelGroupKey(queue);
    if (tpl && tpl->getKind()) return countOf(queue.kindInfo, group, user().kind);
    const long* const count = queue.info.get(group);
    return count ? *count : 0;
}

long getQueueLength(const UserQueue& queue, long team) {
    return countOf(queue.teamInfo, getBgLevelGroupKey(queue), team);
}

std::string getQueueLengthInfo(const UserQueue& queue) {
    const std::vector<const QueueTeam*> teams = getTeamsByQueueTplId(queue.queueTplId);
    if (teams.empty()) {
        const long length = getQueueLength(queue);
        return length > 0 ? std::to_string(length) : "";
    }
    std::string text;
    for (const QueueTeam* const team : teams) {
        const std::string length = std::to_string(getQueueLength(queue, team->getId()));
        text = text.empty() ? length : length + "/" + text;
    }
    return text;
}

std::string describeQueueLength(const std::string& length) {
    if (length.empty() || length == "0") return TRANSLATE("В очереди никого");
    return Vesko::format(TRANSLATE("В очереди %s"), length);
}

int secondsToStart(const UserQueue& queue) { return int(queue.startTime - core::services().serverTime()); }

const UserQueue* getNextJoinedQueue() {
    const UserQueue* next = nullptr;
    for (const auto& [id, queue] : user().queues) {
        if (queue.updated && (!next || beginsBefore(queue, *next))) next = &queue;
    }
    return next;
}
