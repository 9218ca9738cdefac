#include "game/fight/fight_model.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/spells.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/fight/view/scene/char_pair.h"

FightHeader::FightHeader(const core::Amf& header) {
    core::readRecord(*this, header);
    if (readKey<bool>(header, "closed")) m_Closed = -1;
}

FightFinishVO::FightFinishVO(const core::Amf& event) { core::readRecord(*this, event); }

// Never destroyed at exit: objects that die later still ask for it.
std::unique_ptr<FightModel>& FightModel::sharedPtr() {
    static auto* const pointer = new std::unique_ptr<FightModel>;
    return *pointer;
}

FightModel* FightModel::shared() {
    auto& instance = sharedPtr();
    if (!instance) instance.reset(new FightModel);
    return instance.get();
}

void FightModel::resetSharedInstance() {
    if (sharedPtr()) sharedPtr()->clear();
    sharedPtr().reset();
}

FightModel::FightModel() {
    addEventListener(EvtFightSignal16, EventListener::weakFromThis());
    addEventListener(EvtFightObserveUserClicked, EventListener::weakFromThis());
}

FightModel::~FightModel() = default;

// The fight as a whole

void FightModel::setState(const core::Amf& state, const BaseEvent* source) {
    setStarted(true);
    deserialize(state);
    setPersList(readKey<core::Amf>(state, "persList"), source);
    if (const core::Amf* dragon = state.find("vurodu"))
        users.setUser(partOf(source, *dragon, BaseEvent::TypeVuroduInfo));
    selfInfoData(readKey<core::Amf>(state, "persSelf"), source);
    if (const core::Amf* dragon = state.find("persVurodu")) {
        vuroduInfoData(*dragon, source);
        m_SelfInfo->setSummonedVuroduId(m_OwnerInfo->getSummonedVuroduId());
        m_SelfInfo->setSwitchedToVurodu(m_OwnerInfo->getSwitchedToVurodu());
    }
    checkPairState();
    if (!users.checkTeamBattle()) return;
    setTeamBattle(true);
    dispatchEvent(EvtFightStateSet, {});
}

void FightModel::deserialize(const core::Amf& header) {
    FightHeader news(header);
    if (!header.find("closed")) news.setClosed(getClosed());
    static_cast<FightHeader&>(*this) = news;
}

void FightModel::clear() {
    initSpellGroup();
    static_cast<FightHeader&>(*this) = {};
    started = finished = false;
    m_NearPairMode = m_DistantPairMode = 0;
    lastTurn = {};
    m_PrepareFinish = m_CanAttack = m_InAttack = m_WaitingMyCast = m_WaitingSwitchedToVurodu = false;
    m_TeamBattle = false;
    m_AnimLag = 0;
    m_SelfInfo = m_OwnerInfo = m_ObsInfo = m_TrgAllyInfo = m_TrgEnemyInfo = nullptr;
    for (auto* const pair : {&nearPair, &distantPair}) {
        const auto leaving = std::move(*pair);
        pair->reset();
        if (leaving) leaving->destroy();
    }
    users.clear();
    EventDispatcher::shrinkToFit();
}

void FightModel::setFightFinishVO(const FightFinishVO& value) {
    finish = value;
    setFinished(true);
}

bool FightModel::isContest() const { return checkVar("contest") > 0; }

bool FightModel::isTournament(bool anyRound) const {
    return getVars().find("tournament") && (anyRound || getVars().find("round"));
}

double FightModel::checkVar(const std::string& name) const { return readKey<double>(getVars(), name); }

// Who is who

FightModel::UserPtr FightModel::getEnemyInfo() const {
    return m_SelfInfo ? m_SelfInfo->getOppUser() : nullptr;
}
FightModel::UserPtr FightModel::getObsOppInfo() const {
    return m_ObsInfo ? m_ObsInfo->getOppUser() : nullptr;
}

FightModel::UserPtr FightModel::getDragonToSteer() const {
    if (!m_SelfInfo || m_SelfInfo->getSwitchedToVurodu() || getNoVuroduSwitch()) return nullptr;
    const long id = m_SelfInfo->getSummonedVuroduId();
    const UserPtr dragon = id ? users.getUser(id) : nullptr;
    return dragon && !dragon->getDead() ? dragon : nullptr;
}

bool FightModel::isCurEnemyId(long id) const {
    return m_SelfInfo && m_SelfInfo->getOppUser() && m_SelfInfo->getOppUser()->getId() == id;
}

bool FightModel::isObsId(long id) const { return m_ObsInfo && m_ObsInfo->getId() == id; }

bool FightModel::isObsOppId(long id) const {
    return m_ObsInfo && m_ObsInfo->getOppUser() && m_ObsInfo->getOppUser()->getId() == id;
}

bool FightModel::fromNearPairId(long id) const {
    return users.getUser(id) && (isMyId(id) || isCurEnemyId(id));
}

// Turns

void FightModel::setRoundTime(double seconds) { roundTime = core::services().serverTime() + seconds; }

bool FightModel::modeData(const BaseEvent* event, double waited, bool silent) {
    const core::Amf& record = event->getAmf();
    const auto mode = event->getType();
    if (!isMyId(readKey<long>(record, "persId"))) {
        setDistantPairMode(mode);
        dispatchEvent(EvtFightModeChanged, {});
        return true;
    }
    // The end of my turn overtakes the queue, and with it maybe the turn's beginning.
    const std::pair turn(event->getEvtTime(), event->getEvtId());
    if (turn < lastTurn) return false;
    lastTurn = turn;
    setNearPairMode(mode);
    setRoundTime(readKey<double>(record, "remained") - waited);
    if (m_SelfInfo) m_SelfInfo->setActive(mode == BaseEvent::TypeAttackNow);
    setNextStands(readKey<AmfLongMap<long>>(record, "nextStands"));
    if (!silent) dispatchEvent(EvtFightCmdFault, {});
    dispatchEvent(EvtFightUpdated, {});
    return true;
}

void FightModel::newRound(const core::Amf& record) {
    const auto user = users.getUser(readKey<long>(record, "persId"));
    if (!user) return;
    user->setRound(readKey<long>(record, "round"));
    if (user->isMe() && !getEnemyInfo()) dispatchEvent(EvtFightUpdated, {});
}

// Spells

void FightModel::initSpellGroup() {
    spellGroups.clear();
    for (const auto& [id, group] : World::sharedInstance()->spellGroups) spellGroups[id];
}

void FightModel::setSpellGroupRound(long group, long round) {
    const auto known = spellGroups.find(group);
    if (known != spellGroups.end()) known->second.round = std::max(known->second.round, round);
}

long FightModel::getSpellGroupRound(long group) const {
    const auto known = spellGroups.find(group);
    return known == spellGroups.end() ? 0 : known->second.round;
}

void FightModel::setSpellGroupCost(long group, double cost) {
    const auto known = spellGroups.find(group);
    if (known != spellGroups.end()) known->second.cost = cost;
}

double FightModel::getSpellGroupCost(long group) const {
    const auto known = spellGroups.find(group);
    return known == spellGroups.end() ? 1 : known->second.cost;
}

void FightModel::setStats(long damage, long killed) {
    fullDamage = damage;
    killedUsers = killed;
    dispatchEvent(EvtFightStatsChanged, {});
}

// The arena

void FightModel::setPairs(CharPair* newNear, CharPair* newDistant) {
    nearPair = newNear;
    distantPair = newDistant;
}

Char* FightModel::getDistantChar(const UserPtr& user) const {
    if (!distantPair || !user) return nullptr;
    return user->isFriend() ? distantPair->getLeftChar() : distantPair->getRightChar();
}

void FightModel::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (evt == EvtFightObserveUserClicked) {
        if (const long* id = findEventParam<long>(params, "persId")) setTargetCommand(users.getUser(*id));
    } else if (const auto* type = findEventParam<std::string>(params, "type")) {
        setTargetCommand(*type == "my" ? m_SelfInfo : getEnemyInfo());
    }
}
