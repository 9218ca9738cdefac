/*
 * Lays out the player's side of a fight and switches it with the turns. selectControl builds the
 * control for the fighter steered now and leaves it hidden. Events from the fight model then lead
 * to onAttackNow, which opens the control and starts the clock, or to onOppWait, which closes
 * both. checkNearFightMode does the same from the model's present mode, without waiting for an
 * event. The control is replaced during the panel's life and can be null, so methods test it
 * before use.
 */
#include "game/fight/view/controls/fight_controls.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/controls/fight_pers_control.h"
#include "game/fight/view/controls/fight_spells_bar.h"
#include "game/fight/view/controls/fight_stands.h"
#include "game/fight/view/controls/fight_vurodu_control.h"
#include "game/fight/view/controls/round_time.h"
#include "game/fight/view/controls/state_buttons_pad.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/user_vo.h"

namespace {

constexpr int AboveSpells = 90;
/// What it takes of the right upper corner.
constexpr struct { int width, height; } WatchButton{38, 96};

FightModel& fight() { return *FightModel::shared(); }

}  // namespace

GUIFightControls::GUIFightControls(int width)
    : GUIFrame(width, 0),
      spells(GUIFightSpellsBar::fightSpellsBar()),
      roundTime(GUIRoundTime::roundTime()),
      hintsSwitch(GUISpriteButton::buttonWithName("static/data/gui/fight/back_switch_hint.png")),
      hintsLabel(GUILabel::labelWithString("", Gui::Default::Font::smallBold())) {
    hintsSwitch->setDelegate(this, 0);
    hintsSwitch->setIsColored(true);
    hintsLabel->setColor({254, 229, 106});
    hintsLabel->setPosition(hintsSwitch->getWidth() / 2, hintsSwitch->getHeight() / 2, Place::Centre);
    hintsSwitch->addChild(hintsLabel, 1);
    addWidget(hintsSwitch);

    stands = GUIFightStands::fightStands();
    stands->setPosition(getWidth() / 2, 2, Place::CentreX | Place::Bottom);
    addWidget(stands);
    stateButtons = GUIStateButtonsPad::stateButtonsPad(stands->getStateButtonSpace());
    stateButtons->setPosition(stands->getWidth() / 2, stands->getHeight(), Place::CentreX | Place::Bottom);
    // The state buttons sit inside the stands and move with them; that is why refreshControls does
    // not place them.
    stands->addWidget(stateButtons);
    addWidget(spells);
    addWidget(roundTime);

    for (const Evt evt : {EvtFightCmdFault, EvtSpellTargetRequest, EvtPairNearKeyFrame, EvtFightWaitingWindow,
                          EvtPairChanged, EvtPairOppWait, EvtFightResultsCmd})
        fight().addEventListener(evt, EventListener::weakFromThis());
    // Gives the switch its first text, which was created empty.
    setHintsVisible(true);
}

void GUIFightControls::setWidthAndHeight(int width, int height) {
    GUIFrame::setWidthAndHeight(width, height);
    // A size set before the constructor has built the stands must not start the layout.
    if (stands) refreshControls();
}

// Has to run again whenever the size or the control changes, because the positions are worked out
// from the present height and width.
void GUIFightControls::refreshControls() {
    const int width = getWidth(), height = getHeight();
    roundTime->setPosition(width / 2, height, Place::CentreX | Place::Top);
    spells->setHeight(getClientHeight() - AboveSpells);
    spells->setPosition(0, height - AboveSpells - getClientTop(), Place::Left | Place::Top);
    spells->refreshListItemVisible();
    hintsSwitch->setPosition(width - 4, 8, Place::Right | Place::Bottom);
    placeControl();
}

/// Below the button with which an enemy is watched, or on a low screen beside it.
void GUIFightControls::placeControl() {
    if (!control) return;
    const int half = control->getHeight() / 2;
    // Heights count from the bottom, and both limits are for the control's centre. With a control
    // 200 high and the switch's top at 40, lowest is 141. On a screen 640 high, highest is 640 -
    // 96 - 100 = 444, so the centre goes to min(317, 444) = 317 at the right edge. At 320 highest
    // is 124, below 141, so the control moves 38 to the left and stands at 141.
    const int lowest = hintsSwitch->getTop() + 1 + half, highest = getHeight() - WatchButton.height - half;
    const bool isBeside = lowest > highest;
    control->setPosition(getWidth() - (isBeside ? WatchButton.width : 0),
                         isBeside ? lowest : std::min(getHeight() / 2 - 3, highest),
                         Place::Right | Place::CentreY);
}

void GUIFightControls::setHintsVisible(bool visible) {
    // Remembered for controls that do not exist yet; selectControl hands it on to each new one.
    hintsVisible = visible;
    hintsSwitch->setMeaning(visible);
    hintsLabel->setString(visible ? TRANSLATE("Скрыть подсказки") : TRANSLATE("Показать подсказки"));
    if (control) control->setHintsVisible(visible);
    spells->setHintsVisible(visible);
}

void GUIFightControls::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender != hintsSwitch || action != Click) return;
    setHintsVisible(!hintsVisible);
    // The flag has just been flipped, and what is saved is the opposite, "hide": a click while the
    // hints are shown sets hintsVisible to false and saves true.
    World::sharedInstance()->user()->saveHideFightHints(!hintsVisible);
}

// Whom the player steers

void GUIFightControls::selectControl() {
    roundTime->checkFightClosed();
    // The old control goes first, even if there is no fighter to steer; the panel is then left
    // without one.
    removeControl();
    const auto me = fight().getSelfInfo();
    if (!me) return;
    control = me->getSwitchedToVurodu()
                  ? static_cast<GUIFightBaseControl*>(GUIFightVuroduControl::fightVuroduControl())
                  : GUIFightPersControl::fightPersControl();
    control->followUser(me, stands->getMpBar());
    // Called directly and not through hide, for the new control has not been shown. It stays
    // hidden until onAttackNow.
    control->setIsVisible(false);
    control->setHintsVisible(hintsVisible);
    // Spells are filled only when the player steers his own fighter and has a trend; otherwise the
    // bar is emptied, so nothing remains from the fighter before.
    if (me->isOwner() && World::sharedInstance()->user()->trend)
        spells->fill();
    else
        spells->clear();
    stateButtons->setControl(control.get());
    stateButtons->setSuperPadVisible(false);
    addWidget(control.get());
    // Comes last because placeControl needs the new control and its height.
    refreshControls();
}

void GUIFightControls::removeControl() {
    if (!control) return;
    // Takes the control out of the event lists before the reference to it is dropped.
    control->clear();
    removeWidget(control.get(), false);
    control = nullptr;
}

void GUIFightControls::clear() {
    removeControl();
    roundTime->stop();
    stateButtons->clear();
    spells->clear();
    stands->clear();
}

void GUIFightControls::hideCurControl() {
    // The clock is made transparent and not stopped, unlike in onOppWait.
    roundTime->setAlpha(0);
    if (control) control->hide();
}

void GUIFightControls::checkStands() {
    // Either fighter may be missing; his stance is then left as it was.
    if (const auto me = fight().getSelfInfo()) stands->setMyStand(me->getCurStand());
    if (const auto enemy = fight().getEnemyInfo()) stands->setOppStand(enemy->getCurStand());
}

// Turns

void GUIFightControls::checkNearFightMode() {
    if (fight().isOver()) return;
    // Hidden first, so a mode that is not listed below leaves no enemy stance on view.
    stands->setOppStandVisible(false);
    switch (fight().getNearPairMode()) {
        case BaseEvent::TypeOppWait: return onOppWait();
        case BaseEvent::TypeAttackNow: return onAttackNow();
        case BaseEvent::TypeAttackWait:
            if (control) control->hide();
            stands->setOppStandVisible(true);
            return roundTime->start(fight().getRoundTime(), 0.5f);
    }
}

void GUIFightControls::onAttackNow() {
    if (fight().getInAttack() || !control) return;
    // EvtPairChanged leads here without a look at the mode, so the right to strike is tested
    // again: either the model allows the attack, or the mode says that it is time.
    if (!fight().getCanAttack() && fight().getNearPairMode() != BaseEvent::TypeAttackNow) return;
    // The buttons need the ids of this turn before they can be pressed, so this precedes show.
    control->setNextStands();
    control->show();
    checkStands();
    stands->setOppStandVisible(true);
    roundTime->start(fight().getRoundTime(), 1);
}

void GUIFightControls::onOppWait() {
    stands->setOppStandVisible(false);
    if (control) control->hide();
    roundTime->stop();
}

void GUIFightControls::onShowStateButton(const EventParams& params) {
    // The blows are hidden even when no type is given; an unknown type does no more than that.
    if (control) control->hide();
    const auto* const type = findEventParam<std::string>(params, "type");
    if (!type) return;
    if (*type == "vuroduControl") stateButtons->vuroduControl();
    if (*type == "exitFight") stateButtons->exitFight();
    if (*type == "checkForResurrection") stateButtons->checkResurrection();
}

void GUIFightControls::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    switch (evt) {
        // A control hides itself when it sends a command. If the command fails, the mode is read
        // again, and the control comes back if it is still time to attack.
        case EvtFightCmdFault: return checkNearFightMode();
        case EvtPairNearKeyFrame: return checkStands();
        case EvtPairChanged: return onAttackNow();
        case EvtPairOppWait: return onOppWait();
        case EvtSpellTargetRequest: return hideCurControl();
        case EvtFightWaitingWindow: return onShowStateButton(params);
        case EvtFightResultsCmd: return stateButtons->setSuperPadVisible(false);
        default: break;
    }
}
