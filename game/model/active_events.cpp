/*
 * Keeps the events now going on, stored by their own ids and built from incoming news. A full list
 * replaces the map, while a single piece of news is merged into the entry it belongs to. A new
 * event gets in only if the tables know it and it has counters.
 */
#include "game/model/active_events.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/game_events.h"

void ActiveEventVO::deserialize(const EventInfo& news) {
    m_Id = news.id;
    core::update(m_Attrs, news.attrs);
    core::update(m_Active, news.active);
    core::update(m_FinishTime, news.finishTime);
}

const Event* ActiveEventVO::getArticle() const { return World::sharedInstance()->events.get(m_Id); }

bool ActiveEventVO::isEmpty() const {
    return !getArticle() || World::sharedInstance()->getEventCountersByEventId(m_Id).empty();
}

long ActiveEventVO::getAttrByName(const std::string& name) const {
    const long* value = m_Attrs.get(name);
    return value ? *value : 0;
}

void ActiveEvents::setEvents(const AmfLongMap<EventInfo>& news) {
    events.clear();
    // The incoming key is just a position, so of two entries with the same event id the later one
    // wins.
    for (const auto& [position, info] : news) {
        const ActiveEventVO event(info);
        if (!event.isEmpty()) events[info.id] = event;
    }
    if (!events.empty()) Model::sharedInstance()->scheduleEvent(EvtActiveEventsChanged);
}

void ActiveEvents::updateEvent(const EventInfo& news) {
    const auto known = events.find(news.id);
    if (known == events.end()) {
        const ActiveEventVO event(news);
        if (event.isEmpty()) return;
        events[news.id] = event;
    } else {
        known->second.deserialize(news);
        // The news is merged before this test; the erase ends the life of the entry, so nothing
        // may use it afterwards.
        if (news.active && !*news.active) events.erase(known);
    }
    Model::sharedInstance()->scheduleEvent(EvtActiveEventsChanged);
}
