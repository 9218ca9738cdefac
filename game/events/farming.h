/*
 * Describes farm points, the player's own and those of an area, and the replies to commands on
 * them. One template serves both kinds of update, and the type tag tells whose point it is.
 */
#pragma once

#include "game/events/base_event.h"
#include "game/events/records/farm_data.h"

/// What goes on at a point.
template <BaseEvent::Type T>
struct FarmPointEvent : TypedEvent<T> {
    FIELDS(FarmPointEvent)
    explicit FarmPointEvent(const core::Amf& event = {}) : TypedEvent<T>(event) {
        // Has to stay in the header, as the constructor belongs to a template.
        core::readRecord(*this, event);
    }

    // The number and the point's data lie side by side in one record: WholeRow reads the point
    // from the event itself, not from a key inside it.
    PROPERTY(long, Id, "id")
    PROPERTY(HeroFarmPoint, FarmPoint, core::WholeRow)
};

using FarmPointUpdatedEvent = FarmPointEvent<BaseEvent::TypeFarmPointUpdated>;  // one of the player's
using AreaFarmPointUpdatedEvent = FarmPointEvent<BaseEvent::TypeAreaFarmPointUpdated>;

struct AreaFarmPointsInfoEvent : TypedEvent<BaseEvent::TypeAreaFarmPointsInfo> {
    RECORD(AreaFarmPointsInfoEvent)
    FIELD(AmfLongMap<HeroFarmPoint>, farmPoints)
};

struct FarmPointAttackedEvent : TypedEvent<BaseEvent::TypeFarmPointAttacked> {
    RECORD(FarmPointAttackedEvent)
    FIELD(long, id)
    FIELD(BaseUser, pretender)
};

// Replies. Whether the server did as asked is their status.
using ImproveFarmPointReply = TypedEvent<BaseEvent::TypeImproveFarmPoint>;
using SetNetOnFarmPointReply = TypedEvent<BaseEvent::TypeSetNetOnFarmPoint>;
using WaterFarmPointReply = TypedEvent<BaseEvent::TypeWaterFarmPoint>;
