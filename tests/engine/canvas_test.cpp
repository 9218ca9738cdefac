#include "engine/canvas.h"

#include <GLES/gl.h>
#include <gtest/gtest.h>

#include "tests/stage/stage.h"

using namespace engine;

namespace {

constexpr Rgba Black{0, 0, 0}, Red{255, 0, 0}, Green{0, 255, 0};

Sprite* square(const Rgba& colour, float x, float y, float size) {
    auto* texture = create<Texture>();
    texture->initWithRgba(&colour, 1, 1);
    auto* sprite = create<Sprite>(texture);
    sprite->setAnchorPoint({0, 0});
    sprite->setPosition({x, y});
    sprite->setScale(size);
    return sprite;
}

Rgba pixelOf(const Picture& picture, int x, int row) {
    const uint8_t* at = picture.pixels() + (size_t(row) * picture.width() + x) * 4;
    return {at[0], at[1], at[2], at[3]};
}

}  // namespace

TEST(Canvas, ShowsItselfUprightWhileItsTextureIsUpsideDown) {
    Stage stage(100, 100);
    const intrusive_ptr<Canvas> canvas = Canvas::create(20, 10);
    canvas->begin(0, 0, 0, 1);
    square(Red, 0, 0, 5)->visit();  // bottom left
    GLint stencilBits = 0;
    glGetIntegerv(GL_STENCIL_BITS, &stencilBits);
    EXPECT_EQ(stencilBits, 8) << "movies are masked with it";
    canvas->end();

    stage.add(canvas.get(), 10, 10);
    auto* plain = stage.add(create<Sprite>(canvas->texture()), 60, 55);
    stage.frame();
    EXPECT_EQ(stage.pixel(12, 12), Red);
    EXPECT_EQ(stage.pixel(12, 18), Black);
    EXPECT_EQ(stage.pixel(52, 58), Red);

    plain->setScaleY(-1);
    stage.frame();
    EXPECT_EQ(stage.pixel(52, 52), Red);

    const Picture* picture = canvas->readPicture();
    EXPECT_EQ(pixelOf(*picture, 2, 9), Red) << "the top row comes first";
    EXPECT_EQ(pixelOf(*picture, 2, 0), Black);
}

TEST(Canvas, NestsInADrawingWithoutATrace) {
    struct Painter : Node {
        intrusive_ptr<Canvas> outer = Canvas::create(20, 20), inner = Canvas::create(10, 10, true);
        void draw() override {
            outer->begin();
            square(Green, 0, 0, 20)->visit();
            inner->begin();
            square(Red, 0, 0, 10)->visit();
            Screen::shared().setScissor(0, 0, 50, 50);  // of the screen, not of the canvas
            inner->end();
            inner->visit();
            outer->end();
            outer->visit();
        }
    };
    Stage stage(100, 100);
    auto* painter = stage.add(create<Painter>(), 40, 40);
    struct Clip : Node {
        void draw() override {
            Screen::shared().setScissorTest(true);
            Screen::shared().setScissor(0, 0, 100, 55);
        }
    };
    stage.scene().addChild(create<Clip>(), -1);
    stage.frame();
    EXPECT_EQ(painter->inner->texture()->width(), 20);
    EXPECT_TRUE(painter->inner->texture()->isRetina());
    EXPECT_EQ(stage.pixel(45, 45), Red);
    EXPECT_EQ(stage.pixel(45, 52), Black) << "the clip that was set meanwhile holds afterwards";
    EXPECT_EQ(pixelOf(*painter->outer->readPicture(), 15, 0), Green);
}

TEST(Canvas, TextureOutlivesItAndNonsenseIsRefused) {
    Stage stage(50, 50);
    intrusive_ptr<Canvas> canvas = Canvas::create(50, 50);
    canvas->begin(0, 1, 0, 1);
    canvas->end();
    stage.add(create<Sprite>(canvas->texture()), 25, 25);
    canvas = nullptr;
    stage.frame();
    stage.frame();
    EXPECT_EQ(stage.pixel(25, 25), Green);

    EXPECT_EQ(Canvas::create(0, 10), nullptr);
    EXPECT_EQ(Canvas::create(10, -1), nullptr);
    EXPECT_EQ(Canvas::create(1 << 20, 10), nullptr);
}
