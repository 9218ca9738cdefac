/*
 * Draws a round portrait from layers: the back circle, the picture, an optional gender mark and
 * the selection ring. initWithBotTpl starts loading the picture and keeps it hidden; when it
 * arrives, onWidgetAction cuts it round with a mask and shows it. Selection and touch change only
 * the ring and the portrait's tint.
 */
#include "game/windows/character/vurodu/vurodu_avatar.h"

#include <GLES/gl.h>

#include "engine/texture.h"
#include "game/gui/widgets/lazy_sprite.h"

namespace {

const std::string Pictures = "static/data/gui/userInfo/";

}  // namespace

GUIVuroduAvatar* GUIVuroduAvatar::vuroduAvatar(const BotTpl& tpl, bool withGender) {
    GUIVuroduAvatar* const avatar = vuroduAvatar(withGender);
    avatar->initWithBotTpl(tpl);
    return avatar;
}

GUIVuroduAvatar* GUIVuroduAvatar::vuroduAvatar(bool withGender) {
    return engine::create<GUIVuroduAvatar>(withGender);
}

// The back picture sets the size, from which the other layers take their positions.
GUIVuroduAvatar::GUIVuroduAvatar(bool withGender) : selectionRing(engine::create<GUISprite>()) {
    GUISprite* const back = GUISprite::spriteWithName(Pictures + "avatarCircleSmall.png");
    setWidthAndHeight(back->getWidth(), back->getHeight());
    addWidget(back);
    if (withGender) {
        genderMark = engine::create<GUISprite>();
        genderMark->setPosition(getWidth() + 2, -1, Place::Right | Place::Bottom);
        addWidget(genderMark, 2);
    }
    selectionRing->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    selectionRing->setIsVisible(false);
    addWidget(selectionRing, 3);
}

/// Each portrait in a sprite of its own, so that one that comes late replaces no newer one.
void GUIVuroduAvatar::initWithBotTpl(const BotTpl& tpl, float newMaskScale, float newPortraitScale) {
    // Kept in fields because they are used only when the picture has arrived.
    maskScale = newMaskScale;
    portraitScale = newPortraitScale;
    setId(int(tpl.id));
    // Gender 1 gives genderMale.png and selectGenderMale.png; any other value gives the female
    // pair.
    const std::string gender = tpl.gender == 1 ? "Male.png" : "Female.png";
    if (genderMark) genderMark->setSprite(Pictures + "gender" + gender);
    selectionRing->setSprite(Pictures + "selectGender" + gender);

    if (portrait) removeWidget(portrait);
    portrait = engine::create<GUILazySprite>();
    portrait->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    // Hidden until it is cut, so the uncut picture is not seen.
    portrait->setIsVisible(false);
    addWidget(portrait, 1);
    // Set before loadImage, so that an answer sent during the call is not missed.
    portrait->setDelegate(this, 0);
    portrait->setIsTransparent(true);
    portrait->loadImage(tpl.avatar);
}

void GUIVuroduAvatar::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender != portrait || action != ImageSet || !param) return;
    // Detached first, so that changing the texture below cannot lead back here.
    portrait->setDelegate(nullptr, 0);
    GUISprite* const mask = GUISprite::spriteWithName("static/data/gui/toppanel/avatar_mask.png");
    mask->setSpriteScale(maskScale);
    // The blend multiplies the drawn colour by the alpha already there and drops the old colour,
    // so the portrait remains only where the mask is opaque.
    engine::Texture* const round = GUISprite::mergeSprites(mask, portrait, {GL_DST_ALPHA, GL_ZERO});
    // The portrait then stays hidden, and the back circle shows alone.
    if (!round) return;
    portrait->setSpriteWithTexture(round);
    portrait->setSpriteScaleX(portraitScale);
    // The negative scale turns the merged texture over vertically.
    portrait->setSpriteScaleY(-portraitScale);
    portrait->setSpriteAntiAlias(true);
    portrait->setIsVisible(true);
}

void GUIVuroduAvatar::setIsSelected(bool selected) {
    GUIFrame::setIsSelected(selected);
    selectionRing->setIsVisible(selected);
}

void GUIVuroduAvatar::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    // There is no portrait before the first initWithBotTpl.
    if (portrait) portrait->setSpriteColor(touched ? engine::Rgb{192, 192, 192} : engine::Rgb{});
}
