#pragma once

#include "game/area/worldmap/map_page.h"
#include "game/events/records/base_user.h"

/// While the clan is at war: which of the player's farm points are under attack.
class GUIClanWarsPage : public GUIMapPage {
public:
    explicit GUIClanWarsPage(GUIPropertySheet* sheet);

private:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

    Gui::Rows<class GUIClanWarsItem> rows;
    AmfLongMap<BaseUser> attackers;  // by farm points
};

/// One attack, and the way to the defence.
class GUIClanWarsItem : public GUIFrame {
public:
    void show(const BaseUser& enemy, long farmPointId);
};
