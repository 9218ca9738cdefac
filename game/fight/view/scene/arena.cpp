/*
 * Loads the scenery of a fight from an archive, builds the scene around two duels and moves the
 * view over it. load picks the archive, loadFromTar asks for it, unpack reads its description and
 * pictures, and graphicsLoaded builds the scene and tells the listeners. Failures and timeouts end
 * in graphicsLoaded too, with just the duels in a scene of default size. The loading token ties
 * these steps together: once it is reset, pictures that come late are ignored. update drives the
 * time limit, the camera and the slide, while touches turn the view.
 */
#include "game/fight/view/scene/arena.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/screen.h"
#include "engine/sprite.h"
#include "engine/touch.h"
#include "engine/xml.h"
#include "game/app/world.h"
#include "game/assets/figures/bundle.h"
#include "game/assets/resources/tar_extractor.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/utils.h"
#include "game/data/areas.h"
#include "game/fight/fight_model.h"
#include "game/screens/main/main_gui.h"

namespace {

constexpr float LoadTime = 30, RetryTime = 5;  // seconds
constexpr float Width = 1060, Height = 374;
constexpr float PairX = 530;
constexpr float DistantPairUp = 80;  // behind the near one
constexpr float DistantScale = 0.7f;
constexpr float FarthestLook = 180;

float sizeOf(const engine::XmlNode& description, const char* name, float missing) {
    // Missing, zero and negative sizes all fall back to the default, so a description can't shrink
    // the scene to nothing.
    const float size = Utils::readFloat(description, name, 0);
    return size > 0 ? size : missing;
}

float xOf(const engine::TouchSet& touches) {
    return engine::Screen::shared().toScene(touches.any().location).x;
}

}  // namespace

Arena* Arena::createArena(engine::Node* nearPair, engine::Node* distantPair) {
    return engine::create<Arena>(nearPair, distantPair);
}

Arena* Arena::createArena() {
    auto* const distant = engine::create<engine::Node>();
    distant->setScale(DistantScale);
    return createArena(engine::create<engine::Node>(), distant);
}

Arena::Arena(engine::Node* nearPair, engine::Node* distantPair)
    : nearPair(nearPair),
      distantPair(distantPair),
      backLayer(engine::create<engine::Node>()),
      frontLayer(engine::create<engine::Node>()) {
    addChild(frontLayer.get(), 2);
    addChild(backLayer.get(), 1);
    camera.initCamera(this, frontLayer.get());
}

// Loading

void Arena::load() {
    const FightModel& fight = *FightModel::shared();
    // An arena area of 0 means that the fight's own area is used. An unknown area, or one without
    // an archive, still leads to graphicsLoaded, so listeners aren't left waiting.
    const long areaId = fight.getArenaAreaId() ? fight.getArenaAreaId() : fight.getAreaId();
    const Area* const area = World::sharedInstance()->areas.get(areaId);
    if (area && area->arenaAndroid) return loadFromTar(*area->arenaAndroid);
    if (area)
        World::LOG(Vesko::format("Arena:: CRITICAL ERROR - AREA WITH ID: %i NOT HAVE area field", areaId));
    graphicsLoaded({}, {});
}

void Arena::loadFromTar(const std::string& path) {
    if (MainGUI* const screen = World::sharedInstance()->gui()) screen->showLoader("");
    // Each load gets a new token. Replacing the old one makes an earlier archive that is still
    // being unpacked find its token expired.
    loading = std::make_shared<bool>(true);
    patience = LoadTime;
    file.ask(path, [this](engine::Data* archive, bool) {
        if (archive) return unpack(archive);
        // Shortens the wait but never extends it: a failure with 28 seconds left leaves 5, one
        // with 3 left leaves 3. When they run out, update builds the empty scene.
        patience = std::min(patience, RetryTime);  // it is tried again
    });
}

void Arena::unpack(engine::Data* archive) {
    const engine::Data* const text = TarExtractor(archive).extractNoCopy("arena.xml");
    const engine::XmlNode description =
        text ? engine::parseXml(text->bytes(), text->size(), "Arena") : engine::XmlNode();
    // The token is tested before the arena is touched, because by the time the pictures come the
    // arena may have given up, begun another load or been destroyed.
    unpackBundle(archive, [=, this, awaited = std::weak_ptr(loading)](const Bundle& bundle) {
        if (awaited.expired()) return;
        // Without pictures the description is dropped as well, so that the default size applies.
        graphicsLoaded(bundle.pictures.empty() ? engine::XmlNode() : description, bundle.pictures);
    });
}

void Arena::stopWaiting() {
    // Does nothing once the scene is built, as an empty one would replace it.
    if (loading) graphicsLoaded({}, {});
}

void Arena::endLoading() {
    file.forget();
    patience = 0;
    // unload also comes here when nothing is loading, and then the loader isn't this arena's to
    // hide.
    if (!loading) return;
    loading.reset();
    if (MainGUI* const screen = World::sharedInstance()->gui()) screen->hideLoader();
}

void Arena::unload() {
    endLoading();
    // The duels are among these children. nearPair and distantPair still hold them, so they can be
    // attached to the next scene.
    backLayer->removeAllChildren(false);
    frontLayer->removeAllChildren(false);
    slideTarget = slidePosition = 0;
    camera.reset();
}

// The scene

/// What is drawn first lies behind: the floor, the scenery at the back, both duels, the scenery in front.
void Arena::graphicsLoaded(const engine::XmlNode& description, const engine::AtlasFrames& pictures) {
    // A listener of the event at the end may let go of the arena, so it is kept until the method
    // is through.
    const boost::intrusive_ptr<Arena> kept(this);
    unload();
    setSize(sizeOf(description, "width", Width), sizeOf(description, "height", Height));
    const float height = getContentSize().height;

    std::vector<LibObject> objects;
    for (const engine::XmlNode& layer : description.children()) {
        const auto picture = pictures.find(Utils::readString(layer, "file", ""));
        if (layer.name() != "Layer" || picture == pictures.end()) continue;
        auto* const sprite = engine::create<engine::Sprite>(picture->second.get());
        sprite->setBlend({770, 771});
        const engine::Size original = sprite->getContentSize();
        // Turns an offset in points into a fraction of the picture. For one of 200 by 100, an
        // anchorX of -50 gives 0.25; an anchorY of 0 gives 1, the top edge, and -100 gives 0, the
        // bottom.
        sprite->setAnchorPoint({-Utils::readFloat(layer, "anchorX", 0) / original.width,
                                (Utils::readFloat(layer, "anchorY", 0) + original.height) / original.height});
        // The description counts y downward, the scene upward: with a height of 374, a y of 300
        // becomes 74.
        sprite->setPosition({Utils::readFloat(layer, "x", 0), height - Utils::readFloat(layer, "y", 0)});
        const LibObject object{Utils::readString(layer, "type", ""), sprite->getPosition(), sprite};
        if (object.type == "objects")
            objects.push_back(object);
        else
            attachLayer(object);
    }

    // At the default height the pairs stand at 0 and 80; a scene 500 high raises them to 126 and
    // 206. Scenery higher up than the distant pair is added before it, scenery lower than the near
    // pair after both, which gives the drawing order.
    const float nearY = std::trunc(height - Height), distantY = nearY + DistantPairUp;
    for (const LibObject& it : objects)
        if (it.position.y > distantY) stand(it.sprite.get(), it.position);
    attachPlayers(distantPair.get(), PairX, distantY);
    attachPlayers(nearPair.get(), PairX, nearY);
    for (const LibObject& it : objects)
        if (it.position.y < nearY) stand(it.sprite.get(), it.position);
    dispatchEvent(EvtArenaGraphicsLoaded, {});
}

void Arena::setSize(float width, float height) {
    for (engine::Node* const node : {static_cast<engine::Node*>(this), backLayer.get(), frontLayer.get()})
        node->setContentSize({width, height});
    camera.setSize(int(width), int(height));
}

void Arena::attachPlayers(engine::Node* players, float x, float y) {
    // Anchored at the middle of the lower edge, so x is the centre of the group and y the line it
    // stands on.
    players->setAnchorPoint({0.5f, 0});
    stand(players, {x, y});
}

engine::Node* Arena::getPairByName(const std::string& name) const {
    if (name == "foreground") return nearPair.get();
    return name == "background" ? distantPair.get() : nullptr;
}

void Arena::attachLayer(const LibObject& layer) {
    engine::Node* const node = layer.sprite.get();
    if (layer.type == "floor") {
        // The floor shares the front layer with the players. It stays beneath them because
        // graphicsLoaded attaches the layers before anything is stood there.
        camera.setFloor(node);
        return frontLayer->addChild(node);
    }
    if (layer.type == "sky") {
        camera.setSky(node);
    } else if (layer.type == "bg1") {
        camera.setBg1(node);
    } else if (layer.type == "bg2") {
        camera.setBg2(node);
    } else {
        // A layer of another type is left out of the scene.
        return;
    }
    backLayer->addChild(node);
}

void Arena::stand(engine::Node* node, const engine::Point& position) {
    node->setPosition(position);
    frontLayer->addChild(node);
    // The camera is given the place where the node was stood, along with the node itself.
    camera.addLocObject(node, position.x, position.y);
}

// Movement

void Arena::look(float x) { camera.move(std::clamp(x, -FarthestLook, FarthestLook)); }

void Arena::moveCameraTo(float x) {
    // While a finger is down it alone steers the view, and calls from elsewhere are dropped rather
    // than kept for later.
    if (!dragStart) look(x);
}

void Arena::update(float dt) {
    // The wait ends in the frame that brings patience to zero or below; that frame does nothing
    // else, and endLoading sets patience to 0 so that this can't repeat.
    if (patience > 0 && (patience -= dt) <= 0) return graphicsLoaded({}, {});
    camera.update(dt);
    if (slidePosition != slideTarget) sliding(dt);
}

void Arena::sliding(float dt) {
    slidePosition = glide(slidePosition, slideTarget, dt);
    setPosition({slidePosition, getPosition().y});
}

void Arena::touchesBegan(engine::TouchSet* touches, engine::Event*) { dragStart = xOf(*touches); }

void Arena::touchesMoved(engine::TouchSet* touches, engine::Event*) {
    // The view follows the distance from where the finger came down, not from its last place. From
    // 400 to 650 is 250, which look cuts to 180.
    if (dragStart) look(xOf(*touches) - *dragStart);
}

void Arena::touchesEnded(engine::TouchSet*, engine::Event*) {
    dragStart.reset();
    look(0);
}
