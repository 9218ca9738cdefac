#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <vector>

#include "engine/node.h"

/// Gives the arena its depth: when the look turns, its layers move by different amounts, and whatever stands
/// on the floor stays where it stands.
class Camera {
public:
    /// front: the layer with the floor and all that stands on it.
    void initCamera(engine::Node* mainNode, engine::Node* frontNode);
    /// The nodes are another's again.
    void reset();
    void setSize(int width, int height);

    // Null for none.
    void setSky(engine::Node* node) { sky = {node, {}}; }
    void setBg1(engine::Node* node) { bg1 = {node, {}}; }
    void setBg2(engine::Node* node) { bg2 = {node, {}}; }
    void setFloor(engine::Node* node) { floor = {node, {}}; }
    void addLocObject(engine::Node* node, float x, float y);
    /// They drift in front of all that stands on the floor.
    void addClouds(engine::Node* node);
    /// From now on the layers belong where they are.
    void initPositions();

    /// How far to the side one looks, in points.
    void move(float x);
    void zoom(float factor);
    /// The whole arena trembles for a moment.
    void shake();
    void update(float dt);

private:
    struct Placed {
        boost::intrusive_ptr<engine::Node> node;
        engine::Point initial;
    };

    void centralize(Placed& layer) const;

    engine::Node* mainNode = nullptr;
    engine::Node* frontNode = nullptr;
    Placed sky, bg1, bg2, floor;
    std::vector<Placed> locObjects;
    boost::intrusive_ptr<engine::Node> clouds;
    int width = 0, height = 0;
    float frontX = 0;  // of the front layer, when one looks straight on
    float shakeTime = 0;
    engine::Point shakeOrigin;
};

/// The next step of something that glides to its place; once in each frame.
float glide(float from, float to, float dt);
