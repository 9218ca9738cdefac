#pragma once

#include <memory>
#include <string>

#include "engine/texture.h"
#include "game/assets/resources/file_request.h"
#include "game/fight/view/scene/camera.h"

namespace engine {
class XmlNode;
}

/// The place where the fight is seen: sky, backgrounds, floor, scenery, and the two duels between them. Tells
/// its listeners that it can be shown (EvtArenaGraphicsLoaded). That always comes: what can't be had leaves
/// an empty scene.
class Arena : public engine::Node, public EventDispatcher {
public:
    static Arena* createArena(engine::Node* nearPair, engine::Node* distantPair);
    Arena(engine::Node* nearPair, engine::Node* distantPair);

    /// The one of the fight's area.
    void load();
    void loadFromTar(const std::string& path);
    void unload();

    /// Slides to that place.
    void moveArenaTo(float x) { slideTarget = x; }
    /// How far to the side one looks; no further than the arena allows.
    void moveCameraTo(float x);
    void zoomCamera(float factor) { camera.zoom(factor); }
    /// By its owner, once in each frame.
    void update(float dt) override;

private:
    struct LibObject {
        std::string type;
        engine::Point position;
        boost::intrusive_ptr<engine::Node> sprite;
    };

    void unpack(engine::Data* archive);
    void graphicsLoaded(const engine::XmlNode& description, const engine::AtlasFrames& pictures);
    void attachLayer(const LibObject& layer);
    void stand(engine::Node* node, const engine::Point& position);
    void endLoading();

    const boost::intrusive_ptr<engine::Node> nearPair, distantPair;
    const boost::intrusive_ptr<engine::Node> backLayer, frontLayer;
    Camera camera;
    float slideTarget = 0, slidePosition = 0;

    FileRequest file;
    std::shared_ptr<bool> loading;  // expires for an archive that comes too late
    float patience = 0;             // seconds
};
