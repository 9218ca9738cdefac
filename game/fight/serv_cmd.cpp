/*
 * Carries a fight command from its start to its end, and turns events of the server into the
 * commands that play them. createEvent() picks the class by the event's type, and the ServEvt
 * constructor gathers the ids of the fighters concerned. start() then executes the command, and
 * update() counts its time. A normal end and a timeout both go through result(), which announces
 * the end a single time.
 */
#include "game/fight/serv_cmd.h"

#include "game/core/events.h"
#include "game/fight/commands/cast_cmd.h"
#include "game/fight/commands/damage_cmd.h"
#include "game/fight/commands/effect_cmds.h"
#include "game/fight/commands/finish_cmds.h"
#include "game/fight/commands/pair_change_cmd.h"
#include "game/fight/commands/roster_cmds.h"
#include "game/fight/commands/state_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/read_key.h"

void BaseServCmd::result() {
    if (done) return;
    // Set before the events go out, so a listener that calls result() again changes nothing.
    done = true;
    dispatchEvent(EvtServCmdResult, {});
    dispatchEvent(EvtServCmdComplete, {});
}

void BaseServCmd::start() {
    // Set first so that isUnderWay() already holds during execute(), which may itself end the
    // command at once through result().
    started = true;
    execute();
}

void BaseServCmd::update(float dt) {
    // Time before start() or after the end doesn't count. With a timeout of 2 and steps of 0.5,
    // the fourth call ends the command.
    if (!isUnderWay() || timeout <= 0) return;
    elapsed += dt;
    if (elapsed >= timeout) result();
}

ServEvt::ServEvt(const std::string& name, BaseEvent* event) : BaseServCmd(name, event) {
    // The early return leaves fighters empty for both kinds of turn event.
    switch (event->getType()) {
        case BaseEvent::TypeAttackNow:  // turns know by themselves which one is the last
        case BaseEvent::TypeAttackWait: return;
        default: break;
    }
    // Missing keys read as 0 and are skipped like a real 0. An id under two keys goes in twice:
    // persId 5 and targetId 5 give 5, 5.
    for (const char* const key : {"id", "persId", "targetId", "oppId", "obsOppId"})
        if (const long id = readKey<long>(record(), key)) fighters.push_back(id);
}

ServEvt* ServEvt::createEvent(const std::string& name, BaseEvent* event, engine::Array* batch) {
    switch (event->getType()) {
        case BaseEvent::TypeFightState: return makeCommand<FightStateCmd>(name, event);
        case BaseEvent::TypeCast: return makeCommand<CastCmd>(name, event);
        case BaseEvent::TypeDamage:
        case BaseEvent::TypeHeal: return makeCommand<DamageCmd>(name, event, true);
        case BaseEvent::TypeFightFinish: return makeCommand<FightFinishCmd>(name, event);
        case BaseEvent::TypeAttackWait:
        case BaseEvent::TypeAttackNow: return makeCommand<FightModeCmd>(name, event, batch);
        case BaseEvent::TypeMana: return makeCommand<ManaCmd>(name, event);
        case BaseEvent::TypeOppNew: return makeCommand<OppNewCmd>(name, event);
        case BaseEvent::TypePairChange: return makeCommand<PairChangeCmd>(name, event);
        case BaseEvent::TypeObsNew: return makeCommand<ObsNewCmd>(name, event);
        case BaseEvent::TypeTrgNew: return makeCommand<TrgNewCmd>(name, event);
        case BaseEvent::TypeViewChange: return makeCommand<ViewChangeCmd>(name, event);
        case BaseEvent::TypeAddAnim: return makeCommand<AddAnimCmd>(name, event);
        case BaseEvent::TypePersListChange: return makeCommand<PersListChangeCmd>(name, event);
        case BaseEvent::TypePersListState: return makeCommand<PersListStateCmd>(name, event);
        case BaseEvent::TypePersList: return makeCommand<PersListCmd>(name, event);
        case BaseEvent::TypePersListRemove: return makeCommand<PersUnboundCmd>(name, event);
        case BaseEvent::TypeResurrect: return makeCommand<ResurrectCmd>(name, event);
        case BaseEvent::TypeFightResults: return makeCommand<FightResultsCmd>(name, event);
        case BaseEvent::TypeEffAdd: return makeCommand<EffAddCmd>(name, event);
        // Apart from the turn commands, only this one is handed the batch that its event came
        // with.
        case BaseEvent::TypeEffDrop: return makeCommand<EffDropCmd>(name, event, batch);
        case BaseEvent::TypeFightInfo: return makeCommand<FightInfoCmd>(name, event);
        case BaseEvent::TypeSpellCost: return makeCommand<SpellCostCmd>(name, event);
        case BaseEvent::TypeNewRound: return makeCommand<NewRoundCmd>(name, event);
        case BaseEvent::TypeSpellCountChange: return makeCommand<SpellCountChangeCmd>(name, event);
        case BaseEvent::TypePersVuroduInfo: return makeCommand<PersVuroduInfoCmd>(name, event);
        default: return nullptr;
    }
}
