#pragma once

#include <string>

#include "game/events/records/base_user.h"
#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

/// Puts a curse on another player: a touch on one of the scrolls in the bag uses it.
class GUICurseUserDialog : public Gui::Showing<GUIWindow2> {
public:
    static GUICurseUserDialog* curseUser();
    GUICurseUserDialog();

    using GUIWindow2::open;
    void open(const BaseUser* whom);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    BaseUser target;
    GUIFrame* header;
    GUIFrame* grid;
    GUIListPanel* list;
    Gui::Rows<GUIFrame, std::string> scrolls;
};
