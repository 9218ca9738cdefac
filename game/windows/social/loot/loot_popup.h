#pragma once

#include <string>

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"

/// Beside a thing that the party has found: its leader chooses who gets it.
class GUILootPopup : public Gui::Showing<GUIFrame> {
public:
    static GUILootPopup* create();
    GUILootPopup();

    void openFor(const std::string& partyItemId, const GUIWidget& row);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    void place();

    std::string itemId;
    engine::Point pointsAt;  // of the screen
    GUIFrame* arrow;
    GUIFrame* membersFrame;
    Gui::Rows<GUIFrame, std::string> members;
};
