#pragma once

#include <charconv>
#include <map>
#include <optional>
#include <string>

#include "game/core/record.h"

// Tables of the static data and maps inside records: std::maps that read themselves from an Amf.
// Elements of an array have their positions as keys, and its named entries are then left out; without
// elements the entries are read by name, and so are the members of an object.

namespace core {

/// A whole decimal number of 32 bits and nothing beside it.
inline std::optional<long> tableKey(std::string_view name) {
    if (name.starts_with('+') && !name.starts_with("+-")) name.remove_prefix(1);
    int32_t key = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), key);
    if (error != std::errc() || end != name.data() + name.size()) return {};
    return key;
}

/// Visits the rows of a table by position or by name.
template <class Positioned, class Named>
void readTable(const Amf& table, Positioned&& positioned, Named&& named) {
    if (table.isArray() && table.size()) {
        for (int i = 0; i < table.size(); ++i) positioned(i, table[i]);
        return;
    }
    for (const auto& [name, row] : table) named(name, row);
}

}  // namespace core

template <class T>
class AmfMap : public std::map<std::string, T> {
public:
    AmfMap() = default;
    explicit AmfMap(const core::Amf& table) {
        const auto read = [this](const std::string& key, const core::Amf& row) {
            (*this)[key] = core::as<T>(row);
        };
        core::readTable(
            table, [&](int i, const core::Amf& row) { read(std::to_string(i), row); }, read);
    }
};

template <class T>
class AmfLongMap : public std::map<long, T> {
public:
    AmfLongMap() = default;
    explicit AmfLongMap(const core::Amf& table) {
        const auto read = [this](long key, const core::Amf& row) { (*this)[key] = core::as<T>(row); };
        core::readTable(table, read, [&](const std::string& name, const core::Amf& row) {
            if (const auto key = core::tableKey(name)) read(*key, row);
        });
    }
};
