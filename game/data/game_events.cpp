/*
 * Fills events, their groups and their counters from Amf rows, for three tables keyed by number.
 */
#include "game/data/game_events.h"

#include "game/data/table_reader.h"

Event::Event(const core::Amf& row) { core::readRecord(*this, row); }
EventGroup::EventGroup(const core::Amf& row) { core::readRecord(*this, row); }
EventCounter::EventCounter(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfLongMap<Event>)
TABLE_READER(AmfLongMap<EventGroup>)
TABLE_READER(AmfLongMap<EventCounter>)
