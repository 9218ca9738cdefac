/*
 * Feeds pictures to Picture and decodePvr, compares the decoded bytes with values worked out
 * beforehand, and checks that broken or ill-fitting input is refused. The helpers make the input
 * at run time: png() goes through savePng and a temporary file, jpeg() and deflate() work in
 * memory with libjpeg and zlib, and pvr() puts a header before a body. A fault in savePng
 * therefore shows in the PNG tests too. File names hold the process id, so test processes running
 * side by side don't overwrite each other's files.
 */
#include "engine/picture.h"

#include <gmock/gmock.h>
#include <jpeglib.h>
#include <zlib.h>

#include <filesystem>

#include "engine/data.h"
#include "engine/pvr.h"

using namespace engine;
using testing::ElementsAre;
using testing::ElementsAreArray;
using Bytes = std::vector<uint8_t>;

namespace {

Bytes pixels(const Picture& picture) {
    // The end is found from the sizes alone, so rows must lie packed without padding. Widening to
    // size_t first keeps the product out of int.
    return {picture.pixels(),
            picture.pixels() + size_t(picture.width()) * picture.height() * picture.bytesPerPixel()};
}

Bytes deflate(const Bytes& bytes) {
    // compressBound gives the worst case; compress then overwrites size with the length really
    // used, and the vector is cut to it.
    uLongf size = compressBound(bytes.size());
    Bytes packed(size);
    compress(packed.data(), &size, bytes.data(), bytes.size());
    packed.resize(size);
    return packed;
}

/// The file that savePng writes for raw pixels.
intrusive_ptr<Data> png(const Bytes& raw, int width, int height) {
    const std::string path = testing::TempDir() + "picture" + std::to_string(getpid()) + ".png";
    Picture picture;
    // No channel count goes in, so the length has to tell: 12 bytes for 3 x 1 pixels mean four
    // each, 6 bytes for 1 x 2 mean three.
    EXPECT_TRUE(picture.initWithImageData(raw.data(), raw.size(), Picture::Format::Raw, width, height));
    EXPECT_TRUE(picture.savePng(path));
    const auto file = adopt(Data::fromFile(path));
    std::filesystem::remove(path);
    return file;
}

Bytes jpeg(int width, int height, const uint8_t (&rgb)[3]) {
    jpeg_compress_struct encoder;
    jpeg_error_mgr errors;
    encoder.err = jpeg_std_error(&errors);
    jpeg_create_compress(&encoder);
    unsigned char* file = nullptr;
    unsigned long size = 0;
    // Given a null buffer, libjpeg allocates its own and leaves it to the caller to free. The
    // final pointer and size are set in jpeg_finish_compress, so the bytes can be copied only
    // after that.
    jpeg_mem_dest(&encoder, &file, &size);
    encoder.image_width = width;
    encoder.image_height = height;
    encoder.input_components = 3;
    encoder.in_color_space = JCS_RGB;
    jpeg_set_defaults(&encoder);
    jpeg_start_compress(&encoder, TRUE);
    Bytes row;
    for (int i = 0; i < width; ++i) row.insert(row.end(), rgb, rgb + 3);
    JSAMPROW rows = row.data();
    for (int i = 0; i < height; ++i) jpeg_write_scanlines(&encoder, &rows, 1);
    jpeg_finish_compress(&encoder);
    jpeg_destroy_compress(&encoder);
    Bytes result(file, file + size);
    free(file);
    return result;
}

}  // namespace

TEST(Picture, PngWithAlphaIsPremultipliedAndSavedStraight) {
    const Bytes raw = {200, 100, 0, 128, 10, 20, 30, 255, 255, 255, 255, 0};
    const auto file = png(raw, 3, 1);
    Picture picture;
    ASSERT_TRUE(picture.initWithImageData(file->bytes(), file->size(), Picture::Format::Png));
    EXPECT_TRUE(picture.hasAlpha() && picture.isPremultiplied());
    // Colours are multiplied by alpha: 200 * 128 / 255 gives 100, and 100 * 128 / 255 gives 50.
    // Alpha 255 changes nothing, and alpha 0 wipes out the white.
    EXPECT_THAT(pixels(picture), ElementsAre(100, 50, 0, 128, 10, 20, 30, 255, 0, 0, 0, 0));

    const std::string path = testing::TempDir() + "straight" + std::to_string(getpid()) + ".png";
    ASSERT_TRUE(picture.savePng(path));
    Picture again;
    ASSERT_TRUE(again.initWithData(adopt(Data::fromFile(path)).get()));
    // savePng has to divide the alpha out again. If it wrote the multiplied colours as they are,
    // reading would multiply twice and 100 would come back as 50.
    EXPECT_EQ(pixels(again), pixels(picture));
    std::filesystem::remove(path);
    EXPECT_FALSE(picture.savePng("/no/such/folder/a.png"));
}

TEST(Picture, OpaquePicturesHaveThreeBytesAPixel) {
    const auto file = png({1, 2, 3, 4, 5, 6}, 1, 2);
    Picture picture;
    ASSERT_TRUE(picture.initWithImageData(file->bytes(), file->size(), Picture::Format::Png));
    EXPECT_THAT(pixels(picture), ElementsAre(1, 2, 3, 4, 5, 6)) << "top row first";

    const Bytes photo = jpeg(2, 1, {255, 0, 0});
    ASSERT_TRUE(picture.initWithImageData(photo.data(), photo.size(), Picture::Format::Jpeg));
    EXPECT_FALSE(picture.hasAlpha());
    ASSERT_EQ(pixels(picture).size(), 6u);
    // Limits instead of exact values, because JPEG is lossy.
    EXPECT_GT(picture.pixels()[0], 250);
    EXPECT_LT(picture.pixels()[1], 5);
}

TEST(Picture, DamagedFilesAreRefused) {
    const auto file = png(Bytes(64 * 64 * 4, 77), 64, 64);
    const Bytes photo = jpeg(64, 64, {1, 2, 3});
    Picture picture;
    EXPECT_FALSE(picture.initWithImageData(file->bytes(), file->size() / 2, Picture::Format::Png));
    EXPECT_FALSE(picture.initWithImageData(photo.data(), 20, Picture::Format::Jpeg));
    EXPECT_FALSE(picture.initWithImageData(photo.data(), photo.size(), Picture::Format::Png));
    EXPECT_FALSE(picture.initWithImageData(file->bytes(), file->size(), Picture::Format::Jpeg));
    // Six pixels need 18 or 24 bytes, so 16 fit neither.
    EXPECT_FALSE(picture.initWithImageData(photo.data(), 16, Picture::Format::Raw, 2, 3));
    // The product of the sides is 4, and 4 * 4 is the 16 bytes given, so only a look at the signs
    // can refuse this.
    EXPECT_FALSE(picture.initWithImageData(photo.data(), 16, Picture::Format::Raw, -2, -2));
    EXPECT_FALSE(picture.initWithImageData(nullptr, 0, Picture::Format::Png));
    EXPECT_FALSE(picture.initWithData(nullptr));
}

TEST(Picture, TakesAnAlphaPlaneThatFits) {
    const Bytes rgb = {1, 2, 3, 4, 5, 6}, rgba = {1, 2, 3, 4, 5, 6, 7, 8};
    const auto init = [](Picture& picture, const Bytes& raw, const Bytes& plane) {
        return picture.initWithImageDataEXT(raw.data(), raw.size(), plane.data(), plane.size(),
                                            Picture::Format::Raw, 2, 1, 8);
    };
    Picture picture;
    // The plane holds one byte a pixel, woven in behind each colour triple. The colours stay
    // unmultiplied: 1, 2, 3 survive beside alpha 0.
    ASSERT_TRUE(init(picture, rgb, deflate({0, 200})));
    EXPECT_THAT(pixels(picture), ElementsAre(1, 2, 3, 0, 4, 5, 6, 200));
    EXPECT_TRUE(picture.hasAlpha() && picture.exactSize());
    EXPECT_FALSE(picture.isPremultiplied());

    EXPECT_FALSE(init(picture, rgb, deflate({1, 2, 3})));
    EXPECT_FALSE(init(picture, rgb, deflate({1})));
    EXPECT_FALSE(init(picture, rgba, deflate({1, 2}))) << "it has an alpha of its own";

    // An empty plane, one that unpacks to nothing and bytes that aren't zlib data all count as no
    // alpha: the picture loads as opaque, whereas a plane of the wrong length is refused.
    for (const Bytes& nothing : {Bytes{}, deflate({}), Bytes{1, 2, 3}}) {
        EXPECT_TRUE(init(picture, rgb, nothing));
        EXPECT_FALSE(picture.hasAlpha());
        EXPECT_TRUE(picture.exactSize());
    }
}

namespace {

intrusive_ptr<Data> pvr(uint32_t format, uint32_t width, uint32_t height, const Bytes& body) {
    // 13 words of 4 bytes make the 52 in the first one. Height comes before width, and the words
    // go out in the byte order of the machine running the test.
    const uint32_t header[] = {52, height, width, 0, format | 0x8000, 0, 0, 0, 0, 0, 0, 0x21525650, 1};
    std::string file(reinterpret_cast<const char*>(header), sizeof header);
    return adopt(new Data(file.append(body.begin(), body.end())));
}

}  // namespace

TEST(Pvr, DecodesEveryUncompressedFormat) {
    const struct {
        uint32_t format;
        // Two-byte pixels are stored low byte first. For 0x10, {0x3f, 0x08} is 0x083f, whose
        // digits 0, 8, 3, f times 17 give 0, 136, 51, 255. For 0x13, {0x1f, 0x80} is 0x801f: red
        // is 16 of 31 and becomes 132, blue is 31 and becomes 255. Formats without alpha get 255
        // for it.
        Bytes stored, rgba;
    } cases[] = {
        {0x10, {0x3f, 0x08}, {0, 136, 51, 255}}, {0x11, {0x01, 0xf8}, {255, 0, 0, 255}},
        {0x11, {0xc0, 0x07}, {0, 255, 0, 0}},    {0x12, {1, 2, 3, 4}, {1, 2, 3, 4}},
        {0x13, {0xe0, 0x07}, {0, 255, 0, 255}},  {0x13, {0x1f, 0x80}, {132, 0, 255, 255}},
        {0x15, {9, 8, 7}, {9, 8, 7, 255}},       {0x16, {50}, {50, 50, 50, 255}},
        {0x17, {50, 60}, {50, 50, 50, 60}},
    };
    for (const auto& [format, stored, rgba] : cases) {
        const auto picture = decodePvr(pvr(format, 1, 1, stored).get());
        ASSERT_TRUE(picture) << format;
        EXPECT_THAT(picture->rgba, ElementsAreArray(rgba)) << format;
        EXPECT_FALSE(decodePvr(pvr(format, 1, 2, stored).get())) << "one row is missing";
    }
}

TEST(Pvr, UnpacksPicturesForGraphicsChips) {
    // Chance made the bytes; what they show is what the chip's own tools say.
    const Bytes four = {0xda, 0x3f, 0x01, 0x8a, 0x42, 0x24, 0xde, 0xce, 0x20, 0xc7, 0x08, 0x4a, 0x10,
                        0xb7, 0x6a, 0x9c, 0xa3, 0x7f, 0xb0, 0x07, 0xd5, 0x44, 0x33, 0x9f, 0x3e, 0xac,
                        0x54, 0xa7, 0xd9, 0xc9, 0xb9, 0xd3, 0x2d, 0x21, 0xc3, 0x35, 0xa5, 0xfe, 0x17,
                        0xfa, 0x7f, 0xe7, 0xdc, 0x41, 0x55, 0xec, 0x68, 0x0c, 0x0a, 0xc9, 0xae, 0x65,
                        0xf2, 0x45, 0x4d, 0x60, 0x40, 0x77, 0x3e, 0xa4, 0xbd, 0x7d, 0x52, 0x22};
    const Bytes two = {0xc1, 0x87, 0x51, 0x8c, 0xaf, 0x56, 0x7c, 0x13, 0x39, 0x6f, 0x88, 0x58, 0xbe,
                       0x55, 0x39, 0x99, 0x2d, 0x29, 0x48, 0xd8, 0x0c, 0xbf, 0x11, 0x9b, 0x9f, 0x85,
                       0xe1, 0x49, 0x6f, 0x10, 0x34, 0x16, 0xb3, 0xf8, 0xa5, 0x82, 0x64, 0xf3, 0x60,
                       0xed, 0x66, 0x36, 0x04, 0x58, 0x01, 0x1c, 0x96, 0x64, 0x77, 0xcf, 0x5d, 0x6a,
                       0x42, 0x63, 0xc6, 0x04, 0x68, 0xcf, 0x4e, 0xf9, 0x5f, 0xb3, 0x47, 0x08};
    // Both bodies are 64 bytes: 16 x 8 pixels at 4 bits, and 16 x 16 at 2 bits.
    const auto wide = decodePvr(pvr(0x19, 16, 8, four).get()), high = decodePvr(pvr(0x18, 16, 16, two).get());
    ASSERT_TRUE(wide && high);

    const struct {
        const PvrPixels& picture;
        int x, y;
        Bytes rgba;
    } cases[] = {
        {*wide, 0, 0, {82, 121, 131, 187}},  {*wide, 6, 3, {86, 195, 107, 165}},
        {*wide, 9, 4, {198, 142, 169, 159}}, {*wide, 12, 5, {120, 92, 116, 82}},
        {*wide, 15, 7, {102, 134, 124, 0}},  {*wide, 10, 7, {231, 55, 138, 255}},
        {*wide, 3, 7, {100, 138, 132, 228}}, {*high, 0, 0, {132, 146, 152, 178}},
        {*high, 1, 0, {104, 132, 144, 140}}, {*high, 6, 3, {82, 161, 214, 161}},
        {*high, 9, 4, {64, 112, 141, 144}},  {*high, 12, 5, {44, 113, 183, 89}},
        {*high, 5, 2, {102, 176, 236, 180}}, {*high, 3, 15, {106, 111, 108, 126}},
    };
    for (const auto& [picture, x, y, rgba] : cases) {
        // Both pictures are 16 wide, so (6, 3) starts at byte (3 * 16 + 6) * 4 = 216. The height
        // in the message, 8 or 16, tells which of the two failed.
        const uint8_t* const pixel = &picture.rgba[(y * 16 + x) * 4];
        EXPECT_THAT(Bytes(pixel, pixel + 4), ElementsAreArray(rgba))
            << picture.height << ": " << x << "," << y;
    }
}

TEST(Pvr, RefusesWhatItCantDecode) {
    const Bytes body(64);
    EXPECT_TRUE(decodePvr(pvr(0x12, 4, 4, body).get()));
    EXPECT_TRUE(decodePvr(pvr(0x19, 16, 8, body).get()));
    EXPECT_FALSE(decodePvr(pvr(0x19, 16, 16, body).get())) << "packed, and too short";
    // 12 x 8 pixels at 4 bits need only 48 bytes, so the length isn't what is wrong.
    EXPECT_FALSE(decodePvr(pvr(0x19, 12, 8, body).get())) << "packed, and no power of two";
    EXPECT_FALSE(decodePvr(pvr(0x14, 4, 4, body).get()));
    EXPECT_FALSE(decodePvr(pvr(0x12, 0, 4, body).get()));
    // 2^30 * 4 pixels of 4 bytes make 2^34, which is 0 in 32 bits; a check done in that width
    // would find 64 bytes plenty.
    EXPECT_FALSE(decodePvr(pvr(0x12, 0x40000000, 4, body).get())) << "the size in bytes overflows";
    EXPECT_FALSE(decodePvr(adopt(new Data(std::string("PVR!"))).get()));
    EXPECT_FALSE(decodePvr(nullptr));
}
