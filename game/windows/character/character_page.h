#pragma once

#include <vector>

#include "game/gui/kit/showing.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/windows/character/character_view_base.h"

class GUIOptionButtons;
class GUIPageSwitcher;
class GUIUserInfoInterface;

/// A tab of the character view that has pages of its own, with their buttons below them.
class GUICharacterPage : public Gui::Showing<GUIPropertyPage> {
public:
    GUICharacterPage(const std::string& icon, GUIUserInfoInterface* owner, bool otherPlayer);

    void onLoad() override;
    void onUnload() override;

protected:
    /// Once: they stay.
    void addPages(const std::vector<GUIPropertyPage*>& pages);

    GUIUserInfoInterface* const owner;
    const ShownPlayer player;
    GUIOptionButtons* tabButtons = nullptr;
    GUIPageSwitcher* pageSwitcher = nullptr;  // null before the first pages
};

/// One of these pages: a figure with its equipment.
class GUICharacterInfoPage : public GUIPropertyPage {
public:
    GUICharacterInfoPage(CharacterViewBase* view, const std::string& icon);

    void onLoad() override { view->load(); }
    void onUnload() override { view->unload(); }

private:
    CharacterViewBase* view;
};

/// Characteristics, always as they are now.
class StatsViewBase : public Gui::Showing<GUIListPanel> {
public:
    explicit StatsViewBase(bool otherPlayer);

protected:
    virtual AmfMap<double> skills() const = 0;
    void fill() override;

    const ShownPlayer player;

private:
    AmfMap<double> shown;
};

class GUICharacterInfoStatsPage : public GUIPropertyPage {
public:
    GUICharacterInfoStatsPage(StatsViewBase* statsView, const std::string& icon);

    void onLoad() override;

private:
    StatsViewBase* statsView;
};
