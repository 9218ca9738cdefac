#pragma once

#include <algorithm>
#include <functional>
#include <list>

// Records by what is in them, in the order of their table:
//
//     const Level* level = findBy(world->levels, &Level::level, 5);
//     const Slot* hand = findIf(world->slots, [](const Slot& slot) { return slot.getParts() & Hand; });

/// The first that passes the test; null when none does.
template <class Table, class Test>
const typename Table::mapped_type* findIf(const Table& table, Test test) {
    const auto found = std::ranges::find_if(table, [&](const auto& entry) { return test(entry.second); });
    return found == table.end() ? nullptr : &found->second;
}

/// field: a member or a getter.
template <class Table, class Field, class Value>
const typename Table::mapped_type* findBy(const Table& table, Field field, const Value& value) {
    return findIf(table, [&](const auto& record) { return std::invoke(field, record) == value; });
}

template <class Table, class Field, class Value>
std::list<const typename Table::mapped_type*> findAllBy(const Table& table, Field field, const Value& value) {
    std::list<const typename Table::mapped_type*> found;
    for (const auto& [key, record] : table)
        if (std::invoke(field, record) == value) found.push_back(&record);
    return found;
}
