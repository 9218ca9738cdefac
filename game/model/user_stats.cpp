/*
 * Answers questions about the player by computing from his stored state, the world tables and the
 * server time, and stores nothing itself. Health and agility are worked out from a pair of times
 * at each call, so no timer has to update them. Lookups that find nothing mostly end in 0, false
 * or null, which lets callers chain them without checks.
 */
#include <algorithm>
#include <cmath>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/collections.h"
#include "game/data/find.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/events/records/buff_data.h"
#include "game/model/bag.h"
#include "game/model/refill.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"

// What follows from the player's state, the tables and the server's clock.

long UserVO::getHp() const { return long(refilled(hpT0, hpT1, getMaxHp(), core::services().serverTime())); }

double UserVO::getAgil() const {
    return refilled(agilT0, agilT1, getSkill("maxAgil"), core::services().serverTime());
}

double UserVO::getInstAgil() const {
    return refilled(instAgilT0, instAgilT1, getSkill("maxInstAgil"), core::services().serverTime());
}

double UserVO::getAttr(const std::string& name) const {
    const long* value = attrs.get(name);
    return value ? *value : 0;
}

long UserVO::getSkill(const std::string& name) const {
    const double* value = skills.get(name);
    // Skills are stored as doubles but handed out as whole numbers, including the maxima used for
    // agility above.
    return value ? core::as<long>(*value) : 0;
}

long UserVO::getVurodu() const { return vurodu.getArticle() != nullptr; }

// An area of kind 0 belongs to nobody, so this and getEnemyArea can both be 0; one isn't the
// opposite of the other.
long UserVO::getAllyArea() const {
    const Area* area = getArea();
    return area && area->kind && area->kind == kind;
}

long UserVO::getEnemyArea() const {
    const Area* area = getArea();
    return area && area->kind && area->kind != kind;
}

// Any type other than "real" reads the game coins, so callers must check the type first, as
// buyNpcItem does.
long UserVO::getMoneyWithType(long type) const {
    const bool real = type == World::sharedInstance()->getEnum("moneyType", "real");
    return real ? realCoins : gameCoins;
}

const BuffData* UserVO::getBuffWithItemTplId(long itemTplId) const {
    return findBy(buffs, &BuffData::getItemTplId, itemTplId);
}

// The mount being ridden is found through the buffs: the first buff whose item has a mount
// decides.
long UserVO::getMountTplId() const {
    for (const auto& [id, buff] : buffs) {
        const ItemTpl* item = World::sharedInstance()->itemTpls.get(buff.getItemTplId());
        if (item && item->mountId) return item->mountId;
    }
    return 0;
}

bool UserVO::getIsMountsExist(long mountTplId) const {
    // Compares the values of the map, not its keys.
    return std::ranges::any_of(mounts, [=](const auto& mount) { return mount.second == mountTplId; });
}

bool UserVO::isNoParty() const {
    return std::ranges::any_of(buffs, [](const auto& buff) {
        const ItemTpl* item = World::sharedInstance()->itemTpls.get(buff.second.getItemTplId());
        return item && item->noParty;
    });
}

bool UserVO::shouldShowAttackWarning() const {
    const AmfSettings& settings = World::sharedInstance()->getSettings();
    // A cap of 0 or less turns the warning off for everyone.
    if (level > settings.lowHpWarningLevelCap || settings.lowHpWarningLevelCap <= 0) return false;
    const long maxHp = getMaxHp();
    // The rounded percentage must be below the limit. With a limit of 30, 147 of 500 is 29.4,
    // rounds to 29 and warns; 148 is 29.6, rounds to 30 and doesn't.
    if (maxHp <= 0 || std::lround(100.0 * getHp() / maxHp) >= settings.lowHpWarningPercent) return false;
    return !foodInAutoUse();
}

// Conditions about the player

long UserVO::itemCount(long itemTplId, const std::string& place) const {
    const ItemData* item = bag.getItemDataByItemTplId(itemTplId, "");
    return item ? item->getPlaceCount(place) : 0;
}

long UserVO::collectionItemCount(long targetItemTplId) const {
    const Collection* collection =
        findBy(World::sharedInstance()->collections, &Collection::targetItem, targetItemTplId);
    // Progress is kept by collection id, so the collection is first found by the item it leads to.
    const long* progress = collection ? collections.get(collection->id) : nullptr;
    return progress ? *progress : 0;
}

bool UserVO::isTaskFinished(long taskId) const {
    const TaskVO* task = getTaskVOById(taskId);
    return task && task->getFinished();
}

bool UserVO::isTaskGoalInProgress(long goalId) const {
    const GoalVO* goal = getGoalVOById(goalId);
    // An unknown goal counts as not in progress, the same as a reached one.
    return goal && !goal->getReached();
}
