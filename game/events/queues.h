#pragma once

#include "game/events/base_event.h"
#include "game/events/records/queue_data.h"

// Queues for arenas and battlegrounds.

/// The reply with all queues that the player may see.
struct QueuesInfo : TypedEvent<BaseEvent::TypeGetQueuesInfo> {
    RECORD(QueuesInfo)
    PROPERTY(AmfLongMap<QueueData>, QueueList, "queueList")
};

struct QueueInfo : TypedEvent<BaseEvent::TypeQueueInfo> {
    RECORD(QueueInfo)
    PROPERTY(QueueData, Data, core::WholeRow)
};

/// The same for a queue that the player stands in.
struct QueueUpdated : QueueInfo {
    explicit QueueUpdated(const core::Amf& event = {}) : QueueInfo(event) { setType(TypeQueueUpdated); }
};

struct QueueDeclined : TypedEvent<BaseEvent::TypeQueueDeclined> {
    RECORD(QueueDeclined)
    PROPERTY(long, Id, "id")
};

/// It's his turn.
struct QueueRequest : TypedEvent<BaseEvent::TypeQueueRequest> {
    RECORD(QueueRequest)
    PROPERTY(long, Id, "id")
    PROPERTY(double, ExpireTime, "expireTime")
};
