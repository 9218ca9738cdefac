#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {

class Data;

/// A decoded picture in main memory, top row first: 4 bytes a pixel, or 3 without alpha.
class Picture : public Object {
public:
    enum class Format { Jpeg, Png, Raw };

    /// False when the bytes can't be decoded. PNG pixels with alpha are premultiplied. Raw pixels are
    /// RGBA, or RGB when the length says 3 bytes a pixel.
    bool initWithImageData(const void* data, int length, Format format, int width = 0, int height = 0,
                           int bitsPerComponent = 8);
    /// The same for a picture with a separate, zlib-packed alpha plane. False when the picture is not 24-bit
    /// or the plane doesn't fit it; a plane that can't be unpacked leaves the picture opaque. The colours
    /// are already multiplied, but not exactly: cut each to its alpha before drawing (isPremultiplied() is
    /// false).
    bool initWithImageDataEXT(const void* data, int dataLength, const void* alpha, int alphaLength,
                              Format format, int width, int height, int bitsPerComponent);
    /// PVR version 2, raw or in a compressed container.
    bool initWithPvr(Data* file);
    /// Any of these kinds.
    bool initWithData(Data* file);

    /// Gives it the form that textures have, so that the frame thread has nothing to do but to hand it on:
    /// four bytes a pixel, and no colour exceeds its alpha.
    void prepareForTexture();

    int width() const { return columns; }
    int height() const { return rows; }
    const uint8_t* pixels() const { return bytes.data(); }
    int bytesPerPixel() const { return alpha ? 4 : 3; }
    bool hasAlpha() const { return alpha; }
    bool isPremultiplied() const { return premultiplied; }
    bool exactSize() const { return exact; }

    /// False when the file can't be written.
    bool savePng(const std::string& path) const;

private:
    bool decodePng(const void* data, size_t length);
    bool decodeJpeg(const void* data, size_t length);
    bool copyRaw(const void* data, size_t length, int width, int height);
    void accept(std::vector<uint8_t> pixels, int width, int height, bool hasAlpha, bool isPremultiplied);

    int columns = 0, rows = 0;
    bool alpha = false, premultiplied = false, exact = false;
    std::vector<uint8_t> bytes;
};

}  // namespace engine
