/*
 * The shop window: tabs of item kinds on the left, a page of offers beside them and a panel of
 * filters. Offers come from the world's table for the global store, or from the server for any
 * other npc, and are kept in offers. The player's choices and the news change filter, tab and
 * page, and fill then rebuilds goals, tabs and cells from them in that order. Class and
 * availability are also saved with the user and restored when the settings arrive.
 */
#include "game/windows/economy/store.h"

#include <algorithm>
#include <set>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/game_settings.h"
#include "game/events/quests.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/item_filters.h"

using namespace Gui::Kit;

namespace {

// onWidgetAction tells the controls apart by these ids. The Changed ids of the quality and level
// filters reach the same switch, so the values must all differ.
enum Id { TabId = -70, TrendId = -71, AvailableId = -72, QualityId = -73 };
constexpr int LeastWidth = 864, Space = 4, HighScreen = 720;

// Favorites and Goals aren't kinds of item from the world's table, so their tabs are made up here
// in the same shape as the others.
ItemSubType createTab(long id, const std::string& title) {
    ItemSubType tab;
    tab.setId(id);
    tab.setTitle(title);
    tab.setPicture("static/data/gui/icons/heart.png");
    return tab;
}

}  // namespace

GUIStore* GUIStore::createStore() { return engine::create<GUIStore>(); }

GUIStore::GUIStore()
    : Showing(BigTitled),
      cells(GUIStoreCells::storeCells(3, world().gui()->getHeight() >= HighScreen ? 2 : 1)),
      tabList(GUIListPanel::listPanel(false)),
      tabs(tabList),
      pages(GUIArrowScroll::crearteArrowScroll(false, true)) {
    // Set before createFilters, which copies both limits into the level fields.
    filter.maxLevel = world().getSettings().levelCap;
    setSuperTitle(TRANSLATE("Магазин"));
    setTitle(TRANSLATE("Все предметы"), Centre);
    setDefaultSizeAndPlace();
    // The size and margins come before the parts are built, because createFilters takes its width
    // from the client area.
    setWidthAndHeight(std::max(getWidth(), LeastWidth), getHeight());
    setClientMargin(4, getClientBottom(), 4, getClientTop());
    setIsHideChat(true);
    setDelaydOpenAfterFight(true);
    setSoundForAction(Opened, "store.mp3");
    GUIFrame* const filters = createFilters();
    addWidget(createBody())->addWidget(filters, 1);
    setLayoutAnchor(Place::Top | Place::CentreX)->setIsAutoHeight(true)->setLayout(Column);
    // Needs the switches that createFilters has made.
    showSettings();
    follow({EvtNpcItemResult, EvtLikeNpcItemChanged, EvtUserItemGroupsChanged, EvtGameEntered, EvtUserEntered,
            EvtUserLevelChanged, EvtCustomSettingsLoaded});
}

GUIFrame* GUIStore::createFilters() {
    levels = GUIFilterLevel::filterLevel(this);
    levels->setMinLevel(filter.minLevel);
    levels->setMaxLevel(filter.maxLevel);
    trends = row(Space);
    // Code 0 means every class here, whereas in GUIFilterTrends it means items of no class. Each
    // button carries its code as an id, by which showSettings finds it.
    trends->addWidget(GUIStoreFilter::storeFilter(TRANSLATE("Все\nклассы"), this, TrendId, 0));
    for (const auto& [id, trend] : world().trends) {
        trends->addWidget(GUIStoreFilter::storeFilter(TRANSLATE("Класс") + "\n" + trend.getTitle(), this,
                                                      TrendId, trend.getCode()));
    }
    availableSwitch = GUIStoreFilter::storeFilter(TRANSLATE("Показать доступные"), this, AvailableId, 0);
    GUIFrame* const switches = row(Space);
    switches->setClientMargin(0, 4, 0, 0);
    switches->addWidget(trends)->addWidget(availableSwitch);

    GUIFrame* const panel = frame(getClientWidth(), 0);
    panel->addTileset(Tileset::tilesetWithColumn(0, "static/data/gui/panels/panel12B.png", "", ""));
    panel->setClientMargin(2, 2, 2, -6)->setLayoutAnchor(Place::Left | Place::Bottom);
    panel->setIsAutoHeight(true)->setLayout(Row, Space);
    panel->addWidget(levels)->addWidget(switches);

    qualityButton = GUIQualityFiltersButton::qualityFiltersButton();
    qualityButton->setDelegate(this, QualityId);
    qualityButton->setIsPined(true);
    qualityButton->setPosition(panel->getWidth() - getClientRight(), panel->getClientBottom() + 4,
                               Place::Right | Place::Bottom);
    qualityPanel = GUIQualityFiltersFrame::qualityFiltersFrame(this);
    qualityPanel->setIsPined(true);
    qualityPanel->setIsMoveTopSelected(true);
    qualityPanel->setPosition(panel->getWidth(), -1, Place::Right | Place::Top);
    // Hidden until the quality button is pressed; onWidgetAction keeps the two in step.
    qualityPanel->setIsVisible(false);
    panel->addWidget(qualityButton)->addWidget(qualityPanel, 1);
    return panel;
}

GUIFrame* GUIStore::createBody() {
    pages->addTileset(Tileset::tilesetWithColumn(0, "", "static/data/gui/panels/panel12C.png",
                                                 "static/data/gui/panels/panel12T.png"));
    pages->setDelegate(this, 0);
    // The pager is as wide as the cells it sits with, so its own content doesn't stretch the
    // column.
    pages->setIsAutoWidth(false)->setWidth(cells->getWidth());
    GUIFrame* const right = column();
    stack(right, {cells, pages});

    tabList->addTileset(Tileset::tilesetWithRow(0, "", "", "static/data/gui/panels/defaultR.png"));
    tabList->setClientMargin(0, 0, 4, 0);
    // The height is taken from the right column, which therefore has to be filled first. The extra
    // 4 in the width make up for the right margin.
    tabList->setWidthAndHeight(
        GUISprite::spriteWithName("static/data/gui/store/type_normal.png")->getWidth() + 4,
        right->getHeight());
    GUIFrame* const body = row();
    body->addWidget(tabList)->addWidget(right);
    return body;
}

// What there is

bool GUIStore::isGlobalStore() const { return filter.npcId == world().getSettings().globalStoreNpc; }

void GUIStore::openWithNpcId(long npcId) {
    // Compared before npcId and offers are overwritten. Coming back to the same npc keeps the tab
    // and page, while another npc or an empty store starts afresh.
    if (offers.empty() || npcId != filter.npcId) {
        page = 0;
        tab = NoTab;
    }
    filter.npcId = npcId;
    offers.clear();
    // An answer still on its way for the previous npc must not fill this store.
    question.forget();
    if (isGlobalStore()) {
        // The table already holds what the global store sells, so nothing is asked of the server.
        for (const auto& [id, offer] : world().npcItems) {
            if (offer.npcId == npcId) offers[id] = offer;
        }
    } else {
        askForOffers();
    }
    goal.renew();
    // For another npc the offers are still empty at this point; takeOffers refreshes again when
    // the answer is there.
    refresh();
    open();
}

void GUIStore::askForOffers() {
    const long command = Vesko::Network::Default::Request::processStore(filter.npcId, {});
    question.await(command, [this](const Reply& reply) {
        // A lost answer leaves the offers as they are and is only noted. onNews asks again once
        // the game is entered.
        isAnswerLost = reply.outcome == Reply::Unanswered;
        if (!isAnswerLost) takeOffers(ProcessStoreReply(reply.record).getNpcItems());
    });
}

void GUIStore::onNews(Evt evt, const EventParams& params) {
    if (evt == EvtUserItemGroupsChanged) onUserNpcItemGroups();
    if (evt == EvtUserLevelChanged) setMaxLevel(eventParam<long>(params, "level"));
    if (evt == EvtCustomSettingsLoaded && eventParam<std::string>(params, "key") == "storeSettingsMobile")
        restoreSettings();
    // The event is tested first, so other news doesn't touch the flag. exchange clears it in the
    // same step, and one lost answer leads to one new request.
    if (evt == EvtGameEntered && std::exchange(isAnswerLost, false) && !isGlobalStore()) askForOffers();
    if (evt == EvtNpcItemResult && getIsOpen() && !isGlobalStore()) {
        const NpcItem* const bought = world().npcItems.get(eventParam<long>(params, "npcItemId"));
        // A purchase from this npc makes the offers be fetched anew, since their keys and
        // restrictions come only with the server's answer. An id the table doesn't know is
        // ignored.
        if (bought && bought->npcId == filter.npcId) askForOffers();
    }
}

/// The answer tells only what the tables can't know: who may buy, and the key to do it.
void GUIStore::takeOffers(const AmfLongMap<NpcItem>& answer) {
    offers.clear();
    for (const auto& [key, news] : answer) {
        // A record without an id of its own goes by its key in the answer: key 812 with id 0
        // becomes offer 812.
        const long id = news.id ? news.id : key;
        const NpcItem* const known = world().npcItems.get(id);
        // The offer is a copy, so the next two lines leave the world's table untouched. An offer
        // unknown to the table starts blank.
        NpcItem& offer = offers[id] = known ? *known : NpcItem();
        offer.restricted = news.restricted;
        offer.key = news.key;
    }
    refresh();
}

void GUIStore::setGoalHilight(const TargetObjectVO& target) {
    goal.set(target.getIds());
    refresh();
}

void GUIStore::removeGoalHilight() {
    goal.clear();
    refresh();
}

// Goals are looked up among the global store's offers, whichever npc is open, and an item not sold
// there is left out. The tab changes only when takeNew reports a new goal, so an ordinary refresh
// leaves the player where they were.
void GUIStore::takeGoals() {
    goals.clear();
    for (const long itemTplId : goal.getIds()) {
        const NpcItem* const offer =
            world().getNpcItemPtrByNpcIdAndItemTplId(world().getSettings().globalStoreNpc, itemTplId);
        if (offer) goals[offer->id] = *offer;
    }
    if (goal.takeNew() && !goals.empty()) selectTab(Goals);
}

AmfLongMap<NpcItem> GUIStore::favorites() const {
    AmfLongMap<NpcItem> liked;
    for (const long id : world().user()->storeFavorites) {
        // Only favourites that the current npc sells are listed; the rest stay in the user's list
        // unseen.
        if (const NpcItem* const offer = offers.get(id)) liked[id] = *offer;
    }
    return liked;
}

// What is shown

void GUIStore::fill() {
    // The order matters: takeGoals may choose the Goals tab, fillTabs checks that the chosen tab
    // still exists, and fillPage shows the tab that was settled on.
    takeGoals();
    fillTabs();
    fillPage();
}

void GUIStore::fillTabs() {
    std::set<long> available;
    // Kinds are gathered from the offers under the current filter, so a kind gets a tab only when
    // some offer leads to it.
    for (const auto& [id, offer] : offers) available.insert(availableSubType(offer, filter));
    std::vector<ItemSubType> shown;
    for (const auto& [id, subType] : world().itemSubtypes) {
        if (available.contains(id)) shown.push_back(subType);
    }
    std::ranges::stable_sort(shown, subTypeSortFunc);

    // Favorites can be kept even when empty, Goals only while there are goals, and a kind only
    // while it is among the shown ones.
    const bool isThere = tab == Favorites || (tab == Goals && !goals.empty()) ||
                         (tab > 0 && std::ranges::find(shown, tab, &ItemSubType::getId) != shown.end());
    // Runs before the special tabs are inserted, so that front is an ordinary kind. If kind 7 was
    // open and the filter leaves 3 and 5 in that order, the tab becomes 3.
    if (!isThere) tab = shown.empty() ? long(NoTab) : shown.front().getId();
    if (!goals.empty()) shown.insert(shown.begin(), createTab(Goals, TRANSLATE("Цели задания")));
    // Inserted last, so Favorites stands above Goals.
    shown.insert(shown.begin(), createTab(Favorites, TRANSLATE("Избранное")));
    tabs.show(shown, [this](const ItemSubType& subType, GUIStoreItemSubType* row) {
        // A row that already exists is used again as it is; only a missing one is built and
        // connected.
        if (row) return row;
        row = GUIStoreItemSubType::storeItemSubType(subType);
        row->setDelegate(this, TabId);
        return row;
    });
    tabList->selectListItemById(tab);
}

void GUIStore::fillPage() {
    // Favorites and Goals are handed over as ready sets, without the filter. For a kind the cells
    // get all offers and narrow them by tab and filter.
    if (tab == Favorites)
        cells->setItems(favorites(), filter.npcId);
    else if (tab == Goals)
        cells->setItems(goals, filter.npcId);
    else
        cells->setItems(offers, tab, filter);
    // The pager works on the cells, so they must hold their new items by now.
    pages->turn(*cells, page);
    const auto subType = world().itemSubtypes.find(tab);
    if (tab == Favorites) setTitle(TRANSLATE("Избранное"), Centre);
    if (tab == Goals) setTitle(TRANSLATE("Цели задания"), Centre);
    if (subType != world().itemSubtypes.end()) setTitle(subType->second.getTitle(), Centre);
    // Comes after the cells were refilled, when pictures of the former items may no longer be in
    // use.
    Image::removeUnusedTextures();
}

// What the player chooses

void GUIStore::selectTab(long id) {
    if (id == tab) return;
    tab = id;
    page = 0;
    tabList->selectListItemById(tab);
}

void GUIStore::onFilterChanged() {
    // While a quest has goals in the store, changing a filter leads back to them.
    if (!goals.empty()) selectTab(Goals);
    refresh();
}

void GUIStore::setHideUnavailableItems(bool hide) {
    filter.showUnavailable = !hide;
    saveSettings();
}

void GUIStore::setTrendFilter(int trend) {
    filter.trend = trend;
    saveSettings();
}

void GUIStore::setMaxLevel(long level) {
    filter.maxLevel = level;
    // Setting the field from code sends no Changed, so the filter is written and the window
    // refreshed here by hand. The open tab stays, unlike after a filter change by the player.
    levels->setMaxLevel(level);
    refresh();
}

void GUIStore::onUserNpcItemGroups() {
    // A closed window forgets its place and opens at the first kind; an open one keeps the
    // player's tab and page.
    if (!getIsOpen()) {
        tab = NoTab;
        page = 0;
    }
    refresh();
}

// Only availability and class are stored. The level limits and qualities last as long as the
// window object.
void GUIStore::saveSettings() {
    showSettings();
    onFilterChanged();
    world().user()->saveStoreSettings(!filter.showUnavailable, filter.trend);
}

void GUIStore::restoreSettings() {
    const core::Amf& saved = world().user()->getStoreSettings();
    // A missing "hide" keeps the present choice, while a missing "trend" below falls back to 0,
    // every class. Nothing is saved back from here.
    if (const core::Amf* const hide = saved.find("hide")) filter.showUnavailable = !hide->operator bool();
    const core::Amf* const trend = saved.find("trend");
    filter.trend = trend ? trend->operator long() : 0;
    showSettings();
    refresh();
}

void GUIStore::showSettings() {
    availableSwitch->setIsSelected(!filter.showUnavailable);
    trends->selectWidget(trends->getWidgetById(int(filter.trend)));
}

void GUIStore::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (sender == pages && action == ScrollChosen) {
        page = param;
        // Turning a page only moves the cells; tabs and offers stay as they are.
        cells->setPage(page);
    }
    if (action != Click || !sender) return;
    switch (id) {
        case TabId:
            selectTab(sender->getId());
            // Only the page is rebuilt, since the set of tabs doesn't depend on which one is open.
            fillPage();
            break;
        case TrendId: setTrendFilter(sender->getId()); break;
        // Passing the present state flips it: if unavailable items are shown, hide is true and
        // showUnavailable becomes false.
        case AvailableId: setHideUnavailableItems(filter.showUnavailable); break;
        case QualityId:
            qualityButton->setIsSelected(!qualityButton->getIsSelected());
            qualityPanel->setIsVisible(qualityButton->getIsSelected());
            break;
        case GUIFilterQualities::Changed:
            filter.qualities = qualityPanel->getQuality();
            qualityButton->setQuality(filter.qualities);
            onFilterChanged();
            break;
        case GUIFilterLevel::Changed:
            // The filter sends no values with its Click, so both limits are read back; 0 stands
            // for no limit.
            filter.minLevel = levels->getMinLevel();
            filter.maxLevel = levels->getMaxLevel();
            onFilterChanged();
            break;
    }
}
