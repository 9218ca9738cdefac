/*
 * Shows the chosen target of one side of the fight, and a hint or a turning gear while there is
 * none. The constructor builds the lasting widgets and subscribes to the fight model. From then on
 * onNews only keeps the waiting flag, and fill reads the target from the model and hands it to
 * setTarget, which swaps the fighter's row and effects. The fighter himself is lent a pointer to
 * the effects list, so each change of target has to take it back first. The observe button sends a
 * command and leaves the display as it is.
 */
#include "game/fight/view/teams/fight_top_controls.h"

#include <utility>

#include "game/core/events.h"
#include "game/core/services.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/teams/team_user.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/gui/widgets/sprite_button.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Brown{99, 73, 46};
const std::string Pictures = "static/data/gui/fight/";

FightModel& fight() { return *FightModel::shared(); }

}  // namespace

// Members are initialised in the order of their declaration, so buffs has to stay declared before
// effects, which is built on it.
GUIFightTopControls::GUIFightTopControls(bool isMine)
    : isMine(isMine),
      buffs(GUIBuffFrame::buffFrameRow("static/data/gui/toppanel/buff_frame.png", 2)),
      effects(buffs),
      gear(GUISimpleGear::simpleGear()) {
    GUISprite* const back = GUISprite::spriteWithName(Pictures + "selectedFighterInfoBg.png");
    setWidthAndHeight(back->getWidth(), back->getHeight());
    if (!isMine) back->setSpriteScaleX(-1);
    addChild(back);
    addTexts();
    addEffects();
    addObserveButton();
    gear->close();
    gear->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    addWidget(gear);
    follow(fight(),
           {EvtFightTeamUserClicked, EvtFightTargetData, EvtFightTargetInfo, EvtFightObserveSet,
            EvtFightObserverNew, EvtFightOppData, EvtFightStateApplied, EvtFightUserList, EvtFightFinished});
}

// The fighter is shared and may outlive this widget, while effects dies with it. His pointer to
// the list has to go first.
GUIFightTopControls::~GUIFightTopControls() {
    if (target) target->setTrgEffIcons(nullptr);
}

void GUIFightTopControls::addTexts() {
    const int width = getWidth(), height = getHeight();
    // With a width of 240 the title gets 90 on the player's side and 125 on the other.
    const int room = isMine ? width * 3 / 8 : width / 2 + 5;  // the dragon's portrait covers the left corner
    GUILabel* const title =
        GUILabel::labelWithString(TRANSLATE("Выбранная цель"), Font::small(), room, Centre);
    title->setColor(Brown);
    title->setLineSpace(-2);
    if (isMine)
        title->setPosition(width - 5, height - 9, Place::Right | Place::Top);
    else
        title->setPosition(width / 3, height - 9, Place::CentreX | Place::Top);
    addChild(title);

    hint = frame(width, height);
    GUILabel* const advice =
        GUILabel::labelWithString(isMine ? TRANSLATE("Выберите цель из списка союзников")
                                         : TRANSLATE("Выберите цель из списка противников"),
                                  Font::smallBold(), width - 8, Centre);
    advice->setColor(Brown);
    advice->setPosition(width / 2, height / 2 - 10, Place::Centre);
    hint->addChild(advice);
    addWidget(hint);
}

void GUIFightTopControls::addEffects() {
    buffs->setPosition(8, 0, Place::Left | Place::Top);
    // The strip must be placed before the arrows are added, because addArrow takes its height from
    // the strip. Starting at 9 and being 18 narrower than the frame, it leaves 9 free at either
    // end.
    strip = createEffectsStrip(buffs, getWidth() - 18);
    strip->setPosition(9, 10, Place::BottomLeft);
    strip->setDelegate(this, 0);
    addWidget(strip);
    leftArrow = addArrow(true);
    rightArrow = addArrow(false);
}

GUISprite* GUIFightTopControls::addArrow(bool isLeft) {
    GUISprite* const arrow = GUISprite::spriteWithName(Pictures + "arrowEffPanel.png");
    if (isLeft) arrow->setSpriteScaleX(-1);
    const int x = isLeft ? 1 : getWidth() - arrow->getWidth() - 4;
    // The comparison shifts one arrow of each side by a point. On the player's side the left one
    // stays at 1 and the right one moves; on the other side the left one stands at 2 and the right
    // one stays.
    arrow->setPosition(x + (isLeft != isMine), strip->getBottom() + strip->getHeight() / 2,
                       Place::Left | Place::CentreY);
    arrow->setIsVisible(false);
    addWidget(arrow);
    return arrow;
}

/// It stands out at the side of the arena.
void GUIFightTopControls::addObserveButton() {
    // The anchor is the button's inner edge, so it reaches outwards and overlaps the frame by only
    // 4 points: to the right on the player's side, to the left on the other.
    observeButton = GUISpriteButton::buttonWithName(Pictures + "button_player_2.png");
    if (!isMine) observeButton->setSpriteScaleX(-1);
    observeButton->setPosition(isMine ? getWidth() - 4 : 4, getHeight() / 2,
                               Place::CentreY | (isMine ? Place::Left : Place::Right));
    observeButton->setIsColored(true);
    observeButton->setDelegate(this, 0);
    observeButton->setIsVisible(false);
    GUISprite* const eye = GUISprite::spriteWithName(Pictures + "icon_watch.png");
    eye->setPosition(observeButton->getWidth() / 2, observeButton->getHeight() / 2, Place::Centre);
    observeButton->addChild(eye, 2);
    addWidget(observeButton, -3);
}

// The target

void GUIFightTopControls::onNews(Evt evt, const EventParams& params) {
    // A tap in either team's list raises the same event, so the fighter's side decides which panel
    // starts to wait. An unknown id changes nothing. The news about observing leave the flag
    // alone; the other followed events end the wait, even when they concern the opposite side.
    if (evt == EvtFightTeamUserClicked) {
        const auto user = fight().getUsers().getUser(eventParam<long>(params, "persId"));
        if (user && user->isFriend() == isMine) isWaiting = true;
    } else if (evt != EvtFightObserveSet && evt != EvtFightObserverNew && evt != EvtFightOppData) {
        isWaiting = false;
    }
}

void GUIFightTopControls::fill() {
    // This comes first, because the hint and canObserve both look at the target it sets. Outside a
    // fight there is none. While a new choice is pending the old target keeps its row and the gear
    // turns as well.
    setTarget(!fight().inFight() ? nullptr : isMine ? fight().getTrgAllyInfo() : fight().getTrgEnemyInfo());
    hint->setIsVisible(!target && !isWaiting);
    isWaiting ? gear->open() : gear->close();
    observeButton->setIsVisible(canObserve());
}

void GUIFightTopControls::setTarget(const User& user) {
    // An unchanged fighter keeps his row, which listens to his changes by itself.
    if (user == target) return;
    if (target) target->setTrgEffIcons(nullptr);
    effects.clearEffects();
    if (row) removeWidget(std::exchange(row, nullptr), true, true);
    // The arrows belonged to the old effects. They stay hidden until the strip reports its shadows
    // again.
    leftArrow->setIsVisible(false);
    rightArrow->setIsVisible(false);
    target = user;
    if (!target) return;
    row = GUITeamUser::teamUser(target, true);
    row->setPosition(2, getHeight() * 2 / 3, Place::Left | Place::Top);
    addWidget(row);
    // The list is handed over before the update is asked for, so that the effects he already has
    // can appear in it.
    target->setTrgEffIcons(&effects);
    target->updateEffects();
}

// Hint, gear and observe button aren't touched here; they follow with the next fill.
void GUIFightTopControls::clear() {
    isWaiting = false;
    setTarget(nullptr);
}

/// Each side has one place in the distant pair, and nobody watches himself or his own opponent there.
bool GUIFightTopControls::canObserve() const {
    if (!target || target->isObserved() || target->isMe()) return false;
    const auto takesPlace = [&](const User& user) {
        return user && (user->fromNearPair() || user->getTeam() == target->getTeam());
    };
    const auto observed = fight().getObsInfo();
    // Say somebody of team 1 is observed in the distant pair and has no opponent there. Another
    // fighter of team 1 is then refused, but one of team 2 can still be observed. An observed
    // fighter who is the player's current enemy takes no place.
    return !(observed && !observed->isCurEnemy() && takesPlace(observed)) &&
           !takesPlace(fight().getObsOppInfo());
}

void GUIFightTopControls::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender == strip && action == ShadowsChanged) {
        // The lowest bit stands for the left arrow, the next for the right: 2 shows only the right
        // one, 3 shows both.
        leftArrow->setIsVisible(param & 1);
        rightArrow->setIsVisible(param & 2);
    }
    if (sender != observeButton || action != Click || !target || !fight().inFight()) return;
    FightController::shared()->addSyncCmd(ServCmd::createFightSetObserve(target->getId()),
                                          std::map<std::string, core::Amf>{{"urgent", true}});
}
