#pragma once

#include "game/events/records/base_user.h"
#include "game/events/records/item_data.h"

/// Loot that the members of a party vote on.
struct PartyItem : ItemData {
    RECORD(PartyItem)
    PROPERTY(long, Vote, "vote")
};

struct RaidType {
    RECORD(RaidType)
    PROPERTY(std::string, Id, "id")  // empty for none
    FIELD(AmfLongMap<BaseUser>, members)
};
