#include "game/gui/widgets/sprite.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/canvas.h"
#include "game/core/image.h"
#include "game/gui/widgets/frame.h"

using engine::Sprite;
using engine::Texture;

GUISprite* GUISprite::spriteWithName(const std::string& name) {
    auto* const sprite = createStill<GUISprite>();
    sprite->setSprite(name);
    return sprite;
}

GUISprite* GUISprite::spriteWithClientTexture(Texture* texture) {
    auto* const sprite = createStill<GUISprite>();
    sprite->setSpriteWithTexture(texture);
    return sprite;
}

void GUISprite::update(float dt) {
    if (hilight) wake();
    if (hilight && picture) {
        hilightTime = std::fmod(hilightTime + dt, std::numbers::pi_v<float>);
        picture->setOpacity(int(opacity * (std::abs(std::cos(2 * hilightTime)) * 0.5f + 0.5f)));
    }
    GUIWidget::update(dt);
}

bool GUISprite::setSprite(const std::string& name, bool quiet) {
    if (!applyFrame(Image::getSpriteFrame(name))) applyTexture(Image::getTexture(name));
    updateSize();
    updateColorAndOpacity();
    report(quiet);
    return picture != nullptr;
}

bool GUISprite::setSpriteWithTexture(Texture* texture) {
    applyTexture(texture);
    updateSize();
    updateColorAndOpacity();
    report(false);
    return picture != nullptr;
}

bool GUISprite::applyFrame(engine::AtlasFrame* frame) {
    return show(frame ? engine::create<Sprite>(frame) : nullptr, frame && frame->isRetina());
}

bool GUISprite::applyTexture(Texture* texture) {
    return show(texture ? engine::create<Sprite>(texture) : nullptr, texture && texture->isRetina());
}

bool GUISprite::show(Sprite* sprite, bool retina) {
    if (picture) removeChild(picture.get());
    picture = sprite;
    if (!picture) return false;
    isRetina = retina;
    addChild(sprite, 1);
    return true;
}

void GUISprite::report(bool quiet) {
    GUIWidget* const owner = getDelegate();
    if (owner && (picture || !quiet)) owner->addWidgetAction(this, getDelegateId(), ImageSet, bool(picture));
}

float GUISprite::pointsPerPixel() const { return isRetina ? Image::m_retinaSpriteScale : 1; }

float GUISprite::getSpriteWidth() const {
    return picture ? picture->getContentSize().width * pointsPerPixel() : 0;
}

float GUISprite::getSpriteHeight() const {
    return picture ? picture->getContentSize().height * pointsPerPixel() : 0;
}

void GUISprite::updateSize() {
    if (!picture) return;
    const int width = int(getSpriteWidth() * std::abs(scaleX));
    const int height = int(getSpriteHeight() * std::abs(scaleY));
    setWidthAndHeight(width, height);
    picture->setScaleX(scaleX * pointsPerPixel());
    picture->setScaleY(scaleY * pointsPerPixel());
    picture->setRotation(rotation);
    if (rotation == 0) {
        picture->setAnchorPoint({0, 0});
        picture->setPosition({scaleX < 0 ? float(width) : 0, scaleY < 0 ? float(height) : 0});
    } else {
        picture->setAnchorPoint({0.5, 0.5});
        picture->setPosition({width / 2.f, height / 2.f});
    }
}

void GUISprite::updateColorAndOpacity() { applyColor(color); }

void GUISprite::applyColor(const engine::Rgb& shown) {
    if (!picture) return;
    picture->setColor(shown);
    picture->setOpacity(opacity);
    picture->setBlend(blend);
    picture->setSmooth(antiAlias);
    picture->texture()->setSmooth(false);
}

void GUISprite::setSpriteColor(const engine::Rgb& value) {
    color = value;
    updateColorAndOpacity();
}

void GUISprite::setSpriteOpacity(int value) {
    opacity = std::clamp(value, 0, 255);
    updateColorAndOpacity();
}

void GUISprite::setSpriteBlendFunc(const engine::BlendFunc& value) {
    blend = value;
    updateColorAndOpacity();
}

void GUISprite::setSpriteAntiAlias(bool value) {
    antiAlias = value;
    updateColorAndOpacity();
}

void GUISprite::setSpriteScale(float scale) {
    scaleX = scaleY = scale;
    updateSize();
}

void GUISprite::setSpriteScaleX(float scale) {
    scaleX = scale;
    updateSize();
}

void GUISprite::setSpriteScaleY(float scale) {
    scaleY = scale;
    updateSize();
}

void GUISprite::setSpriteRotation(float degrees) {
    rotation = degrees;
    updateSize();
}

void GUISprite::setCornerColor(Sprite::Corner corner, const engine::Rgba& tint) {
    if (picture) picture->setCornerColor(corner, tint);
}

void GUISprite::setAnimHilight(bool on) {
    hilight = on;
    wake();
    if (picture) picture->setOpacity(opacity);
}

boost::intrusive_ptr<GUISprite> GUISprite::copy() const {
    const auto sprite = engine::adopt(new GUISprite);
    engine::AtlasFrame* const frame = picture ? picture->frame() : nullptr;
    frame ? sprite->applyFrame(frame) : sprite->applyTexture(getTexture());
    sprite->scaleX = scaleX;
    sprite->scaleY = scaleY;
    sprite->rotation = rotation;
    sprite->opacity = opacity;
    sprite->antiAlias = antiAlias;
    sprite->updateSize();
    sprite->updateColorAndOpacity();
    return sprite;
}

Texture* GUISprite::mergeSprites(GUISprite* below, GUISprite* above, const engine::BlendFunc& blend) {
    if (!below || !above) return nullptr;
    const int width = below->getWidth(), height = below->getHeight();
    const std::vector parts{below->copy(), above->copy()};
    for (const auto& part : parts) part->setPosition(width / 2, height / 2, Place::Centre);
    parts[1]->setSpriteBlendFunc(blend);
    return engine::Canvas::paint(width, height, Image::m_retina, [parts] {
        for (const auto& part : parts) part->visit();
    });
}

GUISprite* GUIHelper::renderToSprite(GUIFrame* frame) {
    Texture* const texture = frame->contentToTexture(0, 0, 0, 0);
    if (!texture) return nullptr;
    GUISprite* const sprite = GUISprite::spriteWithClientTexture(texture);
    sprite->setSpriteScaleY(-1);
    return sprite;
}
