#pragma once

#include <set>
#include <string>

#include "game/gui/kit/showing.h"
#include "game/windows/items/cells/item_cells.h"

class GUIArrowScroll;
class GUICustomRichTextView;
class GUILabel;
class GUITabPanel;

/// Things of one place: tabs, a caption that tells how full it is, a grid, and its pages. The bag and both
/// sides of a chest are made of it.
class GUIItemsPanel : public Gui::Showing<GUIFrame> {
public:
    GUIItemsPanel(int columns, int rows, const std::string& place);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    /// "Вес: 3/20", in red when there is too much in it.
    void showLoad(const std::string& word, long used, long capacity);
    void hideLoad();
    /// The things have been refreshed: turns to the page where the player was, or to the first one.
    void showPage();
    virtual void onTab(int /*id*/) {}
    /// Of a chest: its house's id, and what its only tab says.
    void setHouse(long id);
    const House* getHouse() const;
    void setTabTitle(GUIWidget* text);
    void setTabTitle(const std::string& text);

    GUITabPanel* tabs;
    GUIFrame* caption;
    GUIItemCells* cells;
    int page = 0;
    long houseId = 0;
    bool isLoadBesideTab = false;  // where buttons take all of the caption

private:
    GUICustomRichTextView* load;
    std::string tabTitle;
    GUIArrowScroll* pages;
};

/// Of both sides of a chest: higher screens show more.
constexpr int ChestColumns = 7;
int chestRows();

/// Things of the bag, with a tab for each of their types.
class GUITypedItemsPanel : public GUIItemsPanel {
public:
    GUITypedItemsPanel(int columns, int rows);

protected:
    void fill() override;
    void onTab(int id) override;
    void selectType(int type);

    ItemFilter filter;
    bool withRepairTab = false;

private:
    void refreshTabs();
    void addTabs(const std::set<int>& types);
    /// Of the things that pass the filter's other conditions.
    std::set<int> typesInBag() const;

    std::set<int> shownTypes{0};  // of the tabs; none are made yet
    GUILabel* title;
};
