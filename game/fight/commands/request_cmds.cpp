// What the player does in a fight, and what follows from the server's answer.

#include "game/app/world.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/data/items.h"
#include "game/events/records/item_data.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

// The request is kept whole: the answer need not repeat what was asked, and the subclasses read
// srcType, srcId or persId from it later.
ServCmd::ServCmd(const core::Amf& command)
    : BaseServCmd(readKey<std::string>(command, "cmd")), sentData(command) {}

/// Once the fight is decided, it could only mean the next one.
void ServCmd::execute() {
    // The virtual fault() is called, so that a subclass also undoes what it set when it was made.
    if (FightModel::shared()->isOver()) return fault();
    sentTime = Clock::now();
    FightController::shared()->sendCommand(this);
}

// The data must be in place before result() or fault(), whose overrides read it.
void ServCmd::setReply(BaseEvent* reply) {
    setData(reply);
    if (readKey<bool>(reply->getAmf(), "status"))
        result();
    else
        fault();
}

void ServCmd::result() {
    // Time from sending to a granted answer: sent at 10.0 and answered at 10.25 gives a lag of
    // 0.25 seconds.
    FightController::shared()->setNetLag(std::chrono::duration<float>(Clock::now() - sentTime).count());
    BaseServCmd::result();
}

// Leaves the lag alone, since a request refused by execute() was never sent and has no sentTime.
// The base result() ends the command; calling the virtual one would treat the refusal as a
// success.
void ServCmd::fault() { BaseServCmd::result(); }

namespace {

FightModel& fight() { return *FightModel::shared(); }
void tell(Evt evt) { fight().dispatchEvent(evt, {}); }

core::Amf command(const char* name, const std::map<std::string, core::Amf>& arguments = {}) {
    core::Amf made(arguments);
    // Written after the arguments, so the name wins over an argument called cmd.
    made["cmd"] = name;
    return made;
}

/// A blow, a spell or an item.
class CastSpellCmd : public ServCmd {
public:
    CastSpellCmd(const core::Amf& command, bool attack) : ServCmd(command), attack(attack) {
        // Set when the command is made, not when it is sent, so it holds while the command waits.
        // A cancelled, a granted and a refused cast each clear it again.
        fight().setInAttack(true);
    }

    void execute() override {
        // The right to strike can be lost while the command waits. It then ends without being
        // sent, and without events or a lag. Spells and items that are no attack skip this check.
        if (!attack || fight().getCanAttack()) return ServCmd::execute();
        fight().setInAttack(false);
        fight().setWaitingMyCast(false);
        BaseServCmd::result();
    }

    void result() override {
        World& world = *World::sharedInstance();
        const auto me = fight().getSelfInfo();
        const long type = readKey<long>(getSentData(), "srcType");
        // A blow uses up my turn; other casts leave me active.
        if (attack && me) me->setActive(0);
        fight().setWaitingMyCast(true);
        // Only a cast from the belt in use changes the active belt.
        if (me && isFrom(world.user()->getCurrentBelt())) me->setActiveBeltSrcType(type);
        // 0 means that the template is unknown, and nothing is counted.
        if (const long tplId = getItemTplId()) countUse(tplId);
        // Applied as a change of the count, not as a new total. If it is 0, the bag and the spell
        // display are left alone.
        if (const long difference = readKey<long>(getData()->getAmf(), "cnt")) {
            world.user()->bag.changeItemCount(readKey<std::string>(getSentData(), "srcId"),
                                              world.getFightConstKey("spellSrcType", type), difference);
            if (world.gui()) world.gui()->refreshPersSelfSpells();
        }
        // Cleared before the event, so that its listeners find the attack over.
        fight().setInAttack(false);
        if (!isFrom("personal") && !isFrom("book")) tell(EvtFightCmdFault);
        ServCmd::result();
    }

    void fault() override {
        // Both flags are cleared before the events, so that whoever looks again finds casting
        // free.
        fight().setInAttack(false);
        fight().setWaitingMyCast(false);
        tell(EvtFightCmdFault);
        tell(EvtFightUpdated);
        ServCmd::fault();
    }

private:
    bool isFrom(const std::string& place) const {
        const long type = World::sharedInstance()->getFightConstValue("spellSrcType", place);
        // A place whose type is 0 matches nothing; otherwise a request with srcType 0 would seem
        // to come from it.
        return type && type == readKey<long>(getSentData(), "srcType");
    }

    /// The book names its spells by their templates, all else by an id of its own. 0 when nobody knows.
    long getItemTplId() const {
        const std::string source = readKey<std::string>(getSentData(), "srcId");
        // For the book, srcId itself is the template's number; if it can't be read as a key, the
        // answer is 0.
        if (isFrom("book")) return core::tableKey(source).value_or(0);
        // The bag is asked next, but its match is ignored for personal spells, which are looked up
        // below among my own spells of this srcType.
        if (const ItemData* item = World::sharedInstance()->user()->bag.getItem(source);
            item && !isFrom("personal"))
            return item->getArticle() ? item->getArticle()->id : 0;
        const auto me = fight().getSelfInfo();
        const auto* const sources =
            me ? me->getSpells().get(readKey<long>(getSentData(), "srcType")) : nullptr;
        const SpellSrc* const spell = sources ? sources->get(source) : nullptr;
        return spell ? spell->getItemTplId() : 0;
    }

    void countUse(long tplId) const {
        if (const auto owner = fight().getOwnerInfo()) owner->incItemsUsedCountByTplId(tplId);
        const ItemTpl* const spell = World::sharedInstance()->itemTpls.get(tplId);
        const auto me = fight().getSelfInfo();
        if (!spell || !me) return;
        // A spell may belong to several groups, each with its own number of rounds: cast in round
        // 4 with 3 rounds, its group gets round 7.
        for (const auto& [group, rounds] : spell->spellGroup)
            fight().setSpellGroupRound(group, me->getRound() + rounds);
    }

    const bool attack;
};

class CompleteTurnCmd : public ServCmd {
    using ServCmd::ServCmd;
    // Only the refusal needs an event of its own; a granted end of the turn goes through
    // ServCmd::result() alone.
    void fault() override {
        tell(EvtFightCmdFault);
        ServCmd::fault();
    }
};

class FightReadyCmd : public ServCmd {
    using ServCmd::ServCmd;
    void result() override {
        if (const auto me = fight().getSelfInfo()) me->setReady(true);
        // If the answer brings an opponent, PairChangeCmd::result() tells EvtFightReady once he
        // has entered. Told here as well, it would come before he is on the scene.
        if (!bringsOpponent()) tell(EvtFightReady);
        ServCmd::result();
    }

    /// Then the change of the pair tells it.
    bool bringsOpponent() const {
        const engine::Array* const events = getData()->getEvents();
        // The presence of the key counts, not its value, and a null list brings nobody.
        return events && std::ranges::any_of(*events, [](const auto& it) {
                   const auto& event = static_cast<const BaseEvent&>(*it);
                   return event.getType() == BaseEvent::TypePairChange && event.getAmf().find("oppId");
               });
    }
};

class FightSetObserveCmd : public ServCmd {
    using ServCmd::ServCmd;
    void result() override {
        // The answer decides, not the request: persId 0 means that nobody is observed any more,
        // and the model is emptied before the events. With another id this command only ends.
        if (!readKey<long>(getData()->getAmf(), "persId")) {
            fight().obsInfoData({}, false);
            tell(EvtFightObserveSet);
            tell(EvtFightViewUrgent);
        }
        ServCmd::result();
    }
};

class FightSetTargetCmd : public ServCmd {
    using ServCmd::ServCmd;
    void result() override {
        // Here the request decides: persId 0 takes the target away at once, using the sent record
        // itself. Once the finish is being prepared, the targets stay untouched.
        if (!fight().getPrepareFinish() && !readKey<long>(getSentData(), "persId")) {
            fight().trgInfoData(getSentData(), false);
            tell(EvtFightUpdated);
        }
        ServCmd::result();
    }
    /// Whoever shows the wish as done shows the truth again.
    void fault() override {
        fight().dispatchEvent(EvtFightTargetInfo, {{"persId", readKey<long>(getSentData(), "persId")}});
        ServCmd::fault();
    }
};

class SummonVuroduCmd : public ServCmd {
    using ServCmd::ServCmd;

    void result() override {
        const core::Amf& reply = getData()->getAmf();
        // When the end is being prepared, the model no longer takes the dragon in, but
        // EvtVuroduSummoned is still told, so that whoever waits for the answer gets one.
        if (!fight().getPrepareFinish()) {
            if (const auto me = fight().getSelfInfo())
                me->setSummonedVuroduId(readKey<long>(reply, "vuroduPersId"));
            // The nested record is turned into an event of its own type before the users take it.
            // Without it only the id is stored.
            if (const core::Amf* dragon = reply.find("vurodu"))
                fight().getUsers().setUser(
                    BaseEvent::construct(*dragon, BaseEvent::TypeVuroduInfo, *getData()));
        }
        tell(EvtVuroduSummoned);
        ServCmd::result();
    }

    void fault() override {
        tell(EvtVuroduSummonFailed);
        ServCmd::fault();
    }
};

/// The dragon comes as an event of its own.
class FightSwitchToVuroduCmd : public ServCmd {
    using ServCmd::ServCmd;
    void fault() override {
        // Only the refusal ends the waiting here; a granted switch leaves the flag as it is.
        fight().setWaitingSwitchedToVurodu(false);
        tell(EvtFightCmdFault);
        ServCmd::fault();
    }
};

class FightUnbindCmd : public ServCmd {
    using ServCmd::ServCmd;
    // The event goes out before the command ends; a granted request adds nothing to
    // ServCmd::result().
    void fault() override {
        tell(EvtFightCmdFault);
        ServCmd::fault();
    }
};

// Both endings are those of ServCmd: a grant measures the lag, a refusal just ends.
class VuroduLevelUpCmd : public ServCmd {
    using ServCmd::ServCmd;
};

/// On to another point of a fight that has several.
class FightChangePointCmd : public ServCmd {
    using ServCmd::ServCmd;
    void result() override {
        // An answer without this key moves nobody and leaves observed fighter and targets in
        // place.
        if (const core::Amf* point = getData()->getAmf().find("fightGraphicsPointId")) {
            if (const auto owner = fight().getOwnerInfo())
                owner->setFightGraphPointId(core::as<long>(*point));
            // The observed fighter and both targets were chosen at the former point. They are
            // cleared before the event, so that no listener meets them at the new one.
            fight().setObsInfo({});
            fight().setTrgAllyInfo({});
            fight().setTrgEnemyInfo({});
            tell(EvtFightPointChanged);
        }
        ServCmd::result();
    }
};

}  // namespace

// The attack flag is not sent; it only steers how the command behaves on this side.
ServCmd* ServCmd::createCastSpell(long srcType, long srcId, long targetId, bool attack) {
    return makeCommand<CastSpellCmd>(
        command("castSpell", {{"srcType", srcType}, {"srcId", srcId}, {"targetId", targetId}}), attack);
}

// The same request for sources whose id is a text.
ServCmd* ServCmd::createCastSpell(long srcType, const std::string& srcId, long targetId, bool attack) {
    return makeCommand<CastSpellCmd>(
        command("castSpell", {{"srcType", srcType}, {"srcId", srcId}, {"targetId", targetId}}), attack);
}

ServCmd* ServCmd::createCompleteTurn() { return makeCommand<CompleteTurnCmd>(command("completeTurn")); }
ServCmd* ServCmd::createFightReady() { return makeCommand<FightReadyCmd>(command("fightReady")); }

ServCmd* ServCmd::createFightSetObserve(long persId) {
    ServCmd* const request =
        makeCommand<FightSetObserveCmd>(command("fightSetObserve", {{"persId", persId}}));
    // Only this request and fightSetTarget are marked urgent here; the others keep the default.
    request->setUrgent(true);
    return request;
}

// A persId of 0 takes the target away, which result() then does in the model without waiting for
// another event.
ServCmd* ServCmd::createFightSetTarget(long persId, long team) {
    ServCmd* const request =
        makeCommand<FightSetTargetCmd>(command("fightSetTarget", {{"persId", persId}, {"team", team}}));
    request->setUrgent(true);
    return request;
}

ServCmd* ServCmd::createSummonVurodu() { return makeCommand<SummonVuroduCmd>(command("summonVurodu")); }

ServCmd* ServCmd::createFightSwitchToVurodu() {
    return makeCommand<FightSwitchToVuroduCmd>(command("fightSwitchToVurodu"));
}

ServCmd* ServCmd::createFightUnbind() { return makeCommand<FightUnbindCmd>(command("fightUnbind")); }

// The command and its only argument bear the same name, so the value stands under vuroduLevelUp.
ServCmd* ServCmd::createVuroduLevelUp(long value) {
    return makeCommand<VuroduLevelUpCmd>(command("vuroduLevelUp", {{"vuroduLevelUp", value}}));
}

// Sends the id of a link, while the answer carries the id of a point. The two must not be mixed
// up: only the latter is stored with the owner.
ServCmd* ServCmd::createFightChangePoint(long linkId) {
    return makeCommand<FightChangePointCmd>(command("fightChangePoint", {{"fightGraphLinkId", linkId}}));
}
