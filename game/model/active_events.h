#pragma once

#include <string>

#include "game/data/forward.h"
#include "game/events/records/player_data.h"

/// A happening in the world that the player can see the progress of.
struct ActiveEventVO {
    ActiveEventVO() = default;
    explicit ActiveEventVO(const EventInfo& news) { deserialize(news); }
    void deserialize(const EventInfo& news);

    MADE_PROPERTY(long, Id)
    MADE_PROPERTY(bool, Active)
    MADE_PROPERTY(double, FinishTime)
    MADE_PROPERTY(AmfMap<long>, Attrs)

    /// Null when the tables don't know it.
    const Event* getArticle() const;
    /// Whether there is nothing to show.
    bool isEmpty() const;
    /// 0 for one that it lacks.
    long getAttrByName(const std::string& name) const;
};

/// Those that go on now. Every change is announced as EvtActiveEventsChanged.
class ActiveEvents {
public:
    void setEvents(const AmfLongMap<EventInfo>& news);
    void updateEvent(const EventInfo& news);

    /// Null when it isn't on.
    const ActiveEventVO* getEventById(long id) const { return events.get(id); }
    const AmfLongMap<ActiveEventVO>& getEvents() const { return events; }

    MADE_PROPERTY(bool, Assault)

private:
    AmfLongMap<ActiveEventVO> events;
};
