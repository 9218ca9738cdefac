#include "game/fight/commands/damage_cmd.h"

#include <algorithm>

#include "game/core/events.h"
#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_mount_vo.h"
#include "game/fight/read_key.h"
#include "game/fight/view/scene/char.h"

namespace {

constexpr float FallTime = 7;    // seconds
constexpr long MagicDamage = 2;  // and all types above

}  // namespace

DamageCmd::DamageCmd(const std::string& name, BaseEvent* event, bool async) : ServEvt(name, event) {
    timeout = FallTime;
    setSynchro(!async);
    // As the blows of my duel are: they would wait behind it.
    setForemost(FightModel::shared()->fromNearPairId(readKey<long>(record(), "targetId")));
    if (readKey<long>(record(), "hp") < 0) setReaction("wound", true);
    for (const char* const flag : {"crit", "death", "block"})
        if (record().find(flag)) setReaction(flag, true);
    if (record().find("block") && readKey<long>(record(), "dmgType") >= MagicDamage)
        setReaction("magicShield", true);
    if (const core::Amf* armor = record().find("armor"))
        if (armor->type() == core::Amf::Type::True || armor->type() == core::Amf::Type::Integer)
            setReaction("armor", *armor);
    if (record().find("resist")) setReaction("resist", readKey<long>(record(), "resist"));
}

void DamageCmd::execute() {
    const auto he = FightModel::shared()->getUsers().getUser(readKey<long>(record(), "targetId"));
    if (!he) return checkComplete();
    const bool isNews = he->actualData(getData()->getEvtTime(), getData()->getEvtId());
    if (!isNews && !record().find("dodge")) {
        he->updateIndices();
        return checkComplete();
    }
    showHit(*he);
    const bool isSeen = !he->getInvis() && (he->fromNearPair() || he->fromDistantPair() || he->inTarget());
    if (isSeen || he->isMe() || he->isMyVurodu()) {
        if (record().find("hp")) changeHp(*he);
        changeMountHp(*he);
    }
    playSubEvents();
    if (he->isMe() || he->isCurEnemy() || he->isObserved()) he->dispatchChange();
    if (he->isMe() && !FightModel::shared()->getWaitingMyCast())
        FightModel::shared()->dispatchEvent(EvtFightUpdated, {});
    checkComplete();
}

/// The record for the text above him.
core::Amf DamageCmd::getHit() const {
    core::Amf hit = record();
    if (getInCast()) hit["inCast"] = true;
    if (getInDmg()) hit["inDmg"] = true;
    return hit;
}

void DamageCmd::showHit(FightUserVO& he) {
    if (!he.getChar()) return;
    core::Amf hit = getHit();
    hit.unset("mountHp");
    hit.unset("mountDeath");
    if (!getSynchro() && hit.find("death") && !he.getBodyRest()) {
        ++pendingAnims;
        for (const Evt evt : {EvtCharActionDone, EvtCharReady})
            he.getChar()->addEventListener(evt, EventListener::weakFromThis());
    }
    he.getChar()->showFlightSymbols(hit);
}

void DamageCmd::changeHp(FightUserVO& he) const {
    if (reactions.find("death")) he.setDead(1);
    he.setHp(std::max(0L, he.getHp() + readKey<long>(record(), "hp")));
    he.calcHpMpRate();
}

void DamageCmd::changeMountHp(FightUserVO& he) const {
    const core::Amf* const change = record().find("mountHp");
    if (change && he.aliveMount()) {
        const auto mount = he.getMountVO();
        mount->setHp(std::max(0L, mount->getHp() + core::as<long>(*change)));
        if (he.getChar()) {
            core::Amf hit = getHit();
            hit["hp"] = *change;
            he.getChar()->showFlightSymbols(hit);
        }
        if (record().find("mountDeath")) {
            mount->setDead(1);
            FightController::shared()->addAsyncCmd(MountDieCmd::create(he.weak_from_this()));
        }
    }
    he.updateIndices();
}

void DamageCmd::playSubEvents() const {
    const engine::Array* const events = getData()->getSubEvents();
    if (!events) return;
    for (const auto& it : *events) {
        auto* const event = static_cast<BaseEvent*>(it.get());
        ServEvt* const command = createEvent(event->getEvtName(), event);
        if (!command) continue;
        command->setUrgent(true);
        command->setInDmg(true);
        command->setInCast(getInCast());
        FightController::shared()->addSyncCmd(command);
    }
}

void DamageCmd::onEvent(Evt, EventDispatcher& sender, const EventParams&) {
    for (const Evt evt : {EvtCharActionDone, EvtCharReady})
        sender.removeEventListener(evt, EventListener::weakFromThis());
    --pendingAnims;
    checkComplete();
}

void DamageCmd::checkComplete() {
    if (pendingAnims <= 0) result();
}
