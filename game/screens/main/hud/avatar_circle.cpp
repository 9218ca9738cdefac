#include "game/screens/main/hud/avatar_circle.h"

#include <GLES/gl.h>

#include <algorithm>
#include <cmath>

#include "engine/containers.h"
#include "engine/data.h"
#include "engine/texture.h"
#include "game/app/world.h"
#include "game/assets/resources/resource_manager.h"
#include "game/assets/resources/tar_extractor.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/utils.h"
#include "game/data/levels.h"
#include "game/events/records/user_looks.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"

namespace {

constexpr int PartsSize = 70;
constexpr engine::Size Head{38, 50};
constexpr long DefaultHairColor = 0x5d5d5d;

engine::Rgb rgb(long color) { return {uint8_t(color >> 16), uint8_t(color >> 8), uint8_t(color)}; }

/// Heroes look older with every ten levels.
int ageOf(long level) { return int(std::clamp((level + 9) / 10, 1L, 4L)); }

bool hasPart(const Look& look) { return !look.swfMobile.empty() && !look.skin; }

}  // namespace

GUIAvatarCircle* GUIAvatarCircle::avatarCircle(GUISprite* frame, Style style) {
    return engine::create<GUIAvatarCircle>(frame, style);
}

GUIAvatarCircle::GUIAvatarCircle(GUISprite* frame, Style style)
    : GUIFrame(frame->getWidth(), frame->getHeight()),
      style(style),
      hairColor(rgb(0)),
      partsFrame(GUIFrame::frame(PartsSize, PartsSize)) {
    addWidget(frame);
    partsFrame->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    partsFrame->setIsVisible(false);
    addWidget(partsFrame, 2);
    if (style != StylePlain) addBadges();
}

void GUIAvatarCircle::addBadges() {
    const auto add = [this](GUIFrame* badge, int x, int y, int flags) {
        badge->setPosition(x, y, flags);
        addWidget(badge, 3);
    };
    const auto createBadge = [](const std::string& picture, GUIWidget* content) {
        GUISprite* const back = GUISprite::spriteWithName(picture);
        GUIFrame* const badge = GUIFrame::frame(back->getWidth(), back->getHeight());
        for (GUIWidget* const it : {static_cast<GUIWidget*>(back), content}) {
            it->setPosition(badge->getWidth() / 2, badge->getHeight() / 2, Place::Centre);
            badge->addWidget(it);
        }
        return badge;
    };
    levelLabel = GUILabel::labelWithString("", Gui::Default::Font::smallGradient());
    levelBadge = createBadge("static/data/gui/toppanel/back_level.png", levelLabel);
    const int fromEdge = levelBadge->getWidth() / 2 + 1;
    add(levelBadge, isMirrored() ? fromEdge : getWidth() - fromEdge,
        getHeight() - levelBadge->getHeight() / 2, Place::Centre);

    rankIcon = engine::create<GUILazySprite>();
    rankBadge = createBadge("static/data/gui/toppanel/back_rank1.png", rankIcon);
    add(rankBadge, (isMirrored() ? 0 : getWidth()) - rankBadge->getWidth() / 2, getHeight() / 2,
        Place::BottomLeft);
    levelBadge->setIsVisible(false);
    rankBadge->setIsVisible(false);
}

void GUIAvatarCircle::refreshLevelAndRank(long newLevel, long newRank) {
    if (std::exchange(rank, newRank) != newRank && rankIcon) {
        const Rank* const record = World::sharedInstance()->ranks.get(rank);
        if (record) rankIcon->loadImage(record->icon, Image::m_retina);
        rankBadge->setIsVisible(record != nullptr);
    }
    if (std::exchange(level, newLevel) != newLevel && levelLabel) {
        levelLabel->setString(std::to_string(level));
        levelBadge->setIsVisible(level != 0);
    }
}

// The picture

void GUIAvatarCircle::setBotAvatar(const std::string& name, long newLevel, long newRank) {
    if (name != pictureName) {
        clear();
        loadPicture(name, name);
    }
    refreshLevelAndRank(newLevel, newRank);
}

void GUIAvatarCircle::setUserAvatar(const UserLooks& worn, long newLevel, long newRank, long gender,
                                    long kind) {
    isMale = gender == 1;
    looks = worn.getLookVOSet();
    const core::Amf* const color = worn.getData().find("hairColor");
    hairColor = rgb(color ? long(*color) : DefaultHairColor);
    for (const auto& [id, part] : parts) paint(id, part.head.get());
    requestParts();

    const std::string name = std::string(isMale ? "male" : "female") + "_kind" + std::to_string(kind) + "_" +
                             std::to_string(ageOf(newLevel)) + ".png";
    if (name != pictureName) loadPicture(name, "static/data/gui/avatar/" + name);
    refreshLevelAndRank(newLevel, newRank);
    checkDone();
}

/// Each in a sprite of its own, so that one that comes late replaces no newer one.
void GUIAvatarCircle::loadPicture(const std::string& name, const std::string& path) {
    pictureName = name;
    isPictureLoaded = false;
    if (picture) removeWidget(picture);
    picture = engine::create<GUILazySprite>();
    picture->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    picture->setIsVisible(false);
    addWidget(picture, 1);
    picture->setDelegate(this, 0);
    picture->setIsTransparent(true);
    picture->loadImage(path);
}

void GUIAvatarCircle::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender == picture && action == ImageSet && !isPictureLoaded) onPicture(param != 0);
}

void GUIAvatarCircle::onPicture(bool isLoaded) {
    GUISprite* const mask = GUISprite::spriteWithName("static/data/gui/toppanel/avatar_mask.png");
    engine::Texture* const round =
        isLoaded ? GUISprite::mergeSprites(mask, picture, {GL_DST_ALPHA, GL_ZERO}) : nullptr;
    if (!round) return pictureName.clear();  // it is asked for again next time
    picture->setDelegate(nullptr, 0);
    picture->setSpriteWithTexture(round);
    picture->setSpriteScaleX(isMirrored() ? -1 : 1);
    picture->setSpriteScaleY(-1);
    picture->setSpriteAntiAlias(true);
    isPictureLoaded = true;
    checkDone();
}

// What he wears on his head

void GUIAvatarCircle::requestParts() {
    const auto isWorn = [this](long id) { return std::ranges::find(looks, id, &Look::id) != looks.end(); };
    std::erase_if(parts, [&](const auto& part) { return !isWorn(part.first); });
    for (const Look& look : looks) {
        if (!hasPart(look) || parts.contains(look.id)) continue;
        partsFrame->setIsVisible(false);
        parts[look.id].file.ask(look.swfMobile, [this, id = look.id, file = look.swfMobile](
                                                    engine::Data* data, bool) { onPart(id, file, data); });
    }
}

/// One that doesn't come is left out; it can still come later.
void GUIAvatarCircle::onPart(long lookId, const std::string& file, engine::Data* data) {
    Part& part = parts.at(lookId);
    part.isAwaited = false;
    if (data) part.head = cutHead(file, data);
    paint(lookId, part.head.get());
    checkDone();
}

/// Only that little piece of the fighter's atlas stays in memory. Null when there is none.
GUISprite* GUIAvatarCircle::cutHead(const std::string& file, engine::Data* data) const {
    const TarExtractor archive(data);
    engine::Data* const pixels = archive.extractNoCopy("atlas.pvr.ccz");
    engine::Data* const list = archive.extractNoCopy("atlas.pvr.plist");
    if (!pixels || !list) return nullptr;
    const engine::intrusive_ptr<engine::Texture> atlas(Image::createTexture(
        Utils::getFullPathWithoutExtension(file) + "/atlas.pvr.ccz", pixels, false, false));
    const engine::intrusive_ptr<engine::Dictionary> frames(Utils::dictionaryWithData(list));
    if (!atlas || !frames) return nullptr;

    GUISprite* head = nullptr;
    Image::addSpriteFramesFromDictionary(frames.get(), atlas.get());
    const std::string name = Utils::getFileNameWithoutExtension(file) + "_head_02.png";
    if (Image::getSpriteFrame(name)) {
        const engine::Point cut = isMale ? engine::Point{50, 20} : engine::Point{44, 34};
        const engine::Point place = isMale ? engine::Point{17, 0} : engine::Point{15, 5};
        head = GUISprite::spriteWithName(name);
        head->setSpriteAntiAlias(true);
        head->setSpriteWithTexture(head->renderRectToTexture(
            int(cut.x), int(head->getHeight() - cut.y - Head.height), int(Head.width), int(Head.height)));
        head->setPosition(int(place.x), int(PartsSize - place.y), Place::Left | Place::Top);
        head->setSpriteScaleX(isMirrored() ? -1 : 1);
        head->setSpriteScaleY(-1);
    }
    Image::releaseSpriteFramesFromDictionary(frames.get());
    return head;
}

void GUIAvatarCircle::paint(long lookId, GUISprite* part) const {
    const World& world = *World::sharedInstance();
    const Look* const look = world.looks.get(lookId);
    const LookGroup* const group = look ? world.lookGroups.get(look->lookGroupId) : nullptr;
    if (part && group && group->painted) part->setSpriteColor(hairColor);
}

// The whole

void GUIAvatarCircle::clear() {
    looks.clear();
    parts.clear();
    partsFrame->removeAllWidgets();
    partsFrame->setIsVisible(false);
    content.reset();
}

void GUIAvatarCircle::checkDone() {
    const auto isAwaited = [](const auto& part) { return part.second.isAwaited; };
    if (!isPictureLoaded || std::ranges::any_of(parts, isAwaited)) return;
    partsFrame->removeAllWidgets();
    for (const Look& look : looks) {
        const auto part = parts.find(look.id);
        if (part != parts.end() && part->second.head) partsFrame->addWidget(part->second.head.get());
    }
    partsFrame->setIsVisible(true);
    picture->setIsVisible(true);
    content.reset();
    Image::removeUnusedTextures();
}

engine::Texture* GUIAvatarCircle::getContentTexture() {
    if (!content) content = renderRectToTexture(0, 0, getWidth(), getHeight());
    return content.get();
}
