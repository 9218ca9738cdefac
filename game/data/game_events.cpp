#include "game/data/game_events.h"

Event::Event(const core::Amf& row) { core::readRecord(*this, row); }
EventGroup::EventGroup(const core::Amf& row) { core::readRecord(*this, row); }
EventCounter::EventCounter(const core::Amf& row) { core::readRecord(*this, row); }
