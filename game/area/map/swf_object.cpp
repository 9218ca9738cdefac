#include "game/area/map/swf_object.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/area/map/area_string.h"
#include "game/assets/figures/video_sprite.h"
#include "game/assets/swf/swf_player.h"
#include "game/core/image.h"
#include "game/data/areas.h"
#include "game/data/items.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/sprite.h"

using engine::Point;

SwfObject2* SwfObject2::swfObject2(AreaMap* map) { return engine::create<SwfObject2>(map); }

SwfObject2::SwfObject2(AreaMap* map, int kind)
    : MapObject(kind, map),
      content(engine::adopt(new engine::Node)),
      fightIcon(GUISprite::spriteWithName("")) {
    addChild(content.get(), 1);
    addChild(fightIcon.get(), 2);
}

SwfObject2::~SwfObject2() = default;

bool SwfObject2::initWithAreaLink(long areaLinkId, const std::string& areaString) {
    if (!MapObject::initWithAreaLink(areaLinkId, areaString)) return false;
    if (GUISprite* const ring = getRing()) {
        ring->setSpriteScale(scale);
        ring->setPosition(0, -6, Place::Centre);
    }
    return true;
}

void SwfObject2::initWithAreaString(const std::string& areaString) {
    MapObject::initWithAreaString(areaString);
    const AreaString values(areaString);
    setPosition({float(values.number("x:")), float(-values.number("y:"))});
    label = values.get("label:");
    underBots = values.number("underBots:") == 1;
    source = values.number("src:");
    animationDelay = delayLeft = int(values.number("animDelay:"));
    enabled = !values.has("enabled:") || values.number("enabled:") == 1;
    noFog = values.number("noFog") == 1;
    if (const float given = values.decimal("scale:"); given != 0) scale = given;
    content->setScaleX(values.number("mirror:") < 0 ? -scale : scale);
    content->setScaleY(scale);
    content->setRotation(values.decimal("rotate:"));
    effectItemTplId = values.number("magic:");
    setDefaultHilight(values.get("status:"));
    if (!getSubId()) reloadResources();
}

void SwfObject2::setStatus(long status) {
    const std::string name = World::sharedInstance()->getEnum("questStatus", status);
    setFightStatus(name == "inFight" ? std::to_string(status) : "");
    setDialogueHilight(name == "availableTalk" ? "talk" : "");
}

void SwfObject2::setFightStatus(const std::string& fightId) {
    if (fightId == fightStatus) return;
    fightStatus = fightId;
    fightIcon->setSprite(fightId.empty() ? "" : "static/data/gui/icons/area_fights/pveIcon.png");
    fightIcon->setPosition(0, 0, Place::CentreX | Place::Bottom);
}

// The movie

void SwfObject2::setSource(long areaObjectId) {
    if (areaObjectId == source) return;
    suspend();
    source = areaObjectId;
    resume();
}

void SwfObject2::reloadResources() {
    const AreaObject* const article = World::sharedInstance()->areaObjects.get(source);
    if (!article) return;
    if (!player) {
        movie.setOnLoadCompleteFunc([this] { CreatePlayers(); });
        movie.setOnLoadFailedFunc([this] { loading = false; });
        const std::string& name =
            article->swfMobile && !article->swfMobile->empty() ? *article->swfMobile : article->swf;
        if (!name.empty() && movie.startLoad(name)) loading = true;
    }
    loadVideo();
}

void SwfObject2::loadVideo() {
    const ItemTpl* const effect = World::sharedInstance()->itemTpls.get(effectItemTplId);
    if (!effect) return;
    const std::string& name =
        effect->spellView1Android.empty() ? effect->spellView2Android : effect->spellView1Android;
    if (name.empty()) return;
    if (!video) {
        video = VideoSprite::videoSprite();
        video->setAnchorPoint({0.5, 0});
        content->addChild(video.get(), 2);
    }
    if (name.find("fire_attack3") != std::string::npos) video->setOriginPosition({0, -36});
    video->loadVideoExt(name);
}

void SwfObject2::CreatePlayers() {
    loading = false;
    recreateSelector("");
    player = TSWFPlayer::swfPlayer(getSWFDefinition(), "object", "obj", label);
    if (player) {
        content->addChild(player.get(), -1);
        player->Play(label, true, animationDelay == 0);
    }
    refreshFogState();
}

void SwfObject2::recreateSelector(const std::string& wanted) {
    touchArea.clear();
    TSWFPlayer* const selector = TSWFPlayer::swfPlayer(getSWFDefinition(), "object", "selector", label);
    if (!selector) return;
    selector->Play(wanted, false, false);
    touchArea.measure(selector, TouchArea::Pixels);
}

Point SwfObject2::getMarkerPoint() const {
    const bool hasTaskOffset = hasTaskHilight() && getTaskIconOffset() != Point();
    return getPosition() + (hasTaskOffset ? getTaskIconOffset() : getIconOffset());
}

void SwfObject2::suspend() {
    if (player) content->removeChild(player.get());
    if (video) content->removeChild(video.get());
    player = nullptr;
    video = nullptr;
    touchArea.clear();
    movie.reset();
    loading = false;
    setIsVisible(false);
}

void SwfObject2::resume() {
    reloadResources();
    setIsVisible(GetObjectVisible());
}

void SwfObject2::update(float dt) {
    movie.update();
    delayLeft = std::max(0, int(delayLeft - dt * 1000));
    if (player) player->update(float(getAnimationSpeed()));
    if (!video) return;
    video->update(dt);
    if (removeAfterVideo && !video->isVideoPlaying()) MapObject::removeFromMap();
}

void SwfObject2::removeFromMap() {
    removeAfterVideo = video && video->isVideoPlaying();
    if (!removeAfterVideo) MapObject::removeFromMap();
}

void SwfObject2::refreshFogState() {
    if (!player || noFog) return;
    const float light = brightness();
    player->SetColorForMultiplication({light, light, light, 1});
}

// Touches

void SwfObject2::setIsSelected(bool selected) {
    MapObject::setIsSelected(selected);
    if (!selected) return;
    if (player) player->GetAnimation()->SetPlayState();
    if (!video) return;
    loadVideo();  // it may have failed
    video->playVideo(false, 0);
}

bool SwfObject2::isIntersect(const Point& point) const {
    return enabled && delayLeft < 1 && touchArea.contains(*content, point);
}
