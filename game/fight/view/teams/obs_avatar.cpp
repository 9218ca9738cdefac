/*
 * Shows the fighters of the observed duel as two small cards, each with name, level, bars and
 * effects. The pad is told who is loaded or unloaded and gives the card of that side a fighter or
 * nobody. A card's setUser then ties it to the fighter: name changes arrive through onEvent,
 * health and mana through setIndices, and effects through the list that is lent to him. All these
 * ties have to be undone before the card takes another fighter or dies. Taps go out as a command
 * or a model event and change nothing on the card.
 */
#include "game/fight/view/teams/obs_avatar.h"

#include <algorithm>

#include "game/core/events.h"
#include "game/core/services.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/teams/team_user.h"
#include "game/gui/kit/fit_text.h"
#include "game/gui/kit/look.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr int EffectSize = 24;

FightModel& fight() { return *FightModel::shared(); }

// 30 of 120 gives 25, and 150 of 120 is held at 100. The factor is a long long, so the product
// doesn't overflow where long has 32 bits. The maximum must not be zero, which setIndices checks
// before it calls.
int percent(long value, long maximum) { return int(std::clamp(value * 100LL / maximum, 0LL, 100LL)); }

}  // namespace

GUIObsAvatar::GUIObsAvatar(bool closesRight)
    : background(GUISprite::spriteWithName("static/data/gui/fight/obsAvatarBg.png")),
      buffs(GUIBuffFrame::buffFrameRow(0, EffectSize, EffectSize)),
      effects(buffs),
      closeButton(GUISpriteButton::buttonWithName("static/data/gui/fight/obsAvatarCloseBtn.png")) {
    const int width = background->getWidth(), height = background->getHeight();
    setWidthAndHeight(width, height);
    background->setIsTransparent(false);
    background->setDelegate(this, 0);
    addWidget(background);

    GUILabel* const title =
        GUILabel::labelWithString(TRANSLATE("Вы наблюдаете за:"), Font::smallBold(), width, Centre);
    title->setColor({99, 73, 46});
    title->setPosition(width / 2, height - 4, Place::CentreX | Place::Top);
    addWidget(title);
    nameLabel = GUILabel::labelWithString("", Font::smallBold());
    nameLabel->setColor({32, 32, 32});
    addWidget(nameLabel);
    mana = createFighterBar(width - 16, true);
    mana->setPosition(width / 2, height - 45, Place::CentreX | Place::Bottom);
    addWidget(mana);
    health = createFighterBar(width - 16, false);
    health->setPosition(width / 2, height - 39, Place::CentreX | Place::Bottom);
    addWidget(health);
    addEffects();
    closeButton->setPosition(closesRight ? width : 0, height - 3,
                             Place::Top | (closesRight ? Place::Left : Place::Right));
    closeButton->setDelegate(this, 0);
    addWidget(closeButton);
}

// The fighter may live on, so he must not keep pointers to this card or its effects. The members
// still exist while this body runs.
GUIObsAvatar::~GUIObsAvatar() { setUser(nullptr); }

void GUIObsAvatar::addEffects() {
    GUIListPanel* const strip = createEffectsStrip(buffs, getWidth() - 12);
    strip->setPosition(6, 2, Place::BottomLeft);
    addWidget(strip);
}

/// Whoever was shown before tells nothing here any more.
void GUIObsAvatar::setUser(const boost::shared_ptr<FightUserVO>& user) {
    // There is no shortcut for the same fighter: he is released and tied again, and the card
    // starts afresh.
    if (fighter) {
        fighter->removeEventListener(EvtFightUserChanged, EventListener::weakFromThis());
        fighter->unbind(this, &effects);
    }
    effects.clearEffects();
    fighter = user;
    setIsVisible(fighter != nullptr);
    if (!fighter) return;
    // setIndices skips a bar whose maximum isn't above zero. Without this reset such a bar would
    // go on showing the previous fighter's value.
    health->setProgress(0);
    mana->setProgress(0);
    // Only the observed fighter himself can be closed; his opponent's card has no button.
    closeButton->setIsVisible(fighter->isObserved());
    // This is decided once for each setUser and stays, so showName still knows it when the level
    // arrives with a later change.
    isLevelLate = fighter->getLevel() < 1 && !fighter->isMyVurodu();
    showName();
    fighter->addEventListener(EvtFightUserChanged, EventListener::weakFromThis());
    // The receivers are set before the two updates below, so that the present values have
    // somewhere to go.
    fighter->setIndices(this);
    fighter->setAvatarEffIcons(&effects);
    fighter->updateIndices();
    fighter->updateEffects();
}

void GUIObsAvatar::showName() {
    const FighterTitle title(*fighter);
    // Level 12 becomes "[12]", while a hidden "?" stays without brackets. A late level bypasses
    // the title, so it is shown even for a bot that would hide it; as long as it is below 1
    // nothing is shown.
    std::string level = isLevelLate ? std::to_string(fighter->getLevel()) : title.level;
    if (level != "?") level = "[" + level + "]";
    if (isLevelLate && fighter->getLevel() < 1) level.clear();
    Gui::Kit::fitText(*nameLabel, title.name + level, getWidth() - 8);
    nameLabel->setPosition(getWidth() / 2, getHeight() - 21, Place::CentreX | Place::Top);
}

void GUIObsAvatar::onEvent(Evt, EventDispatcher&, const EventParams&) {
    if (fighter) showName();
}

void GUIObsAvatar::setIndices(const boost::shared_ptr<FightUserVO>& user) {
    if (user->getMaxHp() > 0) health->setProgress(percent(user->getHp(), user->getMaxHp()));
    if (user->getMaxMp() > 0) mana->setProgress(percent(user->getMp(), user->getMaxMp()));
}

void GUIObsAvatar::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || !fighter) return;
    // The id 0 in this command means nobody. A touch of the background takes the other branch and
    // is announced through the model.
    if (sender == closeButton) {
        FightController::shared()->addSyncCmd(ServCmd::createFightSetObserve(0),
                                              std::map<std::string, core::Amf>{{"urgent", true}});
    } else {
        fight().dispatchEvent(EvtFightObserveUserClicked, {{"persId", fighter->getId()}});
    }
}

GUIObsAvatarsPad::GUIObsAvatarsPad()
    : ally(GUIObsAvatar::obsAvatar(true)), enemy(GUIObsAvatar::obsAvatar(false)) {
    setLayout(StretchRow)->setIsAutoHeight(true);
    addWidget(ally);
    addWidget(enemy);
    // Both cards stay hidden until charLoading brings somebody.
    clear();
}

void GUIObsAvatarsPad::clear() {
    ally->setUser(nullptr);
    enemy->setUser(nullptr);
}

void GUIObsAvatarsPad::charLoading(long persId) {
    const auto user = fight().getUsers().getUser(persId);
    // A newcomer replaces whoever stood on his side, without waiting for that one's charUnloaded.
    // An unknown id is ignored.
    if (user) (user->isFriend() ? ally : enemy)->setUser(user);
}

void GUIObsAvatarsPad::charUnloaded(long persId) {
    const auto user = fight().getUsers().getUser(persId);
    // The comparison protects a newcomer: if 9 has already replaced 7 on a card, the unloading of
    // 7 leaves 9 there.
    for (GUIObsAvatar* const card : {ally, enemy})
        if (card->isShowing(user)) card->setUser(nullptr);
}
