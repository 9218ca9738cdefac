/*
 * Exchanges opponents in two phases: those who leave escape, and only when all of them have ended
 * do the new ones load. execute() reads the ids and starts escapePhase(); play() starts the steps
 * of a phase and onEvent() counts them off, then calls the next phase, until end() reaches
 * result(). From construction until result(), drop() or destruction the command is counted in the
 * model as a running change. New pairs are applied to the model between the phases, so the old
 * figures leave before their successors are known.
 */
#include "game/fight/commands/pair_change_cmd.h"

#include "game/core/events.h"
#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/fight/view/scene/char_pair.h"
#include "game/fight/view/scene/model_mc.h"

namespace {

constexpr float ChangeTime = 7;  // seconds

FightModel& fight() { return *FightModel::shared(); }
void tell(Evt evt) { fight().dispatchEvent(evt, {}); }

// Urgent must be set before the step is handed over to the controller.
void playNow(BaseServCmd* step) {
    step->setUrgent(true);
    FightController::shared()->addSyncCmd(step);
}

void gotoLoop(const FightModel::UserPtr& user, const std::string& label) {
    if (user) playNow(GotoLoopAnimCmd::create(user, label));
}

}  // namespace

PairChangeCmd::PairChangeCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    timeout = ChangeTime;
    setSynchro(false);
    changePairChangeProcessCnt(1);
}

PairChangeCmd::~PairChangeCmd() { changePairChangeProcessCnt(-1); }

/// Counts it once, and takes that back once.
void PairChangeCmd::changePairChangeProcessCnt(int change) {
    // With isCounted false, +1 counts and a second +1 returns here. After result() has taken it
    // back, the -1 from the destructor returns here as well, so the model goes 0, 1, 0 and not
    // below.
    if (isCounted == (change > 0)) return;
    isCounted = change > 0;
    fight().setPairChangeProcessCnt(fight().getPairChangeProcessCnt() + change);
}

void PairChangeCmd::execute() {
    oppId = readKey<long>(record(), "oppId");
    obsOppId = readKey<long>(record(), "obsOppId");
    escapePhase();
}

void PairChangeCmd::escapePhase() {
    Steps steps;
    const auto enemy = fight().getEnemyInfo();
    if (enemy && !fight().isCurEnemyId(oppId)) {
        // Noted before destroyOpponent() parts us: enterPhase() needs it to show him again among
        // the distant pair.
        enemyWasObserved = enemy->isObserved();
        steps.push_back(EscapeCmd::create(enemy));
        fight().getSelfInfo()->destroyOpponent();
        if (!oppId) nearPairOppWait();
    }
    const auto observed = fight().getObsInfo();
    const auto other = fight().getObsOppInfo();
    if (other && !fight().isObsOppId(obsOppId)) {
        steps.push_back(EscapeCmd::create(other));
        observed->destroyOpponent();
        if (!obsOppId) gotoLoop(observed, ModelLabels::RESERVE);
    }
    // He comes over to me.
    if (observed && obsOppId && fight().isMyId(obsOppId)) steps.push_back(EscapeCmd::create(observed));
    play(steps, &PairChangeCmd::enterPhase);
}

void PairChangeCmd::enterPhase() {
    Steps steps;
    const auto me = fight().getSelfInfo();
    const auto observed = fight().getObsInfo();
    // An empty place means that the old opponent has left or that there was none. If he stayed,
    // nothing is loaded again.
    if (oppId && me && !me->getOppUser()) {
        me->applyOppData(false);
        CharPair* const pair = fight().getNearPair();
        // Asked for after applyOppData(), which fills the place that was empty above. Without a
        // near pair the figure is null, and the step ends at once.
        steps.push_back(LoadCharacterCmd::create(me->getOppUser(), pair ? pair->getRightChar() : nullptr));
        tell(EvtPairNearKeyFrame);
        tell(EvtFightUpdated);
        gotoLoop(me, ModelLabels::IDLE);
    }
    if (enemyWasObserved && observed)
        steps.push_back(LoadCharacterCmd::create(observed, fight().getDistantChar(observed)));
    // If the observed one now fights me, his opponent is my own fighter, who is not loaded a
    // second time at a distance.
    if (obsOppId && observed && observed->getOppData() && !fight().isMyId(obsOppId)) {
        observed->applyOppData(false);
        const auto other = fight().getObsOppInfo();
        steps.push_back(LoadCharacterCmd::create(other, fight().getDistantChar(other)));
        gotoLoop(observed, ModelLabels::IDLE);
    }
    tell(EvtFightViewUrgent);
    play(steps, &PairChangeCmd::end);
}

void PairChangeCmd::end() { result(); }

void PairChangeCmd::play(const Steps& steps, Phase next) {
    // All steps are noted and listened to before the first one starts. With two steps, of which
    // the first ends at once, running goes from 2 to 1 and the phase goes on; only the second
    // brings it to 0.
    running = steps;
    nextPhase = next;
    // Nobody would send an event, so the next phase is called directly.
    if (steps.empty()) return (this->*next)();
    for (BaseServCmd* const step : steps)
        step->addEventListener(EvtServCmdResult, EventListener::weakFromThis());
    for (BaseServCmd* const step : steps) playNow(step);
}

void PairChangeCmd::onEvent(Evt, EventDispatcher& sender, const EventParams&) {
    std::erase_if(running, [&](const BaseServCmd* step) { return step == &sender; });
    // A step can end after the command itself is done, and must not start another phase then.
    if (running.empty() && !isDone()) (this->*nextPhase)();
}

void PairChangeCmd::nearPairOppWait() {
    const auto me = fight().getSelfInfo();
    if (me) me->setActive(0);
    fight().setNearPairMode(BaseEvent::TypeOppWait);
    tell(EvtPairOppWait);
    tell(EvtFightUpdated);
    gotoLoop(me, ModelLabels::RESERVE);
}

void PairChangeCmd::result() {
    if (isDone()) return;
    // Taken back before the events below, so that their listeners no longer see this change as
    // running.
    changePairChangeProcessCnt(-1);
    if (const auto me = fight().getSelfInfo()) {
        if (me->getActive())
            tell(EvtPairChanged);
        else if (!me->getOppUser())
            nearPairOppWait();
    }
    tell(EvtFightReady);
    tell(EvtFightCmdFault);
    ServEvt::result();
}

// Only the count is taken back. The model's pairs stay as they are, and no event is told.
void PairChangeCmd::drop() {
    changePairChangeProcessCnt(-1);
    ServEvt::drop();
}
