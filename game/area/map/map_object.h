#pragma once

#include <memory>
#include <string>

#include "engine/node.h"

class ActionPointer;
class AreaMap;
class GUIFrame;
class GUISprite;
class GUIWidget;

/// Something that stands on an area: a beast, a house, a person, a signpost, a field. The map draws and
/// updates it, and it has no parent: its world is the map, with the origin at the top left corner and y up.
class MapObject : public engine::Node {
public:
    enum Kind { Bot = 1, Swf = 2, Razmap = 3, Button = 4, Farm = 5 };

    MapObject(int kind, AreaMap* map);
    ~MapObject() override;

    /// One thing of a way out, as its area string has it. False when the tables lack what it needs.
    virtual bool initWithAreaLink(long areaLinkId, const std::string& areaString);
    virtual void initWithAreaString(const std::string& areaString);
    int getKind() const { return kind; }
    /// 0 for what no way out has brought.
    long getAreaLinkId() const { return areaLinkId; }
    long getLinkOrder() const { return linkOrder; }
    /// The room inside the area that it stands in; 0 for the area itself.
    long getSubId() const { return subId; }
    /// Things elsewhere are seen in the dark.
    virtual bool isOnCurrentArea() const;
    virtual void refreshFogState() {}
    virtual void refreshLevelColor() {}

    // Its life on the map.
    /// Beasts come when the scenery is there.
    virtual bool isLoading() const { return false; }
    /// Its movie leaves while nobody sees it.
    virtual void suspend() {}
    virtual void resume() {}
    /// The map lets go of it with the next update.
    virtual void removeFromMap();
    bool isRemoved() const { return removed; }
    /// Its marker shows only while it is meant to be seen.
    void SetObjectVisible(bool visible);
    bool GetObjectVisible() const { return objectVisible; }

    // Touches. Points are the map's.
    virtual void setIsSelected(bool value) { selected = value; }
    bool getIsSelected() const { return selected; }
    virtual bool isIntersect(const engine::Point& /*point*/) const { return false; }
    virtual bool isIntersectMarker(const engine::Point& point) const;

    // The marker above it: what the followed quest wants, what the tables say, or what an NPC has to say.
    virtual void setTaskHilight(const std::string& icon, float x, float y);
    virtual void setDefaultHilight(const std::string& icon);
    virtual void setDialogueHilight(const std::string& icon);
    void applyHilight();
    /// After the object has moved.
    void placeMarker();
    ActionPointer* getMarker() const { return marker.get(); }
    /// The quest leads here.
    virtual void setFollow(bool value) { follow = value; }
    bool getFollow() const { return follow; }
    /// It stands where it belongs, so that the camera can go there.
    virtual bool isPlaced() const { return true; }

protected:
    /// Null when the map has gone.
    AreaMap* getMap() const;
    void setRing(const std::string& picture);
    GUISprite* getRing() const { return ring.get(); }
    /// What the marker points at, on the map.
    virtual engine::Point getMarkerPoint() const { return getPosition() + iconOffset; }
    void hideMarker();
    bool hasTaskHilight() const { return !taskHilight.empty(); }
    const engine::Point& getTaskIconOffset() const { return taskIconOffset; }
    const engine::Point& getIconOffset() const { return iconOffset; }
    double getAnimationSpeed() const { return animationSpeed; }
    void setAnimationSpeed(double value) { animationSpeed = value; }
    /// 1 where the player is, less elsewhere.
    float brightness() const { return isOnCurrentArea() ? 1 : 0.4f; }

private:
    GUIFrame* display() const;
    int displayHeight() const;

    const int kind;
    std::weak_ptr<GUIWidget> map;
    long areaLinkId = 0, linkOrder = 0, subId = 0;
    bool selected = false, removed = false, follow = false, objectVisible = true;
    double animationSpeed = 1;
    std::string taskHilight, defaultHilight, dialogueHilight;
    engine::Point taskIconOffset, iconOffset;
    engine::intrusive_ptr<ActionPointer> marker;
    engine::intrusive_ptr<GUISprite> ring;
};
