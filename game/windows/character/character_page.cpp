#include "game/windows/character/character_page.h"

#include <algorithm>

#include "game/core/events.h"
#include "game/core/services.h"
#include "game/gui/tabs/options.h"
#include "game/gui/tabs/page_switcher.h"
#include "game/windows/character/stats_table_view.h"

GUICharacterPage::GUICharacterPage(const std::string& icon, GUIUserInfoInterface* owner, bool otherPlayer)
    : Showing(icon, false, ""), owner(owner), player(otherPlayer) {
    setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column);
}

void GUICharacterPage::addPages(const std::vector<GUIPropertyPage*>& pages) {
    const bool tall = isTallScreen();
    tabButtons = tall ? GUIOptionButtons::create(128, 40) : GUIOptionButtons::create(100, 34);
    tabButtons->setLayout(Row);
    const int room = getClientHeight() - tabButtons->getHeight() - (tall ? 20 : 10);
    const int height = std::max(room, pages.front()->getWidget(0)->getHeight() + 4);  // with the picture
    pageSwitcher = GUIPageSwitcher::create(getClientWidth(), height, tabButtons);
    for (GUIPropertyPage* const page : pages) pageSwitcher->addPage(page);
    addWidget(tabButtons)->addWidget(pageSwitcher);
}

void GUICharacterPage::onLoad() {
    if (pageSwitcher && pageSwitcher->getIsVisible()) pageSwitcher->load();
    refresh();
}

void GUICharacterPage::onUnload() {
    if (pageSwitcher) pageSwitcher->unload();
}

GUICharacterInfoPage::GUICharacterInfoPage(CharacterViewBase* view, const std::string& icon)
    : GUIPropertyPage(icon, false, TRANSLATE("Экипировка")), view(view) {
    setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column);
    addWidget(view);
    open();
}

StatsViewBase::StatsViewBase(bool otherPlayer) : Showing(false), player(otherPlayer) {
    follow({EvtUserEntered, EvtBagChanged, EvtVuroduInfoChanged, EvtBuffsChanged, EvtUserLevelChanged,
            EvtUserFullPubDataReply});
}

void StatsViewBase::fill() {
    AmfMap<double> now = skills();
    if (getListSize() && now == shown) return;
    shown = std::move(now);
    const int position = getScrollPosition(), width = getClientWidth();
    clearList();
    addListItem(StatsViewImmutable::statsView(shown, {width * 3 / 4, width / 4}, true, false));
    setScrollPosition(position);
}

GUICharacterInfoStatsPage::GUICharacterInfoStatsPage(StatsViewBase* statsView, const std::string& icon)
    : GUIPropertyPage(icon, false, TRANSLATE("Характеристики")), statsView(statsView) {
    setClientMargin(0, 10, 0, 0)->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column);
    addWidget(statsView);
    open();
}

void GUICharacterInfoStatsPage::onLoad() {
    statsView->setWidthAndHeight(getClientWidth(), getClientHeight());
}
