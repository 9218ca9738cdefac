/*
 * Ties a cell to one of the player's things, or to a bare item template, and turns taps into
 * actions. The setters store the item first and then call setCell(), which drops it again when its
 * template doesn't match. The cell starts as its own delegate: a hold opens the item's window, and
 * so does a click outside a fight, while in a fight the click goes through defaultAction() to the
 * fight model or to the server. Quantity and required count decide the overlay.
 */
#include "game/windows/items/cells/item_cell.h"

#include "game/app/world.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/fight/fight_model.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/enchant_slot.h"
#include "game/windows/items/item_place.h"

namespace {

constexpr int TickDepth = 5;
constexpr engine::Rgb White{255, 255, 255};

const Bag& bag() { return World::sharedInstance()->user()->bag; }

}  // namespace

GUIItemCell* GUIItemCell::itemCell(const std::string& background, const std::string& place,
                                   const std::string& overlay) {
    return engine::create<GUIItemCell>(background, place, overlay);
}

GUIItemCell::GUIItemCell(const std::string& background, const std::string& place, const std::string& overlay)
    : GUICell(background, place, overlay) {
    setIsHoldEnabled(true);
    setIsStill(true);
    setDelegate(this, DelegateId);
}

// What it shows.

void GUIItemCell::setCell(long itemTplId) {
    // Keeps the item only if it is of this template, so that a cell given a bare template doesn't
    // go on reporting the former thing.
    if (!item.getArticle() || item.getArticle()->id != itemTplId) item.clear();
    GUICell::setCell(itemTplId);
    // In a fight a tap on these uses the thing, and the next one takes its place when it was the last piece.
    const bool isAtHand = ItemPlace::isBelt(getPlace()) || getPlace() == ItemPlace::LinkedCells;
    setMeaning(isAtHand ? itemTplId : 0);
}

void GUIItemCell::clearCell(const std::string& place) {
    item.clear();
    setChecked(false);
    GUICell::clearCell(place);
}

void GUIItemCell::setItem(const ItemData& newItem, int count) {
    item = newItem;
    if (item.isEmpty() || !item.getArticle()) return;
    setCell(item.getArticle()->id);
    setQuantity(count);
    setIsVisibleQuantityLabel(item.getPlace().isStockable());
    refreshEnchantSlots();
}

void GUIItemCell::setItemWithReq(long itemTplId, int count, const std::string& place) {
    requiredCount = count;
    // One owned thing stands for the kind here, while the quantity below adds up all of them at
    // the place.
    const ItemData* const owned = bag().getItemDataByItemTplId(itemTplId, "");
    item = owned ? *owned : ItemData();
    setCell(itemTplId);
    setQuantity(int(countItems(itemTplId, place)));
    updateOverlayEnable();
}

void GUIItemCell::setItemForCurse(long itemTplId, const std::string& scrollId) {
    const ItemData* const owned = bag().getItemDataByItemTplId(itemTplId, "");
    item = owned ? *owned : ItemData();
    setCell(itemTplId);
    curseScrollId = scrollId;
}

void GUIItemCell::updateOverlayEnable() {
    if (requiredCount == -1) return;
    // With 5 required, a quantity of 4 gets the overlay and 5 takes it away.
    getQuantity() < requiredCount ? showOverlay(White) : hideOverlay();
}

void GUIItemCell::setChecked(bool checked) {
    // The tick is made at the first check and from then on shown or hidden, so a cell that was
    // never checked carries no extra widget.
    if (!tick && checked) {
        tick = GUISprite::spriteWithName("static/data/gui/checkbox.png");
        addWidget(tick, TickDepth);
    }
    if (!tick) return;
    tick->setPosition(getWidth() - 1, getHeight() - 1, Place::Right | Place::Top);
    tick->setIsVisible(checked);
}

bool GUIItemCell::isChecked() const { return tick && tick->getIsVisible(); }

long GUIItemCell::getWeight() const {
    const ItemTpl* const article = getArticle();
    return article ? article->weight * getQuantity() : 0;
}

const NpcItem& GUIItemCell::getNpcItem() const {
    // Static, as the reference handed out has to outlive the call.
    static const NpcItem none;
    const World& world = *World::sharedInstance();
    const NpcItem* const offer =
        world.getNpcItemPtrByNpcIdAndItemTplId(world.getSettings().globalStoreNpc, getItemTplId());
    return offer ? *offer : none;
}

void GUIItemCell::refreshEnchantSlots() {
    static const EnchantsInfo none;
    const EnchantsInfo& own = item.getEnchantsInfo();
    // Enchants are shown only for quality 0; otherwise the empty record goes the same way and
    // hides the gems left by a former item.
    const EnchantsInfo& shown = own.quality == 0 ? own : none;
    applyEnchants(getEnchantRow(1), shown.enchants);
    applyEnchants(getEnchantRow(2), shown.enchants2);
}

void GUIItemCell::applyEnchants(GUIFrame* row, const AmfMap<long>& enchants) {
    if (!row) return;
    for (const auto& widget : row->getWidgets()) {
        auto* const slot = dynamic_cast<GUIEnchantSlot*>(widget.get());
        const long* const enchant = slot ? enchants.get(slot->getSlotName()) : nullptr;
        // A slot whose name isn't in the map gets 0, which hides its gem.
        if (slot) slot->setData(enchant ? *enchant : 0);
    }
}

// What a tap does.

void GUIItemCell::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (sender != this) return GUICell::onWidgetAction(sender, id, action, param);
    if (action == Click) defaultAction(FightModel::shared()->inFight());
    if (action == Hold) openInfo();
}

void GUIItemCell::defaultAction(bool isUse) {
    if (!isUse) return openInfo();
    const ItemTpl* const article = getArticle();
    if (!article) return;
    const std::string& place = getPlace();
    if (ItemPlace::isBelt(place)) return fightUseItem();
    if (place != ItemPlace::Bag && place != ItemPlace::LinkedCells) return;
    if (!article->fightUsable) return;
    // From here on the thing may be used in a fight. One without the general usable mark goes
    // through the fight model; the other is used by a request to the server, which needs the id of
    // a real item.
    if (!article->usable) return fightUseItem();
    if (item.isEmpty()) return;
    Vesko::Network::Default::Request::useItem(item.getId(), ItemPlace::Bag);
}

void GUIItemCell::fightUseItem() {
    // Stops a second tap until something, such as GUIItemCells::updateEnableState(), makes the
    // cell available again.
    if (!getIsAvailable()) return;
    // Linked cells stand for things in the bag, so the bag is named as the source.
    const std::string place = getPlace() == ItemPlace::LinkedCells ? ItemPlace::Bag : getPlace();
    setIsAvailable(false);  // until the fight goes on
    FightModel::shared()->useItem(item.getId(), item.getArticle(), place, false);
}

void GUIItemCell::openInfo() {
    if (MainGUI* screen = World::sharedInstance()->gui())
        screen->showItemInfo(getPlace(), getItemTplId(), item, getNpcItem());
}

long countItems(long itemTplId, const std::string& place) {
    long count = 0;
    for (const auto& [id, item] : bag().items) {
        // Two stacks of 2 and 3 at the place give 5.
        if (item.getArticle() && item.getArticle()->id == itemTplId) count += item.getPlaceCount(place);
    }
    return count;
}
