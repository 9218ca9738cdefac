#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/gui/kit/button.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

class GUIClanWarsPage;
class GUIEventsPage;
class GUILabel;
class GUILazySprite;
class GUIPropertySheet;
class GUISimpleGear;
class GUISprite;
struct Area;
struct BaseUser;

/// The world map: where the player is and where his quest leads, events, the places of his profession and of
/// his clan. A touch on an area offers the way there.
///
/// map.cpp has the window, map_areas.cpp what lies on the picture, map_icons.cpp professions and clans.
class GUIMap : public Gui::Showing<GUIWindow2> {
public:
    static GUIMap* createMap();
    GUIMap();

    void onOpen() override;
    void onClose() override;
    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    enum { AreaId = -107, ClanMemberId = -141 };
    enum Toggle { Available, Titles, Proffs, Clan, ToggleCount };

    void fill() override;

    // The bar above the map; the player's settings keep it.
    void createToggles();
    bool isChecked(Toggle toggle) const;
    void onToggle(Toggle toggle);
    void updateActiveFarmCntLabel();
    void updateWarPage();

    // The picture.
    void loadPictures();
    void showWhenLoaded();
    void cleanContent();
    /// Of that map.
    bool isReady() const { return ready; }
    /// Null when the shown picture has no such area.
    const Area* findArea(long areaId) const;
    engine::Point getAreaPositionOnMap(const Area& area) const;
    bool setSpriteAtArea(GUIWidget* sprite, long areaId, int dx, int dy);
    /// Scrolls no further than necessary.
    void setMapPositionByAreaId(long areaId);
    void createTitles();
    GUILabel* createTitle(const Area& area);
    void updateDestination();
    void updateEvent();
    void animatePoints(float dt);
    void showTeleportByAreaId(long areaId, const BaseUser& target);
    /// On which side of a widget a popup of that size has room.
    int getAnchorByWidget(const GUIWidget& widget, int width, int height) const;

    // Icons.
    void createProffIcons();
    void createAllClanIcons();
    void createClanMemberIcon(long areaId, int dx);
    void createClanPointIcons(long farmPointId, long areaId);
    void addIcon(const std::string& name, long areaId, int dx, int dy);
    void showClanMembers(GUIWidget* icon);

    GUIFrame* toggleRow;
    Gui::CheckButton* toggles[ToggleCount] = {};
    GUIPropertySheet* sheet;
    GUIEventsPage* eventsPage;
    engine::intrusive_ptr<GUIClanWarsPage> warPage;  // only while there is a war

    GUIFrame* viewport;
    GUIFrame* content;  // as large as the picture, dragged in the viewport
    GUILazySprite* background;
    GUILazySprite* foreground;
    GUIFrame* places;  // where areas are touched; their titles can be hidden
    GUIFrame* titles;
    GUIFrame* icons;
    GUIFrame* flags;
    GUISprite* currentPoint;
    GUISprite* destinationPoint;
    GUISimpleGear* gear;
    GUIFrame* farmCounter;

    long mapId = 0;
    long flaggedAreaId = 0;  // to which the chosen event has scrolled
    int answeredPictures = 0;
    bool ready = false;
    float angle = 0, scale = 1;  // of the two markers
    int angleDirection = -1, scaleDirection = -1;
};
