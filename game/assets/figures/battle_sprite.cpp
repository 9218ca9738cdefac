#include "game/assets/figures/battle_sprite.h"

#include <algorithm>
#include <utility>

#include "game/assets/asset_services.h"
#include "game/assets/figures/binary_battle_manager.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/utils.h"
#include "game/events/records/user_looks.h"

using engine::intrusive_ptr;
using engine::Point;

namespace {

constexpr engine::Size Content{1024, 512};
// Where the figure stands in its node, and in a canvas, which shows more of what lies behind and below it.
constexpr Point Feet{512, 0}, FeetInCanvas{576, 64};

}  // namespace

BattleSprite::BattleSprite(engine::Canvas* canvas)
    : canvas(canvas), body(engine::adopt(new FigureBody)), charge(engine::adopt(new VideoSprite)) {
    setContentSize(Content);
    setFramesOffset(0, 0);
    if (!canvas) addChild(body.get());
    charge->setFrameRate(1 / FIGHT_FRAME_TIME);
    charge->setBlend({770, 771});
    setIsVisible(false);
}

BattleSprite::~BattleSprite() { clear(); }

bool BattleSprite::initFromSkeletonName(const std::string& bundle) {
    if (!change({.bundle = bundle})) return true;
    skeleton = BinaryBattleManager::sharedInstance()->initSkelet(bundle);
    return false;
}

bool BattleSprite::initFromSkeletonName(long gender, const UserLooks& looks, const AmfLongMap<long>& parts,
                                        const std::string& mount) {
    if (!change({{}, gender, looks.getLooks(), parts, mount})) return true;
    skeleton = BinaryBattleManager::sharedInstance()->initSkelet(gender, looks, parts, mount);
    return false;
}

bool BattleSprite::change(Figure wanted) {
    if (figure == wanted && loadState != Failed) {
        stopAnim("");
        return false;
    }
    clear();
    figure = std::move(wanted);
    Model::sharedInstance()->addEventListener(EvtSkeletonHashReady, weakFromThis());
    return true;
}

/// A wish to play outlives it, for the figure that comes next.
void BattleSprite::clear() {
    Model::sharedInstance()->removeEventListener(EvtSkeletonHashReady, weakFromThis());
    if (skeleton) BinaryBattleManager::sharedInstance()->clearSkelet(skeleton.get());
    setIsVisible(false);
    body->clear();
    action = nullptr;
    skeleton = nullptr;
    figure.reset();
    loadState = Empty;
    currentFrame = frameCount = 0;
    elapsed = 0;
}

void BattleSprite::onEvent(Evt, EventDispatcher&, const EventParams& params) {
    if (!skeleton || eventParam<int>(params, "skid") != skeleton->getUdid()) return;
    const intrusive_ptr<BattleSprite> kept(this);
    const bool success = eventParam<bool>(params, "success");
    // Each missing file of the figure is announced; one is enough to know.
    if (!success && loadState == Failed) return;
    loadState = success ? Ready : Failed;
    if (success && std::exchange(isPlayWanted, false)) playAnim(animName, currentFrame, 0);
    if (delegate) delegate->onLoad(this, success);
}

bool BattleSprite::playAnim(const std::string& name, int startFrame, int endOffset) {
    animName = name;
    currentFrame = std::max(startFrame, 0);
    isPlayWanted = loadState != Ready;
    if (isPlayWanted) return false;

    setIsVisible(false);
    action = getActionByName(name);
    frameCount = action ? action->getFramesCount() : 0;
    elapsed = 0;
    if (!action) return false;

    const int first = std::min(currentFrame, frameCount - 1);
    endFrame = std::clamp(frameCount - 1 - endOffset, first, frameCount - 1);
    setIsVisible(true);
    showFrame(first);
    reportFrame(first);
    return true;
}

void BattleSprite::playRandomAnim() {
    std::vector<std::string> names = getActionNames();
    std::erase_if(names, [](const std::string& name) { return name.find("_selector") != std::string::npos; });
    if (!names.empty()) playAnim(names[Utils::getRandom(0, static_cast<int>(names.size()) - 1)], 0, 0);
}

void BattleSprite::stopAnim(const std::string& name) {
    action = getActionByName(name);
    if (action) {
        setIsVisible(true);
        showFrame(0);
    }
    action = nullptr;
    isPlayWanted = false;
    animName.clear();
    currentFrame = frameCount = 0;
    elapsed = 0;
    charge->stopVideo();
}

void BattleSprite::playCharge(const std::string& video, const engine::Rgb& colour) {
    charge->loadVideoExt(video);
    charge->playVideo(false, -1);
    charge->setColor(colour);
}

const readyAction* BattleSprite::getActionByName(const std::string& name) const {
    return skeleton ? skeleton->getAction(name) : nullptr;
}

std::vector<std::string> BattleSprite::getActionNames() const {
    return skeleton ? skeleton->getActionNames() : std::vector<std::string>();
}

int BattleSprite::getKeyFrame(int eventBits, const std::string& name) const {
    const readyAction* const searched = name.empty() ? action : getActionByName(name);
    return searched ? searched->getKeyFrame(eventBits) : -1;
}

void BattleSprite::setFramesOffset(int x, int y) {
    body->setPosition((canvas ? FeetInCanvas : Feet) + Point{float(x), float(y)});
}

void BattleSprite::update(float dt) {
    if (canvas && canvas->isLost() && getIsVisible()) fillCanvas();
    if (!action || isAnimationEnded()) return;
    const intrusive_ptr<BattleSprite> kept(this);  // what hears of the frame may drop it
    elapsed += dt;
    if (elapsed > FIGHT_FRAME_TIME) {
        ++currentFrame;
        elapsed -= FIGHT_FRAME_TIME;
        assetServices().setAnimLag(elapsed);
        if (currentFrame < frameCount) {
            showFrame(currentFrame);
            reportFrame(currentFrame);
        }
    }
    charge->update(dt);
}

void BattleSprite::showFrame(int index) {
    const int chargeBit = figure->mount.empty() ? readyFrame::ChargeBit : readyFrame::NamedChargeBit;
    bool isChargeShown = !charge->isVideoPlaying();
    body->clear();
    for (const readyFrame& frame : action->getFrames(index)) {
        const Skeleton::Drawing& drawing = skeleton->getDrawing(frame.shape);
        if (drawing.pictures.empty() || frame.alpha == 0) continue;
        body->addLayer(frame, drawing);
        if (isChargeShown || !(frame.eventBits & chargeBit)) continue;
        body->addGlow(charge.get(), frame, drawing);
        isChargeShown = true;
    }
    if (canvas) fillCanvas();
}

void BattleSprite::fillCanvas() {
    canvas->begin(0.5, 0.5, 0.5, 0);
    body->visit();
    canvas->end();
}

/// Each event once, however many layers carry it. A listener may already play something else.
void BattleSprite::reportFrame(int index) {
    const bool isEnd = index == endFrame;
    int events = 0;
    Point center;
    for (const readyFrame& frame : action->getFrames(index)) {
        events |= frame.eventBits;
        if (frame.eventBits & readyFrame::CenterMoveBit) center.x = -frame.position.x;
    }
    if (delegate && events & readyFrame::CenterMoveBit) delegate->onCenterMove(this, center);
    if (delegate && events & readyFrame::EffectBit) delegate->onEffect(this);
    if (delegate && events & readyFrame::ContactBit) delegate->onContact(this);
    if (delegate && isEnd) delegate->onLoop(this);
}

bool BattleSprite::isIntersectSprites(const Point& point) const {
    const Point feet = canvas ? body->getPosition() - FeetInCanvas + Feet : body->getPosition();
    return body->isOnPicture(toLocal(point) - feet);
}

bool BattleSprite::isIntersectNode(const engine::Node* node, const Point& point) {
    if (!node) return false;
    const engine::Size& size = node->getContentSize();
    const Point origin = node->toWorld({}), corner = node->toWorld({size.width, size.height});
    const auto isBetween = [](float value, float a, float b) {
        return value >= std::min(a, b) && value <= std::max(a, b);
    };
    return isBetween(point.x, origin.x, corner.x) && isBetween(point.y, origin.y, corner.y);
}
