#pragma once

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"

class GUIItemCell;
class GUILazySprite;
class GUIMountInfo;
class GUIMountStats;
class GUISprite;
class GUIUserInfoInterface;

/// A mount to choose; its widget id is that of the template.
class GUIMountListItem : public GUIFrame {
public:
    static GUIMountListItem* mountListItem(long id);
    explicit GUIMountListItem(long id);

    /// With a tick on the one that the player rides.
    void refresh();
    void setIsSelected(bool selected) override;

private:
    GUILazySprite* picture;
    GUISprite* activeMark;
};

/// The player's mounts: the chosen one with its equipment or its characteristics, and a list of all.
/// MainGUI::selectedMountId names the chosen one.
class GUIMountPage : public Gui::Showing<GUIPropertyPage> {
public:
    static GUIMountPage* mountPage(GUIUserInfoInterface* owner);
    explicit GUIMountPage(GUIUserInfoInterface* owner);

    bool getStatMode() const { return statMode; }
    /// Shows the characteristics instead of the equipment.
    void setStatMode(bool on);
    void selectMount(long id);

    void onLoad() override;
    void onUnload() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void onNews(Evt evt, const EventParams& params) override;
    void fill() override;

private:
    void build();
    void showParts(bool hasMounts);

    GUIUserInfoInterface* owner;
    bool statMode = false;
    GUIFrame* noMounts = nullptr;
    GUIMountInfo* mountInfo = nullptr;  // null before the page is first shown
    GUIMountStats* mountStats = nullptr;
    GUIListPanel* mountList = nullptr;
    std::unique_ptr<Gui::Rows<GUIMountListItem>> mounts;
    GUIFrame* summonPanel = nullptr;
    GUIItemCell* summonCell = nullptr;
};
