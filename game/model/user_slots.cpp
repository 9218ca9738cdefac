/*
 * Maps slot masks to the item templates worn in them. createUserSlots must run first, because
 * update fills only masks that are already keys; getters then read the map.
 */
#include "game/model/user_slots.h"

#include "game/app/world.h"
#include "game/data/items.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"

namespace {

// Has no name in SlotNames, so createUserSlots adds this mask itself.
constexpr long BothHands = 7;

constexpr const char* SlotNames[] = {
    "ring1", "ring2", "brace",     "boot",   "glove", "shoulder", "head",     "bag1",
    "mech",  "bag2",  "tool",      "morok1", "belt1", "morok2",   "belt2",    "leftHand",
    "ear1",  "ear2",  "accessory", "body",   "neck",  "amulet",   "trousers", "rightHand",
};

}  // namespace

void UserSlots::createUserSlots() {
    slots[BothHands] = 0;
    for (const char* name : SlotNames) slots[World::sharedInstance()->getEnum("slotMask", name)] = 0;
}

void UserSlots::update() {
    // Clearing first keeps items taken off since the last update from lingering.
    clearSlots();
    for (const auto& [id, item] : World::sharedInstance()->user()->bag.items) {
        const auto slot = slots.find(item.getSlot());
        // Items lying in the bag without being worn have no count in "slots".
        if (slot == slots.end() || !item.getArticle() || !item.getPlaceCount("slots")) continue;
        slot->second = item.getArticle()->id;
    }
}

void UserSlots::clearSlots() {
    for (auto& [mask, itemTplId] : slots) itemTplId = 0;
}

long UserSlots::getItemTplIdByMask(long mask) const {
    const long* itemTplId = slots.get(mask);
    return itemTplId ? *itemTplId : 0;
}

bool UserSlots::hasDualWeapon() const { return getItemTplIdByMask(BothHands) != 0; }
