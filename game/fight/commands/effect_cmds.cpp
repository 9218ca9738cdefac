/*
 * Applies the beginning and the end of effects to the fighter whose id stands under targetId, and
 * then tells EvtFightUpdated. An ending is gathered already in the constructor, which takes along
 * the other endings of the same fighter from the batch and marks them as skipped. Commands made
 * later for those find the mark and have nothing left to apply.
 */
#include "game/fight/commands/effect_cmds.h"

#include "game/core/events.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"

namespace {

long targetOf(const BaseEvent& event) { return readKey<long>(event.getAmf(), "targetId"); }

}  // namespace

void EffAddCmd::execute() {
    FightModel& fight = *FightModel::shared();
    const auto he = fight.getUsers().getUser(targetOf(*getData()));
    // The event's time and id decide whether it still applies; EvtFightUpdated goes out either
    // way.
    if (he && he->actualData(getData()->getEvtTime(), getData()->getEvtId())) he->addEffect(getData());
    fight.dispatchEvent(EvtFightUpdated, {});
    result();
}

EffDropCmd::EffDropCmd(const std::string& name, BaseEvent* event, const engine::Array* batch)
    : ServEvt(name, event) {
    if (event->getSkip()) return;
    drops = engine::adopt(new engine::Array);
    drops->add(event);
    if (batch) {
        for (const auto& it : *batch) {
            auto* const other = static_cast<BaseEvent*>(it.get());
            if (other == event || other->getType() != BaseEvent::TypeEffDrop) continue;
            if (targetOf(*other) != targetOf(*event)) continue;
            other->setSkip(true);
            drops->add(other);
        }
    }
    // One is enough: false, true, false gives true.
    for (const auto& it : *drops)
        mountDeath |= readKey<bool>(static_cast<BaseEvent&>(*it).getAmf(), "mountDeath");
    setForemost(FightModel::shared()->fromNearPairId(targetOf(*event)));
}

void EffDropCmd::execute() {
    if (drops) {
        FightModel& fight = *FightModel::shared();
        if (const auto he = fight.getUsers().getUser(targetOf(*getData())))
            he->dropEffects(drops.get(), mountDeath);
        // Lets go of the gathered events before the listeners run.
        drops = nullptr;
        fight.dispatchEvent(EvtFightUpdated, {});
    }
    result();
}
