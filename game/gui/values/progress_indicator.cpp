/*
 * Shows progress as a disc sector drawn between sprites. init() must come first: it makes the
 * pictures and takes the size from the gear, and update() and draw() do no work of their own
 * without them. update() turns the gear, draw() paints the disc from progress.
 */
#include "game/gui/values/progress_indicator.h"

#include <GLES/gl.h>

#include <numbers>

#include "game/core/image.h"
#include "game/gui/widgets/sprite.h"

static constexpr int Segments = 20;

bool GUIProgressIndicator::init(const std::string& gearPicture, const std::string& emptyPicture,
                                const std::string& topPicture, const engine::Rgb& color) {
    gear = GUISprite::spriteWithName(gearPicture);
    empty = GUISprite::spriteWithName(emptyPicture);
    top = GUISprite::spriteWithName(topPicture);
    discColor = color;
    setWidthAndHeight(gear->getWidth(), gear->getHeight());
    // gear gets -2, empty -1 and top 0; the negative ones lie below what draw() paints.
    int z = -2;
    for (GUISprite* const picture : {gear, empty, top}) {
        picture->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
        addChild(picture, z++);
    }
    return true;
}

bool GUIProgressIndicator::initLogin() {
    // One turn in five seconds. After a plain init() speed stays 0 and the gear rests.
    speed = 0.2f;
    const std::string folder = "static/data/gui/loader/";
    return init(folder + "loader_gear.png", folder + "loader_empty.png", folder + "loader_top.png",
                {143, 184, 43});
}

void GUIProgressIndicator::setColor(const engine::Rgb& color) {
    for (GUISprite* const picture : {gear, empty, top}) {
        if (picture) picture->setSpriteColor(color);
    }
}

void GUIProgressIndicator::setIsEnabled(bool enabled) {
    GUIWidget::setIsEnabled(enabled);
    setColor(enabled ? engine::Rgb{255, 255, 255} : engine::Rgb{128, 128, 128});
}

void GUIProgressIndicator::update(float dt) {
    GUIWidget::update(dt);
    if (!gear || staticMode || !isShown()) return;
    gear->setSpriteRotation(gear->getSpriteRotation() - 360 * speed * dt);
}

/// After the pictures below, before the one on top.
void GUIProgressIndicator::draw() {
    if (!empty) return;
    // Half the average side: 40 by 40 gives 20, and 19 in static mode, where the bool counts as 1.
    const float radius = float((empty->getWidth() + empty->getHeight()) / 4 - staticMode);
    const float noon = std::numbers::pi_v<float> / 2;
    const float filled = 2 * std::numbers::pi_v<float> * progress;
    glColor4ub(discColor.r, discColor.g, discColor.b, 255);
    // Starting from noon, a progress of 0.25 reaches three o'clock, or nine o'clock in static
    // mode.
    Image::fillArc(getWidth() / 2, getHeight() / 2, radius, Segments,
                   staticMode ? noon + filled : noon - filled, noon);
}
