// What the server tells of the player's own fighter and those around him, and what he can do there.

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/expression_tree.h"
#include "game/data/items.h"
#include "game/events/records/item_data.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace {

// The number returned here is the key under which getSpells() groups a fighter's spells, and it is
// also what a cast command sends, so lookups and requests must both go through it.
long sourceType(const std::string& place) {
    return World::sharedInstance()->getFightConstValue("spellSrcType", place);
}

}  // namespace

// Id and team come first because reading a fighter's record asks isMyId(). The targets follow only
// once m_SelfInfo is set, since setTarget() compares teams with it.
void FightModel::selfInfoData(const core::Amf& record, const BaseEvent* source) {
    const UserVO& player = *World::sharedInstance()->user();
    setSelfUserId(readKey<long>(record, "id"));
    setSelfUserTeam(readKey<long>(record, "team"));
    // Hero and steered fighter are one object here. vuroduInfoData() later replaces only
    // m_SelfInfo, which is why revertSelfInfo() can return to the hero.
    m_OwnerInfo = m_SelfInfo = users.setUser(partOf(source, record, BaseEvent::TypePersSelf));
    m_OwnerInfo->setNick(player.nick);
    m_OwnerInfo->setLevel(player.level);
    m_OwnerInfo->setHonor2(player.honor2);
    parseSelfPairStateTargets();
    refreshItemCounts();

    // A record without "spellCd" keeps the rounds known before, and the loop below hands those to
    // the groups again.
    if (record.find("spellCd")) setSpellCD(readKey<AmfLongMap<long>>(record, "spellCd"));
    for (const auto& [group, round] : getSpellCD()) setSpellGroupRound(group, round);
    for (const auto& [group, cost] : m_SelfInfo->getSpellCosts()) setSpellGroupCost(group, cost);

    const long resurrect = World::sharedInstance()->getFightConstValue("spellPersonalId", "resurrect");
    // Spells lie in two levels, by source number and then by id written as text. When either is
    // missing, the resurrect item stays as it was.
    if (const auto* personal = m_SelfInfo->getSpells().get(sourceType("personal")))
        if (const SpellSrc* spell = personal->get(std::to_string(resurrect)))
            m_SelfInfo->setResurrectItemTplId(spell->getItemTplId());

    setStats(readKey<long>(record, "dmg"), readKey<long>(record, "statKilledUsers"));
    setNextStands(readKey<AmfLongMap<long>>(record, "nextStands"));
}

/// The server knows what is left of the things that he has used up in this fight.
void FightModel::refreshItemCounts() {
    // Walks the three places that items are used from and moves the bag's count to the server's.
    // With 3 left by the record and 5 in the bag, the difference is -2. An item that the bag
    // doesn't hold gives 0 and is passed over.
    World* const world = World::sharedInstance();
    Bag& bag = world->user()->bag;
    bool hasChanged = false;
    for (const std::string& place :
         {world->user()->getCurrentBelt(), std::string("moroksBelt"), std::string("bag")}) {
        const AmfMap<SpellSrc>* const sources = m_SelfInfo->getSpells().get(sourceType(place));
        if (!sources) continue;
        for (const auto& [itemId, spell] : *sources) {
            const ItemData* const item = bag.getItem(itemId);
            const long difference = item ? spell.getCnt() - item->getPlaceCount(place) : 0;
            if (!difference) continue;
            bag.changeItemCount(itemId, place, difference);
            hasChanged = true;
        }
    }
    // Redrawn once after all places, and only when a count really moved.
    if (hasChanged && world->gui()) world->gui()->refreshPersSelfSpells();
}

// Replaces the steered fighter but leaves m_OwnerInfo alone, so the hero can still use his own
// things through useItem().
void FightModel::vuroduInfoData(const core::Amf& record, const BaseEvent* source) {
    // The type decides how the record is read: with TypePersVuroduInfo, FightUserVO::setUser()
    // takes it as urgent, so a missing mount means that there is none. With TypeVuroduInfo a
    // missing mount changes nothing.
    const bool isPushed = source && source->getType() == BaseEvent::TypePersVuroduInfo;
    setSelfUserId(readKey<long>(record, "id"));
    setSelfUserTeam(readKey<long>(record, "team"));
    m_SelfInfo = users.setUser(
        partOf(source, record, isPushed ? BaseEvent::TypePersVuroduInfo : BaseEvent::TypeVuroduInfo));
    parseSelfPairStateTargets();
    setStats(readKey<long>(record, "dmg"), readKey<long>(record, "statKilledUsers"));
}

void FightModel::checkPairState() {
    if (!m_SelfInfo) return;
    m_SelfInfo->calcHpMpRate();
    const core::Amf state = m_SelfInfo->getPairState();
    // Without an opponent the mode of the near pair stays as it is. An inactive state doesn't take
    // CanAttack back; it is only ever switched on here.
    if (getEnemyInfo()) {
        const bool isActive = readKey<bool>(state, "active");
        setNearPairMode(isActive ? BaseEvent::TypeAttackNow : BaseEvent::TypeAttackWait);
        if (isActive) setCanAttack(true);
    }
    if (state.find("remained")) setRoundTime(readKey<double>(state, "remained"));
    // My own record is passed as the source, because the observed fighter's record is a part of
    // it.
    if (const core::Amf* observed = state.find("obs")) obsInfoData(*observed, false, m_SelfInfo->getData());
    // They stand there already.
    for (const UserPtr& user : {getEnemyInfo(), m_ObsInfo, getObsOppInfo()})
        if (user) user->setNeedEnter(false);
}

// Does nothing before the hero is known. setReady(true) matters for useItem(), which refuses
// everything while the steered fighter isn't ready. Damage and kills are left as they were last
// told.
void FightModel::revertSelfInfo() {
    if (!m_OwnerInfo) return;
    setSelfUserId(m_OwnerInfo->getId());
    setSelfUserTeam(m_OwnerInfo->getTeam());
    m_SelfInfo = m_OwnerInfo;
    m_SelfInfo->setReady(true);
    m_SelfInfo->setSwitchedToVurodu(false);
}

// Whom he observes, and his targets

void FightModel::obsInfoData(const core::Amf& record, bool byId, const BaseEvent* source) {
    // Fetched before m_ObsInfo changes, because afterwards the former opponent could no longer be
    // found through it. He is told at the end, when isObsOpponent() already gives the new answer.
    const UserPtr opponent = getObsOppInfo();
    if (record.empty())
        m_ObsInfo = nullptr;
    else if (byId)
        m_ObsInfo = users.getUser(readKey<long>(record, "id"));
    else
        m_ObsInfo = users.setUser(partOf(source, record, BaseEvent::TypeObsNew));
    if (m_ObsInfo) {
        m_ObsInfo->setNeedEnter(false);
        m_ObsInfo->setInLoading(true);
        m_ObsInfo->dispatchChange();
    }
    // Somebody who has left the list of users meanwhile isn't told.
    if (opponent && users.getUser(opponent->getId())) opponent->dispatchChange();
}

// An entry is either a whole record or a bare id. A record brings its own team; an id such as 57
// is looked up among the users and filed under that user's team, or skipped when nobody has it.
void FightModel::parseSelfPairStateTargets() {
    const core::Amf targets = readKey<core::Amf>(m_SelfInfo->getPairState(), "trg");
    for (const auto& [position, target] : AmfLongMap<core::Amf>(targets)) {
        if (target.isArray() || target.isObject())
            trgInfoData(target, false, m_SelfInfo->getData());
        else if (const UserPtr user = users.getUser(core::as<long>(target)))
            setTarget(user, user->getTeam());
    }
}

// "persId" wins over "id" as the target's number, but only the presence of "id" makes the record a
// full one to be stored. So {team 2, persId 57} picks a known user, and {team 2, persId 0} empties
// the place.
void FightModel::trgInfoData(const core::Amf& record, bool notify, const BaseEvent* source) {
    const long team = readKey<long>(record, "team");
    const long id = readKey<long>(record, record.find("persId") ? "persId" : "id");
    if (!id) return setTarget({}, team);
    const UserPtr target =
        record.find("id") ? users.setUser(partOf(source, record, BaseEvent::TypeTrgNew)) : users.getUser(id);
    // An id that no user has also empties the place, and then no EvtFightTargetData follows.
    setTarget(target, team);
    if (notify && target) dispatchEvent(EvtFightTargetData, {{"amf", record}, {"persId", id}});
}

// My own team's target is the ally; any other team's is the enemy, as is everyone's while
// m_SelfInfo is null.
void FightModel::setTarget(const UserPtr& target, long team) {
    UserPtr& place = m_SelfInfo && team == m_SelfInfo->getTeam() ? m_TrgAllyInfo : m_TrgEnemyInfo;
    const UserPtr old = std::exchange(place, target);
    // Sent after the exchange, so that listeners who ask inTarget() already get the new state. It
    // names the one who was replaced, not the new one.
    if (old) dispatchEvent(EvtFightTargetInfo, {{"persId", old->getId()}});
}

// Only asks the server; the model's targets don't change here. For user 57 of team 2 it sends (57,
// 2), or (0, 2) when he is a target already.
void FightModel::setTargetCommand(const UserPtr& user) {
    if (getPrepareFinish() || !user) return;
    FightController::shared()->addSyncCmd(
        ServCmd::createFightSetTarget(user->inTarget() ? 0 : user->getId(), user->getTeam()));
}

// What he uses

bool FightModel::useItem(const std::string& itemId, const ItemTpl* tpl, const std::string& place,
                         bool checkOnly) {
    const World& world = *World::sharedInstance();
    if (!tpl || !m_SelfInfo || !m_SelfInfo->getReady()) return false;
    if (tpl->level > World::sharedInstance()->user()->getLevel()) return false;
    if (tpl->spellVurodu && !m_SelfInfo->getVurodu()) return false;

    // While a vurodu is steered, things not marked spellVurodu are still used by the hero, who is
    // then also the target of "self".
    const UserPtr actor = m_SelfInfo->getVurodu() && !tpl->spellVurodu ? m_OwnerInfo : m_SelfInfo;
    // A target type that matches none of the words below leaves the target null, and the use is
    // refused.
    const std::string aim = world.getFightConstKey("spellTargetType", tpl->spellTargetType);
    UserPtr target;
    if (aim == "self") target = actor;
    if (aim == "opp") target = getEnemyInfo();
    // Without a chosen ally the spell falls back on the one who uses it.
    if (aim == "ally") target = m_TrgAllyInfo ? m_TrgAllyInfo : actor;
    // He stays chosen when he falls, which must not keep the player from striking another one.
    if (aim == "enemy")
        target = m_TrgEnemyInfo && !m_TrgEnemyInfo->getDead() ? m_TrgEnemyInfo : getEnemyInfo();
    if (!actor || !target || target->getFightEffects().checkImmuns(tpl, m_SelfInfo->getBot())) return false;

    // The restriction is judged between the two: the user as activator, the target as person.
    ExpressionContext context;
    context.activator = actor.get();
    context.person = target.get();
    if (!tpl->spellRestrict.apply(context)) return false;
    if (checkOnly || getPrepareFinish()) return true;

    // A spell from the book is named by its template, anything else by the id of the very item.
    ServCmd* const request =
        place == "book" ? ServCmd::createCastSpell(sourceType(place), tpl->id, target->getId(), false)
                        : ServCmd::createCastSpell(sourceType(place), itemId, target->getId(), false);
    request->setForemost(true);
    FightController::shared()->addAsyncCmd(request);
    return true;
}
