#include "game/area/map/touch_area.h"

#include <cmath>

#include "game/assets/swf/swf_player.h"

using engine::Point;

namespace {

constexpr float Fingertip = 40;  // points

}  // namespace

void TouchArea::clear() { *this = {}; }

void TouchArea::measure(TSWFPlayer* drawn, Precision precision, const Point& scale) {
    clear();
    engine::Size size;
    Point origin;
    drawn->GetSize(size);
    drawn->GetAnimation()->GetOrigin(origin);
    area = {origin.x, -origin.y - size.height, size.width, size.height};
    isSmall = std::abs(size.width * scale.x) < Fingertip && std::abs(size.height * scale.y) < Fingertip;
    if (precision == Rectangle || isSmall) return;

    holder = engine::adopt(new engine::Node);
    mask = AlphaTestNode::alphaTestNode({int(size.width), int(size.height)});
    holder->addChild(mask.get());
    mask->setPosition({origin.x, -origin.y});
    drawn->setContentSize(size);
    mask->addChild(drawn);
    mask->removeChild(drawn);
}

Point TouchArea::getMiddle() const {
    return {area.left() + area.size.width / 2, area.bottom() + area.size.height / 2};
}

bool TouchArea::contains(const engine::Node& frame, const Point& point) const {
    if (area.size.width <= 0 || area.size.height <= 0) return false;
    if (isSmall) {
        const Point way = point - frame.toWorld(getMiddle());
        return std::hypot(way.x, way.y) < Fingertip;
    }
    const Point inside = frame.toLocal(point);
    return mask ? mask->testPoint({inside.x, inside.y}) : area.contains(inside);
}
