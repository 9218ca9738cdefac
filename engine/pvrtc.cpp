#include "engine/pvrtc.h"

#include <algorithm>
#include <array>
#include <bit>

// The picture is two small pictures, A and B, with one pixel for each block of 4 x 4 or 8 x 4, stretched to
// full size, and a weight for each pixel that mixes them. Everything repeats beyond the edges.

namespace engine::pvrtc {

namespace {

constexpr int BlockHeight = 4, BlockBytes = 8;
constexpr uint8_t Clear = 0x80;  // beside a weight: the pixel is transparent

int blockWidth(int bitsPerPixel) { return bitsPerPixel == 2 ? 8 : 4; }

/// Red, green and blue of 5 bits, alpha of 4.
using Colour = std::array<int, 4>;

int widened(int value, int bits) { return value << (5 - bits) | value >> (2 * bits - 5); }

/// 16 bits, blueBits of them for blue at the end.
Colour readColour(int bits, int blueBits) {
    const int dropped = 5 - blueBits;
    if (bits & 0x8000) {
        const int blue = (bits & 31) >> dropped;
        return {bits >> 10 & 31, bits >> 5 & 31, widened(blue, blueBits), 15};
    }
    const int blue = (bits & 15) >> dropped;
    return {widened(bits >> 8 & 15, 4), widened(bits >> 4 & 15, 4), widened(blue, blueBits - 1),
            (bits >> 12 & 7) << 1};
}

struct Block {
    Colour a, b;
    uint32_t weights;
    bool special;  // another reading of the weights
};

uint32_t littleEndian(const uint8_t* bytes) {
    return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | uint32_t(bytes[3]) << 24;
}

Block readBlock(const uint8_t* bytes) {
    const uint32_t colours = littleEndian(bytes + 4);
    return {readColour(colours & 0xfffe, 4), readColour(colours >> 16, 5), littleEndian(bytes),
            bool(colours & 1)};
}

class Unpacker {
public:
    Unpacker(const uint8_t* packed, int columns, int rows, int bitsPerPixel)
        : columns(columns),
          rows(rows),
          blockWidth(pvrtc::blockWidth(bitsPerPixel)),
          width(columns * blockWidth),
          height(rows * BlockHeight) {
        blocks.reserve(size_t(columns) * rows);
        for (int y = 0; y < rows; ++y) {
            for (int x = 0; x < columns; ++x) blocks.push_back(readBlock(packed + place(x, y) * BlockBytes));
        }
        weights.resize(size_t(width) * height);
        for (int y = 0; y < rows; ++y) {
            for (int x = 0; x < columns; ++x) bitsPerPixel == 2 ? readWeights2(x, y) : readWeights4(x, y);
        }
        if (bitsPerPixel == 2) fillGaps();
    }

    void write(std::vector<uint8_t>& rgba, int shownWidth, int shownHeight) const {
        uint8_t* out = rgba.data();
        for (int y = 0; y < shownHeight; ++y) {
            for (int x = 0; x < shownWidth; x += blockWidth / 2) {
                const int count = std::min(blockWidth / 2, shownWidth - x);
                writeRun(out, x, y, count);
                out += count * 4;
            }
        }
    }

private:
    /// Blocks are stored along a curve that keeps neighbours together: the bits of y and x by turns.
    size_t place(uint32_t x, uint32_t y) const {
        const uint32_t shorter = std::min(columns, rows);
        size_t result = 0;
        int shift = 0;
        for (uint32_t bit = 1; bit < shorter; bit <<= 1, ++shift) {
            result |= size_t(y & bit) << shift | size_t(x & bit) << (shift + 1);
        }
        return result | size_t((columns > rows ? x : y) / shorter) << (2 * shift);
    }

    const Block& block(int x, int y) const { return blocks[size_t(y) * columns + x]; }
    uint8_t& weight(int x, int y) { return weights[size_t(y & (height - 1)) * width + (x & (width - 1))]; }

    void readWeights4(int blockX, int blockY) {
        static constexpr uint8_t Usual[] = {0, 3, 5, 8}, Special[] = {0, 4, 4 | Clear, 8};
        const Block& source = block(blockX, blockY);
        const uint8_t* const values = source.special ? Special : Usual;
        uint32_t bits = source.weights;
        for (int y = 0; y < BlockHeight; ++y) {
            for (int x = 0; x < blockWidth; ++x, bits >>= 2) {
                weight(blockX * blockWidth + x, blockY * BlockHeight + y) = values[bits & 3];
            }
        }
    }

    void readWeights2(int blockX, int blockY) {
        static constexpr uint8_t Values[] = {0, 3, 5, 8};
        const Block& source = block(blockX, blockY);
        uint32_t bits = source.weights;
        if (source.special) {
            // Two pixels give their lower bit to say how the gaps are filled; their upper bit counts twice.
            if (bits & 1) bits = (bits & ~(1u << 20)) | (bits >> 1 & 1u << 20);
            bits = (bits & ~1u) | (bits >> 1 & 1);
        }
        for (int y = 0; y < BlockHeight; ++y) {
            for (int x = 0; x < blockWidth; ++x) {
                uint8_t& value = weight(blockX * blockWidth + x, blockY * BlockHeight + y);
                if (!source.special) {
                    value = bits & 1 ? 8 : 0;
                    bits >>= 1;
                } else if ((x ^ y) % 2 == 0) {
                    value = Values[bits & 3];
                    bits >>= 2;
                }
            }
        }
    }

    /// Special blocks of 2 bits have only every other weight, like a chessboard.
    void fillGaps() {
        for (int blockY = 0; blockY < rows; ++blockY) {
            for (int blockX = 0; blockX < columns; ++blockX) {
                const Block& source = block(blockX, blockY);
                if (!source.special) continue;
                const bool oneWay = source.weights & 1, upright = source.weights & 1u << 20;
                for (int i = 0; i < blockWidth * BlockHeight; ++i) {
                    const int x = blockX * blockWidth + i % blockWidth,
                              y = blockY * BlockHeight + i / blockWidth;
                    if ((x ^ y) % 2 == 0) continue;
                    const int across = weight(x - 1, y) + weight(x + 1, y);
                    const int along = weight(x, y - 1) + weight(x, y + 1);
                    weight(x, y) = static_cast<uint8_t>(!oneWay   ? (across + along + 2) / 4
                                                        : upright ? (along + 1) / 2
                                                                  : (across + 1) / 2);
                }
            }
        }
    }

    /// Half a block's row: its pixels lie between the centres of the same four blocks.
    void writeRun(uint8_t* out, int x, int y, int count) const {
        const int fromX = (x + width - blockWidth / 2) & (width - 1);
        const int fromY = (y + height - BlockHeight / 2) & (height - 1);
        const int left = fromX / blockWidth, right = (left + 1) & (columns - 1);
        const int top = fromY / BlockHeight, bottom = (top + 1) & (rows - 1);
        const int down = fromY % BlockHeight, start = fromX % blockWidth;

        // What each small picture has here, and how much it changes from pixel to pixel.
        Colour a, b, stepA, stepB;
        for (int i = 0; i < 4; ++i) {
            const auto between = [&](int upper, int lower) {
                return upper * (BlockHeight - down) + lower * down;
            };
            const int leftA = between(block(left, top).a[i], block(left, bottom).a[i]);
            const int leftB = between(block(left, top).b[i], block(left, bottom).b[i]);
            stepA[i] = between(block(right, top).a[i], block(right, bottom).a[i]) - leftA;
            stepB[i] = between(block(right, top).b[i], block(right, bottom).b[i]) - leftB;
            a[i] = leftA * blockWidth + stepA[i] * start;
            b[i] = leftB * blockWidth + stepB[i] * start;
        }

        const uint8_t* mix = &weights[size_t(y) * width + x];
        const int shift = blockWidth == 8 ? 2 : 1;
        for (; count > 0; --count, ++mix, out += 4) {
            const int share = *mix & 15;
            for (int i = 0; i < 4; ++i) {
                const int drop = i == 3 ? shift - 1 : shift, repeat = i == 3 ? 4 : 5;
                const int fromA = (a[i] >> drop) + (a[i] >> (drop + repeat));
                const int fromB = (b[i] >> drop) + (b[i] >> (drop + repeat));
                out[i] = static_cast<uint8_t>((fromA * (8 - share) + fromB * share) / 8);
                a[i] += stepA[i];
                b[i] += stepB[i];
            }
            if (*mix & Clear) out[3] = 0;
        }
    }

    const int columns, rows, blockWidth, width, height;
    std::vector<Block> blocks;
    std::vector<uint8_t> weights;  // in eighths of B
};

/// Small pictures take up as much as one of 2 x 2 blocks.
int blockCount(uint32_t length, int blockLength) { return std::max<int>(length / blockLength, 2); }

}  // namespace

size_t packedSize(uint32_t width, uint32_t height, int bitsPerPixel) {
    if (!std::has_single_bit(width) || !std::has_single_bit(height)) return 0;
    return size_t(blockCount(width, blockWidth(bitsPerPixel))) * blockCount(height, BlockHeight) * BlockBytes;
}

std::vector<uint8_t> unpack(const uint8_t* packed, uint32_t width, uint32_t height, int bitsPerPixel) {
    const Unpacker unpacker(packed, blockCount(width, blockWidth(bitsPerPixel)),
                            blockCount(height, BlockHeight), bitsPerPixel);
    std::vector<uint8_t> rgba(size_t(width) * height * 4);
    unpacker.write(rgba, static_cast<int>(width), static_cast<int>(height));
    return rgba;
}

}  // namespace engine::pvrtc
