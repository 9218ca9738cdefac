#pragma once

#include <string>

#include "game/data/forward.h"

class Tables;

/// Where records look one another up: an item's sellers, a point's farm. The world installs its tables here
/// and takes them back before they go. Without them, as for a record that they lack, the answer is 0 or
/// nothing.
inline Tables* worldTables = nullptr;

// The server's named numbers, for the tables `enums` and `fightConst`.

/// 0 for an unknown name.
long numberOf(const AmfMap<AmfMap<long>>& groups, const std::string& group, const std::string& name);
/// The first name with that number; empty when there is none.
std::string nameOf(const AmfMap<AmfMap<long>>& groups, const std::string& group, long number);
