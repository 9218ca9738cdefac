#pragma once

#include "game/area/map/map_object.h"

class GUISetButton;

/// A signpost: a button with a text that stands on the map.
class GUIAreaButton : public MapObject {
public:
    static GUIAreaButton* areaButton(AreaMap* map);
    explicit GUIAreaButton(AreaMap* map);
    ~GUIAreaButton() override;

    bool initWithAreaLink(long areaLinkId, const std::string& areaString) override;
    void setIsSelected(bool selected) override;
    bool isIntersect(const engine::Point& point) const override;

protected:
    engine::Point getMarkerPoint() const override;

private:
    engine::intrusive_ptr<GUISetButton> button;
};
