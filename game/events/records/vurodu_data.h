#pragma once

#include <optional>
#include <string>

#include "game/core/amf_map.h"
#include "game/events/records/buff_data.h"

/// News about a dragon: only what has changed.
struct VuroduData {
    RECORD(VuroduData)
    FIELD(std::optional<std::string>, nick)
    FIELD(std::optional<long>, botTplId)
    FIELD(std::optional<long>, trend)
    FIELD(std::optional<double>, hpT0)
    FIELD(std::optional<double>, hpT1)
    FIELD(std::optional<AmfMap<double>>, skills)
    FIELD(std::optional<AmfLongMap<BuffData>>, buffs)
};
