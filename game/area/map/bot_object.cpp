#include "game/area/map/bot_object.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/app/world.h"
#include "game/area/map/area_map.h"
#include "game/area/map/area_string.h"
#include "game/assets/swf/swf_player.h"
#include "game/core/utils.h"
#include "game/data/areas.h"
#include "game/data/bots.h"
#include "game/events/records/fight_data.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"

using engine::Point;

namespace {

/// The figure has two sides; the others are mirrored. Four steps, then the rest after each.
struct Animation {
    const char* clip;
    bool isMirrored;
};
constexpr Animation Animations[] = {
    {"moveup", false}, {"movedown", true}, {"moveup", true}, {"movedown", false},
    {"idleup", false}, {"idledown", true}, {"idleup", true}, {"idledown", false},
};
enum { None = -1, FirstIdle = 4, IdleTopRight = 4, IdleBottomLeft = 5, IdleTopLeft = 6, IdleBottomRight = 7 };
/// In the order of the steps.
constexpr BotZone::Cell Steps[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};

int facingOf(const std::string& sector) {
    if (sector == "tl") return IdleTopLeft;
    if (sector == "tr") return IdleTopRight;
    if (sector == "br") return IdleBottomRight;
    return IdleBottomLeft;
}

engine::Rgb levelColor(long difference) {
    if (difference < 0) return {201, 201, 201};
    if (difference == 0) return {161, 211, 26};
    if (difference == 1) return {255, 216, 1};
    if (difference == 2) return {255, 126, 0};
    return {255, 0, 0};
}

}  // namespace

BotObject2* BotObject2::botObject2(AreaMap* map) { return engine::create<BotObject2>(map); }

BotObject2::BotObject2(AreaMap* map)
    : MapObject(Bot, map),
      content(engine::adopt(new engine::Node)),
      fightIcon(GUISprite::spriteWithName("")),
      selection(GUISprite::spriteWithName("static/data/gui/location/botSelector.png")),
      levelLabel(GUILabel::labelWithString("", Gui::Default::Font::area())),
      facing(IdleBottomLeft),
      currentAnimation(None) {
    selection->setIsVisible(false);
    selection->setPosition(0, 0, Place::Centre);
    levelLabel->setFontAntiAlias(true);
    levelLabel->setIsVisible(false);
    addChild(selection.get(), -1);
    addChild(content.get(), 1);
    addChild(levelLabel.get(), 1);
    addChild(fightIcon.get(), 2);
}

BotObject2::~BotObject2() = default;

// Who it is

bool BotObject2::initWithAreaLink(long areaLinkId, const std::string& areaString) {
    const AreaString values(areaString);
    if (!values.has("src:") || !MapObject::initWithAreaLink(areaLinkId, areaString)) return false;
    const World& world = *World::sharedInstance();
    areaId = getMap()->getAreaId();
    botTplId = values.number("src:");
    const SubArea* const room = world.subareas.get(getSubId());
    const Area* const area = world.areas.get(areaId);
    zonesFile = getSubId() ? (room ? room->zones : "") : (area ? area->zones : "");
    zoneName = values.get("zone:");
    fixed = zoneName.empty();
    if (fixed) {
        setPosition({values.decimal("x:"), -values.decimal("y:")});
        if (const float scale = values.decimal("scale:"); scale != 0) setFigureScale(scale);
        facing = facingOf(values.get("sector:"));
    }
    setDefaultHilight(values.get("status:"));
    if (!initWithTpl()) return false;
    if (values.has("level:")) setLevel(int(values.number("level:")));
    return true;
}

bool BotObject2::initWithAreaBot(const AreaBotInfo& info) {
    const World& world = *World::sharedInstance();
    const AreaBot* const article = world.areaBots.get(info.getAreaBotId());
    if (!article) return false;
    botId = info.getId();
    fightId = info.getFightId();
    botTplId = article->botTplId;
    areaId = article->areaId;
    zoneName = article->zone;
    if (const Area* const area = world.areas.get(areaId)) zonesFile = area->zones;
    return initWithTpl();
}

bool BotObject2::initWithTpl() {
    const BotTpl* const article = World::sharedInstance()->botTpls.get(botTplId);
    if (!article) return false;
    setLevel(article->hideLevel ? 0 : int(article->level));
    setStyle(article->areaSwfStyle);
    ghost = article->ghost;
    if (article->animSpeed) setAnimationSpeed(*article->animSpeed);
    stepDuration = stepTime = article->speed > 0 ? float(2 / article->speed) : 2;
    if (!getSubId()) reloadResources();
    return true;
}

void BotObject2::setStyle(const std::string& style) {
    if (style == "elite") setRing("static/data/gui/location/eliteRing.png");
    if (style == "boss") setRing("static/data/gui/location/bossRing.png");
    if (GUISprite* const ring = getRing()) ring->setPosition(0, -6, Place::Centre);
}

void BotObject2::setLevel(int value) {
    level = value;
    levelLabel->setString(std::to_string(level));
    levelLabel->setPosition(0, -10, Place::CentreX | Place::Top);
    levelLabel->setIsVisible(level != 0);
    refreshLevelColor();
}

void BotObject2::refreshLevelColor() {
    levelLabel->setColor(levelColor(level - World::sharedInstance()->user()->getLevel()));
}

void BotObject2::setFigureScale(float scale) {
    content->setScaleX(scale);
    content->setScaleY(scale);
}

bool BotObject2::isOnCurrentArea() const { return areaId == World::sharedInstance()->user()->getAreaId(); }

// Its fights

void BotObject2::updateFromServer(const AreaBotInfo& info) { setFightStatus(info.getFightId()); }

void BotObject2::setFightStatus(std::string newFightId) {
    fightId = std::move(newFightId);
    fightIcon->setSprite(fightId.empty() ? "" : "static/data/gui/icons/area_fights/pveIcon.png");
    fightIcon->setPosition(0, 0, Place::CentreX | Place::Bottom);
    if (!fightId.empty()) playAnim(IdleBottomLeft);
}

void BotObject2::setStatus(long status) {
    const bool isFight = World::sharedInstance()->getEnum("questStatus", status) == "inFight";
    if (isFight || status == 0) setFightStatus(isFight ? std::to_string(status) : "");
}

// Its movie

void BotObject2::reloadResources() {
    const BotTpl* const article = World::sharedInstance()->botTpls.get(botTplId);
    if (!article || player) return;
    movie.setOnLoadCompleteFunc([this] { CreatePlayers(); });
    movie.setOnLoadFailedFunc([this] { loading = false; });
    const std::string& name = article->areaSwfMobile && !article->areaSwfMobile->empty()
                                  ? *article->areaSwfMobile
                                  : article->areaSwf;
    if (!name.empty() && movie.startLoad(name)) loading = true;
}

void BotObject2::CreatePlayers() {
    loading = false;
    TSWFDefinition* const definition = movie.getDefinition();
    if (TSWFPlayer* const selector = TSWFPlayer::swfPlayer(definition, "Bot", "selector", ""))
        touchArea.measure(selector, TouchArea::Rectangle, {content->getScaleX(), content->getScaleY()});

    player = TSWFPlayer::swfPlayer(definition, "Bot", "idledown", "");
    if (!player) return;
    player->SetSimpleRect(true);
    player->Play("", true, true);
    if (ghost) player->SetBlendParams(770, 1);  // GL_SRC_ALPHA, GL_ONE
    content->addChild(player.get());
    currentAnimation = None;
    setFightStatus(fightId);
    refreshFogState();
}

void BotObject2::suspend() {
    if (player) content->removeChild(player.get());
    player = nullptr;
    touchArea.clear();
    movie.reset();
    loading = false;
    setIsVisible(false);
}

void BotObject2::resume() {
    reloadResources();
    setIsVisible(GetObjectVisible());
}

void BotObject2::refreshFogState() {
    if (!player) return;
    const float light = brightness();
    player->SetColorForMultiplication({light, light, light, ghost ? 0.5f : 1});
}

/// A movie that lacks the clip goes on with the last one.
void BotObject2::playAnim(int index) {
    currentAnimation = index;
    if (!player || !player->SetObject(Animations[index].clip)) return;
    const float width = std::abs(content->getScaleX());
    content->setScaleX(Animations[index].isMirrored ? -width : width);
    player->Play("", true, false);
    engine::Size size;
    player->GetSize(size);
    figureHeight = int(size.height);
    placeMarker();
}

/// A quest's marker floats above the figure; the tables say themselves how high theirs is.
Point BotObject2::getMarkerPoint() const {
    if (!hasTaskHilight()) return MapObject::getMarkerPoint();
    return getPosition() + getTaskIconOffset() + Point{0, figureHeight - 10.f};
}

// Its ways

void BotObject2::updateZones(const Zones& zones) {
    const auto found = zones.find(zoneName);
    if (found == zones.end()) return;
    zone.initFromTemplate(found->second);
    if (!zone.isInit()) return;
    from = to = zone.getStart();
    stepTime = stepDuration;
    if (zone.getFigureFactor() != 0) setFigureScale(zone.getFigureFactor());
    setPosition(zone.getAlignPosition(from, to, 0));
    placeMarker();
}

void BotObject2::update(float dt) {
    movie.update();
    if (!player) return;
    if (fixed) {
        if (currentAnimation == None) playAnim(facing);
    } else if (zone.isInit()) {
        if (fightId.empty()) wander(dt);
    } else {
        if (currentAnimation == None) playAnim(IdleBottomLeft);
        setPosition(getMap()->getMiddle(getSubId()));  // where he can be seen, at least
    }
    player->update(float(getAnimationSpeed()));
}

void BotObject2::wander(float dt) {
    if (stepTime >= stepDuration) {
        from = to;
        chooseNextCell();
        stepTime = 0;
    }
    setPosition(zone.getAlignPosition(from, to, stepTime / stepDuration));
    placeMarker();
    stepTime += dt;
}

void BotObject2::chooseNextCell() {
    const bool isWalking = currentAnimation != None && currentAnimation < FirstIdle;
    if (isWalking && Utils::getRandom(0, 9) == 0) return playAnim(currentAnimation + FirstIdle);

    std::vector<int> ways;
    for (int i = 0; i < int(std::size(Steps)); ++i) {
        if (zone.getFieldID({from.column + Steps[i].column, from.row + Steps[i].row})) ways.push_back(i);
    }
    if (ways.empty()) return playAnim(IdleBottomLeft);
    const int way = ways[Utils::getRandom(0, int(ways.size()) - 1)];
    to = {from.column + Steps[way].column, from.row + Steps[way].row};
    playAnim(way);
}

// Touches

void BotObject2::setIsSelected(bool selected) {
    MapObject::setIsSelected(selected);
    selection->setIsVisible(selected);
}

bool BotObject2::isIntersect(const Point& point) const { return touchArea.contains(*content, point); }
