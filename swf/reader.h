#pragma once

#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <string>

#include "swf/geometry.h"

namespace swf {

/// A definition that can't be read. The movie can do without it.
struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The whole movie can't be read.
struct MovieError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Reads the numbers of a movie file. Every read past the end throws FormatError. Reading whole bytes skips
/// the rest of a byte that was begun bit by bit.
class Reader {
public:
    Reader(const uint8_t* bytes, size_t size) : next(bytes), end(bytes + size) {}

    size_t left() const { return end - next; }
    const uint8_t* position() const { return next; }
    /// Goes past so many bytes and answers where they began.
    const uint8_t* skip(size_t size);
    /// The same as a reader of their own.
    Reader part(size_t size) { return {skip(size), size}; }

    int u8() { return *skip(1); }
    int u16();
    uint32_t u32();
    /// Up to the next zero byte.
    std::string text();

    /// Up to 32 bits, highest first.
    uint32_t bits(int count);
    int signedBits(int count);
    bool flag() { return bits(1) != 0; }

    Box box();
    Matrix matrix();
    ColorTransform colorTransform(bool hasAlpha);
    engine::Rgba colour(bool hasAlpha);

private:
    const uint8_t* next;
    const uint8_t* end;
    int current = 0, bitsLeft = 0;
};

}  // namespace swf
