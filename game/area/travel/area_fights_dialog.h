#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/events/records/fight_data.h"
#include "game/gui/kit/button.h"
#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

class GUIFightListItem;
class GUILabel;
class GUISimpleGear;
class GUITextEdit;

/// The fights that go on in the player's area: who is in them, and a way to join.
class GUIAreaFightsDialog : public Gui::Showing<GUIWindow2> {
public:
    static GUIAreaFightsDialog* areaFightsDialog();
    GUIAreaFightsDialog();

    /// What it shows to a player who has never chosen.
    void openWithData(bool pve, bool pvp, bool closed);
    void onOpen() override;
    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;
    GUIFrame* createFilterBar();
    bool applyFilter(const AreaFight& fight) const;
    void askForFights();
    void readSettings();
    void saveSettings();

    Gui::CheckButton* showPve;
    Gui::CheckButton* showPvp;
    Gui::CheckButton* showClosed;
    GUITextEdit* search;
    GUILabel* countLabel;
    GUISimpleGear* gear;
    GUIListPanel* list;
    Gui::Rows<GUIFightListItem, std::string> rows;
    AmfMap<AreaFight> fights;
    std::wstring searched;
    bool isNew = false;  // the list came after the last filling
};

/// One fight: some fighters of each side, and the buttons to join them.
class GUIFightListItem : public GUIFrame {
public:
    explicit GUIFightListItem(int width);

    void show(const AreaFight& newFight);
    void update(float dt) override;

private:
    GUIFrame* createHeader();
    GUIFrame* createTeam(long team) const;
    GUIFrame* createButtons(long team);
    GUIWidget* createIcon() const;
    int teamAmount(long team) const;
    bool canHelp(long team) const;
    void help(long team);

    AreaFight fight;
    GUILabel* timeLabel = nullptr;
    float untilRefresh = 1;  // seconds
};

/// All fighters of one side.
class GUIPersList : public GUIFrame {
public:
    static GUIPersList* create(const AreaFight& fight, long team);
};
