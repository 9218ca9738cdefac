#include "swf/bitmap_reader.h"

#include <algorithm>

#include "engine/data.h"
#include "swf/player.h"

namespace swf {

namespace {

using Bytes = std::vector<uint8_t>;

/// Some pictures are two in a row, the tables and the image, or begin with an end. Decoders stop there.
void dropInnerEnds(Bytes& jpeg) {
    constexpr uint8_t EndAndStart[] = {0xff, 0xd9, 0xff, 0xd8};
    const auto isEnd = [&](size_t at) {
        return jpeg.size() >= at + 4 && std::equal(EndAndStart, EndAndStart + 4, jpeg.begin() + at);
    };
    if (isEnd(0)) jpeg.erase(jpeg.begin(), jpeg.begin() + 4);

    constexpr uint8_t StartOfScan = 0xda;
    size_t at = 2;
    while (at + 4 <= jpeg.size() && jpeg[at] == 0xff && jpeg[at + 1] != StartOfScan) {
        if (isEnd(at)) {
            jpeg.erase(jpeg.begin() + at, jpeg.begin() + at + 4);
        } else {
            at += 2 + (jpeg[at + 2] << 8 | jpeg[at + 3]);
        }
    }
}

bool isPng(const Bytes& bytes) {
    constexpr uint8_t Magic[] = {0x89, 'P', 'N', 'G'};
    return bytes.size() > 4 && std::equal(Magic, Magic + 4, bytes.begin());
}

/// How the pixels of a lossless picture are stored; rows are filled up to four bytes.
enum Layout { Palette = 3, Rgb15 = 4, Rgb24 = 5 };

}  // namespace

void BitmapReader::readTables(Reader& reader) {
    const size_t size = reader.left();
    const uint8_t* bytes = reader.skip(size);
    inventory.charge(size);
    tables.assign(bytes, bytes + size);
}

intrusive_ptr<Bitmap> BitmapReader::readJpeg(Reader& reader, JpegKind kind, const std::string& textureName) {
    const bool hasAlpha = kind == WithAlpha || kind == WithAlphaAndDeblocking;
    const size_t alphaOffset = hasAlpha ? reader.u32() : 0;
    if (kind == WithAlphaAndDeblocking) reader.u16();
    const size_t size = hasAlpha ? alphaOffset : reader.left();
    const uint8_t* bytes = reader.skip(size);

    Bytes image;
    if (kind == SharedTables) image = tables;
    image.insert(image.end(), bytes, bytes + size);
    const bool png = isPng(image);
    if (!png) dropInnerEnds(image);

    const auto picture = engine::adopt(new engine::Picture);
    const auto format = png ? engine::Picture::Format::Png : engine::Picture::Format::Jpeg;
    const size_t planeSize = reader.left();
    if (!picture->initWithImageDataEXT(image.data(), int(image.size()), reader.skip(planeSize),
                                       int(planeSize), format, 0, 0, 8)) {
        return nullptr;
    }
    inventory.chargePixels(uint64_t(picture->width()) * picture->height() * picture->bytesPerPixel());
    return createEngineBitmap(textureName, picture.get());
}

intrusive_ptr<Bitmap> BitmapReader::readLossless(Reader& reader, bool hasAlpha) {
    const int layout = reader.u8(), width = reader.u16(), height = reader.u16();
    const int colours = layout == Palette ? reader.u8() + 1 : 0;
    if (layout < Palette || layout > Rgb24) return nullptr;
    const int depth = hasAlpha ? 4 : 3, stored = layout == Palette ? 1 : layout == Rgb15 ? 2 : 4;
    inventory.chargePixels(uint64_t(width) * height * depth);

    const size_t packedSize = reader.left();
    const auto unpacked = engine::adopt(engine::inflate(reader.skip(packedSize), packedSize));
    if (!unpacked) return nullptr;
    Reader content(unpacked->bytes(), unpacked->size());
    const uint8_t* palette = content.skip(colours * depth);

    Bytes pixels(size_t(width) * height * depth);
    uint8_t* pixel = pixels.data();
    for (int y = 0; y < height; ++y) {
        const uint8_t* source = content.skip((width * stored + 3) / 4 * 4);
        for (int x = 0; x < width; ++x, source += stored, pixel += depth) {
            if (layout == Palette) {
                if (*source < colours) std::copy_n(palette + *source * depth, depth, pixel);
            } else if (layout == Rgb15) {
                const int value = source[0] << 8 | source[1];
                for (int i = 0; i < 3; ++i) pixel[i] = (value >> (10 - 5 * i) & 31) * 255 / 31;
                if (hasAlpha) pixel[3] = 255;
            } else {
                std::copy_n(source + 1, 3, pixel);
                if (hasAlpha) pixel[3] = source[0];
            }
        }
    }
    const auto picture = engine::adopt(new engine::Picture);
    if (!picture->initWithImageData(pixels.data(), int(pixels.size()), engine::Picture::Format::Raw, width,
                                    height)) {
        return nullptr;
    }
    return createBitmap(picture.get());
}

}  // namespace swf
