#pragma once

#include <string>

#include "game/assets/figures/skeleton.h"

struct UserLooks;
template <class T>
class AmfLongMap;

/// parts: the slot mask of each item template that is worn. mount: the bundle of the animal that the hero
/// rides, or empty.
Outfit heroOutfit(long gender, const UserLooks& looks, const AmfLongMap<long>& parts,
                  const std::string& mount);
