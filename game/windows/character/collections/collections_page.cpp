#include "game/windows/character/collections/collections_page.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/html_color.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/collections.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/windows/character/collections/collection_items.h"
#include "game/windows/character/collections/collections_window.h"
#include "game/windows/character/usable_button.h"
#include "game/windows/items/cells/cell_for_collections.h"
#include "game/windows/items/cells/offer_buttons.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;

namespace {

constexpr int SignWidth = 40, ThingHeight = 110;  // a cell with its button
const std::string BigCell = "static/data/gui/userInfo/cellBig.png";

long qualityOf(const Collection* collection) {
    const ItemTpl* const prize = world().itemTpls.get(collection->targetItem);
    return prize ? prize->quality : 0;
}

long idOfActivator(const std::string& key) { return std::strtol(key.c_str(), nullptr, 10); }

GUIFrame* createCellColumn(GUIItemCell* cell, long missing, int width) {
    auto* const offers = createGuiItemVariantButtonFrame(cell->getItemTplId(), cell->getNpcItem());
    offers->setCount(int(std::max(missing, 0L)));
    GUIFrame* const column = GUIFrame::frame(width, ThingHeight);
    column->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(GUIFrame::Column, 5);
    stack(column, {cell, offers});
    return column;
}

/// A sign between cells, at half their height.
GUIFrame* createSign(const std::string& picture) {
    GUIFrame* const frame = GUIFrame::frame(SignWidth, ThingHeight);
    frame->setClientMargin(0, 0, 0, 20);
    frame->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(GUIFrame::Column);
    frame->addWidget(GUILazySprite::lazySprite("static/data/gui/userInfo/" + picture));
    return frame;
}

/// What is higher scrolls.
GUIFrame* fitInto(GUIFrame* content, int height) {
    if (content->getHeight() <= height) return content;
    auto* const list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(content->getWidth(), height);
    list->addListItem(content);
    return list;
}

}  // namespace

Gui::Collections::Page::Page(const CollectionType& type, Window& window)
    : GUIPropertyPage(type.bigPicture, Image::m_retina, ""), type(type), window(window) {
    for (const auto& [id, collection] : world().collections) {
        if (collection.collectionType == type.id && !collection.adminOnly) collections.push_back(&collection);
    }
    std::ranges::stable_sort(collections, {}, qualityOf);
}

void Gui::Collections::Page::onLoad() {
    window.setPropertySheetHeader(type);
    if (!rows) {
        setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
        scroll = GUIArrowScroll::crearteArrowScroll(false, true);
        scroll->setWidthAndHeight(getClientWidth(), scroll->getHeight());
        scroll->setDelegate(this, 0);
        rows = GUIFrame::frame(getClientWidth(), getClientHeight() - scroll->getHeight());
        rows->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
        stack(this, {rows, scroll});
        const size_t perPage = rowsPerPage();
        scroll->setScrollLength(int(std::max<size_t>((collections.size() + perPage - 1) / perPage, 1)));
    }
    setItemsPage(itemsPage);
}

void Gui::Collections::Page::setPageUsingCollectionId(long collectionId, bool select) {
    const auto found = std::ranges::find(collections, collectionId, &Collection::id);
    if (found == collections.end()) return;
    selectedId = select ? collectionId : 0;
    itemsPage = size_t(found - collections.begin()) / rowsPerPage();
    if (getIsOpen()) setItemsPage(itemsPage);
}

void Gui::Collections::Page::removeSelection() {
    if (std::exchange(selectedId, 0) && getIsOpen()) setItemsPage(itemsPage);
}

void Gui::Collections::Page::setItemsPage(size_t page) {
    itemsPage = page;
    rows->removeAllWidgets();
    const size_t perPage = rowsPerPage(), first = std::min(page * perPage, collections.size());
    for (size_t i = std::min(first + perPage, collections.size()); i-- > first;) {
        const Collection& collection = *collections[i];
        rows->addWidget(engine::create<PageItem>(collection, getClientWidth(),
                                                 rows->getHeight() / int(perPage),
                                                 selectedId && collection.id == selectedId, window));
    }
    scroll->setScrollPosition(int(page));
}

void Gui::Collections::Page::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender == scroll && action == ScrollChosen) setItemsPage(size_t(std::max(param, 0)));
}

// A collection

Gui::Collections::PageItem::PageItem(const Collection& collection, int width, int height, bool isSelected,
                                     Window& window)
    : collection(collection), isSelected(isSelected), window(window) {
    setWidthAndHeight(width, height);
    setClientMargin(10, 0, 10, 10)->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column, 5);
    follow({EvtUserEntered, EvtBagChanged, EvtItemDropped});
    PageItem::fill();
}

std::vector<long> Gui::Collections::PageItem::countThings() const {
    std::vector<long> counts{countPrizes()};
    for (const auto& [position, id] : collection.items) counts.push_back(countForCollection(id));
    for (const auto& [key, needed] : collection.activators)
        counts.push_back(countForCollection(idOfActivator(key)));
    return counts;
}

/// Of those that came from this collection.
long Gui::Collections::PageItem::countPrizes() const {
    const bool wasCollected = World::sharedInstance()->user()->collections.contains(collection.id);
    return wasCollected ? countItems(collection.targetItem, ItemPlace::Collections) : 0;
}

void Gui::Collections::PageItem::fill() {
    std::vector<long> now = countThings();
    if (now == shown) return;
    shown = std::move(now);
    removeAllWidgets();
    const Quality* const quality = world().qualities.get(qualityOf(&collection));
    GUILabel* const title = createLabel(collection.title, Brown, Default::Font::largeBold());
    if (quality) title->setColor(engine::Rgb(quality->getColor()));

    GUIFrame* const description = GUIFrame::frame(getClientWidth(), 0);
    description->setIsAutoHeight(true)->setClientMargin(10, 10, 10, 10)->setLayout(Column);
    description->addTileset(Tileset::tilesetWithPattern(0, Default::Tileset::General::panelYellow()));
    auto* const text = GUICustomRichTextView::customRichText({description->getClientWidth(), 0});
    text->pushDecoration({false, Default::Font::large(), {0, 0, 0}});
    text->setText(collection.impactDesc);
    description->addWidget(text);

    bool isFull = true;
    const int room = getClientHeight() - title->getHeight() - description->getHeight() - 2 * getLayoutSpace();
    GUIFrame* const row = GUIFrame::row(10, Place::Left | Place::Top);
    row->addWidget(fitInto(createNeeds(isFull), room))
        ->addWidget(createSign("bigArrowRight.png"))
        ->addWidget(createPrize(isFull));
    stack(this, {title, row, description});
}

/// Rows wrap, so that the prize stays on the page.
GUIFrame* Gui::Collections::PageItem::createNeeds(bool& isFull) const {
    constexpr int PrizeRoom = 150;
    const int sign = collection.activators.empty() ? 0 : SignWidth;
    const int width = getClientWidth() - PrizeRoom;
    const int count = std::max(int(collection.items.size() + collection.activators.size()), 1);
    const int cellWidth = std::clamp((width - sign) / count, 82, 95);
    GUIFrame* const needs = GUIFrame::frame(std::min(width, cellWidth * count + sign), 0);
    needs->setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Block);
    for (const auto& [position, id] : collection.items) {
        const long owned = countForCollection(id);
        isFull = isFull && owned > 0;
        GUIItemCell* const cell = GUIItemCell::itemCell(BigCell, ItemPlace::Collections);
        cell->setItemWithReq(id, 1, ItemPlace::Bag);
        cell->setQuantity(int(owned));
        cell->updateOverlayEnable();
        cell->setIsVisibleQuantityLabel(owned > 1);
        needs->addWidget(createCellColumn(cell, 1 - owned, cellWidth));
    }
    if (!collection.activators.empty()) needs->addWidget(createSign("bigPlus.png"));
    for (const auto& [key, needed] : collection.activators) {
        const long id = idOfActivator(key), owned = countForCollection(id);
        isFull = isFull && owned >= needed;
        auto* const cell = GUICellForCollections::cell(id, needed, ItemPlace::Collections, BigCell);
        cell->showConditionOverlay(true);
        needs->addWidget(createCellColumn(cell, needed - owned, cellWidth));
    }
    return needs;
}

GUIFrame* Gui::Collections::PageItem::createPrize(bool isFull) {
    GUIItemCell* const prize = GUIItemCell::itemCell(BigCell, ItemPlace::Targets);
    prize->setCell(collection.targetItem);
    const long count = countPrizes();
    prize->setQuantity(int(count));
    prize->setRequiredCount(1);
    prize->setIsVisibleQuantityLabel(count > 1);
    prize->updateOverlayEnable();

    auto* const button = createGreenButton(TRANSLATE("Собрать"), [this] { window.collect(collection); });
    setIsUsable(button, isFull);
    GUIFrame* const column = GUIFrame::column(5, Place::CentreX | Place::Top);
    stack(column, {prize, button});
    if (isSelected) {
        ActionPointer* const pointer = ActionPointer::actionPointer(ActionPointer::Down);
        pointer->setIcon("static/data/gui/follow/mouseActionIcon.png");
        pointer->setIsPined(true);
        pointer->playAnim();
        column->addWidget(pointer, 1);
        pointer->setPosition(column->getWidth() / 2, column->getHeight() - prize->getHeight() / 2,
                             Place::CentreX | Place::Bottom);
    }
    return column;
}
