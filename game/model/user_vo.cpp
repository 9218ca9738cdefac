/*
 * Holds the player's main state and tells the rest of the game when it changes. Setters store the
 * value before scheduling their event, which carries the new value where it has parameters. Larger
 * records live in a separate Records object, bound to members of the same names. Rises in real
 * money are noticed in setMoney, while bought game money is reported when the purchase event
 * arrives.
 */
#include "game/model/user_vo.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/areas.h"
#include "game/data/clans.h"
#include "game/data/money.h"
#include "game/events/party.h"
#include "game/events/records/player_data.h"
#include "game/events/records/queue_data.h"
#include "game/events/records/user_data.h"
#include "game/model/active_events.h"
#include "game/model/bag.h"
#include "game/model/fight_results_cl.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/player_services.h"
#include "game/model/task_vo.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_slots.h"
#include "game/model/vurodu_vo.h"
#include "game/net/request.h"

// PLAYER_RECORDS lists types and names once; it expands here into fields and in the constructor
// into initialisers, so the two can't drift apart.
struct UserVO::Records {
#define MEMBER(Type, name) Type name;
    PLAYER_RECORDS(MEMBER)
#undef MEMBER
};

namespace {

void schedule(Evt evt, const EventParams& params = {}) {
    Model::sharedInstance()->scheduleEvent(evt, params);
}

}  // namespace

// records has to be declared ahead of the members bound to it, because members are initialised in
// order of declaration.
UserVO::UserVO()
    : records(std::make_unique<Records>())
#define MEMBER(Type, name) , name(records->name)
          PLAYER_RECORDS(MEMBER)
#undef MEMBER
{
    Model::sharedInstance()->addEventListener(EvtPurchaseState, EventListener::weakFromThis());
}

// Defined here because unique_ptr needs the complete Records type to delete it.
UserVO::~UserVO() = default;

void UserVO::setExp(long value) {
    exp = value;
    schedule(EvtUserExpChanged, {{"exp", exp}});
}

void UserVO::setKind(long value) {
    kind = value;
    schedule(EvtUserKindChanged, {{"kind", kind}});
}

void UserVO::setLevel(long value) {
    // 0 is never taken as a level.
    if (value == 0 || value == level) return;
    // The first known level is no level-up: 0 to 4 gives false, 4 to 5 true, 5 to 4 false.
    const bool levelUp = level > 0 && value > level;
    level = value;
    schedule(EvtUserLevelChanged, {{"level", level}, {"levelUp", levelUp}});
}

void UserVO::setHonor(long value) {
    honor = value;
    schedule(EvtUserHonorChanged, {{"honor", honor}});
}

void UserVO::setHonor2(long value) {
    honor2 = value;
    schedule(EvtUserHonor2Changed, {{"honor2", honor2}});
}

// The first rank after entering is no news.

void UserVO::setRank(long value) {
    const long old = std::exchange(rank, value);
    // A change to or from 0 is stored silently. From 5 to 6 is announced with rankUp true, from 6
    // to 5 with false.
    if (old && value && value != old) schedule(EvtUserRankChanged, {{"rank", rank}, {"rankUp", value > old}});
}

void UserVO::setRank2(long value) {
    const long old = std::exchange(rank2, value);
    if (old && value && value != old) schedule(EvtUserRank2Changed, {{"rank2", rank2}});
}

void UserVO::setTrend(long value) {
    trend = value;
    schedule(EvtUserTrendChanged, {{"trend", trend}});
}

void UserVO::setArea(long value) {
    areaId = value;
    schedule(EvtUserAreaChanged, {{"areaId", areaId}});
}

void UserVO::setMoney(const Money& money) {
    // A negative amount leaves that balance as it was.
    if (money.getGameCoins() >= 0) gameCoins = money.getGameCoins();
    if (money.getRealCoins() >= 0) {
        const long old = std::exchange(realCoins, money.getRealCoins());
        // The first real balance only sets the starting point: 100 is silent, and 150 after it
        // reports an income of 50. The exchange stands first so that the flag is set even when the
        // balance hasn't risen.
        if (std::exchange(isRealMoneyKnown, true) && realCoins > old) onMoneyIncome(realCoins - old, true);
    }
    schedule(EvtUserMoneyChanged);
}

void UserVO::setAttrs(const std::map<std::string, long>& values) {
    // Merges: attributes not named keep their values.
    for (const auto& [name, value] : values) attrs[name] = value;
}

void UserVO::setLangsMask(long mask) {
    mode.langs = mask;
    Vesko::Network::Default::Request::setMode("langs", mask);
}

void UserVO::onMoneyIncome(long amount, bool real) { playerServices().showMoneyIncome(amount, real); }

const Area* UserVO::getArea() const { return World::sharedInstance()->areas.get(areaId); }

const UserRecipe* UserVO::getRecipeById(long id) const { return recipes.get(id); }

const UserQueue* UserVO::getQueueById(long id) const { return queues.get(id); }

void UserVO::updateQueueInfo(const QueueData& news, bool updated, bool notify) {
    // Creates the queue if its id is new.
    UserQueue& queue = queues[news.id];
    queue.queueId = news.id;
    // Once set, the mark survives later news without it, until onSessionReset clears it.
    queue.updated |= updated;
    core::update(queue.teamId, news.teamId);
    core::update(queue.startTime, news.startTime);
    core::update(queue.queueTplId, news.queueTplId);
    core::update(queue.minLevel, news.minLevel);
    core::update(queue.info, news.info);
    core::update(queue.place, news.place);
    core::update(queue.bid, news.bid);
    core::update(queue.stableBid, news.stableBid);
    core::update(queue.teamInfo, news.teamInfo);
    core::update(queue.kindInfo, news.kindInfo);
    if (notify) schedule(updated ? EvtQueueInfo : EvtQueuesChanged, {{"queueId", news.id}});
}

void UserVO::onSessionReset() {
    // Purchases still waiting are forgotten, so a late answer to one would be handled as having no
    // note and not counted.
    npcItemResults.clear();
    inTrade = false;
    // The queues themselves are kept and only lose their updated mark.
    for (auto& [id, queue] : queues) queue.updated = false;
    schedule(EvtQueueSignal135);
}

void UserVO::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (evt != EvtPurchaseState) return;
    const auto id = params.find("transactionId");
    // The pointer form of any_cast gives null for a value of another type instead of throwing.
    const auto* transactionId = id == params.end() ? nullptr : boost::any_cast<std::string>(&id->second);
    if (!transactionId) return;

    const World* world = World::sharedInstance();
    const Payment* payment = world->iosPayments.get(playerServices().finishedPurchase(*transactionId));
    // Only game money is reported here; real money is reported by setMoney when the balance rises,
    // and would otherwise be shown twice.
    if (payment && payment->moneyType == world->getEnum("moneyType", "game"))
        onMoneyIncome(payment->amount, false);
}
