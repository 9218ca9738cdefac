/*
 * Draws nodes off screen and turns the result into a bit mask, a texture or a picture. For a mask,
 * the node and all below it are measured, the node is stretched so that its box fills the wanted
 * size, and the alpha of the drawing is compared with a threshold. TextureCreator draws the
 * children of a node instead of the node itself. Nodes are changed in place for the drawing and
 * get their old values back afterwards.
 */
#include "game/assets/swf/mask_creator.h"

#include <GLES/gl.h>

#include <algorithm>

using namespace engine;

namespace {

/// Draws a node head down with its origin at another place of the open canvas.
void drawFlipped(Node* node, const Point& place) {
    const Point position = node->getPosition();
    const float scale = node->getScaleY();
    node->setPosition(place);
    // Only the sign changes, so the y scale that engineImage has just set still counts: 2 is drawn
    // as -2.
    node->setScaleY(-scale);
    node->visit();
    node->setPosition(position);
    node->setScaleY(scale);
}

}  // namespace

Mask<bool> MaskCreator::transparencyBitMask(Node* node, Vec2<int> size, int threshold) {
    Mask<bool> mask;
    mask.resize(size.x, size.y);
    const auto picture = engineImage(node, size);
    // The mask has its full size by now with no bit set, so a failed drawing looks like a fully
    // transparent one.
    if (!picture) return mask;

    // Pixels are four bytes with alpha last. In a picture 10 wide, the alpha of pixel (2, 1) is
    // byte 3 + 12 * 4 = 51.
    const uint8_t* alpha = picture->pixels() + 3;
    for (int y = 0; y < size.y; ++y) {
        // The comparison is strict: threshold 0 sets everything that isn't fully transparent, 255
        // sets nothing.
        for (int x = 0; x < size.x; ++x, alpha += 4) mask.set(x, y, *alpha > threshold);
    }
    return mask;
}

intrusive_ptr<Picture> MaskCreator::engineImage(Node* node, Vec2<int> size) {
    const Rect box = boundingBox(node);
    Canvas* canvas = Canvas::create(size.x, size.y);
    // An empty box would mean a division by zero below.
    if (!canvas || box.size.width <= 0 || box.size.height <= 0) return nullptr;

    const float rotation = node->rotation(), scaleX = node->getScaleX(), scaleY = node->getScaleY();
    node->setRotation(0);
    // Replaces the node's scale instead of multiplying it. A box of 200 by 100 for a mask of 100
    // by 100 gives 0.5 across and 1 down, so proportions aren't kept.
    node->setScaleX(size.x / box.size.width);
    node->setScaleY(size.y / box.size.height);
    canvas->begin();
    drawFlipped(node, {-node->getPosition().x, node->getPosition().y});
    canvas->end();
    node->setRotation(rotation);
    node->setScaleX(scaleX);
    node->setScaleY(scaleY);
    return canvas->readPicture();
}

Texture* MaskCreator::texture(Node* node, Vec2<int> size, int threshold) {
    return texture(transparencyBitMask(node, size, threshold));
}

Texture* MaskCreator::texture(const Mask<bool>& mask) {
    std::vector<uint8_t> pixels;
    pixels.reserve(size_t(mask.width) * mask.height * 4);
    for (int y = 0; y < mask.height; ++y) {
        for (int x = 0; x < mask.width; ++x) {
            // A set bit becomes opaque green (0, 255, 0, 255), a clear one becomes transparent
            // black.
            const uint8_t value = mask.at(x, y) ? 255 : 0;
            pixels.insert(pixels.end(), {0, value, 0, value});
        }
    }
    auto* texture = create<Texture>();
    texture->initWithRgba(pixels.data(), mask.width, mask.height);
    texture->setSmooth(false);
    return texture;
}

Rect MaskCreator::boundingBox(Node* node) {
    const auto points = boundPointsIC(node);
    // There is always something to compare, as boundPoints gives four corners even for an empty
    // node.
    const auto [left, right] =
        std::minmax_element(points.begin(), points.end(), [](auto& a, auto& b) { return a.x < b.x; });
    const auto [low, high] =
        std::minmax_element(points.begin(), points.end(), [](auto& a, auto& b) { return a.y < b.y; });
    return {left->x, low->y, right->x - left->x, high->y - low->y};
}

std::vector<Point> MaskCreator::boundPoints(Node* node) {
    const auto [width, height] = node->getContentSize();
    // Only the origin goes through toWorld. The content size is added as it is, without the node's
    // own scale.
    const auto [x, y] = node->toWorld({0, 0});
    return {{x, -y}, {x + width, -y}, {x + width, height - y}, {x, height - y}};
}

std::vector<Point> MaskCreator::boundPointsIC(Node* node) {
    auto points = boundPoints(node);
    for (const auto& child : node->children()) {
        // Each node of the tree adds four points: a node with two childless children gives 12.
        const auto inner = boundPointsIC(child.get());
        points.insert(points.end(), inner.begin(), inner.end());
    }
    return points;
}

Texture* TextureCreator::createTexture(Node* node, int format) {
    const auto [width, height] = node->getContentSize();
    Canvas* canvas = Canvas::create(int(width), int(height), false, format);
    if (!canvas) return nullptr;
    canvas->begin();
    for (const auto& child : node->children()) {
        // Turns the height upside down along with the child: in a canvas 100 high, a child at y 30
        // is drawn at 70.
        drawFlipped(child.get(), {child->getPosition().x, height - child->getPosition().y});
    }
    canvas->end();
    return canvas->texture();
}

intrusive_ptr<Picture> TextureCreator::createEngineImage(Node* node) {
    Canvas* canvas = Canvas::create(int(node->getContentSize().width), int(node->getContentSize().height));
    if (!canvas) return nullptr;
    canvas->begin();
    for (const auto& child : node->children()) {
        drawFlipped(child.get(), {-child->getPosition().x, child->getPosition().y});
    }
    canvas->end();
    return canvas->readPicture();
}

Sprite* TextureCreator::createPrerenderedSprite(Node* node, int format) {
    Texture* texture = createTexture(node, format);
    return texture ? create<Sprite>(texture) : nullptr;
}
