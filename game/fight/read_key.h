#pragma once

#include <string_view>

#include "game/core/record.h"
#include "game/events/base_event.h"

/// A key of a record; 0, false or empty when it is missing.
template <class T>
T readKey(const core::Amf& record, std::string_view key) {
    const core::Amf* const value = record.find(key);
    return value ? core::as<T>(*value) : T();
}

/// A part of an event happened when the event did. source may be null.
inline BaseEvent* partOf(const BaseEvent* source, const core::Amf& record, BaseEvent::Type type) {
    return source ? BaseEvent::construct(record, type, *source) : BaseEvent::construct(record, type);
}
