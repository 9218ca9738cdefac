#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/data.h"

namespace engine {

/// RGBA as stored in the file, top row first.
struct PvrPixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;
};

/// The largest picture of a PVR file of version 2, raw or in a container. Empty when it is damaged.
std::optional<PvrPixels> decodePvr(Data* data);

}  // namespace engine
