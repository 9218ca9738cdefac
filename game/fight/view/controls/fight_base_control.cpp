/*
 * Runs the buttons of the fighter whom the player steers, from the mana bar to the commands for
 * the server. followUser binds a fighter and listens to him and to the fight; clear undoes both
 * and must come before another fighter is followed. In between, show and hide open and close the
 * turn, and events keep the mana and the choice of buttons up to date. A pressed button hides the
 * control and queues a command.
 */
#include "game/fight/view/controls/fight_base_control.h"

#include <cmath>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/data/items.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/controls/fight_attack_button.h"
#include "game/gui/values/progress_bar.h"

namespace {

FightModel& fight() { return *FightModel::shared(); }

}  // namespace

GUIFightBaseControl::GUIFightBaseControl() : turnButton(GUIFightTurnButton::fightTurnButton()) {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column, 4);
    turnButton->setIsVisible(false);
    turnButton->setDelegate(this, 0);
    addWidget(turnButton);
}

// The position is an index into an array of three, so it must be 0, 1 or 2.
void GUIFightBaseControl::addButton(size_t position, GUIFightAttackButton* button) {
    button->setDelegate(this, 0);
    addWidget(button);
    buttons[position] = button;
}

// The user must not be null, as he is used at once; the bar may be, and then no mana is shown.
void GUIFightBaseControl::followUser(const boost::shared_ptr<FightUserVO>& user, GUIProgressBar* bar) {
    fighter = user;
    manaBar = bar;
    if (manaBar) manaBar->setProgress(0);
    for (const Evt evt : {EvtFightUserChanged, EvtFightUserDead})
        fighter->addEventListener(evt, EventListener::weakFromThis());
    fight().addEventListener(EvtFightEffectsDropped, EventListener::weakFromThis());
    showMana();
}

void GUIFightBaseControl::clear() {
    fight().removeEventListener(EvtFightEffectsDropped, EventListener::weakFromThis());
    manaBar = nullptr;
    // The next fighter's mana is compared with 0 and not with what this one had left.
    lastMana = 0;
    if (!fighter) return;
    for (const Evt evt : {EvtFightUserChanged, EvtFightUserDead})
        fighter->removeEventListener(evt, EventListener::weakFromThis());
    fighter.reset();
}

void GUIFightBaseControl::show() {
    if (!fighter) return;
    isShown = true;
    setIsVisible(true);
}

void GUIFightBaseControl::hide() {
    if (!fighter) return;
    isShown = false;
    setIsVisible(false);
}

void GUIFightBaseControl::setIsVisible(bool visible) {
    // Checked again on each showing, since the stun may have changed while the control was hidden.
    if (visible) setCompleteTurnButtonVisible(fighter && fighter->getStun());
    GUIFrame::setIsVisible(visible);
}

// Either the turn button or the blows are visible, never both. Empty slots are skipped.
void GUIFightBaseControl::setCompleteTurnButtonVisible(bool visible) {
    turnButton->setIsVisible(visible);
    for (GUIFightAttackButton* const button : buttons)
        if (button) button->setIsVisible(!visible);
}

void GUIFightBaseControl::setHintsVisible(bool visible) {
    turnButton->setHintsVisible(visible);
    for (GUIFightAttackButton* const button : buttons)
        if (button) button->setHintsVisible(visible);
}

void GUIFightBaseControl::onEvent(Evt evt, EventDispatcher&, const EventParams&) {
    if (!fighter) return;
    if (evt == EvtFightUserDead && fighter->getDead()) hide();
    if (evt == EvtFightUserChanged) showMana();
    // A dropped effect may have ended the stun, so the blows can return in the middle of a turn.
    if (evt == EvtFightEffectsDropped && isShown) setCompleteTurnButtonVisible(fighter->getStun());
}

void GUIFightBaseControl::showMana() {
    const long maximum = fighter->getMaxMp(), mana = fighter->getMp();
    if (!maximum || !manaBar) return;
    // The 100LL widens the product where long has 32 bits. The division rounds down: 30 of 80
    // gives 37.
    manaBar->setProgress(int(mana * 100LL / maximum));
    manaBar->setProgressText(Vesko::format("%i/%i", mana, maximum));
    // lastMana is replaced on a loss too. From 20 to 35 the gain is 15 and may be announced; from
    // 35 to 10 it is -25 and is not, but the next gain counts from 10.
    const long gain = mana - std::exchange(lastMana, mana);
    if (gain >= 1 && !fight().getPrepareFinish()) fight().dispatchEvent(EvtFightManaChanged, {{"mp", gain}});
}

long GUIFightBaseControl::manaCostByItem(const ItemTpl* item) {
    if (!item) return -1;
    double cost = double(item->spellManaCost);
    if (const auto me = fight().getSelfInfo()) {
        // The factors of several groups multiply: a cost of 25 with factors 0.5 and 0.5 is 6.25,
        // rounded to 6.
        for (const auto& [group, rounds] : item->spellGroup)
            if (const double* const factor = me->getSpellCosts().get(group)) cost *= *factor;
    }
    return std::lround(cost);
}

// What the player does

void GUIFightBaseControl::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click) return;
    if (sender == turnButton) return turnHandler();
    auto* const pressed = dynamic_cast<GUIFightAttackButton*>(sender);
    if (!pressed) return;
    pressed->showPointer(false);
    if (fight().inFight()) sendAttackCommand(pressed->getSrcId());
}

void GUIFightBaseControl::turnHandler() {
    // Hidden before the command is queued, so that one turn cannot be ended twice by quick clicks.
    hide();
    FightController::shared()->addAsyncCmd(ServCmd::createCompleteTurn());
}

void GUIFightBaseControl::sendAttackCommand(long srcId) {
    hide();
    const auto enemy = fight().getEnemyInfo();
    if (!enemy) return;
    const long personal = World::sharedInstance()->getFightConstValue("spellSrcType", "personal");
    // A button that has not been given an id still has 0, and 1 is sent in its place.
    ServCmd* const blow = ServCmd::createCastSpell(personal, srcId ? srcId : 1, enemy->getId(), true);
    blow->setForemost(true);
    FightController::shared()->addAsyncCmd(blow);
}
