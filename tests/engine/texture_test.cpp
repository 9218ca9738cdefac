/*
 * Exercises the shared texture and frame stores on a 32 x 32 stage: what keeps an entry alive,
 * when its GL texture goes, and what returns after the surface is lost. Pictures are built from
 * raw bytes, and atlases from nested dictionaries that readAtlas turns into frames. Results show
 * in the stores' answers or in pixels read after stage.frame(), which also carries out deferred
 * deletions.
 */
#include "engine/texture.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/files.h"
#include "engine/gl.h"
#include "engine/sprite.h"
#include "tests/stage/stage.h"

using namespace engine;

namespace {

Picture* picture(const std::vector<uint8_t>& bytes, int width, int height) {
    auto* result = create<Picture>();
    result->initWithImageData(bytes.data(), int(bytes.size()), Picture::Format::Raw, width, height);
    return result;
}

/// An atlas file's content: each name with its fields as "key value key value".
Dictionary* atlas(const std::map<std::string, std::map<std::string, std::string>>& frames) {
    auto* descriptions = create<Dictionary>();
    for (const auto& [name, fields] : frames) {
        auto* description = create<Dictionary>();
        for (const auto& [key, value] : fields) description->set(key, create<String>(value));
        descriptions->set(name, description);
    }
    auto* result = create<Dictionary>();
    result->set("frames", descriptions);
    return result;
}

struct TextureTest : testing::Test {
    Stage stage{32, 32};
    TextureStore& textures = TextureStore::shared();
    FrameStore& frames = FrameStore::shared();
    const std::vector<uint8_t> grey = std::vector<uint8_t>(2 * 2 * 4, 128);
};

}  // namespace

TEST_F(TextureTest, StoreKeepsOneTextureForEachKeyWhileItIsUsed) {
    const intrusive_ptr<Texture> used = textures.add(picture(grey, 2, 2), "used");
    textures.add(picture(grey, 2, 2), "unused");
    EXPECT_EQ(textures.add(nullptr, "used"), used) << "a known key needs no picture";
    EXPECT_EQ(textures.add(nullptr, "new"), nullptr);
    textures.purgeUnused();
    EXPECT_EQ(textures.find("unused"), nullptr);
    EXPECT_EQ(textures.count(), 1);

    const size_t before = textures.totalBytes();
    // The texture stays the same object and only its content changes. At four bytes a pixel, 4 x 4
    // takes 64 where 2 x 2 took 16, so the total grows by 48.
    EXPECT_EQ(textures.restore("used", picture(std::vector<uint8_t>(4 * 4 * 3), 4, 4)), used);
    EXPECT_EQ(used->width(), 4);
    EXPECT_EQ(textures.totalBytes(), before + 48);
    EXPECT_EQ(textures.restore("unused", picture(grey, 2, 2)), nullptr);

    // An alias is an entry of its own and outlives the removal of the first key.
    textures.alias("used", "other name");
    textures.remove("used");
    EXPECT_EQ(textures.find("other name"), used);
    EXPECT_FALSE(create<Texture>()->initWithRgba(grey.data(), 1 << 20, 1));
}

TEST_F(TextureTest, ColoursOfASeparateAlphaPlaneAreCutToIt) {
    // Alpha 100 caps the colours: 255 becomes 100, while 100 and 10 stay. Multiplying instead
    // would turn 100 into 39.
    const std::vector<uint8_t> bright = {255, 100, 10, 100};
    stage.add(create<Sprite>(textures.add(picture(bright, 1, 1), "bright")), 16, 16)->setScale(32);
    stage.frame();
    EXPECT_EQ(stage.pixel(16, 16), (Rgba{100, 100, 10}));
}

TEST_F(TextureTest, LastReferenceMayDropOnAWorker) {
    const auto name = textures.add(picture(grey, 2, 2), "shared")->glName();
    // The worker drops the last reference, yet GL can be called only where the context is current.
    // So the name must still exist after join() and go with the next frame on the stage's thread.
    std::thread worker([&] {
        const auto texture = textures.find("shared");
        textures.remove("shared");
    });
    worker.join();
    EXPECT_TRUE(glIsTexture(name));
    stage.frame();
    EXPECT_FALSE(glIsTexture(name));
}

TEST_F(TextureTest, FramesStayWhileTheyArePinnedOrUsed) {
    const intrusive_ptr<Texture> old = textures.add(picture(grey, 2, 2), "old");
    const intrusive_ptr<Texture> young = textures.add(picture(grey, 2, 2), "young");
    const std::map<std::string, std::string> area = {{"x", "1"}, {"y", "0"}, {"width", "1"}, {"height", "2"}};
    auto trimmed = area;
    trimmed.insert({{"offsetX", "3"}, {"originalWidth", "10"}, {"originalHeight", "4"}});

    frames.add(readAtlas(atlas({{"both", area}, {"a", trimmed}, {"b", area}}), old.get()));
    const auto a = frames.find("a");
    EXPECT_EQ(a->rect(), Rect(1, 0, 1, 2));
    EXPECT_EQ(a->originalSize(), (Size{10, 4}));
    EXPECT_EQ(a->offset(), (Point{3, 0}));

    frames.pinAll(old.get());
    frames.add(readAtlas(atlas({{"both", area}}), young.get()));
    frames.unpinAll(old.get());
    frames.unpinAll(old.get());
    // After the calls for old, "b" has nothing left to keep it, "a" is kept by the local pointer,
    // and "both" escapes because it was added again for young, which calls for old don't reach.
    frames.purgeUnused();
    EXPECT_EQ(frames.find("b"), nullptr);
    EXPECT_EQ(frames.find("a"), a);
    ASSERT_NE(frames.find("both"), nullptr) << "it belongs to the newer texture";
    EXPECT_EQ(frames.find("both")->texture(), young);

    frames.remove(atlas({{"both", area}}));
    EXPECT_EQ(frames.find("both"), nullptr);
}

TEST_F(TextureTest, AfterALostSurfacePicturesComeBackFromTheirFiles) {
    const auto path = Files::writablePath() + "colour.png";
    const auto paint = [&](Rgba colour) {
        const std::vector<uint8_t> pixel = {colour.r, colour.g, colour.b};
        ASSERT_TRUE(picture(pixel, 1, 1)->savePng(path));
    };
    const Rgba red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255};
    const auto colours = [&] {
        stage.frame();
        return std::pair(stage.pixel(8, 16), stage.pixel(24, 16));
    };

    paint(red);
    const intrusive_ptr<Texture> drawn = create<Texture>();
    drawn->initWithRgba(&blue, 1, 1);
    // Scaled to 16, the two one-pixel sprites fill the left and right halves, where colours()
    // samples at 8 and 24.
    stage.add(create<Sprite>(textures.addFile(path)), 8, 16)->setScale(16);
    stage.add(create<Sprite>(drawn.get()), 24, 16)->setScale(16);
    EXPECT_EQ(colours(), std::pair(red, blue));

    paint(green);  // tells what was read again
    // Here the drawn pixels can still be saved before the surface goes; with true, further down,
    // there is no chance to, and only the picture with a file returns.
    stage.loseSurface();
    EXPECT_EQ(colours(), std::pair(green, blue));
    paint(red);
    stage.loseSurface(true);
    EXPECT_EQ(colours(), std::pair(red, Rgba{0, 0, 0})) << "nobody could read back what was only drawn";
}
