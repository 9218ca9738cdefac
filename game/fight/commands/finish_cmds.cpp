/*
 * Brings the end of a fight into the model, the figures and the player's profile. The decision
 * works in two steps: the constructor already sets the prepareFinish flag, while winner and poses
 * wait for execute(). The results are stored first and shown only if they belong to the current
 * fight.
 */
#include "game/fight/commands/finish_cmds.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/events/fights.h"
#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/scene/model_mc.h"
#include "game/model/fight_results_cl.h"
#include "game/model/user_vo.h"

namespace {

FightModel& fight() { return *FightModel::shared(); }
void tell(Evt evt) { fight().dispatchEvent(evt, {}); }

}  // namespace

FightFinishCmd::FightFinishCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    tell(EvtSpellTargetRequest);
    fight().setPrepareFinish(true);
}

void FightFinishCmd::execute() {
    const FightFinishVO finish(record());
    fight().setFightFinishVO(finish);
    // Each of the four can be null. The living of the winning team go over to the waiting pose.
    for (const auto& he :
         {fight().getSelfInfo(), fight().getEnemyInfo(), fight().getObsInfo(), fight().getObsOppInfo()}) {
        if (he && !he->getDead() && he->getTeam() == finish.getWinnerTeam())
            FightController::shared()->addSyncCmd(GotoLoopAnimCmd::create(he, ModelLabels::RESERVE));
    }
    tell(EvtFightFinishCmd);
    tell(EvtFightFinished);
    result();
}

const FightResultVO& FightResultsCmd::keep() const {
    const FightResultVO& fightResult = static_cast<const FightResults&>(*getData()).getData();
    if (UserVO* const user = World::sharedInstance()->user()) user->fightResults.addResult(fightResult);
    return fightResult;
}

/// The line broke while the last blow was shown. Nobody tells it again.
void FightResultsCmd::drop() {
    // A command that is done has stored its result in execute(); keeping it again would add it
    // twice.
    if (!isDone()) keep();
    ServEvt::drop();
}

void FightResultsCmd::execute() {
    const FightResultVO& fightResult = keep();
    // The result is stored by now, so only the display is left out.
    if (fightResult.getFightId() != fight().getId()) return result();  // he has left that one earlier
    // finished is set before the events, so that their listeners already find it.
    if (fight().inFight() && !fightResult.getFinish()) {
        // He has left, and the others go on without him.
        fight().setFinished(true);
        tell(EvtFightFinishCmd);
        tell(EvtFightFinished);
    }
    tell(EvtFightResultsCmd);
    FightController::shared()->setNetLag(0);
    fight().setAnimLag(0);
    result();
}
