#include "game/gui/dialogs/popup.h"

#include <utility>

#include "game/gui/widgets/sprite.h"

namespace Gui {

namespace {

constexpr int ArrowZ = 10;
constexpr int Overlap = 4;     // of the arrow and the content
constexpr int CornerRoom = 6;  // between a corner of the popup and its arrow

/// All points of the popup but its middle.
bool isSide(int place) {
    switch (place) {
        case Place::Left | Place::CentreY:
        case Place::Right | Place::CentreY:
        case Place::CentreX | Place::Top:
        case Place::CentreX | Place::Bottom:
        case Place::Left | Place::Top:
        case Place::Right | Place::Top:
        case Place::Left | Place::Bottom:
        case Place::Right | Place::Bottom: return true;
        default: return false;
    }
}

GUISprite* arrowPicture(bool upright) {
    return GUISprite::spriteWithName(upright ? "static/data/gui/map/back_teleport_arrow_up.png"
                                             : "static/data/gui/map/back_teleport_arrow_right.png");
}

}  // namespace

Popup* Popup::create() { return engine::create<Popup>(); }

Popup::Popup() {
    setIsMoveTopSelected(true);
    setIsPined(true);
    setIsAutoWidth(true)->setIsAutoHeight(true);
}

void Popup::open(GUIWidget* content, GUIWidget* target, int side, bool centerOnTarget, int offset) {
    close();
    removeAllWidgets(false);
    engine::Point touched;
    if (isSide(side)) {
        fill(content, side, offset);
        touched = pointOnTarget(*target, side, centerOnTarget);
    }
    const engine::Point world = target->toWorld(touched);
    const engine::Point point = parent() ? parent()->toLocal(world) : world;
    setPosition(int(point.x), int(point.y), side);
    GUIFrame::open();
}

/// Content and arrow in a row or a column, the arrow on the side of the target.
void Popup::fill(GUIWidget* content, int side, int offset) {
    const bool above = side == (Place::CentreX | Place::Bottom);
    const bool below = side == (Place::CentreX | Place::Top);
    const bool toTheRight = side & Place::Left;
    GUISprite* const picture = arrowPicture(above || below);
    if (above) picture->setSpriteScaleY(-1);
    if (toTheRight) picture->setSpriteScaleX(-1);

    GUIFrame* const arrow = column();
    const int atCorner = above || below || (side & Place::CentreY) ? 0 : CornerRoom;
    if (above) {
        arrow->setClientMargin(0, 0, 0, -Overlap);
    } else if (below) {
        arrow->setClientMargin(0, -Overlap, 0, 0);
    } else {
        arrow->setClientMargin(toTheRight ? 0 : -Overlap, side & Place::Bottom ? atCorner : 0,
                               toTheRight ? -Overlap : 0, side & Place::Top ? atCorner : 0);
    }
    arrow->addWidget(picture);

    content->setCastShadow(false);
    GUIFrame* const holder = column();
    if (above) holder->setClientMargin(offset, 0, 0, 0);
    holder->addWidget(content);

    setLayoutAnchor(side)->setLayout(above || below ? Column : Row);
    const bool arrowFirst = above || toTheRight;
    if (arrowFirst) addWidget(arrow, ArrowZ);
    addWidget(holder);
    if (!arrowFirst) addWidget(arrow, ArrowZ);
}

engine::Point Popup::pointOnTarget(const GUIWidget& target, int side, bool centre) const {
    const int width = target.getWidth(), height = target.getHeight();
    if (side & Place::CentreX) {
        return {float(width / 2), float(centre ? height / 2 : side & Place::Bottom ? height : 0)};
    }
    const int corner = arrowPicture(false)->getHeight() / 2 + CornerRoom;  // level with the target's middle
    const int y = height / 2 + (side & Place::Top ? corner : side & Place::Bottom ? -corner : 0);
    return {float(centre ? width / 2 : side & Place::Left ? width : 0), float(y)};
}

void Popup::onClose() {
    GUIFrame::onClose();
    const auto callback = std::exchange(onCloseCallback, {});  // it may open the popup again
    if (callback) callback();
}

}  // namespace Gui
