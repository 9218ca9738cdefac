#include "game/area/screen/main_area.h"

#include <GLES/gl.h>

#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "engine/sound.h"
#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/assets/figures/video_sprite.h"
#include "game/assets/resources/resource_manager.h"
#include "game/assets/swf/animations_manager.h"
#include "game/assets/swf/swf_animation.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/data/farms.h"
#include "game/data/find.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

using engine::Point;
using engine::Size;

namespace {

constexpr float MaxScale = 1, ZoomSpeed = 1;  // the whole way in a second
constexpr float PinchRange = 200;             // points for that
constexpr int BareWidth = 1024, BareHeight = 700;
constexpr float Patience = 10;  // seconds without the picture
constexpr float LatestGreeting = 30;

enum Depth { SecondOverlay, Ground, Flag, Overlay, Things, Border };

bool hasObject(TSWFDefinition* definition, const std::string& name) {
    std::set<std::string> names;
    if (definition && definition->IsPrepared()) definition->GetObjectsSet("Loc", &names);
    return names.contains(name);
}

/// In the size that the movie gives it.
engine::intrusive_ptr<GUISprite> spriteOf(engine::Texture* texture, const Size& size) {
    GUISprite* const sprite = GUISprite::spriteWithClientTexture(texture);
    sprite->setSpriteAntiAlias(true);
    if (sprite->getSpriteWidth() > 0 && sprite->getSpriteHeight() > 0) {
        sprite->setSpriteScaleX(size.width / sprite->getSpriteWidth());
        sprite->setSpriteScaleY(size.height / sprite->getSpriteHeight());
    }
    return sprite;
}

}  // namespace

GUIMainArea* GUIMainArea::mainArea() { return engine::create<GUIMainArea>(); }

GUIMainArea::GUIMainArea()
    : GUIArea(AreaMap::areaMap()),
      content(engine::adopt(new engine::Node)),
      ground(engine::adopt(new engine::Node)),
      flag(VideoSprite::videoSprite()),
      border(GUIWidget::widget()) {
    content->setAnchorPoint({0.5, 0.5});
    addChild(content.get());
    content->addChild(ground.get());
    flag->setAnchorPoint({0.5, 0});
    ground->addChild(flag.get(), Flag);
    ground->addChild(getAreaMapIntrusivePtr().get(), Things);
    border->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/arealinks/locFrame"));
    border->setIsVisible(false);
    ground->addChild(border.get(), Border);

    setIsClipChildren(true, true);
    setIsScrollable(true);
    setDelegate(this, 0);
    setSoundForAction(Click, "");
}

GUIMainArea::~GUIMainArea() { unloadMusic(); }

const Area* GUIMainArea::article() const { return World::sharedInstance()->areas.get(getAreaId()); }

const AreaPreloader* GUIMainArea::preloaderArticle() const {
    const Area* const area = article();
    return area && area->preloader ? World::sharedInstance()->areaPreloaders.get(*area->preloader) : nullptr;
}

// Arriving

bool GUIMainArea::initWithAreaId(long newAreaId) {
    choosePicture(World::sharedInstance()->areas.get(newAreaId));
    clearFog();
    endGreeting();
    stay = 0;
    smoothMove = false;
    const bool isNew = loadPicture();
    getAreaMapIntrusivePtr()->clearLayer(isNew);
    getAreaMapIntrusivePtr()->initLayerWithAreaId(newAreaId);
    loadFront();
    if (pictureName.empty()) {
        back.reset();
        showGround(nullptr);
    } else if (mapReady && sharesMovie) {
        onLoadFront();
    }
    loadMusic(false);
    loadPreloader();
    TAnimationsManager::GetSharedInstance()->RemoveUnusedDefenitions();
    return isNew;
}

void GUIMainArea::choosePicture(const Area* area) {
    const bool isRetina = Image::m_retina && area && area->areaBackRetina && !area->areaBackRetina->empty();
    const std::string ownPicture = !area ? "" : isRetina ? *area->areaBackRetina : area->areaBack;
    sharesMovie = area && ownPicture.empty();
    pictureName = sharesMovie ? area->swf : ownPicture;
}

bool GUIMainArea::loadPicture() {
    if (!pictureName.empty() && !back.startLoad(pictureName)) return false;
    mapReady = false;
    getAreaMapIntrusivePtr()->setIsVisible(false);
    back.setOnLoadCompleteFunc([this] { onLoadBack(); });
    back.setOnLoadFailedFunc([this] { showGround(nullptr); });
    if (resumed) screen().showLoader("");
    return true;
}

void GUIMainArea::loadFront() {
    const Area* const area = article();
    const std::string name = !sharesMovie && area ? area->areaFrontSwf.value_or("") : "";
    if (name.empty()) return front.reset();
    if (!front.startLoad(name)) return onLoadFront();
    front.setOnLoadCompleteFunc([this] { onLoadFront(); });
}

void GUIMainArea::loadPreloader() {
    preloader.reset();
    const AreaPreloader* const greets = preloaderArticle();
    const core::Amf* const wanted = user().globalSettings.find("showLocationPreloader");
    if (std::exchange(firstShow, false) || !greets || greets->swf.empty() || (wanted && !bool(*wanted)))
        return;
    preloader.startLoad(greets->swf);
    preloader.setOnLoadCompleteFunc([this] { CreatePreloader(); });
}

void GUIMainArea::onLoadBack() {
    showGround(back.getDefinition());
    if (sharesMovie) onLoadFront();
}

/// Null, or a movie without a picture: the ground stays bare.
void GUIMainArea::showGround(TSWFDefinition* definition) {
    if (backSprite) ground->removeChild(backSprite.get());
    backSprite = nullptr;
    engine::Texture* const texture =
        hasObject(definition, "back") ? definition->GetFirstTextureForObject("Loc", "back", "") : nullptr;
    if (texture) {
        backSprite = GUISprite::spriteWithClientTexture(texture);
        backSprite->setSpriteAntiAlias(true);
        const auto& own = article()->areaBackRetina;
        if (Image::m_retina && own && *own == pictureName &&
            definition->GetSize("Loc", "back").width != 2 * texture->size().width)
            backSprite->setSpriteScale(0.5);
        backSprite->setPosition(0, -backSprite->getHeight(), Place::BottomLeft);
        ground->addChild(backSprite.get(), Ground);
    }
    setAreaSize(backSprite ? backSprite->getWidth() : BareWidth,
                backSprite ? backSprite->getHeight() : BareHeight);
    finishLoading();
}

void GUIMainArea::finishLoading() {
    if (!mapReady && resumed) screen().hideLoader();
    mapReady = true;
    getAreaMapIntrusivePtr()->setIsVisible(true);
    Image::removeUnusedTextures();
}

void GUIMainArea::onLoadFront() {
    TSWFDefinition* const definition = frontMovie();
    if (!definition || !definition->IsPrepared()) return;
    if (SetFog(definition)) cameraReleased = false;
    getAreaMapIntrusivePtr()->refreshRazmapData(definition);
}

/// Who has been here for a while isn't greeted any more.
void GUIMainArea::CreatePreloader() {
    const AreaPreloader* const greets = preloaderArticle();
    if (greets && stay < LatestGreeting)
        greeting = TAreaPreloaderWnd::show(preloader.getDefinition(), *greets);
}

/// It belongs to the area that the player has come to.
void GUIMainArea::endGreeting() {
    if (greeting) greeting->leave();
    greeting = nullptr;
}

// The player's part

void GUIMainArea::clearFog() {
    for (auto* const sprite : {&overlay, &secondOverlay}) {
        if (*sprite) ground->removeChild(sprite->get());
        *sprite = nullptr;
    }
    flag->freeVideo();
    hasPart = false;
}

bool GUIMainArea::SetFog(TSWFDefinition* definition) {
    clearFog();
    const Area* const area = article();
    std::set<std::string> parts;
    if (hasObject(definition, "maps")) definition->GetSubObjectsSet("Loc", "maps", &parts);
    if (!area || area->subAreaId.empty() || !parts.contains(area->subAreaId)) return false;

    TSWFAnimation movie(definition, true);
    if (!movie.SetMovieClip("Loc", true) || !movie.SetObject("maps") || !movie.SetSubObject(area->subAreaId))
        return false;
    const Point part = movie.GetAbsoluteOrigin();
    showFlag(definition, part);
    if (!movie.SetSubObject("back")) return false;
    engine::Texture* const texture = movie.GetFirstTextureForObject();
    if (!texture) return false;

    Size size;
    Point origin;
    movie.GetSize(size);
    movie.GetOrigin(origin);
    const Point corner = part + movie.GetAbsoluteOrigin() + origin;
    const auto addOverlay = [&](const engine::BlendFunc& blend, int opacity, int depth) {
        const auto sprite = spriteOf(texture, size);
        sprite->setSpriteBlendFunc(blend);
        sprite->setSpriteOpacity(opacity);
        sprite->setPosition(int(corner.x), int(-corner.y) - sprite->getHeight(), Place::BottomLeft);
        ground->addChild(sprite.get(), depth);
        return sprite;
    };
    constexpr int Overlaid = 12;  // the movie's blend mode
    overlay = addOverlay({GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA}, 255, Overlay);
    if (movie.GetBlendMode() == Overlaid)
        secondOverlay = addOverlay({GL_ONE, GL_ONE_MINUS_SRC_COLOR}, 180, SecondOverlay);
    cameraTarget = {part.x, -part.y};
    return hasPart = true;
}

void GUIMainArea::showFlag(TSWFDefinition* definition, const Point& part) {
    TSWFAnimation movie(definition, true);
    if (!movie.SetMovieClip("Loc", true) || !movie.SetObject("maps") ||
        !movie.SetSubObject(article()->subAreaId) || !movie.SetSubObject("flag"))
        return;
    const Point foot = part + movie.GetAbsoluteOrigin();
    flag->loadVideoExt("static/data/flags/flag" + std::to_string(user().getKind()) + "_flv.tar");
    flag->setOriginPosition({foot.x, -foot.y - 8});
    flag->setScaleX(movie.GetScale().x);
    flag->setScaleY(movie.GetScale().y);
    flag->playVideo(true, 0);
}

// The view

Point GUIMainArea::toView(const Point& point) const {
    return {point.x * scale, (content->getContentSize().height + point.y) * scale};
}

void GUIMainArea::setAreaSize(int width, int height) {
    content->setContentSize(Size(width, height));
    ground->setPosition({0, float(height)});
    getAreaMapIntrusivePtr()->setAreaSize(Size(width, height));
    border->setWidthAndHeight(width + 8, height + 8);
    border->setPosition(-4, -height - 4, Place::BottomLeft);
    border->setIsVisible(true);
    if (!hasPart && !smoothMove) cameraTarget = {width / 2.f, -height / 2.f};
    const GUIFrame* const frame = getParentFrame();
    minScale = frame && width > 0 ? float(frame->getWidth()) / width : 0.75f;
    setAreaScale(scale);
}

/// What is in the middle of the view stays there.
void GUIMainArea::setAreaScale(float newScale) {
    const GUIFrame* const frame = getParentFrame();
    const Point middle = frame ? Point{frame->getWidth() / 2.f, frame->getHeight() / 2.f} : Point();
    const Point seen = (middle - Point{float(getLeft()), float(getBottom())}) * (1 / scale);

    scale = std::min(std::max(newScale, minScale), MaxScale);
    const Size& size = content->getContentSize();
    setWidthAndHeight(int(size.width * scale), int(size.height * scale));
    content->setScale(scale);
    content->setPosition({getWidth() / 2.f, getHeight() / 2.f});
    const Point corner = middle - seen * scale;
    setPosition(int(corner.x), int(corner.y), Place::BottomLeft);
    clampPositionX(Place::CentreX);
    clampPositionY(Place::Bottom);
}

void GUIMainArea::zoom(int direction) {
    zoomDirection = direction;
    cameraReleased = true;
}

void GUIMainArea::updateZoom(float dt) {
    if (!zoomDirection) return;
    setAreaScale(scale + zoomDirection * ZoomSpeed * dt);
    if (scale >= MaxScale || scale <= minScale) zoomDirection = 0;
}

void GUIMainArea::followCameraToPosition(const Point& point) {
    cameraTarget = point;
    cameraReleased = false;
    smoothMove = true;
}

// What stands there

void GUIMainArea::initObjects(const AmfLongMap<long>& links) {
    AreaMap& map = *getAreaMapIntrusivePtr();
    allLinks ? map.showAllForArea(getAreaId()) : map.refreshLinks(links);
    initFarmProfObjects();
    map.refreshFogOnObjects();
}

void GUIMainArea::initFarmProfObjects() {
    const World& world = *World::sharedInstance();
    std::map<long, std::string> places;
    for (const Farm* const farm : findAllBy(world.farms, &Farm::profId, user().activeFarmProf)) {
        if (!user().activeFarmProf) break;
        const auto isHere = [&](const auto& it) {
            return it.areaId == getAreaId() && it.farmId == farm->code;
        };
        for (const auto& [id, point] : world.farmPoints)
            if (isHere(point) && !point.clientData.empty()) places[id] = point.clientData;
        for (const auto& [id, group] : world.farmPointGroups)
            if (isHere(group)) places[id] = group.clientData;
    }
    getAreaMapIntrusivePtr()->createFarmObjects(places);
    if (TSWFDefinition* const definition = frontMovie())
        getAreaMapIntrusivePtr()->refreshRazmapData(definition);
}

void GUIMainArea::switchAreaObjects() {
    allLinks = !allLinks;
    initObjects(user().areaLinks);
    TAnimationsManager::GetSharedInstance()->RemoveUnusedDefenitions();
    Image::removeUnusedTextures();
}

void GUIMainArea::DoMonitoringRoutine() {
    const GoalVO* const goal = followedGoal(user().tasks);
    getAreaMapIntrusivePtr()->setTaskGoalVO(goal ? *goal : GoalVO());
}

// Fights come between

void GUIMainArea::suspend() {
    if (!resumed) return;
    resumed = false;
    screen().hideLoader();  // also ends what takes time
    endGreeting();
    getAreaMapIntrusivePtr()->suspend(0);
    unloadMusic();
}

void GUIMainArea::resume() {
    if (resumed) return;
    resumed = true;
    if (!mapReady) screen().showLoader("");
    getAreaMapIntrusivePtr()->resume(0);
    loadMusic(true);
}

void GUIMainArea::update(float dt) {
    if (resumed) {
        back.update();
        front.update();
        preloader.update();
        stay += dt;
        if (!mapReady && getAreaId() && stay > Patience) showGround(nullptr);
        flag->update(dt);
        updateZoom(dt);
        getAreaMapIntrusivePtr()->update(dt);
        if (const MapObject* const wanted = getAreaMapIntrusivePtr()->takeObjectToFollow())
            followCameraToPosition(wanted->getPosition());
        updateMusic();
    }
    GUIFrame::update(dt);
}

// Music

void GUIMainArea::Tune::load() {
    file.ask(name, [this](engine::Data* loaded, bool) { data = loaded; });
}

void GUIMainArea::Tune::clear() {
    name.clear();
    file.forget();
    data = nullptr;
}

void GUIMainArea::unloadMusic() {
    intro.clear();
    ambient.clear();
    engine::Sound::shared().stopMusic();
}

void GUIMainArea::loadMusic(bool force) {
    const Area* const area = article();
    if (!area || !resumed || !user().isMusicEnabled()) return;
    const bool isNewTown = !force && intro.name != area->soundIntro;
    if (!isNewTown && ambient.name == area->soundAmbient) return;
    unloadMusic();
    intro.name = area->soundIntro;
    ambient.name = area->soundAmbient;
    if (isNewTown) intro.load();
    ambient.load();
}

void GUIMainArea::refreshMusic() { user().isMusicEnabled() ? loadMusic(true) : unloadMusic(); }

void GUIMainArea::updateMusic() {
    engine::Sound& sound = engine::Sound::shared();
    if (intro.data) {
        sound.playMusic(intro.data.get(), false);
        intro.data = nullptr;
    } else if (ambient.data && !sound.isMusicPlaying()) {
        intro.file.forget();  // those who have arrived long ago aren't greeted
        sound.playMusic(ambient.data.get(), true);
        ambient.data = nullptr;
    }
}

// Touches

bool GUIMainArea::touchesBegan(engine::TouchSet* touches, engine::Event* event) {
    getAreaMapIntrusivePtr()->touchesBegan(touches, event);
    return GUIFrame::touchesBegan(touches, event);
}

bool GUIMainArea::touchesMoved(engine::TouchSet* touches, engine::Event* event) {
    getAreaMapIntrusivePtr()->touchesMoved(touches, event);
    return GUIFrame::touchesMoved(touches, event);
}

bool GUIMainArea::touchesEnded(engine::TouchSet* touches, engine::Event* event) {
    getAreaMapIntrusivePtr()->touchesEnded(touches, event);
    return GUIFrame::touchesEnded(touches, event);
}

void GUIMainArea::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender != this) return;
    const bool isTouch = action == Click || action == Drag || action == TouchEnded;
    if (isTouch || action == Pinch) cameraReleased = true;
    if (isTouch) pinchDistance = 0;
    if (isTap(action)) selectObject(getAreaMapIntrusivePtr()->selectObject(touchPoint(param)));
    if (action != Pinch || param == pinchDistance) return;
    if (pinchDistance) setAreaScale(scale + (param - pinchDistance) / PinchRange);
    pinchDistance = param;
}
