#pragma once

#include "game/area/map/map_object.h"
#include "game/area/map/touch_area.h"
#include "game/assets/swf/swf_loader.h"

class TSWFPlayer;
class VideoSprite;

/// A movie on the map: a house, a person, a portal. Its "selector" says where it can be touched.
class SwfObject2 : public MapObject {
public:
    static SwfObject2* swfObject2(AreaMap* map);
    explicit SwfObject2(AreaMap* map, int kind = Swf);
    ~SwfObject2() override;

    bool initWithAreaLink(long areaLinkId, const std::string& areaString) override;
    void initWithAreaString(const std::string& areaString) override;
    /// Of the enumeration "questStatus".
    void setStatus(long status);
    /// An empty id: there is no fight.
    void setFightStatus(const std::string& fightId);
    /// Drawn before the beasts, so that they walk over it.
    bool isUnderBots() const { return underBots; }

    bool isLoading() const override { return loading; }
    void reloadResources();
    void suspend() override;
    void resume() override;
    void update(float dt) override;
    /// After its effect has ended.
    void removeFromMap() override;
    void refreshFogState() override;

    void setIsSelected(bool selected) override;
    bool isIntersect(const engine::Point& point) const override;

protected:
    engine::Point getMarkerPoint() const override;
    /// The movie has come.
    virtual void CreatePlayers();
    void recreateSelector(const std::string& label);
    /// Another picture, by its record. Shown when its movie is here.
    void setSource(long areaObjectId);
    TSWFDefinition* getSWFDefinition() const { return movie.getDefinition(); }
    TSWFPlayer* getPlayer() const { return player.get(); }
    engine::Node* getContent() const { return content.get(); }

private:
    void loadVideo();

    engine::intrusive_ptr<engine::Node> content;  // carries scale, mirroring and rotation
    engine::intrusive_ptr<GUISprite> fightIcon;
    engine::intrusive_ptr<TSWFPlayer> player;
    engine::intrusive_ptr<VideoSprite> video;  // of the effect that a touch starts
    TSWFLoader movie;
    TouchArea touchArea;
    long source = 0, effectItemTplId = 0;
    std::string label, fightStatus;
    float scale = 1;
    int animationDelay = 0, delayLeft = 0;  // milliseconds in which it can't be touched
    bool underBots = false, enabled = true, noFog = false;
    bool loading = false, removeAfterVideo = false;
};
