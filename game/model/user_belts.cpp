#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"

// Belts, shortcuts, automatic use and favourites.

using namespace Vesko::Network::Default;

void UserVO::setActiveBelt(const std::string& belt) {
    if (belt.empty() || belt == currentBelt) return;
    currentBelt = belt;
    Model::sharedInstance()->scheduleEvent(EvtBeltChanged, {{"belt", currentBelt}});
}

void UserVO::switchBelt() {
    if (!beltLocked) setActiveBelt(currentBelt == "belt" ? "belt2" : "belt");
}

long UserVO::getCurrentBeltWeight() const { return bag.getBeltWeight(currentBelt); }

long UserVO::getCurrentBeltAvailableWeight() const {
    return std::max(0L, getSkill("beltSize") - getCurrentBeltWeight());
}

int UserVO::getShortcutIndex(long itemTplId) const {
    const auto shortcut = std::ranges::find(linkedArticles, itemTplId);
    return shortcut == linkedArticles.end() ? -1 : int(shortcut - linkedArticles.begin());
}

void UserVO::addShortcut(long itemTplId) {
    if (getShortcutIndex(itemTplId) >= 0) return;
    linkedArticles.push_back(itemTplId);
    saveLinkedCells();
    Model::sharedInstance()->scheduleEvent(EvtShortcutsChanged);
}

void UserVO::removeShortcut(long itemTplId) {
    const int index = getShortcutIndex(itemTplId);
    if (index < 0) return;
    linkedArticles.erase(linkedArticles.begin() + index);
    saveLinkedCells();
    Model::sharedInstance()->scheduleEvent(EvtShortcutsChanged);
}

bool UserVO::getIsAutocharge(long itemTplId) const {
    return std::ranges::any_of(autoUseItemTpls, [=](const auto& item) { return item.second == itemTplId; });
}

void UserVO::enableAutocharge(long itemTplId) {
    if (!getIsAutocharge(itemTplId)) Request::cmdSetAutoUse(itemTplId);
}

void UserVO::disableAutocharge(long itemTplId) {
    const auto item =
        std::ranges::find_if(autoUseItemTpls, [=](const auto& item) { return item.second == itemTplId; });
    if (item == autoUseItemTpls.end()) return;
    autoUseItemTpls.erase(item);
    Model::sharedInstance()->scheduleEvent(EvtAutochargeChanged);
    Request::cmdUnsetAutoUse(itemTplId);
}

bool UserVO::foodInAutoUse() const {
    const World* world = World::sharedInstance();
    return std::ranges::any_of(autoUseItemTpls, [=](const auto& entry) {
        const ItemTpl* item = world->itemTpls.get(entry.second);
        return item && item->autoUseGroupId == world->getSettings().foodAutoUseGroupId;
    });
}

bool UserVO::isLikeNpcItem(long npcItemId) const {
    return std::ranges::find(storeFavorites, npcItemId) != storeFavorites.end();
}

void UserVO::setLikeNpcItem(long npcItemId, bool like) {
    if (like == isLikeNpcItem(npcItemId)) return;
    if (like)
        storeFavorites.push_back(npcItemId);
    else
        storeFavorites.erase(std::ranges::find(storeFavorites, npcItemId));
    saveStoreFavorites();
    Model::sharedInstance()->scheduleEvent(EvtLikeNpcItemChanged);
}
