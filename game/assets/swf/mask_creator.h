#pragma once

#include <vector>

#include "engine/canvas.h"

template <class T>
struct Vec2 {
    T x{}, y{};
};

template <class T>
class Mask;

/// One bit for each pixel, row by row.
template <>
class Mask<bool> {
public:
    void resize(int columns, int rows) {
        width = columns;
        height = rows;
        bits.assign(size_t(width) * height, false);
    }
    bool at(int x, int y) const { return bits[size_t(y) * width + x]; }
    void set(int x, int y, bool value) { bits[size_t(y) * width + x] = value; }

    int width = 0, height = 0;

private:
    std::vector<bool> bits;
};

/// Finds out where a node is opaque, by drawing it off screen.
class MaskCreator {
public:
    /// Set where the alpha of the drawing exceeds the threshold. The node's box fills the whole mask; the
    /// first row is the lowest one of the drawing.
    static Mask<bool> transparencyBitMask(engine::Node* node, Vec2<int> size, int threshold);
    /// Null when the device can't draw off screen at that size.
    static engine::intrusive_ptr<engine::Picture> engineImage(engine::Node* node, Vec2<int> size);

    /// A mask to look at: green where it is set.
    static engine::Texture* texture(engine::Node* node, Vec2<int> size, int threshold);
    static engine::Texture* texture(const Mask<bool>& mask);

    /// Around the content of the node and all below it. y runs down from the scene's bottom, so it is
    /// negative.
    static engine::Rect boundingBox(engine::Node* node);
    static std::vector<engine::Point> boundPoints(engine::Node* node);
    static std::vector<engine::Point> boundPointsIC(engine::Node* node);
};

/// Draws the children of a node off screen, into an area of the node's content size.
class TextureCreator {
public:
    /// Null when the device can't draw off screen at that size.
    static engine::Texture* createTexture(engine::Node* node, int format);
    static engine::intrusive_ptr<engine::Picture> createEngineImage(engine::Node* node);
    static engine::Sprite* createPrerenderedSprite(engine::Node* node, int format);
};
