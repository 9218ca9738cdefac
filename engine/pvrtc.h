#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

/// PVRTC: pictures packed for graphics chips, with 4 or 2 bits a pixel.
namespace pvrtc {

/// What a picture takes up in the file; 0 when it can't be packed so: both sides must be powers of two.
size_t packedSize(uint32_t width, uint32_t height, int bitsPerPixel);
/// RGBA, top row first. packed: packedSize() bytes.
std::vector<uint8_t> unpack(const uint8_t* packed, uint32_t width, uint32_t height, int bitsPerPixel);

}  // namespace pvrtc

}  // namespace engine
