#include "engine/sprite.h"

#include <algorithm>

#include "engine/log.h"

namespace engine {

Sprite::Sprite() { setAnchorPoint({0.5, 0.5}); }
Sprite::Sprite(AtlasFrame* frame) : Sprite() { setFrame(frame); }
Sprite::Sprite(Texture* texture) : Sprite() { setTexture(texture); }

Sprite* Sprite::fromFile(const std::string& path) {
    Texture* texture = TextureStore::shared().addFile(path);
    return texture ? create<Sprite>(texture) : nullptr;
}

void Sprite::setFrame(AtlasFrame* frame) {
    picture = frame;
    if (!frame) return show(nullptr, {}, {}, {});
    show(frame->texture(), frame->rect(), frame->originalSize(), frame->offset());
}

void Sprite::setTexture(Texture* texture) {
    picture = nullptr;
    const Size size = texture ? texture->size() : Size();
    show(texture, {0, 0, size.width, size.height}, size, {});
}

void Sprite::show(Texture* texture, const Rect& rect, const Size& original, const Point& offset) {
    source = texture;
    place(rect, original, offset);
    recolour();
}

void Sprite::place(const Rect& rect, const Size& original, const Point& offset) {
    setContentSize(original);
    if (!source) return;
    const float left = offset.x, top = original.height - offset.y;
    const float right = left + rect.size.width, bottom = top - rect.size.height;
    const Rect part = source->coordinatesOf(rect);
    const float u0 = part.left(), u1 = part.right();
    float v0 = part.bottom(), v1 = part.top();  // rows count from the top
    if (flipY) std::swap(v0, v1);
    const auto put = [&](Corner corner, float x, float y, float u, float v) {
        corners[corner] = {x, y, corners[corner].colour, u, v};
    };
    put(BottomLeft, left, bottom, u0, v1);
    put(BottomRight, right, bottom, u1, v1);
    put(TopLeft, left, top, u0, v0);
    put(TopRight, right, top, u1, v0);
}

void Sprite::recolour() {
    for (Vertex& corner : corners) corner.colour = vertexColour(tint, alpha, blending);
}

void Sprite::setColor(const Rgb& colour) {
    tint = colour;
    recolour();
}

void Sprite::setOpacity(int opacity) {
    alpha = std::clamp(opacity, 0, 255);
    recolour();
}

void Sprite::setCornerColor(Corner corner, const Rgba& colour) {
    corners[corner].colour = vertexColour({colour.r, colour.g, colour.b}, colour.a, blending);
}

void Sprite::setBlend(const BlendFunc& function) {
    blending = function;
    recolour();
}

void Sprite::setFlipY(bool flip) {
    if (flipY == flip) return;
    flipY = flip;
    std::swap(corners[BottomLeft].v, corners[TopLeft].v);
    std::swap(corners[BottomRight].v, corners[TopRight].v);
}

void Sprite::draw() {
    if (source) drawQuads(corners, 1, {source->glName(), blending, smooth && !source->isSmooth()});
}

Batch::Batch(Texture* texture, int capacity) : source(texture) { sprites.reserve(capacity); }

void Batch::add(Sprite* sprite) {
    if (!sprite || !sprite->texture()) return;
    if (!source) source = sprite->texture();
    if (sprite->texture() != source) {
        log("batch of %s refuses a sprite of %s", source->debugName().c_str(),
            sprite->texture()->debugName().c_str());
        return;
    }
    if (sprite->blend() != blending) sprite->setBlend(blending);
    sprites.push_back(sprite);
}

void Batch::removeAll() { sprites.clear(); }

void Batch::setBlend(const BlendFunc& function) {
    blending = function;
    for (const auto& sprite : sprites) sprite->setBlend(function);
}

void Batch::draw() {
    if (!source) return;
    vertices.clear();
    for (const auto& sprite : sprites) {
        if (!sprite->getIsVisible()) continue;
        const Matrix place = sprite->transform();
        for (const Vertex& corner : sprite->corners) {
            const Point at = place * Point{corner.x, corner.y};
            vertices.push_back({at.x, at.y, corner.colour, corner.u, corner.v});
        }
    }
    drawQuads(vertices.data(), static_cast<int>(vertices.size()) / 4, {source->glName(), blending});
}

}  // namespace engine
