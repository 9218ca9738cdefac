#pragma once

#include "game/core/amf_map.h"
#include "game/events/records/base_user.h"

/// What goes on at a farm point. Times are the server's.
struct HeroFarmPoint {
    RECORD(HeroFarmPoint)
    FIELD(long, state)        // of the enumeration "farmPointState"
    FIELD(long, processTime)  // when this state ends
    FIELD(long, seedId)
    FIELD(long, botTplId)
    FIELD(long, seedCnt)
    FIELD(bool, watered)
    FIELD(long, wateringTime)  // when it wants water
    FIELD(long, improveId)
    FIELD(double, improveTime)
    FIELD(std::string, netItemId)
    FIELD(AmfLongMap<long>, products)  // counts, by item template
    FIELD(BaseUser, owner)
    FIELD(BaseUser, pretender)  // who fights the owner for it
    FIELD(std::string, fightId)
};
