/*
 * Keeps the fighters in a map by id and brings it in line with the server's records. A record goes
 * through setUser(), which updates a known fighter in place or creates one and hands it to
 * addUser(). Joining also subscribes this object to the fighter's death event, which onEvent()
 * passes on through the fight's model as a change of the whole roster. Each way out of the map
 * goes through forget() first, which undoes that subscription and the link to the opponent.
 */
#include "game/fight/fight_users.h"

#include <algorithm>
#include <set>

#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"

void FightUsers::init(const core::Amf& list, const BaseEvent* source) {
    std::set<long> listed;
    for (const auto& [position, row] : AmfLongMap<core::Amf>(list))
        listed.insert(setUser(partOf(source, row, BaseEvent::TypePersList))->getId());
    // Runs after all rows are applied, so whoever stays keeps his object. The player and his hero
    // stay even when the list omits them; the others go without EvtFightUserRemoved.
    std::erase_if(users, [&](const auto& entry) {
        FightUserVO& user = *entry.second;
        if (listed.contains(entry.first) || user.isMe() || user.isOwner()) return false;
        forget(user);
        return true;
    });
}

void FightUsers::clear() {
    for (const auto& [id, user] : users) forget(*user);
    users.clear();
    shrinkToFit();
}

/// Opponents keep each other alive.
void FightUsers::forget(FightUserVO& user) {
    user.removeEventListener(EvtFightUserDead, weakFromThis());
    user.setOppUser({});
}

boost::shared_ptr<FightUserVO> FightUsers::setUser(BaseEvent* record) {
    boost::shared_ptr<FightUserVO> user = getUser(readKey<long>(record->getAmf(), "id"));
    if (user)
        user->setUser(record);
    else
        user = addUser(FightUserVO::create(record));
    if (record->getType() == BaseEvent::TypePersListChange) user->dispatchChange({{"fullChange", true}});
    return user;
}

boost::shared_ptr<FightUserVO> FightUsers::addUser(const boost::shared_ptr<FightUserVO>& user) {
    const long id = user->getId();
    // A different object under this id leaves first, with its event and cleanup. Adding the same
    // object again must not remove it.
    if (getUser(id) != user) removeUser(id);
    users[id] = user;
    user->addEventListener(EvtFightUserDead, weakFromThis());
    FightModel::shared()->dispatchEvent(EvtFightUserAdded, {{"persId", id}});
    return user;
}

boost::shared_ptr<FightUserVO> FightUsers::getUser(long id) const {
    const auto user = users.find(id);
    return user == users.end() ? nullptr : user->second;
}

void FightUsers::removeUser(long id) {
    const auto user = getUser(id);
    if (!user) return;
    // During the event listeners can still fetch him by id, but the counts already skip him: of
    // three in a team they see two.
    leaving = id;
    FightModel::shared()->dispatchEvent(EvtFightUserRemoved, {{"persId", id}});
    leaving.reset();
    forget(*user);
    users.erase(id);
}

bool FightUsers::checkTeamBattle() const {
    return std::ranges::any_of(users, [](const auto& entry) {
        const FightUserVO& user = *entry.second;
        return !user.getBot() && !user.isOwner() && user.isFriend();
    });
}

bool FightUsers::checkOppTeamMass() const {
    const FightModel& fight = *FightModel::shared();
    if (!fight.getSelfInfo()) return false;
    const long team = fight.getSelfInfo()->getOppTeam();
    // With 3 opponents and 1 of them dead, 3 - 1 = 2 is enough.
    if (getUserCntByTeam(team) - getUserDeadCntByTeam(team) >= 2) return true;
    const auto enemy = fight.getEnemyInfo();
    return enemy && enemy->getDead();
}

/// Who is just leaving doesn't count any more.
template <class Test>
long FightUsers::count(long team, Test test) const {
    return std::ranges::count_if(users, [&](const auto& entry) {
        // An empty leaving is unequal to every id, so outside removeUser() nobody is skipped.
        return entry.first != leaving && entry.second->getTeam() == team && test(*entry.second);
    });
}

long FightUsers::getUserCntByTeam(long team) const {
    return count(team, [](const FightUserVO&) { return true; });
}

long FightUsers::getUserDeadCntByTeam(long team) const {
    return count(team, [](const FightUserVO& user) { return user.getDead() != 0; });
}

void FightUsers::onEvent(Evt, EventDispatcher&, const EventParams&) {
    FightModel::shared()->dispatchEvent(EvtFightUsersChanged, {});
}
