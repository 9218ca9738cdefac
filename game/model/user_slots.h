#pragma once

#include "game/core/amf_map.h"

/// What the player wears.
class UserSlots {
public:
    /// Item templates by slot mask; 0 for an empty slot.
    AmfLongMap<long> slots;

    void createUserSlots();
    bool isEmpty() const { return slots.empty(); }
    /// From the bag.
    void update();
    void clearSlots();

    long getItemTplIdByMask(long mask) const;
    /// One weapon for both hands.
    bool hasDualWeapon() const;
};
