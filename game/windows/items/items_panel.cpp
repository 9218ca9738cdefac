/*
 * Shows items in a grid of cells, with arrows for pages, a caption with the load, and tabs.
 * Choosing a tab or a page comes in through onWidgetAction(), which notes the choice and asks for
 * a refresh; a click on a cell opens the item's window for the current house. GUITypedItemsPanel
 * fills the grid from the bag by a filter and offers tabs only for types that are there. Filter
 * and page outlive a refresh, so the tabs have to be settled before the cells are filled.
 */
#include "game/windows/items/items_panel.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/areas.h"
#include "game/data/item_classes.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;

namespace {

constexpr int TabsId = -123, OnlyTab = 255, TabsDepth = 1, LoadMargin = 8, CloseButtonWidth = 48;
constexpr engine::Rgb LoadBrown{100, 50, 22};

}  // namespace

GUIItemsPanel::GUIItemsPanel(int columns, int rows, const std::string& place)
    : cells(GUIItemCells::createItemCells("static/data/gui/bagtile.png", columns, rows, place)),
      load(GUICustomRichTextView::customRichText({})),
      pages(GUIArrowScroll::crearteArrowScroll(false, true)) {
    // The grid decides the width; the tabs, the caption and the arrows are all made to fit it.
    const int width = cells->getWidth();
    tabs = GUITabPanel::tabPanelDefault(width);
    tabs->setDelegate(this, TabsId);
    caption = GUITabPanel::tabPanelCaptionFrameDefault(width);
    load->pushDecoration({true, Gui::Default::Font::normal(), LoadBrown});
    load->setIsAutoWidth(true)->setIsPined(true);
    load->setIsTransparent(true);
    caption->addWidget(load);
    pages->setIsAutoWidth(false)->setWidth(width);
    pages->setDelegate(this, 0);

    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    addWidget(pages)->addWidget(cells)->addWidget(caption)->addWidget(tabs, TabsDepth);
}

// With the word "Вес", 12 of 50 reads "Вес: 12/50" in bold. Only above the capacity do the numbers
// turn red, so 50/50 is still plain. An empty word leaves out the colon too.
void GUIItemsPanel::showLoad(const std::string& word, long used, long capacity) {
    const std::string label = word.empty() ? "" : word + ": ";
    const std::string numbers = std::to_string(used) + "/" + std::to_string(capacity);
    load->setText(used <= capacity
                      ? "<b>" + label + numbers + "</b>"
                      : "<b>" + label + "{sys " + numbers + ", " + Utils::intToHexStr(0xFF0000) + "}</b>");
    // The middle of the tabs, which lie below the caption: with a caption 40 high and tabs 30 high
    // this is 55.
    const int besideTab = caption->getHeight() + tabs->getHeight() / 2;
    load->setPosition(caption->getWidth() - (isLoadBesideTab ? CloseButtonWidth : LoadMargin),
                      isLoadBesideTab ? besideTab : caption->getHeight() / 2, Place::Right | Place::CentreY);
}

void GUIItemsPanel::hideLoad() { load->setText(""); }

void GUIItemsPanel::showPage() { pages->turn(*cells, page); }

void GUIItemsPanel::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    // The tabs are known by the id given to setDelegate(), the arrows by their pointer.
    if (id == TabsId && action == SelectionChanged) onTab(param);
    if (sender == pages && action == ScrollChosen) {
        // Stored before the refresh, because showPage() reads it.
        page = param;
        refresh();
    }
    // Null for any sender that isn't a cell, such as the tabs.
    const auto* const cell = dynamic_cast<GUIItemCell*>(sender);
    if (cell && action == Click) {
        World::sharedInstance()->gui()->showHouseItemInfo(houseId, cell->getPlace(), cell->getItemTplId(),
                                                          cell->getItem());
    }
}

// Of chests

int chestRows() { return World::sharedInstance()->gui()->getHeight() >= 720 ? 7 : 5; }

// The id is set before the refresh, and from here on clicks on cells reach onWidgetAction(), which
// passes it on.
void GUIItemsPanel::setHouse(long id) {
    houseId = id;
    cells->setCellsDelegate(this);
    refresh();
}

const House* GUIItemsPanel::getHouse() const { return World::sharedInstance()->houses.get(houseId); }

// Forgets the last text, so that setting the same text after another widget isn't taken for a
// repetition. The single tab is made on the first call; later ones only change its body.
void GUIItemsPanel::setTabTitle(GUIWidget* text) {
    tabTitle.clear();
    if (!tabs->getTabById(OnlyTab)) tabs->addTab(GUITab::tabEmpty(), OnlyTab);
    tabs->getTabById(OnlyTab)->setBody(text);
}

void GUIItemsPanel::setTabTitle(const std::string& text) {
    if (text == tabTitle) return;
    setTabTitle(createLabel(text, ButtonBrown, Gui::Default::Font::normalBold()));
    // Has to follow the call above, which clears it.
    tabTitle = text;
}

// By types

GUITypedItemsPanel::GUITypedItemsPanel(int columns, int rows)
    : GUIItemsPanel(columns, rows, ItemPlace::Bag),
      title(createLabel("", ButtonBrown, Gui::Default::Font::largeBold())) {
    caption->addWidget(title);
    follow({EvtBagChanged, EvtUserEntered});
}

// refreshTabs() goes first, since it may put the filter back to all items, and the cells and the
// title must use the type that remains. The page is turned once the cells are filled.
void GUITypedItemsPanel::fill() {
    refreshTabs();
    cells->refreshWithBagFilter(filter.type, filter.flags, filter.kinds);
    showPage();

    const World& world = *World::sharedInstance();
    // Finds only types from the table; all items and repair are choices of the filter and get
    // their titles by hand.
    const auto type = world.itemTypes.find(filter.type);
    if (filter.type == ItemFilter::AllItems) title->setString(TRANSLATE("Все предметы"));
    if (filter.type == ItemFilter::Damaged) title->setString(TRANSLATE("Ремонт"));
    if (type != world.itemTypes.end()) title->setString(type->second.getTitle());
    title->setPosition(caption->getWidth() / 2, caption->getHeight() / 2 + 2, Place::Centre);

    UserVO& user = *World::sharedInstance()->user();
    showLoad(TRANSLATE("Вес"), user.bag.getTotalCellWeight(ItemPlace::Bag), user.getSkill("bagSize"));
}

void GUITypedItemsPanel::onTab(int id) {
    selectType(id);
    refresh();
}

// Back to the first page, as the old number belonged to another list. It doesn't refresh: onTab()
// does that afterwards.
void GUITypedItemsPanel::selectType(int type) {
    filter.type = type;
    page = 0;
}

// The copies keep the flags and kinds of the filter and change only the type, so a tab appears
// only if the filter would let something through. A damaged sword in the bag counts twice, for its
// own type and, with withRepairTab, for repair.
std::set<int> GUITypedItemsPanel::typesInBag() const {
    ItemFilter any = filter, damaged = filter;
    any.type = ItemFilter::AllItems;
    damaged.type = ItemFilter::Damaged;
    std::set<int> types;
    for (const auto& [id, item] : World::sharedInstance()->user()->bag.items) {
        // The bag's list also has items with no pieces in this place; they bring no tab.
        if (item.getPlaceCount(ItemPlace::Bag) <= 0 || !any.passes(item)) continue;
        if (const ItemType* type = GUIItemCells::getItemTypeByArticle(item.getArticle()))
            types.insert(int(type->getId()));
        if (withRepairTab && damaged.passes(item)) types.insert(ItemFilter::Damaged);
    }
    return types;
}

void GUITypedItemsPanel::refreshTabs() {
    const std::set<int> types = typesInBag();
    // The last item of the chosen type may have gone. All items is never in the set, so it is
    // asked for separately.
    if (filter.type != ItemFilter::AllItems && !types.contains(filter.type)) {
        filter.type = ItemFilter::AllItems;
        tabs->setVisibleTabs(0, tabs->getVisibleCount());
    }
    // Rebuilt only when the set of types differs, not at every change in the bag. Selecting comes
    // after it, because rebuilding removes the selected tab.
    if (shownTypes != types) addTabs(types);
    shownTypes = types;
    tabs->selectTabById(filter.type);
}

// Remembers the first visible tab, so that the strip doesn't jump when it is rebuilt. All items
// comes first, then the types in the table's order, and repair last.
void GUITypedItemsPanel::addTabs(const std::set<int>& types) {
    const int firstVisible = tabs->getFirstVisible();
    tabs->removeAllTabs();
    tabs->addTab(GUISprite::spriteWithName("static/data/gui/icons/tabAll.png"), ItemFilter::AllItems);
    for (const auto& [id, type] : World::sharedInstance()->itemTypes) {
        if (types.contains(int(id)))
            tabs->addTab(GUILazySprite::lazySprite(type.getPicture(), Image::m_retina), int(id));
    }
    if (types.contains(ItemFilter::Damaged))
        tabs->addTab(GUISprite::spriteWithName("static/data/gui/icons/tabRepair.png"), ItemFilter::Damaged);
    tabs->setVisibleTabs(firstVisible, tabs->getVisibleCount());
}
