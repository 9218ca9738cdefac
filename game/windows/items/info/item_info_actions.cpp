// What the buttons of the item window do.

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/items/info/item_info.h"
#include "game/windows/items/info/item_info_rules.h"
#include "game/windows/items/item_place.h"
#include "game/windows/items/mount_fit.h"

namespace Request = Vesko::Network::Default::Request;

namespace {

/// Why the player's mount can't wear it; empty when it can.
std::string mountRefusal(const ItemTpl& item, long mountId) {
    if (user().mounts.empty()) return TRANSLATE("Вещь подходит только ездовому животному");
    if (!mountId)
        return TRANSLATE(
            "Данную вещь можно одеть только на ездовое животное! Откройте интерфейс ездовых "
            "животных и выберите животное, на которое нужно одеть вещи!");
    const MountTpl* const mount = world().mountTpls.get(mountId);
    switch (mount ? fitOf(item, *mount) : MountFit::Fits) {
        case MountFit::WrongGroup: return TRANSLATE("Данная вещь не подходит выбранному животному!");
        case MountFit::TooGood: return TRANSLATE("Цвет вещи должен быть не выше цвета ездового животного.");
        case MountFit::Fits: break;
    }
    return {};
}

bool buy(const NpcItem& offer, long count) {
    return user().buyNpcItem(offer, count,
                             TRANSLATE("Недостаточно денег для покупки предмета. Воспользуйтесь банком для "
                                       "пополнения своего счета."));
}

}  // namespace

void GUIItemInfo::onWidgetAction(GUIWidget*, int id, int action, int) {
    if (action == Click && getIsOpen() && act(ItemInfoButton(id))) close();
}

bool GUIItemInfo::act(ItemInfoButton id) {
    const auto rebuild = [this] {
        fill();
        return false;
    };
    switch (id) {
        // Between the bag, belts, shortcuts and what is worn.
        case ButtonToBag: return takeOff();
        case ButtonToBelt: return toBelt();
        case ButtonToMoroksBelt: return toMoroksBelt();
        case ButtonEquip: return equip();
        case ButtonToPanel: user().addShortcut(shown.itemTplId); return rebuild();
        case ButtonFromPanel: user().removeShortcut(shown.itemTplId); return rebuild();

        // Using it.
        case ButtonUse: return use();
        case ButtonAutoOn:
            if (requireLevel(TRANSLATE("Невозможно использовать предмет, не подходящий Вам по уровню.")))
                user().enableAutocharge(shown.itemTplId);
            return rebuild();
        case ButtonAutoOff: user().disableAutocharge(shown.itemTplId); return rebuild();
        case ButtonDropBuff: return dropBuff();

        // Buying and selling.
        case ButtonBuy:
            Request::takeTap();  // who taps on hasn't read what it costs
            setInfoState(InfoStateBuy);
            return false;
        case ButtonDrop: setInfoState(InfoStateSell); return false;
        case ButtonConfirm: return confirm();
        case ButtonDropAll: return drop(shown.countThere(), false);
        case ButtonDust: return drop(ItemPlace::isWorn(shown.place) ? 1 : count->getCount(), true);
        case ButtonCancel:
            if (shown.place == ItemPlace::Store) return true;
            setInfoState(InfoStateInfo);
            return false;
        case ButtonLike: user().setLikeNpcItem(shown.offer.id, true); return rebuild();
        case ButtonUnlike: user().setLikeNpcItem(shown.offer.id, false); return rebuild();
        case ButtonBuyFromNpcs:
            screen().openUniqueItemBuyWindow(sellersOf(shown), shown.itemTplId);
            return false;
        case ButtonAuctionLot: screen().createAuctionLot(shown.item.getId()); return true;
        case ButtonSearch: screen().auctionWithItemTplFinding(shown.itemTplId); return true;

        // Repair and improvement.
        case ButtonRepair: screen().showRepairWindow(shown.item, false); return false;
        case ButtonEnchants: screen().openEnchantsWindow(shown.item); return true;
        case ButtonAddEnchant: screen().addEnchant(shown.itemTplId); return false;
        case ButtonRemoveEnchant: screen().removeEnchant(shown.itemTplId); return true;

        // Chests and trade.
        case ButtonToChest: return toChest(count->getCount(), true);
        case ButtonToChestAll: return toChest(shown.countThere(), false);
        case ButtonFromChest: return fromChest(count->getCount());
        case ButtonFromChestAll: return fromChest(shown.countThere());
        case ButtonToTrade: screen().addItemToTrade(shown.item, count->getCount()); return true;
        case ButtonToTradeAll: screen().addItemToTrade(shown.item, shown.countThere()); return true;

        // Where it belongs, and what is better.
        case ButtonCollection: return showCollection();
        case ButtonCraft: screen().showCraftRecipeByItemTplId(shown.itemTplId); return true;
        case ButtonBestItems: return showBestItems();
        case ButtonBestEnchants: return showBestEnchants();
    }
    return false;
}

bool GUIItemInfo::isLastPieceSent(long command) const { return command > 0 && shown.countThere() <= 1; }

bool GUIItemInfo::requireLevel(const std::string& refusal) const {
    if (shown.article()->level <= user().getLevel()) return true;
    screen().showAlert(TRANSLATE("Предмет"), refusal);
    return false;
}

// Between the bag, belts and what is worn

bool GUIItemInfo::takeOff() {
    if (shown.item.isEmpty()) return false;
    return isLastPieceSent(Request::itemToBag(shown.item.getId(), shown.lies(), 1, shown.chestId));
}

bool GUIItemInfo::toBelt() {
    if (shown.item.isEmpty() ||
        !requireLevel(TRANSLATE("Невозможно поместить в пояс вещь, не подходящую Вам по уровню.")))
        return false;
    const long weight = shown.article()->weight, free = user().getCurrentBeltAvailableWeight();
    if (weight > free) {
        screen().showAlert(
            TRANSLATE("Недостаточно места в поясе"),
            Vesko::format(TRANSLATE("Недостаточно места %s, предмет занимает: %s, свободно: %s из %s"),
                          TRANSLATE("в поясе"), weight, free, user().getSkill("beltSize")));
        return false;
    }
    return isLastPieceSent(Request::itemToBelt(shown.item.getId(), user().getCurrentBelt(), 1));
}

bool GUIItemInfo::toMoroksBelt() {
    if (shown.item.isEmpty() ||
        !requireLevel(TRANSLATE("Невозможно поместить в пояс вещь, не подходящую Вам по уровню.")))
        return false;
    return isLastPieceSent(Request::itemToMoroksBelt(shown.item.getId(), 1));
}

bool GUIItemInfo::equip() {
    const Slot* const slot = world().slots.get(shown.article()->slotId);
    if (shown.item.isEmpty() || !slot) return true;
    core::Amf options;
    options["repair"] = false;
    options["mountId"] = 0L;
    if (slot->getMountMask()) {
        const long mountId = screen().selectedMountId;
        const std::string refusal = mountRefusal(*shown.article(), mountId);
        if (!refusal.empty()) screen().showAlert(TRANSLATE("Внимание"), refusal);
        if (!refusal.empty() || !world().mountTpls.get(mountId)) return true;
        options["mountId"] = mountId;
    }
    return Request::itemToSlots(shown.item.getId(), options) > 0;
}

// Using it

bool GUIItemInfo::use() {
    if (shown.item.isEmpty() ||
        !requireLevel(TRANSLATE("Невозможно использовать предмет, не подходящий Вам по уровню.")))
        return false;
    return isLastPieceSent(Request::useItem(shown.item.getId(), shown.lies()));
}

bool GUIItemInfo::dropBuff() {
    if (shown.buff.getDropPrice() > user().gameCoins) {
        screen().showAlert(
            TRANSLATE("Сообщение"),
            TRANSLATE("У Вас недостаточно денег. Воспользуйтесь банком для пополнения своего счета."),
            {{TRANSLATE("Банк"), "Green", MainGuiEventId::Bank}});
        return false;
    }
    Request::dropBuff(shown.buff.getId());
    return true;
}

// Buying and selling

bool GUIItemInfo::confirm() {
    if (state == InfoStateSell) return drop(ItemPlace::isWorn(shown.place) ? 1 : count->getCount(), false);
    if (state != InfoStateBuy || !shown.offer.id) return false;
    if (shown.place != ItemPlace::Store || shown.article()->level <= user().getLevel())
        return buy(shown.offer, count->getCount());
    Gui::Message::MessageDef question;
    question.title = "Магазин";
    GUILabel* const text = GUILabel::labelWithString(
        TRANSLATE("Вы уверены, что хотите купить предмет, не подходящий вам по уровню?"),
        Gui::Default::Font::normal(), 300, Centre);
    text->setColor(Gui::Kit::Brown);
    question.content = text;
    question.onYes = [offer = shown.offer, number = count->getCount()] {
        if (buy(offer, number)) screen().hideItemInfo();
    };
    screen().showMsgWindow(question);
    return false;
}

bool GUIItemInfo::drop(long number, bool destruct) {
    if (shown.item.isEmpty() || number <= 0) return true;
    return Request::dropItem(shown.item.getId(), shown.lies(), number, destruct) > 0;
}

// Chests

bool GUIItemInfo::toChest(long number, bool ask) {
    const House* const house = world().houses.get(shown.chestId);
    if (!house) return false;
    const auto put = [id = shown.item.getId(), number, chest = shown.chestId] {
        return Request::itemToChest(id, number, chest) > 0;
    };
    if (!ask || !house->clan || shown.item.getClanItem() || shown.item.getPlace().isStockable()) return put();
    GUIAlertButtonWithTag agree(TRANSLATE("Согласен"), "Green");
    agree.callback = [put, id = shown.item.getId()] {
        if (user().bag.getItem(id)) put();
    };
    screen().showAlert(
        TRANSLATE("Клановый сундук"),
        TRANSLATE("Данный предмет после помещения в клановую казну, будет принадлежать клану."),
        {agree, {TRANSLATE("Отмена"), "Red"}});
    return false;
}

bool GUIItemInfo::fromChest(long number) {
    if (!shown.chestId) return false;
    return Request::itemToBag(shown.item.getId(), shown.lies(), number, shown.chestId) > 0;
}

// Where it belongs, and what is better

bool GUIItemInfo::showCollection() {
    screen().showCollectionWindowUsingItemTplId(shown.itemTplId);
    return true;
}

bool GUIItemInfo::showBestItems() {
    if (const Slot* slot = world().slots.get(shown.article()->slotId))
        screen().openRecommendedItemsWindow(world().getSlotsByBitValue(slot->getMask()));
    return true;
}

bool GUIItemInfo::showBestEnchants() {
    if (const EnchantSlot* slot = world().enchantSlots.get(shown.article()->enchantSlot))
        screen().openRecommendedEnchantsWindow(slot->code, 0);
    return true;
}
