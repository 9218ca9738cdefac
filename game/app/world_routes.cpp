#include <algorithm>
#include <cstdint>
#include <queue>
#include <unordered_map>

#include "game/app/world.h"
#include "game/core/amf_map.h"
#include "game/data/areas.h"
#include "game/data/indexes.h"

namespace {

/// The cheapest way to an area that is known so far.
struct Reached {
    int64_t total = 0;
    const std::pair<const long, AreaLink>* by = nullptr;
    bool waits = false;  // for its own links to be followed
};

/// Links without a price are no part of a route. Of two equal routes the one found first is kept.
long findRoute(const Tables& tables, long from, long to, long kind, const long& (AreaLink::*price)() const,
               std::list<long>& linkIds) {
    linkIds.clear();
    const auto& linksByArea = tables.indexes.linksByArea();
    std::unordered_map<long, Reached> areas{{from, {}}};
    for (std::queue<long> waiting({from}); !waiting.empty(); waiting.pop()) {
        const long area = waiting.front();
        Reached& here = areas[area];
        here.waits = false;
        // Whoever has paid as much already won't get there for less.
        const auto end = areas.find(to);
        if (end != areas.end() && here.total >= end->second.total) continue;
        const auto links = linksByArea.find(area);
        if (links == linksByArea.end()) continue;
        for (long id : links->second) {
            const auto entry = tables.areaLinks.find(id);
            const AreaLink& link = entry->second;
            if ((link.*price)() < 1 || (link.getKind() && link.getKind() != kind)) continue;
            const int64_t total = here.total + (link.*price)();
            const auto [known, isNew] = areas.try_emplace(link.getToId());
            Reached& next = known->second;
            if (!isNew && total >= next.total) continue;
            if (!next.waits) waiting.push(link.getToId());
            next = {total, &*entry, true};
        }
    }

    const auto end = areas.find(to);
    if (end == areas.end()) return 0;
    for (auto* link = end->second.by; link; link = areas[link->second.getFromId()].by)
        linkIds.push_front(link->first);
    return static_cast<long>(std::min<int64_t>(end->second.total, INT32_MAX));
}

}  // namespace

long World::agilAmountPath(long fromAreaId, long toAreaId, long kind, std::list<long>& linkIds) const {
    return findRoute(*this, fromAreaId, toAreaId, kind, &AreaLink::getAgilAmount, linkIds);
}

long World::costAmountPath(long fromAreaId, long toAreaId, long kind, std::list<long>& linkIds) const {
    return findRoute(*this, fromAreaId, toAreaId, kind, &AreaLink::getCost, linkIds);
}
