/*
 * Decodes numbers from a byte range, either as whole little-endian bytes or as bit fields. Byte
 * reads end in skip(), the one place that checks the end and moves on, and bits() fetches its
 * bytes the same way, keeping the unread rest in current and bitsLeft. Boxes, matrices and colour
 * transforms start on a fresh byte, so they clear bitsLeft first.
 */
#include "swf/reader.h"

#include <algorithm>

namespace swf {

const uint8_t* Reader::skip(size_t size) {
    bitsLeft = 0;
    // Compared with left() because next + size could overflow.
    if (size > left()) throw FormatError("ends too early");
    const uint8_t* first = next;
    next += size;
    return first;
}

int Reader::u16() {
    const uint8_t* bytes = skip(2);
    return bytes[0] | bytes[1] << 8;
}

uint32_t Reader::u32() {
    const uint8_t* bytes = skip(4);
    return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | uint32_t(bytes[3]) << 24;
}

std::string Reader::text() {
    // With no zero byte, length + 1 is one more than left(), and skip() throws.
    const uint8_t* zero = std::find(next, end, 0);
    const size_t length = zero - next;
    const uint8_t* first = skip(length + 1);
    return {reinterpret_cast<const char*>(first), length};
}

uint32_t Reader::bits(int count) {
    uint32_t value = 0;
    while (count > 0) {
        if (bitsLeft == 0) {
            // u8() clears bitsLeft through skip(), so 8 is set afterwards.
            current = u8();
            bitsLeft = 8;
        }
        const int taken = std::min(count, bitsLeft);
        bitsLeft -= taken;
        count -= taken;
        // Five bits with 3 left in 0xB5 and 0x40 next: 101 first, then 01, which makes 10101, or
        // 21.
        value = value << taken | (current >> bitsLeft & ((1 << taken) - 1));
    }
    return value;
}

int Reader::signedBits(int count) {
    // A shift by 32 would be undefined.
    if (count == 0) return 0;
    const int unused = 32 - count;
    // Five bits 11101 (29) move up by 27 and come back as -3.
    return static_cast<int32_t>(bits(count) << unused) >> unused;
}

Box Reader::box() {
    bitsLeft = 0;
    const int size = bits(5);
    Box result;
    result.left = signedBits(size);
    result.right = signedBits(size);
    result.top = signedBits(size);
    result.bottom = signedBits(size);
    return result;
}

Matrix Reader::matrix() {
    bitsLeft = 0;
    constexpr float One = 1 << 16;
    Matrix result;
    if (flag()) {
        const int size = bits(5);
        result.a = signedBits(size) / One;
        result.d = signedBits(size) / One;
    }
    if (flag()) {
        const int size = bits(5);
        result.b = signedBits(size) / One;
        result.c = signedBits(size) / One;
    }
    const int size = bits(5);
    result.tx = signedBits(size);
    result.ty = signedBits(size);
    return result;
}

ColorTransform Reader::colorTransform(bool hasAlpha) {
    bitsLeft = 0;
    const bool adds = flag(), multiplies = flag();
    const int size = bits(4), channels = hasAlpha ? 4 : 3;
    ColorTransform result;
    // The factors come first, though their flag comes second; 256 stands for 1.
    for (int i = 0; multiplies && i < channels; ++i) result.multiply[i] = signedBits(size) / 256.0f;
    for (int i = 0; adds && i < channels; ++i) result.add[i] = signedBits(size);
    return result;
}

engine::Rgba Reader::colour(bool hasAlpha) {
    const uint8_t* bytes = skip(hasAlpha ? 4 : 3);
    return {bytes[0], bytes[1], bytes[2], hasAlpha ? bytes[3] : uint8_t(255)};
}

}  // namespace swf
