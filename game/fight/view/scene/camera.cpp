/*
 * Shifts, skews and scales the layers of the arena so that a flat scene seems deep. Once the
 * layers are handed over, initPositions() or zoom() notes where they belong, and move() reckons
 * from those notes, so its calls don't add up. zoom() centres the layers anew, and a sideways look
 * shows on them again only after the next move(). The shake is separate: it displaces the main
 * node alone and needs update() to run and end.
 */
#include "game/fight/view/scene/camera.h"

#include <cmath>
#include <numbers>

#include "engine/screen.h"
#include "game/core/utils.h"

namespace {

constexpr float ShakeTime = 0.6f;  // seconds
constexpr float NormalFactor = 0.3989423f;

float drawnHeight(const engine::Node& node) { return node.getContentSize().height * node.getScaleY(); }

void setX(engine::Node* node, float x) {
    if (node) node->setPosition({x, node->getPosition().y});
}

}  // namespace

// Each call covers about a tenth of what is left, and dt adds little: from 0 to 100 with dt 1,
// stepped is 0.1 and the result 10.09. The speed therefore hangs on how often it is called. Within
// 0.05 it returns the goal itself, so the glide ends.
float glide(float from, float to, float dt) {
    if (std::abs(to - from) < 0.05f) return to;
    const float stepped = from + (to > from ? dt : -dt) * 0.1f;
    return 0.1f * to + 0.9f * stepped;
}

void Camera::initCamera(engine::Node* newMainNode, engine::Node* newFrontNode) {
    mainNode = newMainNode;
    frontNode = newFrontNode;
    reset();
}

void Camera::reset() {
    locObjects.clear();
    sky = bg1 = bg2 = floor = {};
    clouds = nullptr;
}

void Camera::setSize(int newWidth, int newHeight) {
    width = newWidth;
    height = newHeight;
}

void Camera::addLocObject(engine::Node* node, float x, float y) {
    if (node) locObjects.push_back({node, {x, y}});
}

void Camera::addClouds(engine::Node* node) {
    clouds = node;
    // Needs initCamera() first, as the front node is used unchecked.
    if (node) frontNode->addChild(node);
}

void Camera::initPositions() {
    if (!width || !height) return;
    const engine::Point front = frontNode->getPosition();
    if (clouds) {
        clouds->setAnchorPoint({0, 1});
        clouds->setPosition({-std::abs(float(width) - clouds->getContentSize().width) / 2 - front.x,
                             float(height) + front.y});
    }
    frontX = front.x;
    // The floor is left out: move() only skews it and reads its height on the screen afresh.
    for (Placed* const layer : {&bg1, &bg2, &sky})
        if (layer->node) layer->initial = layer->node->getPosition();
}

void Camera::move(float x) {
    // For x = 180 depth is 10: the front and bg1 go 10 one way, bg2 6.67 and the sky 5 the other
    // way.
    const float depth = x / 18;
    if (floor.node) {
        // For x = 90 and a floor drawn 300 high the slope is 0.3, so an object noted 100 above the
        // floor's own y goes 30 to the left.
        const float slope = x / drawnHeight(*floor.node);
        floor.node->setSkewX(-slope * 180 / std::numbers::pi_v<float>);
        const float base = floor.node->getPosition().y;
        for (const Placed& it : locObjects) setX(it.node.get(), it.initial.x - slope * (it.initial.y - base));
    }
    setX(frontNode, frontX + depth);
    setX(bg1.node.get(), bg1.initial.x + depth);
    setX(bg2.node.get(), bg2.initial.x - 2 * depth / 3);
    setX(sky.node.get(), sky.initial.x - depth / 2);
}

void Camera::zoom(float factor) {
    const float floorWidth = floor.node ? floor.node->getContentSize().width : 0;
    frontNode->setScale(factor);
    // Half of the scaled floor goes to each side of the middle: width 1000, floor 1200 and factor
    // 1.5 give 500 - 900 = -400.
    frontX = float(width / 2) - floorWidth * factor / 2;
    setX(frontNode, frontX);
    for (Placed* const layer : {&bg1, &bg2}) {
        if (!layer->node) continue;
        layer->node->setScale(factor);
        layer->node->setPosition(
            {layer->node->getPosition().x, frontNode->getPosition().y + drawnHeight(*layer->node)});
        // Comes after the scale and the new y, since it uses the one and notes the other.
        centralize(*layer);
    }
    if (!sky.node) return;
    sky.node->setScale((factor - 1) / 20 + 1);
    centralize(sky);
}

void Camera::centralize(Placed& layer) const {
    const float drawnWidth = layer.node->getContentSize().width * layer.node->getScaleX();
    setX(layer.node.get(), float(width / 2) - drawnWidth / 2);
    layer.initial = layer.node->getPosition();
}

void Camera::shake() {
    // During a shake the node is already displaced, so a second one keeps the first origin.
    if (shakeTime <= 0) shakeOrigin = mainNode->getPosition();
    shakeTime = ShakeTime;
}

void Camera::update(float dt) {
    if (shakeTime <= 0) return;
    shakeTime -= dt;
    if (shakeTime <= 0) return mainNode->setPosition(shakeOrigin);
    // Falls from 0.4 to 0.2 while the shake lasts. A weight is above 0 and at most 1, so x strays
    // about 2.5 to either side of the origin.
    const float spread = shakeTime / 3 + 0.2f;
    const auto weight = [&] {
        const float u = float(Utils::getRandom(0, 1000) - 1000) / 1000;
        return std::exp(-u * u / (2 * spread * spread));
    };
    const float x = shakeOrigin.x + 2 * weight() / NormalFactor - 2.5f;
    const float y = shakeOrigin.y + 2 * weight() / NormalFactor - 5;
    mainNode->setPosition({x, std::max(y, engine::Screen::shared().windowSize().height)});
}
