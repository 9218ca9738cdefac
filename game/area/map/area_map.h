#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "game/area/map/map_object.h"
#include "game/assets/resources/file_request.h"
#include "game/core/event_dispatcher.h"
#include "game/data/areas.h"
#include "game/events/records/fight_data.h"
#include "game/gui/widgets/frame.h"
#include "game/model/task_vo.h"

class BotObject2;
class TSWFDefinition;

/// Everything that stands on the area where the player is, and in its rooms: it makes the things that the
/// tables and the server name, draws them in their order, and finds what a finger touches. Its origin is the
/// top left corner of the area's picture, so things have negative y.
class AreaMap : public GUIFrame, public EventListener {
public:
    static AreaMap* areaMap();
    AreaMap();
    ~AreaMap() override;

    // The area.
    void initLayerWithAreaId(long newAreaId);
    /// full: nothing of the last area stays. Otherwise its beasts hide until the server names them again.
    void clearLayer(bool full);
    long getAreaId() const { return areaId; }
    /// Of its picture.
    void setAreaSize(const engine::Size& size) { areaSize = size; }
    /// Of the area or a room in it.
    engine::Point getMiddle(long subId) const;

    // The ways out, with what quests have to say about them, and what belongs to each.
    void refreshLinks(const AmfLongMap<long>& newLinks);
    /// For those who build areas: all ways out, whether or not the player knows them.
    void showAllForArea(long fromAreaId);
    /// Fields and mines of the player's profession: area strings by point or group.
    void createFarmObjects(std::map<long, std::string> farms);
    /// The pictures of the area's own movie.
    void refreshRazmapData(TSWFDefinition* definition);

    void forEach(const std::function<void(MapObject&)>& function) const;
    /// Null when it isn't here.
    BotObject2* getBot(long id, long inAreaId) const;
    BotObject2* getBotByAreaLinkId(long areaLinkId, long inAreaId) const;
    void refreshLevelColor();
    void refreshFogOnObjects();

    // What the followed quest wants here.
    void setTaskGoalVO(const GoalVO& newGoal);
    /// What a new goal leads to, once; null otherwise.
    const MapObject* takeObjectToFollow();

    // Touches. Each answers what was found, and selects nothing else; null for nothing.
    MapObject* selectObject(const engine::Point& world);
    MapObject* selectObjectLocalSpace(const engine::Point& point, long subId);
    void unselectAllObjects();
    MapObject* getSelectedObject() const;

    // The frame.
    void update(float dt) override;
    void updateWithSubId(float dt, long subId);
    void draw() override;
    void drawWithSubId(long subId);
    /// While nobody sees them, things keep no pictures. 0: all of them.
    void suspend(long subId);
    void resume(long subId);

    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    using Objects = std::vector<engine::intrusive_ptr<MapObject>>;

    void createAreaLink(long areaLinkId, long status);
    void updateAreaLinkStatus(long areaLinkId, long status);
    void createFarmObject(const std::string& areaString, long id);
    void add(MapObject* object, bool isValid);
    void addBot(BotObject2* bot, bool isValid);
    void loadBots();
    bool areLinksLoaded() const;
    /// Where beasts walk. Empty until the file has come; then they hear of it.
    const Zones& loadZones(const std::string& file);
    void setupZones(const std::string& file, const Zones& masks);
    void hideBots();
    void hilightTargets();
    void refreshFarmsFollow(const GoalVO& followed);

    void updateArray(int kind, float dt, long subId);
    void drawArray(int kind, long subId, const std::function<bool(const MapObject&)>& test);
    MapObject* find(const std::function<bool(const MapObject&)>& test) const;

    long areaId = 0;
    engine::Size areaSize;
    std::array<Objects, MapObject::Farm + 1> objects;    // by their kinds
    std::array<size_t, MapObject::Farm + 1> resumeAt{};  // where the next update goes on
    AmfLongMap<long> links;

    struct ZonesFile {
        FileRequest file;
        Zones zones;
    };
    std::map<std::string, ZonesFile> zonesFiles;
    AmfLongMap<AreaBotInfo> pendingBots;
    float waited = 0;  // for the scenery, in seconds

    GoalVO goal;
    bool seeksGoal = false;
};
