#pragma once

#include "game/area/map/area_map.h"
#include "game/core/amf.h"

/// A view of the map: the area itself, or a room in it. Whatever the player touches there comes here, and so
/// does every other use of a way out.
class GUIArea : public GUIFrame {
public:
    explicit GUIArea(const engine::intrusive_ptr<AreaMap>& map) : areaMap(map) {}

    const engine::intrusive_ptr<AreaMap>& getAreaMapIntrusivePtr() const { return areaMap; }

    /// Does what a touch on it means; null means nothing.
    void selectObject(MapObject* object);
    /// Goes a way, or says why not. Some ways take time, ask first, or open a chest or a room instead.
    /// params: "ignoreConfirm" and "ignoreActionDuration" leave out what the player has done already.
    void processAreaLink(long areaLinkId, const core::Amf& params);

protected:
    /// Who has missed everything taps again at once.
    bool isTap(int action) const {
        return action == Click || (action == DoubleClick && !areaMap->getSelectedObject());
    }
    /// Where the player sees it.
    virtual engine::Point pointOnScreen(const MapObject& object) const {
        return areaMap->toWorld(object.getPosition());
    }

private:
    const engine::intrusive_ptr<AreaMap> areaMap;
};
