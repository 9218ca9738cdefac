#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <type_traits>

/// Reads the numbers and texts of an animation file, little-endian like every device of ours. What doesn't
/// fit into the file ends it: from there on numbers are 0 and texts empty.
class ByteStreamBAF {
public:
    ByteStreamBAF(const uint8_t* bytes, size_t size) : next(bytes), left(size) {}

    bool isOver() const { return over; }

    template <class T>
    T read() {
        static_assert(std::is_arithmetic_v<T>);
        T value{};
        if (const uint8_t* const bytes = take(sizeof value)) std::memcpy(&value, bytes, sizeof value);
        return value;
    }
    /// Its length stands before it.
    std::string readString() {
        const auto length = read<int16_t>();
        const uint8_t* const bytes = length > 0 ? take(length) : nullptr;
        return bytes ? std::string(bytes, bytes + length) : std::string();
    }

private:
    const uint8_t* take(size_t size) {
        over = over || size > left;
        if (over) return nullptr;
        const uint8_t* const taken = next;
        next += size;
        left -= size;
        return taken;
    }

    const uint8_t* next;
    size_t left;
    bool over = false;
};
