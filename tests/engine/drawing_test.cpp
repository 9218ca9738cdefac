#include <gtest/gtest.h>

#include <random>

#include "engine/gl.h"
#include "engine/sprite.h"
#include "tests/stage/stage.h"

using namespace engine;

namespace {

constexpr Rgba Black{0, 0, 0}, Red{255, 0, 0}, Green{0, 255, 0}, Blue{0, 0, 255}, White{};

/// Rows from the top.
Texture* texture(int width, std::vector<Rgba> pixels) {
    auto* result = create<Texture>();
    result->initWithRgba(pixels.data(), width, int(pixels.size()) / width);
    result->setSmooth(false);
    return result;
}

struct DrawingTest : testing::Test {
    Stage stage{64, 64};
    /// Red and green above, blue and white below.
    intrusive_ptr<Texture> four = texture(2, {Red, Green, Blue, White});

    /// The colours of the four quarters of a square, in the order of the texture.
    std::vector<Rgba> quarters(float left, float bottom, float size) {
        const float low = size / 4, high = size * 3 / 4;
        return {stage.pixel(left + low, bottom + high), stage.pixel(left + high, bottom + high),
                stage.pixel(left + low, bottom + low), stage.pixel(left + high, bottom + low)};
    }
};

using Colours = std::vector<Rgba>;

}  // namespace

TEST_F(DrawingTest, SpriteStandsUprightAroundItsMiddle) {
    auto* sprite = stage.add(create<Sprite>(four.get()), 20, 30);
    sprite->setScale(10);
    stage.frame();
    EXPECT_EQ(quarters(10, 20, 20), (Colours{Red, Green, Blue, White}));
    EXPECT_EQ(stage.pixel(9, 30), Black);
    EXPECT_EQ(stage.pixel(30, 30), Black);

    sprite->setScaleX(-10);
    stage.frame();
    EXPECT_EQ(quarters(10, 20, 20), (Colours{Green, Red, White, Blue}));

    sprite->setScale(10);
    sprite->setRotation(90);
    stage.frame();
    EXPECT_EQ(quarters(10, 20, 20), (Colours{Blue, Red, White, Green}));

    sprite->setIsVisible(false);
    stage.frame();
    EXPECT_EQ(quarters(10, 20, 20), (Colours{Black, Black, Black, Black}));
}

TEST_F(DrawingTest, TrimmedFrameIsDrawnAtItsOffset) {
    // The right half of the texture, out of a picture of 4 x 4 that had it in its upper left corner but one.
    auto* frame = create<AtlasFrame>(four.get(), Rect(1, 0, 1, 2), Size{4, 4}, Point{1, 0});
    auto* sprite = stage.add(create<Sprite>(frame));
    EXPECT_EQ(sprite->getContentSize(), (Size{4, 4}));
    sprite->setAnchorPoint({0, 0});
    sprite->setScale(10);
    stage.frame();
    EXPECT_EQ(stage.pixel(15, 35), Green);
    EXPECT_EQ(stage.pixel(15, 25), White);
    EXPECT_EQ(stage.pixel(15, 15), Black);
    EXPECT_EQ(stage.pixel(5, 35), Black);
    EXPECT_EQ(stage.pixel(25, 35), Black);
}

TEST_F(DrawingTest, NeighboursInTheAtlasDontShineIn) {
    // One and a half pixels of the screen for each: they lie on the edge between two of the texture.
    std::vector<Rgba> pixels(8 * 8, Red);
    for (int i = 0; i < 16; ++i) pixels[(2 + i / 4) * 8 + 2 + i % 4] = Green;
    auto* frame = create<AtlasFrame>(texture(8, pixels), Rect(2, 2, 4, 4));
    for (int i = 0; i < 16; ++i) {
        auto* sprite = stage.add(create<Sprite>(frame), 8.f + i % 4 * 12.5f, 8.f + i / 4 * 12.5f);
        sprite->setScale(0.75f * (1 + i % 3));
    }
    stage.frame();
    for (int i = 0; i < 64 * 64; ++i) {
        ASSERT_EQ(stage.pixel(i % 64 + 0.5f, i / 64 + 0.5f).r, 0) << i % 64 << ", " << i / 64;
    }
}

TEST_F(DrawingTest, OneSmoothSpriteLeavesTheOthersOfItsTextureSharp) {
    for (const int x : {10, 30, 50}) {
        auto* sprite = stage.add(create<Sprite>(four.get()), float(x), 30);
        sprite->setScale(8);
        sprite->setSmooth(x == 30);
    }
    stage.frame();
    const auto colour = [&](float x) { return stage.pixel(x - 0.5f, 36.5f); };  // beside the green half
    EXPECT_EQ(colour(10), Red);
    EXPECT_GT(colour(30).g, 64);
    EXPECT_EQ(colour(50), Red);
}

TEST_F(DrawingTest, BatchDrawsWhatItsSpritesWould) {
    const auto make = [&](float x, float turn) {
        auto* sprite = create<Sprite>(four.get());
        sprite->setPosition({x, 16});
        sprite->setScale(8);
        sprite->setRotation(turn);
        sprite->setOpacity(102);
        sprite->setColor({255, 128, 255});
        return sprite;
    };
    const intrusive_ptr<Sprite> sprites[] = {make(16, 0), make(40, 180)};
    auto* batch = stage.add(create<Batch>(), 0, 32);
    for (const auto& sprite : sprites) {
        stage.scene().addChild(sprite.get());
        batch->add(sprite.get());
    }
    stage.frame();
    const Colours first = quarters(8, 8, 16), second = quarters(32, 8, 16);
    EXPECT_EQ(first.front(), (Rgba{102, 0, 0}));
    EXPECT_EQ(second.back(), first.front());
    EXPECT_EQ(quarters(8, 40, 16), first);
    EXPECT_EQ(quarters(32, 40, 16), second);

    batch->add(create<Sprite>(texture(1, {White})));
    EXPECT_EQ(batch->count(), 2) << "one texture for each batch";
}

TEST_F(DrawingTest, OpacityFollowsTheBlending) {
    auto* sprite = stage.add(create<Sprite>(texture(1, {White})), 32, 32);
    sprite->setScale(64);
    const auto colour = [&](BlendFunc blend) {
        sprite->setBlend(blend);
        stage.frame();
        return stage.pixel(32, 32);
    };
    sprite->setOpacity(51);
    EXPECT_EQ(colour({1, 771}), (Rgba{51, 51, 51}));
    EXPECT_EQ(colour({770, 771}), (Rgba{51, 51, 51}));
    EXPECT_EQ(colour({1, 1}), (Rgba{51, 51, 51}));
}

TEST_F(DrawingTest, ChildrenBelowZeroAreDrawnFirstHoweverDeep) {
    Node* deepest = &stage.scene();
    for (int depth = 0; depth < 60; ++depth) {
        Node* next = create<Node>();
        next->setPosition({0.5, 0});
        deepest->addChild(next);
        deepest = next;
    }
    const auto square = [&](Rgba colour, float x, int z) {
        auto* sprite = create<Sprite>(texture(1, {colour}));
        sprite->setScale(10);
        sprite->setPosition({x, 10});
        deepest->addChild(sprite, z);
        return sprite;
    };
    Sprite* parent = square(Green, 0, 0);
    auto* below = create<Sprite>(texture(1, {Red}));
    below->setPosition({0.9, 0.5});
    parent->addChild(below, -1);
    stage.frame();
    EXPECT_EQ(stage.pixel(34, 10), Green);
    EXPECT_EQ(stage.pixel(36, 10), Red);
    stage.frame();
    EXPECT_EQ(stage.pixel(34, 10), Green) << "the matrix came back";
}

TEST_F(DrawingTest, LooseNodeIsDrawnInTheCurrentSpace) {
    struct Painter : Node {
        intrusive_ptr<Sprite> loose;
        void draw() override {
            const Space aside(Point{20, 0});
            loose->visit();
        }
    };
    auto* painter = stage.add(create<Painter>(), 10, 10);
    painter->loose = create<Sprite>(texture(1, {Blue}));
    painter->loose->setScale(4);
    stage.frame();
    EXPECT_EQ(stage.pixel(30, 10), Blue);
}

TEST_F(DrawingTest, PictureSurvivesALostSurface) {
    stage.add(create<Sprite>(four.get()), 32, 32)->setScale(20);
    stage.frame();
    const Colours before = quarters(12, 12, 40);
    EXPECT_EQ(before, (Colours{Red, Green, Blue, White}));
    int restored = 0;
    Screen::shared().onRestore([&] { ++restored; });
    stage.loseSurface();
    stage.frame();
    EXPECT_EQ(quarters(12, 12, 40), before);
    EXPECT_EQ(restored, 1);
}

TEST_F(DrawingTest, WhatOverlapsKeepsItsOrderHoweverItIsDrawn) {
    struct Plain : Node {
        void draw() override {
            glColor4f(1, 1, 1, 1);
            flushQuads();
            glDisable(GL_TEXTURE_2D);
            glDisableClientState(GL_COLOR_ARRAY);
            glDisableClientState(GL_TEXTURE_COORD_ARRAY);
            const float corners[] = {0, 0, 1, 0, 0, 1, 1, 1};
            glVertexPointer(2, GL_FLOAT, 0, corners);
            glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
            glEnableClientState(GL_TEXTURE_COORD_ARRAY);
            glEnableClientState(GL_COLOR_ARRAY);
            glEnable(GL_TEXTURE_2D);
        }
    };
    const Rgba colours[] = {Red, Green, Blue, White};
    std::vector<intrusive_ptr<Texture>> textures;
    for (const Rgba& colour : colours) textures.push_back(texture(1, {colour}));
    std::vector<Rgba> expected(64 * 64, Black);
    std::mt19937 random(1);
    const auto upTo = [&](int most) { return int(random() % (most + 1)); };
    for (int i = 0; i < 300; ++i) {
        const int x = upTo(60), y = upTo(60), width = 1 + upTo(12), height = 1 + upTo(12), colour = upTo(3);
        const bool plain = colour == 3 && i % 8 == 0;
        Node* node = plain ? static_cast<Node*>(create<Plain>()) : create<Sprite>(textures[colour].get());
        node->setAnchorPoint({0, 0});
        node->setScaleX(float(width));
        node->setScaleY(float(height));
        stage.add(node, float(x), float(y));
        for (int row = y; row < std::min(y + height, 64); ++row) {
            for (int column = x; column < std::min(x + width, 64); ++column) {
                expected[row * 64 + column] = colours[colour];
            }
        }
    }
    stage.frame();
    for (int i = 0; i < 64 * 64; ++i) {
        ASSERT_EQ(stage.pixel(i % 64 + 0.5f, i / 64 + 0.5f), expected[i]) << i % 64 << ", " << i / 64;
    }
}
