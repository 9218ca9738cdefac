#include "game/fight/commands/roster_cmds.h"

#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"

namespace {

FightModel& fight() { return *FightModel::shared(); }
void tell(Evt evt, const EventParams& params = {}) { fight().dispatchEvent(evt, params); }

/// His figure, if he has one, still lies on the ground. My hero's is loaded by the screen.
void rise(FightUserVO& he) {
    const bool lay = he.getDead();
    he.setDead(0);
    if (!lay || !he.getChar() || he.isOwner()) return;
    he.setNeedEnter(false);
    FightController::shared()->addAsyncCmd(LoadCharacterCmd::create(he.weak_from_this(), he.getChar()));
}

}  // namespace

void PersListCmd::execute() {
    fight().setPersList(readKey<core::Amf>(record(), "persList"), getData());
    tell(EvtFightUserList);
    result();
}

void PersListChangeCmd::execute() {
    const auto he = fight().getUsers().setUser(getData());
    if (!fight().getPvp() && !he->isFriend() && !he->getBot()) {
        fight().setPvp(true);
        tell(EvtFightStatsChanged);
    }
    if (!fight().getTeamBattle() && !he->getBot() && !he->isOwner() && he->isFriend()) {
        fight().setTeamBattle(true);
        tell(EvtFightStateSet);
    }
    result();
}

/// What is told of him by himself can overtake this. So can all news of my own opponent.
bool PersListStateCmd::isOutdated(const FightUserVO& he) const {
    const auto when = [](const BaseEvent& event) { return std::pair(event.getEvtTime(), event.getEvtId()); };
    return he.getData() && when(*getData()) < when(*he.getData());
}

PersListStateCmd::PersListStateCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    setSynchro(false);
}

void PersListStateCmd::execute() {
    bool isAboutMe = false;
    for (const auto& [key, value] : record()) {
        const auto id = core::tableKey(key);
        const auto he = id ? fight().getUsers().getUser(*id) : nullptr;
        if (!he) continue;
        if (he->isMe() || he->isMyVurodu()) {  // his own events are more exact
            isAboutMe = true;
            continue;
        }
        if (he->isCurEnemy() || isOutdated(*he)) continue;
        const long state = core::as<long>(value), before = he->getHpRate(), rate = state & 127;
        // Any other record of him counts the rate anew.
        if (rate != before && he->getMaxHp() > 0) he->setHp((he->getMaxHp() * rate + 99) / 100);
        he->setHpRate(rate);
        if (!rate && before)
            he->setDead(1);
        else if (rate && !before && !fight().getObsNewProcessCnt())
            rise(*he);
        else
            he->setMpRate(state >> 7 & 127);
        he->dispatchChange();
    }
    if (isAboutMe) tell(EvtFightUpdated);
    result();
}

void PersUnboundCmd::execute() {
    const long id = readKey<long>(record(), "id");
    if (const auto he = fight().getUsers().getUser(id)) {
        if (he->inTarget()) {
            core::Amf nobody(core::Amf::Type::Array);
            nobody["persId"] = 0;
            nobody["team"] = he->getTeam();
            fight().trgInfoData(nobody, false);
        }
        if (he->isObserved()) {
            fight().obsInfoData({}, false);
            tell(EvtFightObserveSet);
        }
        if (record().find("delete")) {
            fight().getUsers().removeUser(id);
        } else {
            he->setUser(getData());
            he->setUnbound(true);
        }
    }
    tell(EvtFightUserUnbound);
    result();
}

ObsNewCmd::ObsNewCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    setForemost(!fight().getPairChangeProcessCnt());
    count(1);
    fight().getUsers().setUser(event);
}

ObsNewCmd::~ObsNewCmd() { count(-1); }

void ObsNewCmd::count(int change) {
    if (isCounted == (change > 0)) return;
    isCounted = change > 0;
    fight().setObsNewProcessCnt(fight().getObsNewProcessCnt() + change);
}

void ObsNewCmd::execute() {
    fight().obsInfoData(record(), true);
    count(-1);
    tell(EvtFightObserverNew, {{"amf", record()}});
    tell(EvtFightViewUrgent);
    result();
}

void ObsNewCmd::drop() {
    count(-1);
    ServEvt::drop();
}

OppNewCmd::OppNewCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) { setSynchro(false); }

void OppNewCmd::execute() {
    core::Amf opponent = record();
    opponent.unset("dead");  // he may have risen by then
    if (const auto he = fight().getUsers().getUser(readKey<long>(opponent, "persId")))
        he->setOppData(BaseEvent::construct(opponent, BaseEvent::TypeOppNew, *getData()));
    result();
}

TrgNewCmd::TrgNewCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) { setUrgent(true); }

void TrgNewCmd::execute() {
    fight().trgInfoData(record(), true, getData());
    tell(EvtFightUpdated);
    result();
}

PersVuroduInfoCmd::PersVuroduInfoCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    setUrgent(true);
}

void PersVuroduInfoCmd::execute() {
    fight().vuroduInfoData(record(), getData());
    const auto me = fight().getSelfInfo();
    me->setSummonedVuroduId(me->getId());
    me->setSwitchedToVurodu(true);
    fight().setWaitingSwitchedToVurodu(false);
    fight().checkPairState();
    tell(EvtFightVuroduInfo);
    tell(EvtFightViewUrgent);
    result();
}

ResurrectCmd::ResurrectCmd(const std::string& name, BaseEvent* event) : ServEvt(name, event) {
    setSynchro(false);
}

void ResurrectCmd::execute() {
    if (const auto he = fight().getUsers().getUser(readKey<long>(record(), "targetId"))) {
        rise(*he);
        he->setHp(readKey<long>(record(), "hp"));
        if (he->getMaxHp() > 0)
            he->calcHpMpRate();
        else
            he->setHpRate(he->getHp() > 0 ? 100 : 0);
        if (he->isOwner()) {
            fight().revertSelfInfo();
            fight().getSelfInfo()->updateIndices();
            tell(EvtFightUpdated);
            tell(EvtFightUserResurrected);
        }
    }
    result();
}
