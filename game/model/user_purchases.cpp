/*
 * Checks a purchase from an NPC locally, sends it, and matches the later answer to it by request
 * number. buyNpcItem leaves a note in npcItemResults under that number; onNpcItemResult takes the
 * note out, raises the count bought from the item's group and schedules an event. Those group
 * counts then feed the limit that getNpcItemMaxCount works out.
 */
#include <cstdint>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/money.h"
#include "game/data/npcs.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/net_services.h"
#include "game/net/request.h"

// Buying from NPCs.

namespace {

constexpr int BankTag = -63;

/// He can't pay. For money there is the bank; badges have to be earned.
void explainShortage(const NpcItem& item, const std::string& shortageText) {
    core::Services::Alert alert{.title = TRANSLATE("Сообщение"), .text = shortageText};
    // An item with a money type gets the bank button even when it also has a badge price.
    if (item.moneyType || !item.badge) {
        alert.buttonTitle = TRANSLATE("Банк");
        alert.buttonColor = "Green";
        alert.buttonTag = BankTag;
    } else {
        const Badge* badge = World::sharedInstance()->badges.get(item.badge);
        if (!badge) return;
        alert.text =
            Vesko::format(TRANSLATE("Требуемой валюты <b>{sys %s, %s}</b> не хватает для совершения покупки"),
                          badge->title, "0x0000FF");
    }
    core::services().showAlert(alert);
}

}  // namespace

// True means only that the request was sent; the outcome comes through onNpcItemResult. Either
// currency may cover the whole total, but the two are not added together.
bool UserVO::buyNpcItem(const NpcItem& item, long count, const std::string& shortageText) {
    if (count < 1) return false;
    const World* world = World::sharedInstance();
    // Widened before multiplying: a price of 50000 times 50000 is 2500000000, too much for a
    // 32-bit long.
    const int64_t total = int64_t(item.price) * count;
    const bool forMoney = item.moneyType == world->getEnum("moneyType", "game") ||
                          item.moneyType == world->getEnum("moneyType", "real");
    const bool canPay = (forMoney && getMoneyWithType(item.moneyType) >= total) ||
                        (item.badge && getBadges(item.badge) >= total);
    if (!canPay) {
        explainShortage(item, shortageText);
        return false;
    }
    if (!item.restricted.empty()) {
        core::services().showAlert({.title = TRANSLATE("Покупка"), .text = item.restricted});
        return false;
    }

    ProcessStoreItem line;
    line.setNpcItemId(item.id);
    line.setCount(count);
    line.setKey(item.key);
    const long seq = Vesko::Network::Default::Request::processStore(item.npcId, {line});
    if (seq < 0) return false;
    waitNpcItemResult(seq, item, count);
    return true;
}

void UserVO::waitNpcItemResult(long seq, const NpcItem& item, long count) {
    npcItemResults[seq] = {item.id, item.npcId, item.npcItemGroupId, count};
}

void UserVO::onNpcItemResult(long seq, bool result, const AmfLongMap<NpcItem>& items) {
    Model* model = Model::sharedInstance();
    // Extracting removes the note, so a repeated answer can't be counted twice. An answer with no
    // note is passed on with its item list instead.
    const auto entry = npcItemResults.extract(seq);
    if (!entry) return model->scheduleEvent(EvtNpcItemsResult, {{"seq", seq}, {"items", items}});

    const NpcItemResult& bought = entry.mapped();
    // A failed purchase leaves the count alone, yet the event below still reports it.
    if (result) npcItemGroups[bought.npcId][bought.npcItemGroupId] += bought.count;
    model->scheduleEvent(EvtNpcItemResult,
                         {{"npcItemId", bought.npcItemId}, {"count", bought.count}, {"result", result}});
}

long UserVO::getNpcItemGroupsCount(const NpcItem& item) const {
    const auto* groups = npcItemGroups.get(item.npcId);
    const long* count = groups ? groups->get(item.npcItemGroupId) : nullptr;
    return count ? *count : 0;
}

void UserVO::setNpcItemGroupsCount(const NpcItem& item, long count) {
    npcItemGroups[item.npcId][item.npcItemGroupId] = count;
}

long UserVO::getNpcItemMaxCount(const NpcItem& item) const {
    const NpcItemGroup* group = World::sharedInstance()->npcItemGroups.get(item.npcItemGroupId);
    // With a maximum of 5 and 3 already counted, 2 remain; an unknown group gives -1.
    return group ? group->getMaxCnt() - getNpcItemGroupsCount(item) : -1;
}

long UserVO::getBadges(long badgeId) const {
    const Badge* badge = World::sharedInstance()->badges.get(badgeId);
    // Badges are ordinary bag items, counted by the badge's item template.
    return badge ? itemCount(badge->itemTplId, "bag") : 0;
}
