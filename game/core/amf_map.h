#pragma once

#include <charconv>
#include <map>
#include <optional>
#include <string>
#include <tuple>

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

/// Files a row under its key; a later row replaces an earlier one.
template <class Map, class Key>
void putRow(Map& map, const Key& key, const Amf& row) {
    using T = typename Map::mapped_type;
    const auto put = [&] {
        if constexpr (isRecord<T>)  // built where it stays
            return map.emplace(std::piecewise_construct, std::tie(key), std::tie(row));
        else
            return map.emplace(key, as<T>(row));
    };
    for (auto [entry, isNew] = put(); !isNew; std::tie(entry, isNew) = put()) map.erase(entry);
}

template <class Map, class Key>
auto* getRow(Map& map, const Key& key) {
    const auto entry = map.find(key);
    return entry == map.end() ? nullptr : &entry->second;
}

}  // namespace core

template <class T>
class AmfMap : public std::map<std::string, T> {
public:
    AmfMap() = default;
    explicit AmfMap(const core::Amf& table) {
        core::readTable(
            table, [&](int i, const core::Amf& row) { core::putRow(*this, std::to_string(i), row); },
            [&](const std::string& name, const core::Amf& row) { core::putRow(*this, name, row); });
    }

    /// Null when there is none.
    const T* get(const std::string& key) const { return core::getRow(*this, key); }
    T* get(const std::string& key) { return core::getRow(*this, key); }
};

template <class T>
class AmfLongMap : public std::map<long, T> {
public:
    AmfLongMap() = default;
    explicit AmfLongMap(const core::Amf& table) {
        core::readTable(
            table, [&](long i, const core::Amf& row) { core::putRow(*this, i, row); },
            [&](const std::string& name, const core::Amf& row) {
                if (const auto key = core::tableKey(name)) core::putRow(*this, *key, row);
            });
    }

    /// Null when there is none: the server can know more records than the tables.
    const T* get(long key) const { return core::getRow(*this, key); }
    T* get(long key) { return core::getRow(*this, key); }
};
