#pragma once

#include <memory>
#include <optional>
#include <span>
#include <utility>

#include "game/core/amf_map.h"
#include "game/core/record.h"

// What `Tables` does with a table whose records it doesn't know. Their own source file says that there is
// one, and compiles the code for it:
//
//     TABLE_READER(AmfLongMap<Quality>)

/// What a value must look like to be read as some type.
struct TableShape {
    bool hasEntries;
    std::span<const core::FieldKey> keys;  // of a record: one of them at least is there
};

struct TableReader {
    using Table = std::unique_ptr<void, void (*)(void*)>;

    TableShape shape;
    std::optional<TableShape> row;  // none when the whole file is one record
    Table (*make)();
    /// rows: how many there are.
    Table (*read)(const core::Amf& file, int& rows);
    void (*swap)(void* table, void* other);
};

template <class T>
constexpr bool isTable = requires {
    typename T::mapped_type;
};

template <class T>
constexpr TableShape tableShape() {
    if constexpr (core::isRecord<T> && !isTable<T>)
        return {true, core::fieldKeys<T>};
    else
        return {isTable<T>, {}};
}

template <class T>
constexpr std::optional<TableShape> rowShape() {
    if constexpr (isTable<T>)
        return tableShape<typename T::mapped_type>();
    else
        return {};
}

template <class T>
void deleteTable(void* table) {
    delete static_cast<T*>(table);
}

template <class T>
TableReader::Table makeTable() {
    return {new T, deleteTable<T>};
}

template <class T>
TableReader::Table tableFrom(const core::Amf& file, int& rows) {
    auto* const table = new T(file);
    rows = 1;
    if constexpr (isTable<T>) rows = static_cast<int>(table->size());
    return {table, deleteTable<T>};
}

template <class T>
void swapTables(void* table, void* other) {
    std::swap(*static_cast<T*>(table), *static_cast<T*>(other));
}

template <class T>
const TableReader& tableReader() {
    static constexpr TableReader reader{tableShape<T>(), rowShape<T>(), makeTable<T>, tableFrom<T>,
                                        swapTables<T>};
    return reader;
}

#define TABLE_READER(Type) template const TableReader& tableReader<Type>();
