#pragma once

#include "game/area/map/bot_zone.h"
#include "game/area/map/map_object.h"
#include "game/area/map/touch_area.h"
#include "game/assets/swf/swf_loader.h"

class GUILabel;
class TSWFPlayer;
struct AreaBotInfo;
struct Zones;

/// A beast on the map. It wanders through its zone, or stands where its way out has put it, until it fights.
class BotObject2 : public MapObject {
public:
    static BotObject2* botObject2(AreaMap* map);
    explicit BotObject2(AreaMap* map);
    ~BotObject2() override;

    bool initWithAreaLink(long areaLinkId, const std::string& areaString) override;
    /// One that the server has told of. False when the tables don't know it.
    bool initWithAreaBot(const AreaBotInfo& info);
    /// Of its area or room; none when they can't be had.
    void updateZones(const Zones& zones);
    const std::string& getZonesFile() const { return zonesFile; }

    /// For the server; 0 for one that belongs to a way out.
    long getBotId() const { return botId; }
    long getBotTplId() const { return botTplId; }
    long getAreaId() const { return areaId; }
    int getLevel() const { return level; }
    /// Empty while it is free.
    const std::string& getFightId() const { return fightId; }
    void setFightStatus(std::string newFightId);
    /// Of the enumeration "questStatus".
    void setStatus(long status);
    void updateFromServer(const AreaBotInfo& info);

    bool isOnCurrentArea() const override;
    void refreshFogState() override;
    void refreshLevelColor() override;
    bool isLoading() const override { return loading; }
    bool isPlaced() const override { return fixed || zone.isInit(); }
    void suspend() override;
    void resume() override;
    void update(float dt) override;

    void setIsSelected(bool selected) override;
    bool isIntersect(const engine::Point& point) const override;

protected:
    engine::Point getMarkerPoint() const override;

private:
    bool initWithTpl();
    void setLevel(int value);
    void setStyle(const std::string& style);
    void setFigureScale(float scale);
    void reloadResources();
    void CreatePlayers();
    void playAnim(int index);
    void wander(float dt);
    void chooseNextCell();

    engine::intrusive_ptr<engine::Node> content;  // carries scale and mirroring
    engine::intrusive_ptr<GUISprite> fightIcon, selection;
    engine::intrusive_ptr<GUILabel> levelLabel;
    engine::intrusive_ptr<TSWFPlayer> player;
    TSWFLoader movie;
    TouchArea touchArea;
    int figureHeight = 0;

    long botId = 0, botTplId = 0, areaId = 0;
    int level = 0;
    std::string fightId;
    bool ghost = false, loading = false;

    bool fixed = false;
    int facing;
    int currentAnimation;
    std::string zoneName, zonesFile;
    BotZone zone;
    BotZone::Cell from, to;
    float stepDuration = 2, stepTime = 0;  // seconds
};
