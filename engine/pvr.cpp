/*
 * Turns a PVR file into RGBA pixels, first unpacking the container if there is one. The header
 * gives size and format, from which the number of stored bytes is computed and compared with what
 * the file holds; only then are pixels read. Packed formats go to pvrtc::unpack(), the others
 * through unpackPixels(), one small conversion for each format. Only the first image is read,
 * whatever the header says of mipmaps and surfaces.
 */
#include "engine/pvr.h"

#include <cstring>
#include <utility>

#include "engine/pvrtc.h"

namespace engine {

namespace {

constexpr size_t HeaderSize = 52;

struct Header {
    // In the order of the file, height before width, because the header is copied in as a block:
    // 13 fields of 4 bytes make 52.
    uint32_t size, height, width, mipmaps, flags, dataSize, bits, masks[4], magic, surfaces;
};
static_assert(sizeof(Header) == HeaderSize);

// Values without a number count on from the one before, so Rgb565 is 0x13 and Pvrtc4 is 0x19. The
// order matters: an entry put in between would shift those after it.
enum Format { Rgba4444 = 0x10, Rgba5551, Rgba8888, Rgb565, Rgb888 = 0x15, I8, Ai88, Pvrtc2, Pvrtc4 };

int bytesPerPixel(int format) {
    switch (format) {
        case Rgba8888: return 4;
        case Rgb888: return 3;
        case Rgba4444:
        case Rgba5551:
        case Rgb565:
        case Ai88: return 2;
        case I8: return 1;
    }
    // An unknown format gets the stored size 0, which decodePvr() refuses.
    return 0;
}

/// 0: the pixels aren't packed.
int packedBits(int format) { return format == Pvrtc2 ? 2 : format == Pvrtc4 ? 4 : 0; }

/// 0 when the format is unknown or doesn't allow this size.
size_t storedSize(int format, uint32_t width, uint32_t height) {
    const int bits = packedBits(format);
    // Widened before multiplying, as the product of two 32-bit numbers could wrap.
    return bits ? pvrtc::packedSize(width, height, bits) : size_t(width) * height * bytesPerPixel(format);
}

// Spreads 0 to highest over 0 to 255, rounded: 16 of 31 gives (4080 + 15) / 31 = 132, and 31 gives
// 255.
int scaled(int value, int highest) { return (value * 255 + highest / 2) / highest; }

template <class Unpack>
void eachPixel(const uint8_t* in, int step, std::vector<uint8_t>& out, Unpack unpack) {
    // The output size alone ends the loop, so the input must hold step bytes for every four of
    // output; decodePvr() checks that beforehand.
    for (size_t i = 0; i < out.size(); i += 4, in += step) unpack(in, &out[i]);
}

void set(uint8_t* out, int r, int g, int b, int a) {
    out[0] = static_cast<uint8_t>(r);
    out[1] = static_cast<uint8_t>(g);
    out[2] = static_cast<uint8_t>(b);
    out[3] = static_cast<uint8_t>(a);
}

// Low byte first on any machine: 0x34, 0x12 gives 0x1234.
int word(const uint8_t* in) { return in[0] | in[1] << 8; }

void unpackPixels(int format, const uint8_t* in, std::vector<uint8_t>& out) {
    const int step = bytesPerPixel(format);
    switch (format) {
        case Rgba8888: std::memcpy(out.data(), in, out.size()); return;
        case Rgb888:
            return eachPixel(in, step, out, [](auto* in, auto* out) { set(out, in[0], in[1], in[2], 255); });
        case I8:
            return eachPixel(in, step, out, [](auto* in, auto* out) { set(out, in[0], in[0], in[0], 255); });
        case Ai88:
            return eachPixel(in, step, out,
                             [](auto* in, auto* out) { set(out, in[0], in[0], in[0], in[1]); });
        case Rgba4444:
            return eachPixel(in, step, out, [](auto* in, auto* out) {
                // Red sits in the top four bits and alpha in the lowest. 15 * 17 is 255, so this
                // needs no rounding.
                const int v = word(in);
                set(out, (v >> 12) * 17, (v >> 8 & 15) * 17, (v >> 4 & 15) * 17, (v & 15) * 17);
            });
        case Rgba5551:
            return eachPixel(in, step, out, [](auto* in, auto* out) {
                // Five bits a colour from the top; the lowest bit is alpha, either 0 or 255.
                const int v = word(in);
                set(out, scaled(v >> 11, 31), scaled(v >> 6 & 31, 31), scaled(v >> 1 & 31, 31),
                    (v & 1) * 255);
            });
        case Rgb565:
            return eachPixel(in, step, out, [](auto* in, auto* out) {
                // Green has six bits, hence its own highest value of 63.
                const int v = word(in);
                set(out, scaled(v >> 11, 31), scaled(v >> 5 & 63, 63), scaled(v & 31, 31), 255);
            });
    }
}

}  // namespace

std::optional<PvrPixels> decodePvr(Data* data) {
    // Holds the caller's file, or after the next line the unpacked one, until the pixels are
    // converted.
    intrusive_ptr<Data> file(data);
    if (isContainer(data)) file = adopt(inflateContainer(data));
    if (!file || file->size() < HeaderSize) return {};

    Header header;
    // Copied, because the bytes needn't be aligned for a Header.
    std::memcpy(&header, file->bytes(), HeaderSize);
    if (header.size != HeaderSize || std::memcmp(&header.magic, "PVR!", 4)) return {};
    const auto [width, height] = std::pair(header.width, header.height);
    // Zero is ruled out before the division, which replaces a product that could overflow.
    if (!width || !height || width > MaxUnpackedSize / 4 / height) return {};
    // The format is the lowest byte of the flags; the other bits are ignored.
    const int format = header.flags & 0xff;
    const size_t stored = storedSize(format, width, height);
    // The subtraction can't wrap, since the file is known to hold at least a header. Bytes beyond
    // the stored size are allowed.
    if (!stored || stored > file->size() - HeaderSize) return {};

    const uint8_t* const pixels = file->bytes() + HeaderSize;
    PvrPixels result{int(width), int(height), {}};
    if (const int bits = packedBits(format)) {
        result.rgba = pvrtc::unpack(pixels, width, height, bits);
    } else {
        result.rgba.resize(size_t(width) * height * 4);
        unpackPixels(format, pixels, result.rgba);
    }
    return result;
}

}  // namespace engine
