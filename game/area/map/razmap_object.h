#pragma once

#include "game/area/map/map_object.h"
#include "game/area/map/touch_area.h"

class TSWFButtonPlayer;
class TSWFDefinition;

/// One of the numbered pictures in the area's own movie: a gate, a road, a mine.
class RazmapObject2 : public MapObject {
public:
    static RazmapObject2* razmapObject2(AreaMap* map);
    explicit RazmapObject2(AreaMap* map, int kind = Razmap);
    ~RazmapObject2() override;

    void initWithAreaString(const std::string& areaString) override;
    /// Of a prepared movie. False when it has no such picture.
    virtual bool applyData(TSWFDefinition* definition);

    bool isLoading() const override { return source > 0 && !player; }
    void update(float dt) override;
    void refreshFogState() override;
    bool isIntersect(const engine::Point& point) const override;
    bool isPlaced() const override { return player != nullptr; }

private:
    engine::intrusive_ptr<engine::Node> content;
    engine::intrusive_ptr<TSWFButtonPlayer> player;
    TouchArea touchArea;
    long source = 0;
};
