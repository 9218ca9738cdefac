#pragma once

#include <optional>

#include "game/core/amf_map.h"

/// News about a queue for arenas and battlegrounds: only what has changed.
struct QueueData {
    RECORD(QueueData)
    FIELD(long, id)
    FIELD(std::optional<long>, teamId)
    FIELD(std::optional<double>, startTime)
    FIELD(std::optional<long>, queueTplId)
    FIELD(std::optional<long>, minLevel)
    FIELD(std::optional<AmfLongMap<long>>, info)
    FIELD(std::optional<long>, place)
    FIELD(std::optional<long>, bid)
    FIELD(std::optional<long>, stableBid)
    FIELD(std::optional<AmfLongMap<AmfLongMap<long>>>, teamInfo)
    FIELD(std::optional<AmfLongMap<AmfLongMap<long>>>, kindInfo)
};

/// A queue as the player knows it.
struct UserQueue {
    long queueId = 0;
    bool updated = false;  // the player stands in it
    long teamId = 0;
    double startTime = 0;
    long queueTplId = 0;
    long minLevel = 0;
    AmfLongMap<long> info;  // how many wait, by level group
    long place = 0;
    long bid = 0;
    long stableBid = 0;
    AmfLongMap<AmfLongMap<long>> teamInfo;  // the same for each team
    AmfLongMap<AmfLongMap<long>> kindInfo;  // and for each faction
};
