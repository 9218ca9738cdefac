#include "game/fight/commands/cast_cmd.h"

#include <functional>
#include <utility>

#include "game/app/world.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/fight/commands/damage_cmd.h"
#include "game/fight/commands/state_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/fight/view/scene/char.h"
#include "game/fight/view/scene/model_mc.h"

namespace {

constexpr float CastTime = 6.5;  // seconds
constexpr double OldNews = 5;    // likewise

FightModel& fight() { return *FightModel::shared(); }

boost::shared_ptr<FightUserVO> userOf(const BaseEvent& event, const char* key) {
    return fight().getUsers().getUser(readKey<long>(event.getAmf(), key));
}

/// The other half of a reflected cast: its caster feels it himself.
BaseEvent* reflected(const BaseEvent& cast) {
    const core::Amf& record = cast.getAmf();
    core::Amf back(core::Amf::Type::Array);
    back["evt"] = cast.getEvtName();
    back["persId"] = readKey<long>(record, "targetId");
    back["targetId"] = readKey<long>(record, "persId");
    back["itemTplId"] = readKey<long>(record, "itemTplId");
    back["reflectResult"] = true;
    BaseEvent* const event = BaseEvent::construct(back, BaseEvent::TypeCast, cast);
    event->setSubEvents(cast.getSubEvents());
    return event;
}

}  // namespace

CastCmd* CastCmd::create(const std::string& name, BaseEvent* event) {
    return makeCommand<CastCmd>(name, event);
}

CastCmd::CastCmd(const std::string& name, BaseEvent* event)
    : ServEvt(name, event),
      caster(userOf(*event, "persId")),
      target(userOf(*event, "targetId")),
      hasReflect(event->getAmf().find("reflect")) {
    timeout = CastTime;
    const User he = caster.lock();
    setSynchro(!he || !(he->fromNearPair() || he->isObserved() || he->isObsOpponent()));
    if (!he || !he->getProcessMountDie())
        setForemost(fight().fromNearPairId(readKey<long>(event->getAmf(), "persId")));
    if (hasReflect) internalEvents.push_back(create(name, reflected(*event)));
}

bool CastCmd::isNewsFor(const FightUserVO& he) const {
    return he.actualData(getData()->getEvtTime(), getData()->getEvtId());
}

bool CastCmd::isMine() const {
    const User he = caster.lock();
    return he && (he->isMe() || he->isOwner());
}

bool CastCmd::concernsMe() const {
    const User he = target.lock();
    return isMine() || (he && he->isMe());
}

/// Whoever comes back after a while would miss his own turn over what has happened to those whom he watches.
bool CastCmd::isMissed() const {
    const User he = caster.lock(), other = target.lock();
    const bool isMyDuel = (he && he->fromNearPair()) || (other && other->fromNearPair());
    return !isMyDuel && core::services().serverTime() - getData()->getEvtTime() > OldNews;
}

// Before it is seen

void CastCmd::execute() {
    const User he = caster.lock(), other = target.lock();
    mp = readKey<long>(record(), "mp");
    if (he && (he->isMe() || he->isObserved())) addGrowth(*he);
    core::Amf reactions = hasReflect ? core::Amf(core::Amf::Type::Array) : readSubEvents();

    const ItemTpl* const spell = World::sharedInstance()->itemTpls.get(readKey<long>(record(), "itemTplId"));
    spellFinishTurn = spell && spell->spellFinishTurn;
    const bool isSeen =
        (he && (he->getChar() || he->inTarget())) ||
        (other && (other->getChar() || other->inTarget() || other->isMyVurodu() || other->isOwner()));
    if (!spell || !isSeen || isMissed()) return result();

    for (const char* const answer : {"dodge", "reflect"}) {
        if (!record().find(answer)) continue;
        reactions[answer] = true;
        core::Amf part(core::Amf::Type::Array);
        part[answer] = true;
        part["targetId"] = readKey<long>(record(), "targetId");
        addPart(part);
    }
    if (record().find("reflectResult")) reactions["reflectResult"] = true;
    countUse(*spell);
    show(*spell, reactions);
}

/// A part that the server doesn't send by itself.
void CastCmd::addPart(core::Amf part) {
    part["evt"] = "damage";
    BaseEvent* const event = BaseEvent::construct(part, BaseEvent::TypeDamage, *getData());
    ServEvt* const command = createEvent("damage", event);
    command->setUrgent(true);
    internalEvents.push_back(command);
}

void CastCmd::addGrowth(const FightUserVO& he) {
    const bool isDragon = record().find("vuroduExp");
    const long amount = readKey<long>(record(), record().find("mastery") ? "mastery" : "vuroduExp");
    if (!amount) return;
    core::Amf part(core::Amf::Type::Array);
    part["mastery"] = amount;
    part["targetId"] = he.getId();
    if (isDragon) part["vuroduExp"] = true;
    if (const core::Amf* type = record().find("dmgType")) part["dmgType"] = core::as<long>(*type);
    addPart(part);
}

core::Amf CastCmd::readSubEvents() {
    core::Amf reactions(core::Amf::Type::Array);
    const engine::Array* const events = getData()->getSubEvents();
    if (!events) return reactions;
    for (const auto& it : *events) {
        auto* const event = static_cast<BaseEvent*>(it.get());
        ServEvt* const command = createEvent(event->getEvtName(), event);
        if (!command) continue;
        command->setUrgent(true);
        command->setInCast(true);
        command->setSynchro(true);
        internalEvents.push_back(command);
        if (readKey<long>(event->getAmf(), "targetId") != readKey<long>(record(), "targetId")) continue;
        const auto* const damage = dynamic_cast<DamageCmd*>(command);
        if (reactions.empty() && damage && event->getType() == BaseEvent::TypeDamage)
            reactions = damage->getReactions();
        else if (event->getAmf().find("death"))
            reactions["death"] = true;
    }
    return reactions;
}

/// What was used is never counted less often than what was cast.
void CastCmd::countUse(const ItemTpl& spell) const {
    const User he = caster.lock();
    if (!he) return;
    he->incSpellUsedCountByTplId(spell.id);
    if (he->spellUsedCountByTplId(spell.id) > he->itemUsedCountByTplId(spell.id))
        he->incItemsUsedCountByTplId(spell.id);
}

// The figures

void CastCmd::show(const ItemTpl& spell, core::Amf reactions) {
    const User he = caster.lock(), other = target.lock();
    // A newer record can tell of his death before it is seen.
    const bool hasYetToFall = other && other->getDead() && !other->getBodyRest() && reactions.find("death");
    if (other && !hasYetToFall && reactions.find("death") && !isNewsFor(*other)) reactions.unset("death");
    const auto listen = [&](const User& user, std::initializer_list<Evt> events) {
        if (getSynchro()) return;
        for (const Evt evt : events) user->getChar()->addEventListener(evt, EventListener::weakFromThis());
    };

    // The target gets ready first: the blow can land at once.
    std::vector<std::function<void()>> actions;
    const bool reacts = !reactions.empty() || !spell.getTargetSpellAnim().empty();
    if (other && other->getChar() && (!other->getDead() || hasYetToFall) && reacts) {
        if (other != he) ++pendingAnims;
        listen(other, {EvtCharActionDone, EvtPairSignal9, EvtCharReady});
        actions.push_back([=, &spell] {
            other->setInReaction(true);
            if (other->getChar()) other->getChar()->currentReaction(reactions, &spell, he);
        });
    }
    if (other && reactions.find("death")) other->setDead(1);
    if (he && he->getChar() && !record().find("reflectResult")) {
        ++pendingAnims;
        he->setCurStand(readKey<long>(record(), "stand"));
        listen(he, {EvtCharActionDone, EvtCharReady});
        actions.push_back([=, &spell] {
            he->setInAttack(true);
            if (he->getChar()) he->getChar()->attack(&spell, other);
        });
    }
    if (!pendingAnims || getSynchro()) return result();
    for (const auto& action : actions) action();
}

void CastCmd::onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) {
    if (isDone()) return;
    const boost::weak_ptr<EventListener> self = EventListener::weakFromThis();
    if (evt == EvtPairSignal9) {
        sender.removeEventListener(evt, self);
        return execInternalEvents();
    }
    const auto* const label = findEventParam<std::string>(params, "animation");
    if (label && *label == ModelLabels::ENTER) return;
    for (const Evt end : {EvtCharActionDone, EvtCharReady}) sender.removeEventListener(end, self);
    if (const User user = static_cast<Char&>(sender).getFightUser()) {
        if (user == caster.lock()) user->setInAttack(false);
        if (user == target.lock()) user->setInReaction(false);
    }
    if (--pendingAnims <= 0) result();
}

// When it lands

void CastCmd::execInternalEvents() {
    FightController* const queue = FightController::shared();
    const std::vector<BaseServCmd*> events = std::exchange(internalEvents, {});
    // A new look comes after what has led to it.
    for (const bool looks : {false, true}) {
        for (BaseServCmd* const command : events) {
            auto* const look = dynamic_cast<ViewChangeCmd*>(command);
            if (bool(look) != looks) continue;
            if (look) look->setNoDispathSrvEvent(true);
            queue->addSyncCmd(command);
        }
    }
    const User he = caster.lock();
    if (he && he->isMe() && readKey<long>(record(), "dmg") > 0 && !std::exchange(isCounted, true))
        fight().setStats(readKey<long>(record(), "dmg"), readKey<long>(record(), "statKilledUsers"));
    if (he && mp && isNewsFor(*he)) {
        const long change = std::exchange(mp, 0);
        if (!he->getInvis() || he->isMe() || he->isMyVurodu()) {
            he->setMp(he->getMp() + change);
            he->calcHpMpRate();
        }
    }
    if (concernsMe() && !spellFinishTurn && !std::exchange(isTold, true))
        fight().dispatchEvent(EvtFightUpdated, {});
}

void CastCmd::result() {
    if (isDone()) return;
    execInternalEvents();
    if (isMine()) fight().setWaitingMyCast(false);
    if (const User he = caster.lock()) he->setInAttack(false);
    if (const User other = target.lock()) other->setInReaction(false);
    // It is still my turn, or the blow has hidden that it is.
    if (concernsMe() && !spellFinishTurn) fight().dispatchEvent(EvtFightCmdFault, {});
    ServEvt::result();
}

void CastCmd::drop() {
    internalEvents.clear();
    ServEvt::drop();
}

void AddAnimCmd::execute() {
    const auto he = userOf(*getData(), "targetId");
    if (he && he->getChar()) he->getChar()->playEffect(readKey<long>(record(), "itemTplId"));
    result();
}
