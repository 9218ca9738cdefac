#pragma once

#include <map>
#include <vector>

#include "game/area/map/razmap_object.h"
#include "game/area/map/swf_object.h"
#include "game/core/custom_timer.h"
#include "game/core/event_dispatcher.h"

struct FarmPoint;

/// A place where the player can gather: one farm point, or a group of them.
class CommonFarmObject {
public:
    explicit CommonFarmObject(long farmId) : farmId(farmId) {}
    virtual ~CommonFarmObject() = default;

    /// Of the point or the group.
    long getFarmId() const { return farmId; }
    /// The player has touched it. at: a point of the screen.
    virtual void selectObject(const engine::Point& at) = 0;
    /// The followed quest leads to that point; null for nowhere.
    virtual void setFarmFollow(const FarmPoint* /*point*/) {}

private:
    const long farmId;
};

/// One that is shown by a movie of its own. It hears of the player's farm points.
class FarmObject : public SwfObject2, public CommonFarmObject, public EventListener {
public:
    FarmObject(AreaMap* map, long farmId);
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

protected:
    /// What grows here has changed, or what the player may grow.
    virtual void onFarmPointsAvailableChange() {}
};

/// A bed, a pond, a bush: the picture and the marker say how far it is.
class FarmPointObject : public FarmObject {
public:
    static FarmPointObject* farmPointObject(AreaMap* map, const FarmPoint* point);
    FarmPointObject(AreaMap* map, const FarmPoint* point);

    void initWithAreaString(const std::string& areaString) override;
    /// For a bed of a field: what the sown seed looks like.
    void init();
    /// Of its picture, in its own space.
    engine::Point getMiddle() const;
    void selectObject(const engine::Point& at) override;
    void setFarmFollow(const FarmPoint* point) override;
    void update(float dt) override;

protected:
    void CreatePlayers() override;
    engine::Point getMarkerPoint() const override;
    void onFarmPointsAvailableChange() override;

private:
    void updateStatus();
    void updateView();
    std::string labelForState();
    std::string prepareLabel(std::string label);
    void parseClientData(const std::string& clientData);

    const FarmPoint* const point;
    std::map<std::string, long> sources;  // area objects, by the states that they show
    std::string shownLabel;
    CustomTimer growth;
};

/// A bed of a field. As soon as something grows on it, it shows that as a farm point of its own.
class FarmGroupPointObject : public MapObject, public CommonFarmObject, public EventListener {
public:
    static FarmGroupPointObject* farmGroupPointObject(AreaMap* map, const FarmPoint* point);
    FarmGroupPointObject(AreaMap* map, const FarmPoint* point);
    ~FarmGroupPointObject() override;

    /// Its picture is a button in the field's movie.
    void initWithDefinition(TSWFDefinition* definition);
    void selectObject(const engine::Point& at) override;
    void update(float dt) override;
    void removeFromMap() override;

    void setIsSelected(bool selected) override;
    bool isIntersect(const engine::Point& point) const override;
    bool isIntersectMarker(const engine::Point& point) const override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

protected:
    engine::Point getMarkerPoint() const override;

private:
    void updateState();

    const FarmPoint* const point;
    TouchArea touchArea;
    engine::intrusive_ptr<FarmPointObject> growing;
};

/// A field with several beds.
class FarmGroupObject : public FarmObject {
public:
    static FarmGroupObject* farmGroupObject(AreaMap* map, long groupId);
    FarmGroupObject(AreaMap* map, long groupId);
    ~FarmGroupObject() override;

    void selectObject(const engine::Point& at) override;
    void setFarmFollow(const FarmPoint* point) override;
    void update(float dt) override;
    void suspend() override;
    void removeFromMap() override;

    void setIsSelected(bool selected) override;
    bool isIntersect(const engine::Point& point) const override;
    bool isIntersectMarker(const engine::Point& point) const override;

protected:
    void CreatePlayers() override;

private:
    void dropRidges();

    std::vector<engine::intrusive_ptr<FarmGroupPointObject>> ridges;
    mutable FarmGroupPointObject* chosen = nullptr;  // which a finger has found last
};

/// A mine: a group of points behind one picture of the area's own movie.
class MinerFarmObject : public RazmapObject2, public CommonFarmObject, public EventListener {
public:
    static MinerFarmObject* minerFarmObject(AreaMap* map, long groupId);
    MinerFarmObject(AreaMap* map, long groupId);

    bool applyData(TSWFDefinition* definition) override;
    void selectObject(const engine::Point& at) override;
    void setFarmFollow(const FarmPoint* point) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void updateStatus();

    bool available = false;
    long missingReputation = 0;
};
