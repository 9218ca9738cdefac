#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/texture.h"
#include "game/assets/resources/file_request.h"
#include "game/fight/view/scene/camera.h"

namespace engine {
class TouchSet;
class XmlNode;
struct Event;
}  // namespace engine

/// The place where the fight is seen: sky, backgrounds, floor, scenery, and the two duels between them. Tells
/// its listeners that it can be shown (EvtArenaGraphicsLoaded). That always comes: what can't be had leaves
/// an empty scene.
class Arena : public engine::Node, public EventDispatcher {
public:
    static Arena* createArena(engine::Node* nearPair, engine::Node* distantPair);
    /// With empty places for both duels.
    static Arena* createArena();
    Arena(engine::Node* nearPair, engine::Node* distantPair);

    /// The one of the fight's area.
    void load();
    void loadFromTar(const std::string& path);
    /// What hasn't come by now isn't needed any more.
    void stopWaiting();
    void unload();

    /// The whole scene, in points.
    void setSize(float width, float height);
    /// Somebody else who stands on the floor.
    void attachPlayers(engine::Node* players, float x, float y);
    /// "foreground", "background", or null.
    engine::Node* getPairByName(const std::string& name) const;

    /// Slides to that place.
    void moveArenaTo(float x) { slideTarget = x; }
    /// How far to the side one looks; no further than the arena allows.
    void moveCameraTo(float x);
    void zoomCamera(float factor) { camera.zoom(factor); }
    /// By its owner, once in each frame.
    void update(float dt) override;
    /// One step to where it slides.
    void sliding(float dt);

    // A finger looks around; when it leaves, one looks straight on again.
    void touchesBegan(engine::TouchSet* touches, engine::Event* event);
    void touchesMoved(engine::TouchSet* touches, engine::Event* event);
    void touchesEnded(engine::TouchSet* touches, engine::Event* event);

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
    void look(float x);
    void endLoading();

    const boost::intrusive_ptr<engine::Node> nearPair, distantPair;
    const boost::intrusive_ptr<engine::Node> backLayer, frontLayer;
    Camera camera;
    float slideTarget = 0, slidePosition = 0;
    std::optional<float> dragStart;

    FileRequest file;
    std::shared_ptr<bool> loading;  // expires for an archive that comes too late
    float patience = 0;             // seconds
};
