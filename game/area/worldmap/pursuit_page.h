#pragma once

#include "game/area/worldmap/map_page.h"
#include "game/events/records/item_data.h"
#include "game/events/records/player_data.h"

/// Whom the player pursues, and the marks that he has on others: both end by themselves.
class GUIPursuitPage : public GUIMapPage {
public:
    using Choice = boost::function<void(long areaId, const BaseUser& target)>;

    /// onChoose: one who is online.
    GUIPursuitPage(GUIPropertySheet* sheet, const Choice& onChoose);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;
    GUIWidget* createCaptionButton() override;

    Gui::Rows<class GUIPursuitItem, std::string> rows;
    Choice onChoose;
    std::string chosenNick;
    GUIWidget* infoButton = nullptr;
};

/// A row with a clock.
class GUIPursuitItem : public GUIFrame {
public:
    void refreshAsUserItem(const UserTracking& pursued, bool isChosen);
    void refreshAsMarkerItem(const ItemData& mark);
    void update(float dt) override;

private:
    GUILabel* createClock(double end, int width);

    GUILabel* clock = nullptr;
    double endTime = 0;
    float untilRefresh = 1;  // seconds
};
