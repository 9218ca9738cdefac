#include "game/gui/widgets/simple_gear.h"

#include <cmath>

#include "game/gui/widgets/sprite.h"

GUISimpleGear* GUISimpleGear::simpleGear(float speed) { return engine::create<GUISimpleGear>(speed); }

GUISimpleGear::GUISimpleGear(float speed)
    : back(GUISprite::spriteWithName("static/data/gui/loader/loader_small_back.png")), speed(speed) {
    GUISprite* const centre = GUISprite::spriteWithName("static/data/gui/loader/loader_small_center.png");
    setWidthAndHeight(back->getWidth(), back->getHeight());
    back->setSpriteAntiAlias(true);
    for (GUISprite* const part : {back, centre}) {
        part->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
        addWidget(part);
    }
}

void GUISimpleGear::update(float dt) {
    if (getIsEnabled() && isShown()) {
        angle = std::fmod(angle + speed * dt, 360.f);
        back->setSpriteRotation(angle);
    }
    GUIFrame::update(dt);
}
