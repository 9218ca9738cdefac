#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/core/amf.h"
#include "game/core/strap.h"
#include "game/data/tables.h"

/// An array with named entries, as the server sends tables and rows.
inline core::Amf rows(const std::map<std::string, core::Amf>& entries) { return entries; }
inline core::Amf list(std::vector<core::Amf> elements) { return elements; }

inline std::string fileOf(const core::Amf& table) {
    core::Strap strap;
    table.encode(strap);
    std::string bytes(strap.size(), '\0');
    strap.output(bytes.data());
    return bytes;
}

/// Installs a table and answers what was wrong with it.
inline std::string install(Tables& tables, const std::string& name, const core::Amf& table) {
    const std::string bytes = fileOf(table);
    return tables.install(name, bytes.data(), bytes.size());
}
