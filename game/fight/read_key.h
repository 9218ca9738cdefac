#pragma once

#include <string_view>

#include "game/core/record.h"

/// A key of a record; 0, false or empty when it is missing.
template <class T>
T readKey(const core::Amf& record, std::string_view key) {
    const core::Amf* const value = record.find(key);
    return value ? core::as<T>(*value) : T();
}
