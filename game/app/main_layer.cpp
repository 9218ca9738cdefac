/*
 * Stands between the engine and the world: init() shows the splash, starts the world in this layer
 * and then forwards frames and touches to it. The splash stays until removeBack() is called.
 */
#include "game/app/main_layer.h"

#include <algorithm>

#include "engine/screen.h"
#include "engine/texture.h"
#include "game/app/world.h"
#include "game/core/utils.h"

using engine::Size;

bool MainLayer::init() {
    if (!Layer::init()) return false;
    showSplash();
    World::sharedInstance()->initWithScene(this);
    // Touches and frames are asked for only once the world is set up, as their handlers go
    // straight to it.
    setTouchEnabled(true);
    scheduleUpdate();
    return true;
}

std::string MainLayer::splashPicture() {
    const std::string picture = "Default-Landscape.png";
    return engine::Screen::shared().isRetina() ? Utils::getRetinaName(picture) : picture;
}

/// The picture covers the screen, whatever its shape.
void MainLayer::showSplash() {
    back = engine::Sprite::fromFile(splashPicture());
    // Without the picture the game starts all the same, just with no splash.
    if (!back) return;
    const Size screen = getContentSize(), size = back->getContentSize();
    // A 1000 by 500 screen and a 500 by 500 picture give factors 2 and 1; the larger makes it 1000
    // by 1000, with 250 cut off above and below.
    back->setScale(std::max(screen.width / size.width, screen.height / size.height));
    back->setPosition({screen.width / 2, screen.height / 2});
    addChild(back.get());
}

void MainLayer::removeBack() {
    if (!back) return;
    removeChild(back.get(), false);
    // Lets go of the sprite first, or its texture would still be in use during the purge.
    back = nullptr;
    engine::TextureStore::shared().purgeUnused();
}

void MainLayer::update(float dt) { World::sharedInstance()->update(dt); }

void MainLayer::touchesBegan(engine::TouchSet* touches, engine::Event* event) {
    World::sharedInstance()->touchesBegan(touches, event);
}

void MainLayer::touchesMoved(engine::TouchSet* touches, engine::Event* event) {
    World::sharedInstance()->touchesMoved(touches, event);
}

void MainLayer::touchesEnded(engine::TouchSet* touches, engine::Event* event) {
    World::sharedInstance()->touchesEnded(touches, event);
}
