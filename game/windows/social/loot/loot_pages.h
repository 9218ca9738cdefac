#pragma once

#include <string>

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"

class GUIOptionFrame;
class GUIPartyItem;

/// The things that wait for somebody; what chance hands out never waits.
class LootPage : public Gui::Showing<GUIPropertyPage> {
public:
    static LootPage* lootPage(GUIPropertySheet* sheet);
    explicit LootPage(GUIPropertySheet* sheet);

    void onLoad() override;
    /// Null for a thing that isn't listed.
    GUIPartyItem* partyItemById(const std::string& itemId) const { return rows.get(itemId); }

protected:
    void fill() override;

private:
    GUIPropertySheet* const sheet;
    GUIListPanel* list;
    Gui::Rows<GUIPartyItem, std::string> rows;
};

/// How the party shares: its leader can change that.
class LootOptionPage : public Gui::Showing<GUIPropertyPage> {
public:
    static LootOptionPage* lootOptionPage(GUIPropertySheet* sheet);
    explicit LootOptionPage(GUIPropertySheet* sheet);

    void onLoad() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    GUIPropertySheet* const sheet;
    std::vector<GUIOptionFrame*> options;  // their ids are the drop modes
};
