#include "game/windows/items/info/item_info.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/game_settings.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/fight/fight_model.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/tutorial_manager.h"
#include "game/windows/items/bag_frame.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/items/info/item_info_rules.h"
#include "game/windows/items/info/item_info_text.h"
#include "game/windows/items/item_place.h"

namespace {

constexpr int Margin = 4, Space = 4, ButtonSpace = 3, ScrollBarWidth = 14;

/// Null when it is neither the player's nor his clan's.
const ItemData* findThing(const std::string& id) {
    const UserVO& user = *World::sharedInstance()->user();
    const ItemData* const own = user.bag.getItem(id);
    return own ? own : user.clan.getItems().get(id);
}

/// Whether the window tells the same of both: news mostly change counts.
bool readsTheSame(const ItemData& a, const ItemData& b) {
    const auto facts = [](const ItemData& it) {
        const EnchantsInfo& enchants = it.getEnchantsInfo();
        return std::tuple(it.getDurability(), it.getCharge(), it.getBroken(), it.getExpireTime(),
                          it.getTradable(), it.getBindOnEquip(), it.getClanItem(), it.getTarget().nick,
                          enchants.quality, enchants.enchants, enchants.enchants2);
    };
    return facts(a) == facts(b);
}

/// Null when the player has no other one of which the window would tell the same.
const ItemData* findAlike(const ItemData& item, const std::string& place) {
    for (const auto& [id, other] : World::sharedInstance()->user()->bag.items) {
        if (other.getArticle() == item.getArticle() && other.getPlaceCount(place) > 0 &&
            readsTheSame(item, other))
            return &other;
    }
    return nullptr;
}

}  // namespace

GUIItemInfo* GUIItemInfo::itemInfo() { return engine::create<GUIItemInfo>(); }

GUIItemInfo::GUIItemInfo()
    : Showing(Titled, 100),
      icon(GUILazySprite::lazySprite("")),
      text(GUIListPanel::listPanel(false)),
      charge(GUIFrame::column()),
      buttons(GUIFrame::row()) {
    setTitle(TRANSLATE("Информация о предмете"));
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    setIsAutoClose(true);
    setIsForeground(true);
    setCastShadow(true);

    icon->setIsPined(true);
    addWidget(icon);
    const int width = int(World::sharedInstance()->gui()->getWidth() * 0.5);
    buttons->setIsAutoWidth(false)->setLayoutAnchor(Place::CentreX | Place::Top)->setWidth(width);
    buttons->setLayout(Block, ButtonSpace);
    count = GUIItemCount::itemCount(width);
    text->setListSpace(Space);
    text->setWidthAndHeight(width, 0);
    GUIFrame* const main = GUIFrame::column(Space);
    main->setClientMargin(Margin, Margin, Margin, Margin);
    Gui::Kit::stack(main, {text, count, charge, Gui::Kit::createSeparator(width), buttons});
    addWidget(main, 2);

    follow({EvtBagChanged, EvtUserEntered, EvtAutochargeChanged, EvtShortcutsChanged, EvtLikeNpcItemChanged,
            EvtUserItemGroupsChanged, EvtClanSignal120, EvtClanSignal121});
    follow(*FightModel::shared(), {EvtFightStateApplied, EvtFightFinished});
}

// Ways to open it

void GUIItemInfo::openFromTrade(const ItemData& item) {
    const long itemTplId = item.getArticle() ? item.getArticle()->id : 0;
    show({.place = ItemPlace::Bag, .itemTplId = itemTplId, .item = item, .fromTrade = true}, InfoStateInfo);
}

void GUIItemInfo::openFromHouse(long chestId, const std::string& place, long itemTplId,
                                const ItemData& item) {
    show({.place = place, .itemTplId = itemTplId, .item = item, .chestId = chestId}, InfoStateInfo);
}

void GUIItemInfo::openFromStore(const NpcItem& offer, long) {
    show({.place = ItemPlace::Store, .itemTplId = offer.itemTplId, .offer = offer, .fromStore = true},
         InfoStateBuy);
}

void GUIItemInfo::openFromEnchant(long itemTplId, const std::string&, long) {
    show({.place = ItemPlace::EnchantSlot, .itemTplId = itemTplId}, InfoStateInfo);
}

void GUIItemInfo::openFromPlace(const std::string& place, long itemTplId, const ItemData& item,
                                const NpcItem& offer, const boost::optional<GUIItemInfoState>& newState,
                                const boost::optional<long>& number) {
    show({.place = place, .itemTplId = itemTplId, .item = item, .offer = offer},
         newState.value_or(InfoStateInfo), number);
    if (place == ItemPlace::LinkedCells) Model::sharedInstance()->dispatchEvent(EvtItemLinkedCells, {});
}

void GUIItemInfo::openFromBuff(const GUIBuffData& buff) {
    show({.place = ItemPlace::Buff, .itemTplId = buff.getItemTplId(), .buff = buff}, InfoStateInfo);
}

void GUIItemInfo::show(const ShownItem& what, GUIItemInfoState newState,
                       const boost::optional<long>& number) {
    if (!what.article()) return;
    const engine::intrusive_ptr<GUIWidget> kept(this);
    close();
    shown = what;
    if (!shown.item.isEmpty() && shown.item.getArticle() != shown.article()) shown.item.clear();
    shown.hasAdvice = hasAdviceFor(*shown.article());
    isThing = findThing(shown.item.getId()) != nullptr;
    preset = number;
    icon->loadImage(shown.article()->picture, Image::m_retina);
    state = newState;
    isTextStale = true;
    fillCount(int(preset.value_or(1)));
    text->setScrollPosition(0);
    tip = chooseTip();
    open();
    if (GUIFrame* parent = getParentFrame()) parent->moveWidgetOnTop(this);
}

void GUIItemInfo::setInfoState(GUIItemInfoState newState) {
    state = newState;
    isTextStale = true;
    fillCount(int(preset.value_or(1)));
    fill();
}

// What it shows

void GUIItemInfo::fill() {
    if (!shown.article() || !refreshItem()) return close();
    const World& world = *World::sharedInstance();
    const Quality* const quality = world.qualities.get(shown.article()->quality);
    setTitleColor(quality ? engine::Rgb(quality->getColor()) : Gui::Kit::Brown);
    setTitle(itemInfoTitle(shown, state));
    if (mostPieces() != shownMost) fillCount(count->getCount());
    fillButtons();
    if (std::exchange(isTextStale, false)) {
        fillCharge();
        fillText();
    }
    setPositionToWinCenter(this, Place::Centre);
}

bool GUIItemInfo::refreshItem() {
    if (!isThing) return true;
    const std::string lay = shown.lies();
    const ItemData* thing = findThing(shown.item.getId());
    // He has sold it, and touched it once more before the server's answer: he means the next one.
    if (!thing) thing = findAlike(shown.item, lay);
    if (!thing) return false;
    isTextStale = isTextStale || !readsTheSame(shown.item, *thing);
    shown.item = *thing;
    return shown.item.getPlaceCount(lay) > 0;
}

/// It scrolls where the screen isn't high enough for all of it.
void GUIItemInfo::fillText() {
    const int others = getHeight() - text->getHeight(), position = text->getScrollPosition();
    const int room = std::max(World::sharedInstance()->gui()->getHeight() - others - 2 * Margin, 0);
    addText(0);
    if (text->getContentHeight() > room) addText(ScrollBarWidth);
    text->setWidthAndHeight(buttons->getWidth(), std::min(text->getContentHeight(), room));
    text->setScrollPosition(position);
}

void GUIItemInfo::addText(int marginRight) {
    const int width = buttons->getWidth() - marginRight;
    const bool isInfo = state == InfoStateInfo;
    text->clearList();
    text->setListMargin(0, 0, marginRight, 0);
    for (GUIFrame* part :
         {createItemFacts(shown, width), createItemSkills(shown, width), createItemEnchants(shown, width),
          createItemDescription(shown, width), isInfo ? createBuffFacts(shown, width) : nullptr,
          isInfo ? createItemDurability(shown, width) : nullptr}) {
        text->addListItem(part);
    }
}

void GUIItemInfo::fillCharge() {
    charge->removeAllWidgets();
    if (state == InfoStateInfo) charge->addWidget(createItemCharge(shown, buttons->getWidth()));
    charge->setIsVisible(charge->getWidgetCount() > 0);
}

/// How many pieces it can be about; nothing when there is nothing to count, and 0 for any number.
std::optional<int> GUIItemInfo::mostPieces() const {
    const int there = int(shown.countThere());
    if (state == InfoStateSell && there > 0) return there;
    if (state == InfoStateInfo && (shown.chestId || shown.fromTrade) && there >= 2) return there;
    if (state != InfoStateBuy || !shown.offer.id) return {};
    const std::optional<long> limit = purchaseLimit(shown.offer);
    return limit == 0 ? std::nullopt : std::optional(int(limit.value_or(0)));
}

void GUIItemInfo::fillCount(int number) {
    const World& world = *World::sharedInstance();
    shownMost = mostPieces();
    const int most = shownMost.value_or(1);
    if (state == InfoStateBuy) {
        count->initItemCount(shown.offer, most, number);
    } else if (state == InfoStateSell) {
        const AmfSettings& settings = world.getSettings();
        double price = double(shown.article()->price) * settings.refundRate;
        if (shown.item.getBroken()) price *= std::pow(settings.brokenItemMult, 4);
        const long money = price > 0 ? world.getEnum("moneyType", "game") : 0;  // else it is thrown away
        count->initItemCount(price, money, most, number);
    } else {
        count->initItemCount(0, 0, most, 1);
    }
    count->setIsVisible(shownMost.has_value());
}

void GUIItemInfo::fillButtons() {
    auto wanted = itemInfoButtons(shown, state);
    if (wanted != shownButtons) {
        shownButtons = std::move(wanted);
        buttons->removeAllWidgets();
        for (const auto& button : shownButtons) buttons->addWidget(createItemInfoButton(button, this));
    }
    if (shown.isOwn()) hilightButtons();
}

void GUIItemInfo::setWidthAndHeight(int width, int height) {
    GUIWindow2::setWidthAndHeight(width, height);
    icon->setPosition(0, getHeight() - 2, Place::Right | Place::Top);
}

// What a quest asks for

void GUIItemInfo::setGoalHilight(const TargetObjectVO& target) {
    goal = target;
    hilightButtons();
}

void GUIItemInfo::removeGoalHilight() { setGoalHilight({}); }

std::string GUIItemInfo::getGoalAction() const {
    const auto items = goalItems(goal);
    return std::ranges::find(items, shown.itemTplId) == items.end() ? "" : goal.getAction();
}

/// What the player may not know yet; each lesson is given once.
std::string GUIItemInfo::chooseTip() const {
    const TutorialManager& lessons = *TutorialManager::sharedInstance();
    const auto knows = [&](const char* code) { return lessons.checkTutorialShowedByCode(code); };
    const auto offers = [all = itemInfoButtons(shown, state)](int id) {
        return std::ranges::find(all, id, &ItemInfoButtons::BtnParams::id) != all.end();
    };
    if (!shown.isOwn()) return "";
    if (knows("fight4") && !knows("orbAutoUse") && offers(ButtonAutoOn)) {
        World::sharedInstance()->user()->setTutorialDone("orbAutoUse");
        return "autouse";
    }
    return knows("enchantSlot") && !knows("enchants") ? "enchants" : "";
}

void GUIItemInfo::hilightButtons() {
    const std::string action = tip.empty() ? getGoalAction() : tip;
    for (const auto& widget : buttons->getWidgets()) {
        if (auto* button = dynamic_cast<GUISetButton*>(widget.get()))
            button->setAnimHilight(isActionFitEvent(action, button->getDelegateId()));
    }
}
