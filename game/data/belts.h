#pragma once

#include <string>

#include "game/core/record.h"

/// Which place of the bag feeds a source of items in fights.
struct BeltPlace {
    RECORD(BeltPlace)
    FIELD(long, code)
    FIELD(long, id)
    FIELD(long, srcType)
    FIELD(std::string, place)
};
