// What figures and the player ask of the fight.

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/assets/asset_services.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/model/player_services.h"
#include "game/screens/main/main_gui.h"

namespace {

// Empty when the fight is over or has no hero, which callers can tell from a count of 0. The
// hero's count is asked even while another fighter is steered.
std::optional<long> usedInFight(long itemTplId) {
    const FightModel& fight = *FightModel::shared();
    if (fight.isOver() || !fight.getOwnerInfo()) return {};
    return fight.getOwnerInfo()->itemUsedCountByTplId(itemTplId);
}

// Goes by what the screen shows, not by the state of the model, so it can still answer after the
// fight has ended. The round is filled in only for a battle told by rounds.
std::optional<PlayerServices::Fight> shownFight() {
    const FightModel& fight = *FightModel::shared();
    if (!world().gui() || !world().gui()->isFightMode()) return {};
    PlayerServices::Fight shown{fight.getId(), {}};
    if (fight.isTournament(false)) shown.tournamentRound = readKey<long>(fight.getVars(), "round");
    return shown;
}

}  // namespace

// Each function looks up the model or the GUI when it is called, so none of them holds on to an
// instance that may be replaced. Without a GUI the display calls do nothing.
void FightModel::installServices() {
    // Seconds become milliseconds: 0.6 is stored as 600, which is over the limit of canSkipAnim().
    assetServices().setAnimLag = [](float seconds) { FightModel::shared()->setAnimLag(seconds * 1000); };

    PlayerServices& player = playerServices();
    player.usedInFight = usedInFight;
    player.shownFight = shownFight;
    player.showFightResult = [](const FightResultVO& result, double delay) {
        if (world().gui()) world().gui()->showFightResult(result, static_cast<float>(delay));
    };
    player.dispatchFightEvent = [](Evt evt, const EventParams& params) {
        FightModel::shared()->dispatchEvent(evt, params);
    };
    player.hideFightHints = [](bool hide) {
        if (world().gui()) world().gui()->hideFightHints(hide);
    };
    player.showFightAllyDeads = [](bool show) {
        if (world().gui()) world().gui()->showFightAllyDeads(show);
    };
    player.showFightEnemyDeads = [](bool show) {
        if (world().gui()) world().gui()->showFightEnemyDeads(show);
    };
}
