#include "game/area/map/razmap_object.h"

#include "game/area/map/area_string.h"
#include "game/assets/swf/swf_player.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/sprite.h"

RazmapObject2* RazmapObject2::razmapObject2(AreaMap* map) { return engine::create<RazmapObject2>(map); }

RazmapObject2::RazmapObject2(AreaMap* map, int kind)
    : MapObject(kind, map), content(engine::adopt(new engine::Node)) {
    addChild(content.get(), 1);
}

RazmapObject2::~RazmapObject2() = default;

void RazmapObject2::initWithAreaString(const std::string& areaString) {
    MapObject::initWithAreaString(areaString);
    const AreaString values(areaString);
    source = values.number("src:");
    setDefaultHilight(values.get("status:"));
}

bool RazmapObject2::applyData(TSWFDefinition* definition) {
    if (source < 1 || !definition->IsPrepared()) return false;
    if (!player) {
        const engine::intrusive_ptr<TSWFButtonPlayer> made(
            TSWFButtonPlayer::swfButtonPlayer(definition, "Loc", "objects", ""));
        if (!made || !made->SetSubObject("object" + std::to_string(source))) return false;
        made->Play("", true, false);
        made->SetButtonState(0);
        touchArea.measure(made.get(), TouchArea::Pixels);
        content->addChild(made.get());
        player = made;

        const engine::Point place = player->GetAnimation()->GetAbsoluteOrigin();
        setPosition({place.x, -place.y});
        placeMarker();
    }
    refreshFogState();
    return true;
}

void RazmapObject2::update(float) {
    if (player) player->update(float(getAnimationSpeed()));
}

void RazmapObject2::refreshFogState() {
    if (!player) return;
    const float light = brightness();
    player->SetColorForMultiplication({light, light, light, 1});
}

bool RazmapObject2::isIntersect(const engine::Point& point) const {
    return touchArea.contains(*content, point);
}
