/*
 * Fills a grid of item cells, one page at a time, from the bag or from a given map. Each refresh
 * goes through showItems(), which filters, sorts and copies the things and counts the pages, and
 * then through setPage(), which hands one page's share to the cells and ends in
 * updateEnableState(). That last step decides which cells can be used and which show a cooldown.
 * Searches, selection and total weight look at the cells, so they cover just the current page.
 * Resizing makes new cells, which need another refresh to be filled.
 */
#include "game/windows/items/cells/item_cells.h"

#include <algorithm>
#include <tuple>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"

namespace {

/// Null when the item's kind or subtype is unknown.
const ItemSubType* subTypeOf(const ItemTpl& article) {
    const ItemKind* const kind = world().itemKinds.get(article.kindId);
    if (!kind) return nullptr;
    const auto subType = world().itemSubtypes.find(kind->subtypeId);
    return subType == world().itemSubtypes.end() ? nullptr : &subType->second;
}

bool isDamaged(const ItemData& item) {
    const long most = item.getArticleMaxDurability();
    // A maximum of 0 means that wear doesn't apply, so such an item counts as undamaged.
    return most != 0 && item.getDurability() < most;
}

bool fits(const ItemTpl& enchant, const ItemTpl* target) {
    // An enchant of level 10 needs a target of level 10 or more, and one without a slot name fits
    // nothing.
    if (!target || enchant.enchantSlot.empty() || enchant.level > target->level) return false;
    // A target with trend 0 takes any enchant trend. Otherwise they must share a bit: trend 2
    // passes mask 6, as 2 & 6 = 2, but not mask 5, as 2 & 5 = 0.
    if (target->trend != 0 && !(target->trend & enchant.enchantTrendMask)) return false;
    const EnchantSlotGroup* const slots = world().enchantSlotGroups.get(target->enchantSlotGroupId);
    return slots && slots->checkSlot(enchant.enchantSlot);
}

/// An item with its place in the order of the bag.
struct Sorted {
    explicit Sorted(const ItemData& item)
        : item(&item), article(item.getArticle()), type(GUIItemCells::getItemTypeByArticle(article)) {}

    bool operator<(const Sorted& other) const { return key() < other.key(); }
    // Compared field by field, with false before true: things of unknown type follow the known
    // ones, and those without an article come last. Quality is negated to put the higher one first
    // within the same type order and trend: 4 becomes -4 and stands before -2.
    std::tuple<bool, long, long, long, std::string_view> key() const {
        if (!article) return {true, 0, 0, 0, {}};
        return {!type, type ? type->getOrder() : 0, article->trend, -article->quality, article->title};
    }

    const ItemData* item;
    const ItemTpl* article;
    const ItemType* type;
};

}  // namespace

bool ItemFilter::passes(const ItemData& item) const {
    const ItemTpl* const article = item.getArticle();
    const ItemSubType* const subType = article ? subTypeOf(*article) : nullptr;
    // Unknown subtypes and unwanted kinds are refused here for every filter type, the special ones
    // included.
    if (!subType || !GUIItemCells::findKindFilter(article->kindId, kinds)) return false;
    // Here flags is an item template id and not a set of bits, so this has to return before the
    // bits are tested.
    if (type == FittingEnchants) return fits(*article, world().itemTpls.get(flags));
    if (type == Damaged) return isDamaged(item);
    // With flags 6, Tradable and NotOfClan, an item must be tradable and not the clan's; a flag
    // that isn't set asks for nothing.
    return (type == AllItems || subType->getTypeId() == type) &&
           !((flags & WithWeight) && article->noWeight) && !((flags & Tradable) && !item.getTradable()) &&
           !((flags & NotOfClan) && item.getClanItem());
}

GUIItemCells* GUIItemCells::createItemCells(const std::string& cellBackground, int columns, int rows,
                                            const std::string& place) {
    return engine::create<GUIItemCells>(cellBackground, columns, rows, place);
}

GUIItemCells::GUIItemCells(const std::string& cellBackground, int columns, int rows, const std::string& place)
    : place(place), cellBackground(cellBackground) {
    resizeCells(columns, rows);
}

void GUIItemCells::resizeCells(int newColumns, int newRows) {
    removeAllWidgets();
    // At least one column and one row, since showItems() divides by the number of cells.
    columns = std::max(newColumns, 1);
    rows = std::max(newRows, 1);
    const GUISprite* const tile = GUISprite::spriteWithName(cellBackground);
    const int width = tile->getWidth(), height = tile->getHeight();
    setWidthAndHeight(getClientLeft() + columns * width + getClientRight(),
                      getClientTop() + rows * height + getClientBottom());
    for (int i = 0; i < columns * rows; ++i) {
        GUIItemCell* const cell = GUIItemCell::itemCell(cellBackground, place);
        // Rows are filled from the top while y counts from the bottom. With 7 columns, cell 9 gets
        // column 9 % 7 = 2 and row 9 / 7 = 1, the second from the top.
        cell->setPosition(getClientLeft() + i % columns * width,
                          getHeight() - getClientTop() - (i / columns + 1) * height, Place::BottomLeft);
        addWidget(cell);
    }
}

// What it shows.

void GUIItemCells::setPlace(const std::string& newPlace) {
    place = newPlace;
    clearCells();
    // The kinds are copied because the callee assigns filter, to which a plain reference would
    // point.
    refreshWithBagFilter(filter.type, filter.flags, AmfLongMap<long>(filter.kinds));
}

void GUIItemCells::refreshWithBagFilter(int type, long flags, const AmfLongMap<long>& kinds) {
    filter = {type, flags, kinds};
    showItems(World::sharedInstance()->user()->bag.items,
              [this](const ItemData& item) { return filter.passes(item); });
    // The page changes only if there are now fewer; setPage() then goes to the last one.
    setPage(page);
}

void GUIItemCells::refreshWithFilterByItemList(const std::set<long>& itemTplIds) {
    // Replaces the bag filter, so a later setPlace() no longer uses the former one.
    filter = {.type = 0};
    // The test may read the article unchecked, as showItems() makes sure of it first.
    showItems(World::sharedInstance()->user()->bag.items,
              [&](const ItemData& item) { return itemTplIds.contains(item.getArticle()->id); });
    setPage(0);
}

void GUIItemCells::refreshWithItems(const AmfMap<ItemData>& newItems) {
    filter = {.type = 0};
    showItems(newItems, [](const ItemData&) { return true; });
    setPage(0);
}

template <class Test>
void GUIItemCells::showItems(const AmfMap<ItemData>& from, const Test& passes) {
    // These records point into the source map, so they must not outlive this call; the things
    // themselves are copied into items below.
    std::vector<Sorted> sorted;
    for (const auto& [id, item] : from) {
        if (item.getArticle() && item.getPlaceCount(place) != 0 && passes(item)) sorted.emplace_back(item);
    }
    // Stable, so that things with equal keys keep their order from the map.
    std::ranges::stable_sort(sorted, std::less());
    items.clear();
    for (const Sorted& it : sorted) items.push_back(*it.item);
    const int cells = columns * rows;
    // Rounds up: 36 things in 35 cells make (36 + 34) / 35 = 2 pages, and no things make 0.
    pageCount = (int(items.size()) + cells - 1) / cells;
}

void GUIItemCells::clearCells() {
    for (GUIItemCell* cell : getCells()) {
        cell->hideSelection();
        cell->clearCell(place);
    }
}

void GUIItemCells::setPage(int newPage) {
    // With 3 pages, 5 becomes 2 and -1 becomes 0. Without things the page is -1, which the next
    // line takes as 0.
    page = std::min(std::max(newPage, 0), pageCount - 1);
    size_t next = size_t(std::max(page, 0) * columns * rows);
    for (GUIItemCell* cell : getCells()) {
        cell->hideSelection();
        if (next < items.size()) {
            const ItemData& item = items[next++];
            cell->setItem(item, int(item.getPlaceCount(place)));
        } else {
            cell->clearCell(place);
        }
    }
    updateEnableState();
}

// Single cells.

std::vector<GUIItemCell*> GUIItemCells::getCells() const {
    std::vector<GUIItemCell*> cells;
    for (const auto& widget : getWidgets()) {
        if (auto* cell = dynamic_cast<GUIItemCell*>(widget.get())) cells.push_back(cell);
    }
    return cells;
}

namespace {

template <class Test>
GUIItemCell* findCell(const std::vector<GUIItemCell*>& cells, const Test& test) {
    const auto found = std::ranges::find_if(cells, test);
    return found == cells.end() ? nullptr : *found;
}

}  // namespace

GUIItemCell* GUIItemCells::findEmptyCell() const {
    return findCell(getCells(), [](GUIItemCell* cell) { return cell->isEmptyCell(); });
}

void GUIItemCells::setItem(const ItemData& item, int count) {
    if (GUIItemCell* cell = findEmptyCell()) cell->setItem(item, count);
}

void GUIItemCells::setItemWithTplId(long itemTplId, int count) {
    GUIItemCell* const cell = findEmptyCell();
    if (!cell) return;
    cell->setCell(itemTplId);
    cell->setQuantity(count);
}

GUIItemCell* GUIItemCells::getItemById(const std::string& itemId) const {
    return findCell(getCells(), [&](GUIItemCell* cell) { return cell->itemId() == itemId; });
}

GUIItemCell* GUIItemCells::getItemByTplId(long itemTplId) const {
    return findCell(getCells(), [&](GUIItemCell* cell) { return cell->getItemTplId() == itemTplId; });
}

GUIItemCell* GUIItemCells::getLastUsedCellAfter(int index) const {
    const auto cells = getCells();
    // Walks back from the last cell and leaves out index itself, so -1 searches them all.
    for (int i = int(cells.size()) - 1; i > index; --i) {
        if (!cells[i]->isEmptyCell()) return cells[i];
    }
    return nullptr;
}

/// For him a long touch is a tap.
void GUIItemCells::setCellsDelegate(GUIWidget* delegate) {
    for (GUIItemCell* cell : getCells()) {
        cell->setDelegate(delegate, GUIItemCell::DelegateId);
        cell->setIsHoldEnabled(false);
    }
}

// Selection frames.

void GUIItemCells::selectCellByIndex(int index) {
    removeSelections();
    if (auto* cell = getWidget<GUIItemCell>(index)) cell->showSelection();
}

void GUIItemCells::selectCellByTplId(long itemTplId) { selectCellsByTplId({itemTplId}); }

void GUIItemCells::selectCellsByTplId(const std::vector<long>& itemTplIds) {
    removeSelections();
    for (const long id : itemTplIds) {
        GUIItemCell* const cell = id ? getItemByTplId(id) : nullptr;
        if (cell) cell->showSelection();
    }
}

void GUIItemCells::removeSelections() {
    for (GUIItemCell* cell : getCells()) cell->hideSelection();
}

// What all cells say.

long GUIItemCells::getTotalWeight() const {
    long weight = 0;
    for (const GUIItemCell* cell : getCells()) weight += cell->getWeight();
    return weight;
}

void GUIItemCells::refreshAutocharge() {
    const UserVO& user = *World::sharedInstance()->user();
    for (GUIItemCell* cell : getCells()) {
        // Empty cells need no untick here, as clearCell() has done it.
        if (!cell->isEmptyCell()) cell->setChecked(user.getIsAutocharge(cell->getItemTplId()));
    }
}

void GUIItemCells::updateEnableState() {
    if (place == ItemPlace::Slots) return;
    FightModel& fight = *FightModel::shared();
    if (!fight.inFight()) {
        for (GUIItemCell* cell : getCells()) {
            cell->hideCooldown();
            cell->setIsAvailable(cell->getQuantity() > 0);
        }
        return;
    }
    const std::string source = place == ItemPlace::LinkedCells ? ItemPlace::Bag : place;
    const auto self = fight.getSelfInfo();
    const long round = self ? self->getRound() : 0;
    for (GUIItemCell* cell : getCells()) {
        const ItemTpl* const article = cell->getArticle();
        if (!article) continue;
        const bool isReady = (source != ItemPlace::Bag || article->fightUsable) && cell->getQuantity() > 0 &&
                             !cell->checkIsCooldown(int(round));
        // The fight model is asked only about cells that passed the tests above. The last argument
        // is true here and false in GUIItemCell::fightUseItem(), where a tap uses the thing.
        const bool available = isReady && fight.useItem(cell->itemId(), article, source, true);
        const long rounds = cell->getCooldownRound() - round;
        // A cooldown until round 7 shows 2 in round 5. It is hidden on available cells and on
        // those blocked for another reason, where rounds is 0 or less.
        available || rounds <= 0 ? cell->hideCooldown() : cell->showCooldown(rounds);
        cell->setIsAvailable(available);
    }
}

bool GUIItemCells::findKindFilter(long kindId, const AmfLongMap<long>& kinds) {
    // An empty map means no restriction; otherwise its values are compared, not its keys.
    return kinds.empty() || std::ranges::any_of(kinds, [&](const auto& it) { return it.second == kindId; });
}

const ItemType* GUIItemCells::getItemTypeByArticle(const ItemTpl* article) {
    const ItemSubType* const subType = article ? subTypeOf(*article) : nullptr;
    if (!subType) return nullptr;
    const auto type = world().itemTypes.find(subType->getTypeId());
    return type == world().itemTypes.end() ? nullptr : &type->second;
}

// Builds both sort records on each call, while showItems() makes one per item and keeps it for the
// whole sort.
bool GUIItemCells::bagSortFunc(const ItemData& a, const ItemData& b) { return Sorted(a) < Sorted(b); }
