/*
 * Wraps a decoded server record as an event and picks out its name, sequence number and status.
 */
#include "game/events/base_event.h"

#include "game/core/record.h"

BaseEvent::BaseEvent(const core::Amf& record, Type type) : amf(record), type(type) {
    // A key that the record lacks leaves the default: an empty name, 0, or a status of true.
    if (const core::Amf* value = record.find("evt")) name = core::as<std::string>(*value);
    if (const core::Amf* value = record.find("seq")) seq = core::as<long>(*value);
    if (const core::Amf* value = record.find("status")) status = core::as<bool>(*value);
}

BaseEvent* BaseEvent::construct(const core::Amf& record, Type type) {
    return engine::create<BaseEvent>(record, type);
}

BaseEvent* BaseEvent::construct(const core::Amf& record, Type type, const BaseEvent& source) {
    BaseEvent* event = construct(record, type);
    // The constructor doesn't read these from the record.
    event->time = source.time;
    event->id = source.id;
    return event;
}
