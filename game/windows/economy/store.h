#pragma once

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"
#include "game/net/replies.h"
#include "game/screens/main/game_window.h"
#include "game/screens/main/marked_goal.h"
#include "game/windows/economy/store_cells.h"
#include "game/windows/economy/store_filters.h"

class GUIArrowScroll;
class GUIFilterLevel;

/// What an NPC sells. The offers of the global store are in the tables, every other NPC is asked for them.
class GUIStore : public Gui::Showing<GUIWindow2>, public GameWindow {
public:
    static GUIStore* createStore();
    GUIStore();

    void openWithNpcId(long npcId);
    long getNpcId() const { return filter.npcId; }
    // As if the player had chosen it.
    void setHideUnavailableItems(bool hide);
    void setTrendFilter(int trend);
    void setMaxLevel(long level);
    /// What he may still buy has changed: a closed shop opens at its first tab and page.
    void onUserNpcItemGroups();

    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    enum Tab : long { NoTab = 0, Favorites = -1, Goals = -2 };  // or the id of a subtype

    GUIFrame* createFilters();
    GUIFrame* createBody();

    bool isGlobalStore() const;
    void askForOffers();
    void takeOffers(const AmfLongMap<NpcItem>& answer);
    void takeGoals();
    AmfLongMap<NpcItem> favorites() const;
    void fillTabs();
    void fillPage();
    void selectTab(long id);
    void onFilterChanged();
    void restoreSettings();
    void showSettings();
    void saveSettings();

    AmfLongMap<NpcItem> offers, goals;
    MarkedGoal goal;
    StoreFilter filter;
    long tab = NoTab;
    int page = 0;
    LatestReply question;       // for the offers
    bool isAnswerLost = false;  // with the connection

    GUIStoreCells* cells;
    GUIListPanel* tabList;
    Gui::Rows<GUIStoreItemSubType> tabs;
    GUIArrowScroll* pages;
    GUIFrame* trends;
    GUIStoreFilter* availableSwitch;
    GUIFilterLevel* levels;
    GUIQualityFiltersButton* qualityButton;
    GUIQualityFiltersFrame* qualityPanel;
};
