/*
 * Keeps the state of one fighter and passes its changes on to those who show him. Server records
 * enter through setUser(), which overwrites the fields they bring and then works out health rates,
 * opponent, mount and effects from them; single events change effects and maximums through
 * addEffect() and dropEffects(). Views are held weakly and are updated directly, while other
 * listeners get events. Changes that his figure on the stage must follow go as commands to the
 * FightController. Who he is to the player is asked of the shared FightModel each time and isn't
 * stored here.
 */
#include "game/fight/fight_user_vo.h"

#include <algorithm>
#include <boost/smart_ptr/make_shared.hpp>
#include <cmath>
#include <tuple>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/data/areas.h"
#include "game/data/bots.h"
#include "game/data/items.h"
#include "game/data/spells.h"
#include "game/events/records/item_data.h"
#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_mount_vo.h"
#include "game/fight/read_key.h"
#include "game/fight/view/scene/char.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"

SpellSrc::SpellSrc(const core::Amf& row) { core::readRecord(*this, row); }

namespace {

/// As much as there is of it, in hundredths: only nothing at all is 0.
long rateOf(long value, long maximum) { return static_cast<long>(std::ceil(value * 100.f / maximum)); }

// The tables are keyed by the template id written as text, as they come in the server's records.
long countOf(const core::Amf& counts, long tplId) { return readKey<long>(counts, std::to_string(tplId)); }

void countOneMore(core::Amf& counts, long tplId) {
    counts[std::to_string(tplId)] = countOf(counts, tplId) + 1;
}

const Area* getFightArea() { return World::sharedInstance()->areas.get(FightModel::shared()->getAreaId()); }

template <class User>
bool isUser(const User& user, long id) {
    return user && user->getId() == id;
}

}  // namespace

FightModel* FightUserVO::getFightMod() { return FightModel::shared(); }

// The record is read after construction, because shared_from_this() and weak_from_this(), which
// reading can call, work only once a shared_ptr owns him.
boost::shared_ptr<FightUserVO> FightUserVO::create(BaseEvent* record) {
    const auto fighter = boost::make_shared<FightUserVO>();
    fighter->setUser(record);
    return fighter;
}

// Below zero means that his health isn't known, and calcHpMpRate() then leaves the rate alone. A 0
// would declare him dead as soon as the maximum is known.
FightUserVO::FightUserVO() { m_Hp = -1; }

FightUserVO::~FightUserVO() = default;

// The server's records

void FightUserVO::setUser(BaseEvent* record) {
    // Holds the record until the end, since news refers into it.
    const boost::intrusive_ptr<BaseEvent> kept(record);
    const core::Amf& news = record->getAmf();
    const auto type = record->getType();
    const auto condition = [this] { return std::tuple(getStun(), aliveMount(), getDead()); };
    // Taken before anything is read, to be compared at the end with what the record has made of
    // him.
    const auto before = condition();
    setData(record);
    // Marks a record that is ahead of events still waiting; actualData() uses it to tell which of
    // those are out of date.
    m_UrgentCurOff = type == BaseEvent::TypePersVuroduInfo || type == BaseEvent::TypeTrgNew ||
                     (type == BaseEvent::TypeViewChange && news.find("hp"));

    // The template goes first, so that fields which the record itself brings can overwrite what
    // the template gave.
    if (news.find("botTplId")) readBotTemplate(readKey<long>(news, "botTplId"));
    core::readRecord(*this, news);
    if (!m_BotArticle) m_Humanoid = true;
    // These go through their setters, unlike the fields filled by readRecord(), because the
    // setters also tell views and listeners.
    if (news.find("round")) setRound(readKey<long>(news, "round"));
    if (news.find("activeBeltSrcType")) setActiveBeltSrcType(readKey<long>(news, "activeBeltSrcType"));
    if (news.find("dead")) setDead(readKey<long>(news, "dead"));

    if (dead) m_HpRate = 0;
    if (const core::Amf* state = news.find("state")) {
        // Two rates share one number, seven bits each, health in the lowest. 6500 is 50 * 128 +
        // 100, so health is 100 and mana 50.
        const long packed = core::as<long>(*state);
        m_HpRate = packed & 127;
        m_MpRate = packed >> 7 & 127;
        if (!m_HpRate) setDead(1);
    }
    // This and readMount() work on fields that readRecord() has filled, so they can't be moved
    // before it.
    if (news.find("pairState")) readPairState(*record);
    if (const core::Amf* table = news.find("effects")) {
        effects.addEffects(*table, getId());
        updateEffects();
    }
    readMount(*record);
    // Items used take over the counts that the record gives for spells. Templates that it doesn't
    // list keep theirs.
    if (news.find("spellUsedCnt"))
        for (const auto& [tplId, count] : m_SpellUsedCnt) itemsUsedCnt[tplId] = count;
    if (news.find("stand")) setCurStand(readKey<long>(news, "stand"));
    // When actual values are known, they replace the rates unpacked from "state".
    calcHpMpRate();
    // The events that tell of it can still wait, and will find nothing to change.
    if (figure && condition() != before)
        FightController::shared()->addSyncCmd(CatchUpCmd::create(weak_from_this()));
}

// Three cases: a known template sets gender and body, and looks only if it has some; losing a
// template resets them; having none before or now leaves everything alone.
void FightUserVO::readBotTemplate(long tplId) {
    const BotTpl* const before = m_BotArticle;
    m_BotArticle = World::sharedInstance()->botTpls.get(tplId);
    if (m_BotArticle) {
        m_Gender = m_BotArticle->gender;
        if (!m_BotArticle->looks.empty()) m_Outward = UserLooks(m_BotArticle->getOutward());
        m_Humanoid = m_BotArticle->fightSwfMobile.empty();
        m_DefaultBody = !m_BotArticle->noDefaultBody;
    } else if (before) {
        m_Gender = 0;
        m_Outward = {};
        m_DefaultBody = true;
    }
}

void FightUserVO::readPairState(const BaseEvent& record) {
    if (const core::Amf* opponent = m_PairState.find("opp")) {
        // My own opponent changes only with my own pair.
        if (getFightMod()->getSelfInfo() && getFightMod()->isMyId(readKey<long>(*opponent, "id"))) return;
        setOppData(BaseEvent::construct(*opponent, BaseEvent::TypeOpp, record));
    }
    // Without "opp" this lets the present opponent go.
    applyOppData(true);
}

// A "mount" key settles it: empty means none, filled means a new one. Without the key, a whole
// record means that he has none, while a partial one says nothing and the mount stays.
void FightUserVO::readMount(const BaseEvent& record) {
    if (record.getAmf().find("mount")) {
        mountVO = m_Mount.empty()
                      ? nullptr
                      : FightMountVO::create(BaseEvent::construct(m_Mount, BaseEvent::TypeMount, record));
        if (mountVO) mountVO->setGender(getGender());
        return;
    }
    const bool isWhole = m_UrgentCurOff || record.getType() == BaseEvent::TypeOppNew ||
                         record.getType() == BaseEvent::TypeObsNew;
    if (isWhole) clearMount();
}

// Whether an event of this time and id is news to him. After an urgent record of time 100 and id
// 7, the pair (99, 7) is old, while (99, 8) and (101, 7) still count.
bool FightUserVO::actualData(double time, long evtId) const {
    return !m_UrgentCurOff || !data || data->getEvtTime() < time || data->getEvtId() < evtId;
}

// A lower maximum cuts the present value, a higher one doesn't raise it: 90 of 100 becomes 80 when
// the maximum falls to 80, and stays 80 when it rises again. An unknown health of -1 isn't
// affected.
void FightUserVO::updateHpMpValues(const core::Amf& record) {
    bool hasChanged = false;
    if (record.find("maxHp") && readKey<long>(record, "maxHp") != getMaxHp()) {
        setMaxHp(readKey<long>(record, "maxHp"));
        m_Hp = std::min(m_Hp, getMaxHp());
        hasChanged = true;
    }
    if (record.find("maxMp") && readKey<long>(record, "maxMp") != m_MaxMp) {
        m_MaxMp = readKey<long>(record, "maxMp");
        m_Mp = std::min(m_Mp, m_MaxMp);
        hasChanged = true;
    }
    if (hasChanged) updateIndices();
}

// The dead are skipped, as setDead() has zeroed their rates. Rounding up keeps a living fighter
// above 0: 1 of 300 is shown as 1, so a rate of 0 can be taken as death.
void FightUserVO::calcHpMpRate() {
    if (dead) return;
    if (m_Hp >= 0 && getMaxHp() > 0) {
        m_HpRate = rateOf(m_Hp, getMaxHp());
        if (!m_HpRate) setDead(1);
    }
    if (m_MaxMp > 0) m_MpRate = rateOf(m_Mp, m_MaxMp);
    updateIndices();
    dispatchChange();
}

void FightUserVO::dispatchChange(const EventParams& changes) { dispatchEvent(EvtFightUserChanged, changes); }

// How he looks and sounds

std::string FightUserVO::getSound(const char* part, const char* missing) const {
    const core::Amf* const name = m_Sounds.find(part);
    return name ? core::as<std::string>(*name) : missing;
}

std::string FightUserVO::getGenderName() const {
    return World::sharedInstance()->getEnum("gender", getGender());
}

// How he is

void FightUserVO::setDead(long value) {
    // Several paths can report the same death, and this lets only the first one zero the values
    // and send events.
    if (value == dead) return;
    dead = value;
    if (dead) {
        m_Hp = m_Mp = m_HpRate = m_MpRate = 0;
        // A mount that is already playing its death is left to finish.
        if (aliveMount()) clearMount();
    } else {
        m_BodyRest = false;
    }
    // A target's death changes what can be done, for useItem() passes over a dead enemy. All
    // events come after the fields are set, so listeners see the final state.
    if (inTarget()) getFightMod()->dispatchEvent(EvtFightUpdated, {});
    updateIndices();
    dispatchChange();
    dispatchEvent(EvtFightUserDead, {{"persId", getId()}});
}

void FightUserVO::setRound(long value) {
    round = value;
    if (const auto view = avatarEffIcons.lock()) view->onNewRound();
    if (const auto view = trgEffIcons.lock()) view->onNewRound();
}

void FightUserVO::setCurStand(long standId) { curStand = World::sharedInstance()->stands.get(standId); }

// His spells

void FightUserVO::setActiveBeltSrcType(long value) {
    activeBeltSrcType = value;
    getFightMod()->dispatchEvent(EvtFightBeltChanged, {{"activeBeltSrcType", value}});
}

void FightUserVO::changeSpellCost(long groupId, double cost) {
    // Kept in two places: his own table, from which selfInfoData() fills the model again, and the
    // model's groups.
    m_SpellCosts[groupId] = cost;
    getFightMod()->setSpellGroupCost(groupId, cost);
}

void FightUserVO::incItemsUsedCountByTplId(long tplId) { countOneMore(itemsUsedCnt, tplId); }
long FightUserVO::itemUsedCountByTplId(long tplId) const { return countOf(itemsUsedCnt, tplId); }
void FightUserVO::incSpellUsedCountByTplId(long tplId) { countOneMore(m_SpellUsedCnt, tplId); }
long FightUserVO::spellUsedCountByTplId(long tplId) const { return countOf(m_SpellUsedCnt, tplId); }

// His opponent

void FightUserVO::applyOppData(bool quiet) {
    // The old opponent loses his views before the new one is set. The waiting record is taken out
    // of oppData, so it is applied once only.
    destroyOpponent();
    const boost::intrusive_ptr<BaseEvent> record = std::move(oppData);
    oppData = nullptr;
    if (!record) return;
    const auto opponent = getFightMod()->getUsers().setUser(record.get());
    oppUser = opponent;
    opponent->setNeedEnter(!quiet);
    // A quiet change is for someone who stands there already: he doesn't have to enter, isn't
    // marked as loading, and no event is sent.
    if (quiet) return;
    opponent->setInLoading(true);
    getFightMod()->dispatchEvent(EvtFightOppData, {{"amf", record->getAmf()}});
}

// Only the link and the views are given up; he isn't removed from the users of the fight. Without
// this he would go on writing into indices that now belong to his successor.
void FightUserVO::destroyOpponent() {
    const auto leaving = std::move(oppUser);
    oppUser.reset();
    if (!leaving) return;
    leaving->setIndices(nullptr);
    leaving->setAvatarEffIcons(nullptr);
}

// His mount

bool FightUserVO::aliveMount() const { return mountVO && !m_ProcessMountDie && !mountVO->getDead(); }

void FightUserVO::clearMount() {
    mountVO.reset();
    m_ProcessMountDie = false;
}

void FightUserVO::playMountDie() {
    // With no figure there is nothing to play, and the flag stays off. Otherwise it is set before
    // the animation starts, so aliveMount() is false from then on.
    if (!figure) return;
    m_ProcessMountDie = true;
    figure->mountDie();
}

// His effects

void FightUserVO::addEffect(BaseEvent* event) {
    const core::Amf& record = event->getAmf();
    updateHpMpValues(record);
    FightEffectVO* const known = effects.getEffectById(readKey<long>(record, "id"));
    if (known) {
        known->deserialize(record);
        known->dispatchEvent(EvtFightEffectAdded, {});
    } else {
        effects.addEffect(record);
    }
    if (getStun() && figure) {
        if (isMe()) getFightMod()->dispatchEvent(EvtFightEffectsDropped, {});
        // The figure is asked for again, because listeners of the event above run at once and
        // could have taken it away.
        if (figure) figure->startStun();
    }
    if (!known) addEffectsIndices();
}

void FightUserVO::dropEffects(const engine::Array* events, bool noMountCheck) {
    // Of several events only the last one's maximums are used, as they are the most recent.
    if (events && events->last()) updateHpMpValues(static_cast<BaseEvent*>(events->last())->getAmf());
    // Several effects can stun at once, so he wakes only when none of those left does.
    const bool wasStunned = getStun();
    effects.dropEffects(events);
    if (!figure) return;
    if (wasStunned && !getStun()) {
        if (isMe()) getFightMod()->dispatchEvent(EvtFightEffectsDropped, {});
        if (figure) figure->stopStun();
    }
    // A mount lives as long as the effect that brought it. Its death goes through the queue, and
    // the command holds him weakly, so it doesn't keep him alive.
    if (!noMountCheck && aliveMount() && !effects.getMountEffectId())
        FightController::shared()->addAsyncCmd(MountDieCmd::create(weak_from_this()));
}

// Who shows him

void FightUserVO::setIndices(GUIFightIndices* view) {
    indices = view ? view->handle : boost::weak_ptr<GUIFightIndices>();
}

void FightUserVO::setAvatarEffIcons(GUIFightEffects* view) {
    avatarEffIcons = view ? view->handle : boost::weak_ptr<GUIFightEffects>();
}

void FightUserVO::setTrgEffIcons(GUIFightEffects* view) {
    trgEffIcons = view ? view->handle : boost::weak_ptr<GUIFightEffects>();
}

// Compares first, since another view may have taken the place meanwhile and must not be cut off by
// the one that leaves. The target icons are not touched.
void FightUserVO::unbind(const GUIFightIndices* view, const GUIFightEffects* effectsView) {
    if (indices.lock().get() == view) indices.reset();
    if (avatarEffIcons.lock().get() == effectsView) avatarEffIcons.reset();
}

void FightUserVO::updateIndices() {
    if (const auto view = indices.lock()) view->setIndices(shared_from_this());
}

// Used after a whole table was read; addEffectsIndices() is the counterpart for a single new
// effect. Both hand over the full list and differ in the flag.
void FightUserVO::updateEffects() {
    if (const auto view = avatarEffIcons.lock()) view->addEffects(effects.getEffects(), true);
    if (const auto view = trgEffIcons.lock()) view->addEffects(effects.getEffects(), true);
}

void FightUserVO::addEffectsIndices() {
    if (const auto view = avatarEffIcons.lock()) view->addEffects(effects.getEffects(), false);
    if (const auto view = trgEffIcons.lock()) view->addEffects(effects.getEffects(), false);
}

// What he is to the player

bool FightUserVO::isMe() const { return getFightMod()->isMyId(getId()); }
bool FightUserVO::isOwner() const { return isUser(getFightMod()->getOwnerInfo(), getId()); }
bool FightUserVO::isCurEnemy() const { return getFightMod()->isCurEnemyId(getId()); }
bool FightUserVO::isObserved() const { return getFightMod()->isObsId(getId()); }
bool FightUserVO::isObsOpponent() const { return getFightMod()->isObsOppId(getId()); }
bool FightUserVO::fromNearPair() const { return isMe() || isCurEnemy(); }
// The near pair comes first: an observed fighter who is also my opponent counts as near, never as
// both.
bool FightUserVO::fromDistantPair() const { return !fromNearPair() && (isObserved() || isObsOpponent()); }
bool FightUserVO::isFriend() const { return getTeam() == getFightMod()->getSelfUserTeam(); }

bool FightUserVO::isMyVurodu() const {
    const auto& me = getFightMod()->getSelfInfo();
    return me && me->getSummonedVuroduId() == getId();
}

bool FightUserVO::inTarget() const {
    // Either place may be empty, which isUser() takes as no match.
    return isUser(getFightMod()->getTrgAllyInfo(), getId()) ||
           isUser(getFightMod()->getTrgEnemyInfo(), getId());
}

// Answers to conditions

long FightUserVO::getAllyArea() const {
    // An area of kind 0 belongs to nobody, so both this and getEnemyArea() answer 0 there.
    const Area* const area = getFightArea();
    return area && area->kind && area->kind == getKind();
}

long FightUserVO::getEnemyArea() const {
    const Area* const area = getFightArea();
    return area && area->kind && area->kind != getKind();
}

// Counts entries of the player's bag, whichever fighter is asked. A stack of 5 is one entry and
// counts as 1.
long FightUserVO::spellCountByItemTplId(long tplId) const {
    return std::ranges::count_if(World::sharedInstance()->user()->bag.items, [&](const auto& entry) {
        const ItemTpl* const article = entry.second.getArticle();
        return article && article->id == tplId;
    });
}

long FightUserVO::checkBotGroupId(long groupId) const {
    return m_BotArticle && m_BotArticle->groupId == groupId;
}
long FightUserVO::checkActiveMountWeapon() const { return aliveMount() && mountVO->getWeapon(); }
long FightUserVO::getOpponentId() const { return oppUser ? oppUser->getId() : 0; }
long FightUserVO::getPvP() const { return getFightMod()->getPvp(); }
long FightUserVO::getTournament() const { return getFightMod()->isTournament(false); }
long FightUserVO::getAreaId() const { return getFightMod()->getAreaId(); }

// Answers 1 or 0, not how many. The flags are numbers because conditions pass them so; a fallen
// bot counts unless aliveOnly is set.
long FightUserVO::persBotTplIdInTeam(long botTplId, long opposite, long aliveOnly) const {
    const long team = opposite ? getOppTeam() : getTeam();
    return std::ranges::any_of(getFightMod()->getUsers().collection(), [&](const auto& entry) {
        const FightUserVO& other = *entry.second;
        return other.getTeam() == team && other.getBotTplId() == botTplId && !(aliveOnly && other.getDead());
    });
}

long FightUserVO::checkVar(const std::string& name) const {
    // The fraction is cut off: 2.7 becomes 2.
    return static_cast<long>(getFightMod()->checkVar(name));
}
long FightUserVO::getAssaultId() const { return getFightMod()->getAssaultId(); }
double FightUserVO::getAttr(const std::string& name) const {
    // Attributes are the player's own, even when the condition is asked of another fighter.
    return World::sharedInstance()->user()->getAttr(name);
}
long FightUserVO::getNotClosableFight() const { return getFightMod()->getNotClosable(); }
