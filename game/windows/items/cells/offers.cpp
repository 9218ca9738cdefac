/*
 * Answers what a shop offer means for the player: whether its conditions hold, what a number of
 * pieces costs, and whether the item is to be marked as out of reach.
 */
#include "game/windows/items/cells/offers.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/data/items.h"
#include "game/data/money.h"
#include "game/data/npcs.h"
#include "game/gui/values/badges.h"
#include "game/gui/values/money.h"
#include "game/model/user_vo.h"
#include "game/windows/items/cells/cell.h"

bool isOfferOpen(const NpcItem& offer) {
    ExpressionContext context;
    context.person = World::sharedInstance()->user();
    // An offer without a condition is open; otherwise any result but 0 opens it.
    return offer.condBuy.empty() || offer.condBuy.apply(context) != 0;
}

GUIWidget* createPrice(const NpcItem& offer, long count, bool big) {
    // Multiplied in 64 bits and then capped, as the widgets take an int: 50,000 pieces at 100,000
    // make 5,000,000,000, which becomes 2,147,483,647.
    const int total = int(std::min(int64_t(offer.price) * count, int64_t(INT32_MAX)));
    if (!offer.moneyType && offer.badge) return GUIBadge::createBadge(offer.badge, total);
    GUIMoney* const money = GUIMoney::createMoneyWithSize(big);
    const bool isReal = offer.moneyType == World::sharedInstance()->getEnum("moneyType", "real");
    isReal ? money->setReal(total) : money->setMoney(total, true);
    return money;
}

void markUnavailable(GUICell& cell) {
    World& world = *World::sharedInstance();
    const ItemTpl* const article = cell.getArticle();
    if (!article) return;
    const long id = article->id;
    const NpcItem* offer = world.getCheckedNpcItem(id);
    // For an item that isn't visible, an offer of the first seller takes the place of the checked
    // one. One with a restriction is preferred, so that the restriction decides below; failing
    // that, the last is taken.
    if (!world.isItemVisible(id)) {
        const auto sellers = article->getNpcsToBuyFrom(true);
        if (sellers.empty()) return;
        const auto offers = world.getItemsOfNpcByArticleId(id, sellers.front()->id, false);
        const auto restricted =
            std::ranges::find_if(offers, [](auto* it) { return !it->restricted.empty(); });
        if (!offers.empty()) offer = restricted == offers.end() ? offers.back() : *restricted;
    }
    constexpr engine::Rgb Red{255, 0, 0};
    offer&& world.isAllowByRestrict(offer) ? cell.hideOverlay() : cell.showOverlay(Red);
}
