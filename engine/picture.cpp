/*
 * Decodes PNG, JPEG, raw and PVR data into one pixel buffer and writes it out again as PNG. Each
 * decoder hands its result to accept(), which sets pixels, size and both alpha flags together, and
 * only once decoding has succeeded. A separate alpha plane is merged in after that. The flags then
 * tell prepareForTexture() and savePng() what remains to be done to the colours. With the optional
 * memory switched on, PNG results are shared between threads under a lock.
 */
#include "engine/picture.h"

#include <jpeglib.h>
#include <png.h>

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <string_view>

#include "engine/data.h"
#include "engine/log.h"
#include "engine/picture_memory.h"
#include "engine/pvr.h"

namespace engine {

namespace {

bool isReasonable(uint64_t width, uint64_t height) {
    // Divides because width * height * 4 could overflow. What passes fits into MaxUnpackedSize
    // even at four bytes a pixel, and the test for zero has to come before the division.
    return width > 0 && height > 0 && width <= MaxUnpackedSize / 4 / height;
}

void premultiply(std::vector<uint8_t>& pixels) {
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        // Adding 127 rounds to the nearest value: 200 at alpha 128 becomes 100, and alpha 255
        // changes nothing.
        for (size_t k = i; k < i + 3; ++k) pixels[k] = static_cast<uint8_t>((pixels[k] * alpha + 127) / 255);
    }
}

void unmultiply(std::vector<uint8_t>& pixels) {
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        // The colour is lost at alpha 0, and the division below would fail.
        if (alpha == 0) continue;
        for (size_t k = i; k < i + 3; ++k) {
            // The way back is not exact: 200 at alpha 128 was stored as 100 and returns as 199.
            // The limit catches colours that exceed their alpha.
            pixels[k] = static_cast<uint8_t>(std::min(255, (pixels[k] * 255 + alpha / 2) / alpha));
        }
    }
}

struct Decoded {
    std::vector<uint8_t> pixels;
    int width, height;
    bool transparent;
};

std::optional<Decoded> readPng(const void* data, size_t length) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&image, data, length)) return {};
    if (!isReasonable(image.width, image.height)) {
        // The begin call has allocated a reader, which otherwise the finish call frees.
        png_image_free(&image);
        return {};
    }
    const bool transparent = image.format & PNG_FORMAT_FLAG_ALPHA;
    // Makes libpng convert grey, palette and 16-bit files too, so just two layouts remain.
    image.format = transparent ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    std::vector<uint8_t> pixels(PNG_IMAGE_SIZE(image));
    if (!png_image_finish_read(&image, nullptr, pixels.data(), 0, nullptr)) return {};
    if (transparent) premultiply(pixels);
    return Decoded{std::move(pixels), int(image.width), int(image.height), transparent};
}

/// By the file's length and hash. Also workers decode.
struct Memory {
    std::mutex mutex;
    std::map<std::pair<size_t, size_t>, std::optional<Decoded>> pictures;
};
// Null until keepDecodedPictures() is called; decodePng() then goes through recallPng().
Memory* memory = nullptr;

std::optional<Decoded> recallPng(const void* data, size_t length) {
    const std::string_view file(static_cast<const char*>(data), length);
    const std::pair key(length, std::hash<std::string_view>()(file));
    // Held while decoding as well: two workers with the same file decode it once, but different
    // files also wait for each other.
    const std::lock_guard lock(memory->mutex);
    const auto known = memory->pictures.find(key);
    // A failure is remembered too, as an empty entry. The caller gets a copy, which it may move
    // from.
    return known != memory->pictures.end() ? known->second : memory->pictures[key] = readPng(data, length);
}

struct JpegErrors : jpeg_error_mgr {
    std::jmp_buf escape;

    explicit JpegErrors() {
        jpeg_std_error(this);
        error_exit = [](j_common_ptr decoder) {
            // libjpeg requires that this handler doesn't return, and its default one ends the
            // process.
            std::longjmp(static_cast<JpegErrors*>(decoder->err)->escape, 1);
        };
        // The default would print warnings to stderr.
        output_message = [](j_common_ptr) {};
    }
};

/// Without locals that need a destructor: errors jump out of the decoder.
bool readJpeg(const void* data, size_t length, std::vector<uint8_t>& pixels, int& width, int& height) {
    // Zeroed, so that destroying it also works if creating it fails.
    jpeg_decompress_struct decoder{};
    JpegErrors errors;
    decoder.err = &errors;
    // Returns 0 at first and 1 when an error jumps back here. It stands before the first call that
    // can fail, and the pixels belong to the caller, so the jump skips no destructor.
    if (setjmp(errors.escape)) {
        jpeg_destroy_decompress(&decoder);
        return false;
    }
    jpeg_create_decompress(&decoder);
    jpeg_mem_src(&decoder, static_cast<const unsigned char*>(data), length);
    jpeg_read_header(&decoder, TRUE);
    if (!isReasonable(decoder.image_width, decoder.image_height)) {
        jpeg_destroy_decompress(&decoder);
        return false;
    }
    // Grey and YCbCr files arrive as three bytes a pixel too; a colour space that libjpeg can't
    // convert ends in the error branch.
    decoder.out_color_space = JCS_RGB;
    jpeg_start_decompress(&decoder);
    // The output size is set by the start call above.
    width = decoder.output_width;
    height = decoder.output_height;
    const size_t rowSize = size_t(width) * 3;
    pixels.resize(rowSize * height);
    while (decoder.output_scanline < decoder.output_height) {
        JSAMPROW row = &pixels[rowSize * decoder.output_scanline];
        // Advances output_scanline, which both ends the loop and picks the next row.
        jpeg_read_scanlines(&decoder, &row, 1);
    }
    jpeg_destroy_decompress(&decoder);
    return true;
}

}  // namespace

void keepDecodedPictures() {
    if (!memory) memory = new Memory;
}

bool Picture::initWithImageData(const void* data, int length, Format format, int width, int height,
                                int bitsPerComponent) {
    // Only initWithImageDataEXT() sets it, after this method has succeeded.
    exact = false;
    if (!data || length <= 0) return false;
    switch (format) {
        case Format::Png: return decodePng(data, length);
        case Format::Jpeg: return decodeJpeg(data, length);
        // The only format that needs the width and height passed in; the others read them from the
        // data.
        case Format::Raw: return bitsPerComponent == 8 && copyRaw(data, length, width, height);
    }
    return false;
}

bool Picture::initWithImageDataEXT(const void* data, int dataLength, const void* plane, int planeLength,
                                   Format format, int width, int height, int bitsPerComponent) {
    if (!initWithImageData(data, dataLength, format, width, height, bitsPerComponent)) return false;
    exact = true;
    if (!plane || planeLength <= 0) return true;

    const auto opacity = adopt(inflate(plane, planeLength));
    if (!opacity) log("a picture stays opaque: its alpha plane can't be unpacked");
    if (!opacity || opacity->size() == 0) return true;
    const size_t count = size_t(columns) * rows;
    // The plane has one byte a pixel, and a picture with its own alpha takes no second one.
    if (alpha || opacity->size() != count) return false;

    std::vector<uint8_t> merged(count * 4);
    for (size_t i = 0; i < count; ++i) {
        // Pixel 2 moves from bytes 6 to 8 to bytes 8 to 10, and its alpha goes to byte 11.
        std::copy_n(&bytes[i * 3], 3, &merged[i * 4]);
        merged[i * 4 + 3] = opacity->bytes()[i];
    }
    bytes = std::move(merged);
    alpha = true;
    // Makes prepareForTexture() cut the colours instead of returning at once.
    premultiplied = false;
    return true;
}

bool Picture::initWithPvr(Data* file) {
    auto decoded = decodePvr(file);
    if (decoded) accept(std::move(decoded->rgba), decoded->width, decoded->height, true, true);
    return decoded.has_value();
}

bool Picture::initWithData(Data* file) {
    if (!file || file->size() > MaxUnpackedSize) return false;
    // PVR goes first because it checks its own header. What is neither PVR nor PNG is tried as
    // JPEG and fails there if it isn't one.
    if (initWithPvr(file)) return true;
    // png_sig_cmp() returns 0 for a match and reads four bytes here, hence the size test before
    // it.
    const bool png = file->size() > 3 && !png_sig_cmp(file->bytes(), 0, 4);
    return initWithImageData(file->bytes(), static_cast<int>(file->size()), png ? Format::Png : Format::Jpeg);
}

void Picture::prepareForTexture() {
    // Already in texture form, so a second call costs nothing.
    if (bytes.empty() || (alpha && premultiplied)) return;
    std::vector<uint8_t> pixels(size_t(columns) * rows * 4);
    const uint8_t* from = bytes.data();
    const int step = bytesPerPixel();
    for (uint8_t* to = pixels.data(); to != pixels.data() + pixels.size(); to += 4, from += step) {
        const uint8_t opacity = alpha ? from[3] : 255;
        // Cuts and doesn't multiply: 200 at alpha 128 becomes 128, while an opaque pixel keeps its
        // colour.
        for (int i = 0; i < 3; ++i) to[i] = std::min(from[i], opacity);
        to[3] = opacity;
    }
    bytes = std::move(pixels);
    alpha = premultiplied = true;
}

bool Picture::decodePng(const void* data, size_t length) {
    auto png = memory ? recallPng(data, length) : readPng(data, length);
    if (!png) return false;
    // One value for both flags, as readPng() multiplies exactly those pictures that have alpha.
    accept(std::move(png->pixels), png->width, png->height, png->transparent, png->transparent);
    return true;
}

bool Picture::decodeJpeg(const void* data, size_t length) {
    std::vector<uint8_t> pixels;
    int width = 0, height = 0;
    if (!readJpeg(data, length, pixels, width, height)) return false;
    accept(std::move(pixels), width, height, false, false);
    return true;
}

bool Picture::copyRaw(const void* data, size_t length, int width, int height) {
    // Signs are tested first: isReasonable() takes unsigned numbers, and -1 would arrive as a huge
    // one.
    if (width <= 0 || height <= 0 || !isReasonable(width, height)) return false;
    const size_t count = size_t(width) * height;
    // The length alone tells the layout: 2 by 2 pixels are RGBA with 16 bytes, RGB with 12, and
    // anything else is refused.
    if (length != count * 4 && length != count * 3) return false;
    const auto* first = static_cast<const uint8_t*>(data);
    accept({first, first + length}, width, height, length == count * 4, false);
    return true;
}

void Picture::accept(std::vector<uint8_t> pixels, int width, int height, bool hasAlpha,
                     bool isPremultiplied) {
    bytes = std::move(pixels);
    columns = width;
    rows = height;
    alpha = hasAlpha;
    premultiplied = isPremultiplied;
}

bool Picture::savePng(const std::string& path) const {
    if (bytes.empty()) return false;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = columns;
    image.height = rows;
    image.format = alpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    // A copy, since PNG stores colours unmultiplied while this picture keeps its own form.
    std::vector<uint8_t> pixels = bytes;
    if (premultiplied) unmultiply(pixels);

    const std::string unfinished = path + ".part";
    std::error_code error;
    // Written under another name and renamed when complete, so a failed write leaves an earlier
    // file at path as it was.
    if (png_image_write_to_file(&image, unfinished.c_str(), 0, pixels.data(), 0, nullptr)) {
        std::filesystem::rename(unfinished, path, error);
        if (!error) return true;
    }
    // Takes the error code so that it doesn't throw when there is nothing to remove.
    std::filesystem::remove(unfinished, error);
    return false;
}

}  // namespace engine
