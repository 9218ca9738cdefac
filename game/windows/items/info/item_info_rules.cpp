#include "game/windows/items/info/item_info_rules.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/game_settings.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/fight/fight_model.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/offers.h"
#include "game/windows/items/enchants.h"
#include "game/windows/items/info/shown_item.h"
#include "game/windows/items/item_place.h"

namespace {

using enum ItemInfoButtons::Color;

bool isOneOf(const std::string& place, std::initializer_list<const char*> names) {
    return std::ranges::find(names, place) != names.end();
}

/// All that the rules ask about, found out once.
class Rules {
public:
    Rules(const ShownItem& shown, const ItemTpl& article);
    std::vector<ItemInfoButtons::BtnParams> buttonsFor(GUIItemInfoState state);

private:
    void addForBuying();
    void addForSelling();
    void addForChest();
    void addForTrade();
    void addForPlace();
    void addForBag();
    void addForBagInPeace();
    void addForWorn();
    void addForAll();
    void addAdvice();

    void addRepairIfDamaged();
    void addDrop(ItemInfoButtons::Color colorWithoutPrice);
    void addEnchants();
    void addLike();
    void addBuyButton(ItemInfoButtons::Color color);
    void addUseButton() { add(ButtonUse, TRANSLATE("Использовать"), "icon_use.png", ColorGreen); }
    void addSearchButton() { add(ButtonSearch, TRANSLATE("Поиск"), "icon_zoom.png", ColorGreen); }
    void addCancelButton(ItemInfoButtons::Color color) {
        add(ButtonCancel, TRANSLATE("Отмена"), "icon_cancel.png", color);
    }
    void add(ItemInfoButton id, const std::string& title, const char* icon, ItemInfoButtons::Color color) {
        buttons.add(id, title, icon, color);
    }

    bool isAt(std::initializer_list<const char*> names) const { return isOneOf(shown.place, names); }
    bool isSlotOccupied() const;

    World& world = *World::sharedInstance();
    const UserVO& user = *world.user();
    const ShownItem& shown;
    const ItemTpl& article;
    const Slot* const slot = world.slots.get(article.slotId);
    const bool isOwn = shown.isOwn();
    const long inBag = shown.countInBag();
    const long there = shown.countThere();
    const bool inFight = FightModel::shared()->inFight();
    const bool isLevelAllowed = article.level <= user.getLevel();
    const bool isOfferBuyable = shown.offer.id != 0 && shown.offer.restricted.empty() &&
                                isOfferOpen(shown.offer) && purchaseLimit(shown.offer) != 0;
    const long durability = shown.item.getDurability(), maxDurability = shown.item.getArticleMaxDurability();
    const bool isBroken = !shown.item.isEmpty() && durability == 0 && maxDurability > 0;
    ItemInfoButtons buttons{shown.place};
};

Rules::Rules(const ShownItem& shown, const ItemTpl& article) : shown(shown), article(article) {}

std::vector<ItemInfoButtons::BtnParams> Rules::buttonsFor(GUIItemInfoState state) {
    if (state == InfoStateBuy) {
        addForBuying();
    } else if (state == InfoStateSell) {
        addForSelling();
    } else {
        if (shown.chestId)
            addForChest();
        else if (shown.fromTrade)
            addForTrade();
        addForPlace();
        addForAll();
    }
    return buttons.arranged();
}

void Rules::addForBuying() {
    const bool isStore = shown.place == ItemPlace::Store;
    if (isStore) addLike();
    if (purchaseLimit(shown.offer) != 0)
        add(ButtonConfirm, TRANSLATE("Купить"), "icon_ok_yellow.png", ColorGreen);
    addCancelButton(ColorRed);
    if (isStore && article.tradable) addSearchButton();
}

void Rules::addForSelling() {
    add(ButtonConfirm, TRANSLATE("Продать"), "icon_ok_yellow.png", ColorRed);
    if (!ItemPlace::isWorn(shown.place) && there > 1)
        add(ButtonDropAll, TRANSLATE("Все"), "icon_all.png", ColorYellow);
    if (article.canDestruct) add(ButtonDust, TRANSLATE("Распылить"), "icon_dust.png", ColorGreen);
    addCancelButton(ColorYellow);
}

void Rules::addForChest() {
    const bool isMany = there >= 2;
    if (shown.place == ItemPlace::Bag) {
        add(ButtonToChest, TRANSLATE("Положить"), "icon_arrow_out_yellow.png", ColorYellow);
        if (isMany) add(ButtonToChestAll, TRANSLATE("Все"), "icon_arrow_out_yellow.png", ColorYellow);
    } else {
        add(ButtonFromChest, TRANSLATE("Забрать"), "icon_arrow_in_yellow.png", ColorYellow);
        if (isMany) add(ButtonFromChestAll, TRANSLATE("Все"), "icon_arrow_in_yellow.png", ColorYellow);
    }
}

void Rules::addForTrade() {
    add(ButtonToTrade, TRANSLATE("Добавить"), "icon_arrow_out_yellow.png", ColorYellow);
    if (there >= 2) add(ButtonToTradeAll, TRANSLATE("Все"), "icon_arrow_out_yellow.png", ColorYellow);
}

void Rules::addForPlace() {
    if (shown.place == ItemPlace::Prof) {
        addRepairIfDamaged();
    } else if (isAt({ItemPlace::RepUp, ItemPlace::HonorUp})) {
        if (!inFight && isLevelAllowed) addBuyButton(ColorYellow);
    } else if (isAt({ItemPlace::Bag, ItemPlace::LinkedCells, ItemPlace::Attack, ItemPlace::BestAmunit})) {
        addForBag();
    } else if (ItemPlace::isBelt(shown.place)) {
        if (!inFight) add(ButtonToBag, TRANSLATE("В сумку"), "icon_arrow_out_yellow.png", ColorGreen);
    } else if (ItemPlace::isWorn(shown.place)) {
        if (isOwn && !inFight) addForWorn();
    }
}

void Rules::addForBag() {
    if (!inFight) addForBagInPeace();
    if (inBag <= 0) return;
    if ((article.autoCharge || article.autoUseGroupId) && isAt({ItemPlace::Bag, ItemPlace::LinkedCells})) {
        user.getIsAutocharge(shown.itemTplId)
            ? add(ButtonAutoOff, TRANSLATE("Авто выкл."), "icon_onauto.png", ColorYellow)
            : add(ButtonAutoOn, TRANSLATE("Авто вкл."), "icon_offauto.png", ColorYellow);
    }
    if (shown.place == ItemPlace::Attack) return;
    if (user.getShortcutIndex(shown.itemTplId) >= 0)
        add(ButtonFromPanel, TRANSLATE("В сумку"), "icon_arrow_out_yellow.png", ColorYellow);
    else if ((article.fightUsable || article.usable) && isLevelAllowed)
        add(ButtonToPanel, TRANSLATE("В панель"), "icon_arrow_in_yellow.png", ColorYellow);
}

void Rules::addForBagInPeace() {
    const bool isInBag = inBag > 0;
    if (isInBag && article.toBelt)
        add(ButtonToBelt, TRANSLATE("В пояс"), "icon_arrow_in_yellow.png", ColorGreen);
    if (isInBag && article.morok)
        add(ButtonToMoroksBelt, TRANSLATE("В пояс"), "icon_arrow_in_yellow.png", ColorGreen);
    addRepairIfDamaged();
    if (isInBag && slot && isLevelAllowed && !isBroken)
        add(ButtonEquip, TRANSLATE("Надеть"), "icon_equip.png", isSlotOccupied() ? ColorYellow : ColorGreen);
    if (isInBag) addDrop(ColorRed);
    if (isLevelAllowed) addBuyButton(ColorYellow);
    if (isInBag && article.usable) addUseButton();
    addEnchants();
    if (shown.place != ItemPlace::BestAmunit && !world.getRecipesByItemTplId(shown.itemTplId).empty())
        add(ButtonCraft, TRANSLATE("Создать"), "icon_bulb.png", ColorYellow);
}

void Rules::addForWorn() {
    add(ButtonToBag, TRANSLATE("Снять"), "icon_unequip.png", ColorGreen);
    addRepairIfDamaged();
    addDrop(ColorYellow);
    addEnchants();
}

void Rules::addForAll() {
    const bool hasOffer = shown.offer.id != 0;
    if (shown.place == ItemPlace::Store) {
        addBuyButton(ColorGreen);
        addLike();
    }
    // The auction would open behind the results of a fight.
    if (article.tradable && !world.gui()->isFightResultOpen() &&
        !isAt({"", ItemPlace::Lot, ItemPlace::Auction, ItemPlace::Buff, ItemPlace::Targets,
               ItemPlace::CurrentSpells, ItemPlace::NextSpells, ItemPlace::EnchantSlot,
               ItemPlace::EnchantBag}))
        addSearchButton();
    if (shown.place == ItemPlace::Buff && shown.buff.getId() && !shown.buff.getDenyDrop())
        add(ButtonDropBuff, TRANSLATE("Снять"), "icon_cancel.png", ColorYellow);
    if (hasOffer && isAt({ItemPlace::Collections, ItemPlace::Spells, ItemPlace::Reputations,
                          ItemPlace::Levelup, ItemPlace::ProfessionsActivator}))
        addBuyButton(ColorYellow);
    const bool isAtHand = inBag > 0 || (isOwn && shown.item.getPlaceCount(ItemPlace::Collections) > 0);
    if (shown.place != ItemPlace::Targets && isAtHand && article.usable && !inFight) addUseButton();
    if (shown.place == ItemPlace::ProfessionsActivator && !shown.item.isEmpty())
        add(ButtonUse, TRANSLATE("Изучить"), "icon_use.png", ColorYellow);
    if (shown.place == ItemPlace::Lot) add(ButtonAuctionLot, TRANSLATE("Лот"), "icon_zoom.png", ColorYellow);
    if (shown.place == ItemPlace::EnchantSlot)
        add(ButtonRemoveEnchant, TRANSLATE("Убрать"), "icon_cancel.png", ColorYellow);
    GUIEnchants* const enchants = world.gui()->getEnchantsWindow();
    if (shown.place == ItemPlace::EnchantBag && enchants && enchants->canAdd(shown.itemTplId))
        add(ButtonAddEnchant, TRANSLATE("Добавить"), "icon_buy.png", ColorYellow);
    if (!world.getCollectionTypeIdsByItemTplId(shown.itemTplId).empty())
        add(ButtonCollection, TRANSLATE("Коллекция"), "icon_collection.png", ColorYellow);
    addAdvice();
}

void Rules::addAdvice() {
    if (!slot) {
        if (world.enchantSlots.get(article.enchantSlot))
            add(ButtonBestEnchants, TRANSLATE("Лучший предмет"), "buton_best.png", ColorYellow);
    } else if (shown.hasAdvice) {
        add(ButtonBestItems, TRANSLATE("Лучший предмет"), "buton_best.png", ColorYellow);
    }
}

void Rules::addRepairIfDamaged() {
    if (isOwn && durability >= 0 && durability < maxDurability)
        add(ButtonRepair, TRANSLATE("Ремонт"), "icon_repair2.png", isBroken ? ColorGreen : ColorYellow);
}

void Rules::addDrop(ItemInfoButtons::Color colorWithoutPrice) {
    if (article.denyDrop) return;
    article.price ? add(ButtonDrop, TRANSLATE("Продать"), "icon_coin.png", ColorRed)
                  : add(ButtonDrop, TRANSLATE("Выкинуть"), "icon_delete.png", colorWithoutPrice);
}

void Rules::addEnchants() {
    if (isOwn && article.enchantSlotGroupId)
        add(ButtonEnchants, TRANSLATE("Улучшение"), "icon_enchant.png", ColorYellow);
}

void Rules::addLike() {
    user.isLikeNpcItem(shown.offer.id)
        ? add(ButtonUnlike, TRANSLATE("Убрать"), "icon_like_yellow.png", ColorYellow)
        : add(ButtonLike, TRANSLATE("Нравится"), "icon_like.png", ColorYellow);
}

void Rules::addBuyButton(ItemInfoButtons::Color color) {
    if (isOfferBuyable && !shown.place.empty())
        add(ButtonBuy, TRANSLATE("Купить"), "icon_buy.png", color);
    else if (!sellersOf(shown).empty())
        add(ButtonBuyFromNpcs, TRANSLATE("Купить"), "icon_buy.png", color);
}

bool Rules::isSlotOccupied() const {
    return slot->getMask() && std::ranges::any_of(user.bag.items, [&](const auto& it) {
               return it.second.getSlot() == slot->getMask();
           });
}

}  // namespace

std::vector<ItemInfoButtons::BtnParams> itemInfoButtons(const ShownItem& shown, GUIItemInfoState state) {
    const ItemTpl* const article = shown.article();
    if (!article || isOneOf(shown.place, {ItemPlace::Empty, ItemPlace::Chat})) return {};
    return Rules(shown, *article).buttonsFor(state);
}

bool hasAdviceFor(const ItemTpl& article) {
    World& world = *World::sharedInstance();
    const Slot* const slot = world.slots.get(article.slotId);
    return slot && slot->getMask() && hasAdviceFor(world.getSlotsByBitValue(slot->getMask()));
}

bool hasAdviceFor(const std::vector<const Slot*>& slots) {
    World& world = *World::sharedInstance();
    return world.user()->getLevel() >= world.getSettings().recomendedItemsLevelCap &&
           !world.getBestAmunitionForSlots(slots).empty();
}

std::vector<long> sellersOf(const ShownItem& shown) {
    const ItemTpl* const article = shown.article();
    if (!article || shown.offer.id || !isOneOf(shown.place, {ItemPlace::Bag, ItemPlace::BestAmunit}))
        return {};
    const World& world = *World::sharedInstance();
    auto offers = world.getItemsOfNpcByArticleId(shown.itemTplId, -1, false);
    if (article->packItemTplId) {
        const auto packs = world.getItemsOfNpcByArticleId(article->packItemTplId, -1, false);
        offers.insert(offers.end(), packs.begin(), packs.end());
    }
    std::ranges::sort(offers, {}, &NpcItem::id);
    std::vector<long> sellers;
    for (const NpcItem* offer : offers) {
        const Npc* const npc = world.npcs.get(offer->npcId);
        if (npc && !npc->shopDescr.empty() && offer->restricted.empty() && isOfferOpen(*offer))
            sellers.push_back(offer->npcId);
    }
    return sellers;
}
