/*
 * Looks up the server's named numbers both ways, from name to number and back.
 */
#include "game/data/world_queries.h"

#include "game/core/amf_map.h"
#include "game/data/table_reader.h"

long numberOf(const AmfMap<AmfMap<long>>& groups, const std::string& group, const std::string& name) {
    const AmfMap<long>* items = groups.get(group);
    const long* number = items ? items->get(name) : nullptr;
    // A missing group or name gives the same answer as a stored 0, so callers can't tell them
    // apart.
    return number ? *number : 0;
}

std::string nameOf(const AmfMap<AmfMap<long>>& groups, const std::string& group, long number) {
    if (const AmfMap<long>* items = groups.get(group))
        for (const auto& [name, value] : *items)
            if (value == number) return name;
    return {};
}

TABLE_READER(AmfMap<AmfMap<long>>)
