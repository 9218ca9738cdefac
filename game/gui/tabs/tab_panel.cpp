/*
 * Lays out a strip of overlapping tabs, keeps one of them selected and decides which are in sight.
 * A touch goes from onWidgetAction through onTabTouched to selectTabById, and just this path
 * reports to the owner. Whatever changes the room or the tabs ends in updateScrollButtons, which
 * counts with tabsThatFit, shows a run of tabs with showTabs and then sets the arrows. A
 * visibleCount of 0 means that all tabs are shown. The selected tab is a plain pointer, kept alive
 * by the list of tabs, so it has to be cleared when its tab leaves. The options at the end borrow
 * the look of tabs without the panel.
 */
#include "game/gui/tabs/tab_panel.h"

#include <algorithm>

#include "game/gui/kit/look.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/gui/widgets/tileset.h"

namespace Skin = Gui::Default::Tileset::TabPanel;

namespace {

constexpr int Overlap = 20;  // of neighbouring tabs
constexpr int TabsZ = 999;
enum { NormalSkin = 0, SelectedSkin = 1 };

GUISpriteButton* arrow(const std::string& name) {
    return GUISpriteButton::buttonWithName("static/data/gui/tabpanel/big_button_scroll_" + name + ".png");
}

GUITabPanel* panelWithArrows(const std::string& normalPattern, const std::string& selectedPattern,
                             int width) {
    return GUITabPanel::tabPanel(normalPattern, selectedPattern, width, arrow("left"), arrow("right"),
                                 arrow("left_active"), arrow("right_active"));
}

}  // namespace

GUITab* GUITab::tabEmpty() { return engine::create<GUITab>(); }

GUITab* GUITab::tabWithBody(GUIWidget* body) {
    GUITab* const tab = tabEmpty();
    tab->setBody(body);
    return tab;
}

GUITab::GUITab() {
    setIsMoveTopSelected(true);
    setLayout(Row)->setClientMargin(2, 1, 2, 1)->setIsAutoWidth(true);
}

void GUITab::setBody(GUIWidget* widget) {
    removeWidget(body);
    body = widget;
    addWidget(body);
}

void GUITab::setTilesets(const std::string& normalPattern, const std::string& selectedPattern) {
    clearTilesets();
    const Tileset* const skin = addTileset(Tileset::tilesetWithPattern(NormalSkin, normalPattern));
    addTileset(Tileset::tilesetWithPattern(SelectedSkin, selectedPattern));
    // The normal skin alone gives the measures, so a tab keeps its size when it is selected. A
    // left part of 10 puts the body 12 from the edge.
    setHeight(skin->getTilesetHeight() + 2);
    setClientMargin(skin->getTilesetLeft() + 2, 1, skin->getTilesetRight() + 2, 1);
    // The new skins know nothing of the tab's state. Repeating both setters hides one skin and
    // tints the two.
    setIsSelected(getIsSelected());
    setIsEnabled(getIsEnabled());
}

void GUITab::setIsSelected(bool value) {
    GUIFrame::setIsSelected(value);
    // The skins follow the state that the base class holds after the call, not the argument.
    getIsSelected() ? hideTileset(NormalSkin) : showTileset(NormalSkin);
    getIsSelected() ? showTileset(SelectedSkin) : hideTileset(SelectedSkin);
}

void GUITab::setIsEnabled(bool enabled) {
    GUIFrame::setIsEnabled(enabled);
    for (const int id : {NormalSkin, SelectedSkin}) {
        Tileset* const skin = getTileset(id);
        // A tab has no skins until it joins a panel. If it was disabled before that, setTilesets
        // tints it later.
        if (skin) skin->setColor(enabled ? engine::Rgb{255, 255, 255} : engine::Rgb{128, 128, 128});
    }
}

GUITabPanel* GUITabPanel::tabPanelDefault(int width) {
    return panelWithArrows(Skin::bigUnselected(), Skin::bigSelected(), width);
}

GUITabPanel* GUITabPanel::tabPanelSmall(int width) {
    return panelWithArrows(Skin::smallUnselected(), Skin::smallSelected(), width);
}

GUIFrame* GUITabPanel::tabPanelCaptionFrameDefault(int width) {
    Tileset* const skin = Tileset::tilesetWithPattern(0, Skin::bigCaptionPanel());
    GUIFrame* const band = frame(width, skin->getTilesetHeight());
    band->addTileset(skin);
    return band;
}

GUITabPanel* GUITabPanel::tabPanel(const std::string& normalPattern, const std::string& selectedPattern,
                                   int width, GUISpriteButton* scrollLeft, GUISpriteButton* scrollRight,
                                   GUISpriteButton* scrollLeftActive, GUISpriteButton* scrollRightActive) {
    return engine::create<GUITabPanel>(normalPattern, selectedPattern, width, scrollLeft, scrollRight,
                                       scrollLeftActive, scrollRightActive);
}

GUITabPanel::GUITabPanel(const std::string& normalPattern, const std::string& selectedPattern, int width,
                         GUISpriteButton* scrollLeft, GUISpriteButton* scrollRight,
                         GUISpriteButton* scrollLeftActive, GUISpriteButton* scrollRightActive)
    : normalPattern(normalPattern),
      selectedPattern(selectedPattern),
      row(GUIFrame::row(-Overlap, Place::BottomLeft)),
      left{scrollLeft, scrollLeftActive},
      right{scrollRight, scrollRightActive} {
    addArrow(left);
    addWidget(row, TabsZ);
    addArrow(right);
    const int height = Tileset::tilesetWithPattern(0, normalPattern)->getTilesetHeight();
    // Without a pair of arrows the hidden tabs could not be reached, so the panel grows with its
    // tabs instead.
    setIsAutoWidth(width < 0 || !scrollLeft || !scrollRight);
    // Goes past the panel's own override, which would place tabs and arrows; there are no tabs
    // yet.
    GUIFrame::setWidthAndHeight(getIsAutoWidth() ? 0 : width, height);
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Row, -Overlap);
}

void GUITabPanel::addArrow(const Arrow& arrow) {
    for (GUISpriteButton* const button : {arrow.normal, arrow.active}) {
        if (!button) continue;
        // Both pictures start hidden. showArrow later shows one of them at most.
        button->setIsVisible(false);
        button->setDelegate(this, 0);
        addWidget(button, 1);
    }
}

// Tabs.

void GUITabPanel::addTab(GUITab* tab, int id) {
    if (!tab) return;
    tab->setTilesets(normalPattern, selectedPattern);
    // Counted before the tab joins, so the first gets 0 and the third 2. Ids should differ within
    // a panel, since a lookup stops at the first match.
    tab->setId(id != 0 ? id : getTabCount());
    tab->setDelegate(this, 0);
    // Has to be asked before push_back, after which the list is no longer empty.
    const bool isSelected = tabs.empty() || tab->getIsSelected();
    tabs.push_back(tab);
    row->addWidget(tab);
    if (isSelected) selected = tab;
    markSelectedTab();
    updateScrollButtons();
}

void GUITabPanel::removeTab(GUITab* tab) {
    // Holds the tab while the list drops its own reference, because the pointer is still needed
    // for the comparison and for the row. A null or foreign tab erases nothing and ends here.
    const engine::intrusive_ptr<GUITab> removed(tab);
    if (std::erase(tabs, removed) == 0) return;
    if (selected == tab) selected = nullptr;
    row->removeWidget(tab, false, true);
    updateScrollButtons();
}

void GUITabPanel::removeAllTabs() {
    selected = nullptr;
    tabs.clear();
    row->removeAllWidgets(false);
    setVisibleTabs(0, 0);
}

int GUITabPanel::getTabIndexById(long id) const {
    const auto it =
        std::find_if(tabs.begin(), tabs.end(), [&](const auto& tab) { return tab->getId() == id; });
    return it == tabs.end() ? -1 : int(it - tabs.begin());
}

GUITab* GUITabPanel::getTabById(long id) const {
    const int index = getTabIndexById(id);
    return index < 0 ? nullptr : tabs[index].get();
}

// Tells the delegate nothing. In a panel of fixed width a hidden tab is first shown alone, which
// makes its position the start from which updateScrollButtons fills the room. With 8 tabs and room
// for 3, position 4 shows 4 to 6, while position 6 is moved back to show 5 to 7.
bool GUITabPanel::selectTabById(long id) {
    GUITab* const tab = getTabById(id);
    if (!tab || !tab->getIsEnabled()) return false;
    selected = tab;
    // Of tabs that scroll, as many as fit join it.
    if (!tab->getIsVisible()) setVisibleTabs(getTabIndexById(id), getIsAutoWidth() ? visibleCount : 1);
    markSelectedTab();
    return true;
}

GUITab* GUITabPanel::selectFirstTab() {
    if (tabs.empty()) return nullptr;
    selectTabById(tabs.front()->getId());
    return tabs.front().get();
}

void GUITabPanel::setTabsEnabled(bool enabled) {
    for (const auto& tab : tabs) tab->setIsEnabled(enabled);
    markSelectedTab();
}

/// Each tab lies over the next one, and the selected one over all. Tabs that were out of sight or disabled
/// have lost their mark.
void GUITabPanel::markSelectedTab() {
    int z = getTabCount();
    for (const auto& tab : tabs) {
        // Three tabs get 2, 1 and 0 from left to right.
        row->setChildZ(tab.get(), --z);
        if (tab != selected && tab->getIsSelected()) tab->setIsSelected(false);
    }
    // Comes after the loop, which has given this tab an ordinary place too. A hidden one waits
    // until showTabs brings it into sight and calls this again.
    if (selected && selected->getIsVisible()) selected->setIsSelected(true);
}

void GUITabPanel::onTabTouched(const GUITab& tab) {
    // selectTabById overwrites the selection, so the old one is noted to tell a new choice from a
    // repeated one. A disabled tab reports neither.
    const GUITab* const before = selected;
    if (!selectTabById(tab.getId())) return;
    GUIWidget* const owner = getDelegate();
    const int action = selected == before ? TabChosenAgain : SelectionChanged;
    if (owner) owner->addWidgetAction(this, getDelegateId(), action, tab.getId());
}

// What is seen of them.

void GUITabPanel::setVisibleTabs(int first, int count) {
    showTabs(first, count);
    updateScrollButtons();
}

// Kept apart from setVisibleTabs because updateScrollButtons calls it; with the arrows updated
// here too, the two would call each other without end.
void GUITabPanel::showTabs(int first, int count) {
    visibleCount = std::clamp(count, 0, getTabCount());
    // Keeps the run inside the list: of 8 tabs, 3 from position 7 on become 3 from position 5 on.
    // The count is clamped first because this limit depends on it.
    firstVisible = visibleCount == 0 ? 0 : std::clamp(first, 0, getTabCount() - visibleCount);
    for (int i = 0; i < getTabCount(); ++i) {
        tabs[i]->setIsVisible(visibleCount == 0 || (i >= firstVisible && i < firstVisible + visibleCount));
    }
    markSelectedTab();
}

void GUITabPanel::scrollTabs(int way) {
    const int first = firstVisible + way;
    // A step that would leave the list is ignored: with 5 to 7 of 8 shown, 6 + 3 is more than 8.
    if (first >= 0 && first + visibleCount <= getTabCount()) setVisibleTabs(first, visibleCount);
}

void GUITabPanel::setTabsIsVisible(unsigned from, unsigned to, bool visible) {
    for (size_t i = from; i < std::min<size_t>(to, tabs.size()); ++i) tabs[i]->setIsVisible(visible);
    markSelectedTab();
}

// The space between tabs is negative, as they overlap. It is added once up front because n tabs
// have n - 1 gaps. For a width of 200, tabs of 80 and a space of -20, 180 falls to 120, 60 and 0,
// so three fit; a fourth would make it -60.
int GUITabPanel::tabsThatFit(int first, int width) const {
    const int space = row->getLayoutSpace();
    width += space;
    int last = first;
    for (; last < getTabCount(); ++last) {
        width -= tabs[last]->getWidth() + space;
        if (width < 0) break;
    }
    return last - first;
}

void GUITabPanel::updateScrollButtons() {
    if (getIsAutoWidth() || !left.normal || !right.normal) return;
    const int count = getTabCount();
    // Tried with the whole width first, since arrows take room just when they are needed. An empty
    // panel counts as fitting, so below there is at least one tab.
    const bool allFit = tabsThatFit(0, getClientWidth()) == count;
    if (allFit) {
        showTabs(0, 0);
    } else {
        // The arrows overlap the row at both ends like neighbouring tabs, which gives back two
        // overlaps: 300 with arrows of 30 leaves 300 + 40 - 60 = 280.
        const int room = getClientWidth() + 2 * Overlap - left.normal->getWidth() - right.normal->getWidth();
        // The old start may lie past the end after a removal. It then moves back as long as the
        // tabs up to the last one still fit, so that no room stays empty on the right.
        int first = std::min(firstVisible, count - 1);
        while (first > 0 && first - 1 + tabsThatFit(first - 1, room) == count) --first;
        // One tab is shown even if it is wider than the room.
        showTabs(first, std::max(tabsThatFit(first, room), 1));
    }
    showArrow(left, !allFit, firstVisible > 0);
    showArrow(right, !allFit, firstVisible + visibleCount < count);
}

void GUITabPanel::showArrow(const Arrow& arrow, bool visible, bool hasMore) {
    // The active picture takes the place of the normal one. Where there is no active picture, the
    // normal one serves for both states. The caller has checked that the normal one exists.
    arrow.normal->setIsVisible(visible && !(hasMore && arrow.active));
    if (arrow.active) arrow.active->setIsVisible(visible && hasMore);
}

void GUITabPanel::setButtonOffset(int start, int end) {
    // Changes the two ends and keeps the other margins. The client width shrinks with them, so the
    // tabs are counted again.
    setClientMargin(start, getClientBottom(), end, getClientTop());
    updateScrollButtons();
}

void GUITabPanel::setWidthAndHeight(int width, int height) {
    const int before = getWidth();
    GUIFrame::setWidthAndHeight(width, height);
    // The height has no part in how many tabs fit.
    if (getWidth() != before) updateScrollButtons();
}

void GUITabPanel::onWidgetAction(GUIWidget* sender, int, int action, int) {
    switch (action) {
        case Click:
        // Quick touches on an arrow may arrive as double clicks, and each should still scroll by
        // one.
        case DoubleClick:
            if (auto* const tab = dynamic_cast<GUITab*>(sender)) onTabTouched(*tab);
            if (sender == left.normal || sender == left.active) scrollTabs(-1);
            if (sender == right.normal || sender == right.active) scrollTabs(1);
            break;
        // A tab or an arrow with a new width changes how many tabs fit.
        case Resized: updateScrollButtons(); break;
    }
}

GUITabOption* GUITabOption::create(const std::string& title, int width) {
    return engine::create<GUITabOption>(title, width);
}

GUITabOption::GUITabOption(const std::string& title, int width)
    : GUIOptionItem(width, GUISprite::spriteWithName("static/data/gui/tabs/bigTabM.png")->getHeight()) {
    setTitle(title);
    const std::string folder = "static/data/gui/tabs/bigTab";
    for (const auto& [id, name] : {std::pair(NormalSkin, folder), {SelectedSkin, folder + "Selected"}}) {
        addTileset(Tileset::tilesetWithTitle(id, name + "L.png", name + "M.png", name + "R.png"));
    }
    // Starts with the unselected look; onLoad sets it again from the real state.
    GUITabOption::onStateChanged(false);
}

void GUITabOption::onStateChanged(bool selected) {
    showTileset(selected ? SelectedSkin : NormalSkin);
    hideTileset(selected ? NormalSkin : SelectedSkin);
}

GUITabOptions* GUITabOptions::create() { return engine::create<GUITabOptions>(); }

GUITabOptions::GUITabOptions() : GUIOptions(0) {
    const std::string picture = "static/data/gui/bigIconDarkBg.png";
    setHeight(GUISprite::spriteWithName(picture)->getHeight());
    addTileset(Tileset::tilesetWithTitle(0, "", picture, ""));
    setLayoutAnchor(Place::BottomLeft);
}
