#pragma once

#include "game/area/worldmap/map_page.h"
#include "game/events/records/player_data.h"

struct EventGroup;

/// The calendar: what goes on in the world, and what will begin. The chosen event shows on the map.
class GUIEventsPage : public GUIMapPage {
public:
    /// onChoose: another event, or none.
    GUIEventsPage(GUIPropertySheet* sheet, const boost::function<void()>& onChoose);

    /// Where the chosen event takes place.
    AmfLongMap<long> getEventAreas() const;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    /// The player's filter has changed.
    void updateAvailable() { refresh(); }

private:
    void fill() override;

    Gui::Rows<class GUIEventFrame> rows;
    boost::function<void()> onChoose;
    long chosenId = 0;
};

/// One event.
class GUIEventFrame : public GUIFrame {
public:
    GUIEventFrame();

    void show(const CalendarItem& item);
    void update(float dt) override;
    void setIsChosen(bool chosen);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

    /// "Levels: 10-20"
    static std::string getLevelsString(const EventGroup& group);
    static bool availableForHero(const EventGroup& group);

private:
    void showTimeLeft();

    GUIWidget* infoButton = nullptr;
    GUILabel* status = nullptr;
    long groupId = 0;
    double beginning = 0;  // in server time; 0 for one that goes on
    int secondsLeft = -1;
};
