/*
 * Shows a position on a rail and turns touches on it into reports to the delegate. Changes of
 * length, size and position all end in setScrollPosition(), which creates the slider when it is
 * first needed, then sizes and places it. Vertical coordinates count up from the bottom while
 * positions count from the top, so the vertical branches turn the value round. A granulated bar
 * has a slot for each position and sets its own position before it reports; a plain one reports
 * drags and leaves its position to the owner. Without a delegate, touches do nothing.
 */
#include "game/gui/lists/scroll.h"

#include <algorithm>
#include <cstdint>

#include "game/gui/kit/look.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"

namespace Scroller = Gui::Default::Tileset::Scroller;

namespace {

const std::string Folder = "static/data/gui/tilesets/scroll/";

std::string railSkin(bool vertical, bool granulated) {
    if (vertical) return Folder + "VRail";
    return granulated ? Scroller::horizScrollerBg() : Folder + "HRail";
}

std::string slotSkin(bool vertical) {
    return vertical ? Folder + "VRail" : Scroller::horizScrollerPageSlot();
}

std::string sliderSkin(bool vertical, bool granulated) {
    if (vertical) return Folder + "VSlide";
    return granulated ? Scroller::horizScrollerSeek() : Folder + "HSlide";
}

}  // namespace

GUIScroll* GUIScroll::createScroll(bool vertical, bool granulated, int railOpacity) {
    return engine::create<GUIScroll>(vertical, granulated, railOpacity);
}

GUIScroll::GUIScroll(bool vertical, bool granulated, int railOpacity)
    : vertical(vertical), granulated(granulated) {
    Tileset* const rail = addTileset(Tileset::tilesetWithPattern(0, railSkin(vertical, granulated)));
    rail->setOpacity(railOpacity);
    if (vertical) {
        setWidthAndHeight(GUISprite::spriteWithName(Folder + "VSlideB.png")->getWidth(), 0);
    } else {
        setWidthAndHeight(0, rail->getTilesetHeight());
    }
    setLayout(vertical ? Column : Row);
}

// AutoHide starts hidden as well: the bar comes up with the next setScrollPosition() that has at
// least two positions to show.
void GUIScroll::setScrollMode(Mode newMode) {
    mode = newMode;
    setIsHidden(mode != Shown);
}

void GUIScroll::setScrollLength(int newLength) {
    length = std::max(newLength, 1);
    if (granulated) addSlots();
    // Brings the position back into the new range: at position 9 of 10, a new length of 4 gives
    // position 3.
    setScrollPosition(position);
}

void GUIScroll::addSlots() {
    // The slider goes with the old slots, so its pointer must be cleared; setScrollPosition() then
    // makes a new one.
    removeAllWidgets();
    slider = nullptr;
    for (int i = 0; i < length; ++i) {
        GUIWidget* const slot = GUIWidget::widget();
        Tileset* const skin = slot->addTileset(Tileset::tilesetWithPattern(0, slotSkin(vertical)));
        if (vertical) {
            slot->setWidthAndHeight(skin->getTilesetWidth(), getHeight() / length);
        } else {
            slot->setWidthAndHeight(getWidth() / length, skin->getTilesetHeight());
        }
        slot->setDelegate(this, 0);
        addWidget(slot);
    }
}

void GUIScroll::addSlider() {
    slider = GUIWidget::widget();
    slider->addTileset(Tileset::tilesetWithPattern(0, sliderSkin(vertical, granulated)));
    slider->setIsPined(true);
    slider->setDelegate(this, 0);
    addWidget(slider, 1);
}

void GUIScroll::setScrollPosition(int newPosition) {
    position = std::clamp(newPosition, 0, length - 1);
    if (length < 2) return;
    if (!slider) addSlider();
    // Asked at each placing, so a delegate that is set later makes the slider movable only after
    // the next change of position, length or size.
    const bool movable = getDelegate() != nullptr;
    vertical ? slider->setIsMovableY(movable) : slider->setIsMovableX(movable);

    int size = railLength() / length;
    if (!granulated) {
        const Tileset& skin = *slider->getTileset(0);
        // A plain slider is at least as long as its picture: 200 points for 50 positions would
        // leave it only 4.
        size = std::max(size, vertical ? skin.getTilesetHeight() : skin.getTilesetWidth());
    }
    // The free room is shared among the length - 1 steps: on a rail of 200 with 5 positions and a
    // slider of 40, position 2 gives 2 * 160 / 4 = 80. The product is taken in 64 bits, as a long
    // list could overflow an int.
    const int way = int(int64_t(position) * (railLength() - size) / (length - 1));
    if (vertical) {
        slider->setWidthAndHeight(getWidth(), size);
        slider->setPosition(0, getHeight() - way - size, Place::BottomLeft);
    } else {
        slider->setWidthAndHeight(size, getHeight());
        slider->setPosition(way, 0, Place::BottomLeft);
    }
    if (mode != AutoHide) return;
    setIsHidden(false);
    shownFor = 0;
}

void GUIScroll::update(float dt) {
    if (mode == AutoHide && !getIsHidden()) {
        shownFor += dt;
        if (shownFor > showTime + hideTime) setIsHidden(true);
    }
    GUIFrame::update(dt);
}

void GUIScroll::setWidthAndHeight(int width, int height) {
    const engine::Size before = getWidthAndHeight();
    GUIFrame::setWidthAndHeight(width, height);
    // Slots and slider are measured from the rail, so a new size rebuilds them; the same size
    // again costs nothing.
    if (getWidthAndHeight() != before) setScrollLength(length);
}

// Slots answer to clicks only. A granulated slider follows the finger and settles on the nearest
// position when it is let go.
void GUIScroll::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (!getDelegate()) return;
    if (sender != slider) {
        if (action == Click) choose(*sender);
        return;
    }
    if (action == Drag) onSliderDragged();
    if (action == TouchEnded && granulated) choose(*slider);
}

void GUIScroll::onSliderDragged() {
    const int room = railLength() - (vertical ? slider->getHeight() : slider->getWidth());
    // A slider longer than the rail has no room; the upper bound is kept at 0, since std::clamp
    // needs it no lower than the lower one.
    const int at = std::clamp(vertical ? slider->getBottom() : slider->getLeft(), 0, std::max(room, 0));
    vertical ? slider->setPosition(slider->getLeft(), at, Place::BottomLeft)
             : slider->setPosition(at, slider->getBottom(), Place::BottomLeft);
    const int atFarEnd = room > 0 && at == room;
    report(ScrollDragged, vertical ? 1 - atFarEnd : atFarEnd);
}

/// The slot itself, or the one under the middle of the slider.
void GUIScroll::choose(const GUIWidget& slot) {
    const int size = vertical ? slot.getHeight() : slot.getWidth();
    // With more positions than points, a slot has no size to divide by.
    if (size <= 0) return;
    // Half a size is added to round to the nearest slot: with slots of 40, a slider let go at 95
    // gives (95 + 20) / 40 = 2. In a vertical bar of 5, slot 1 from the bottom is position 3.
    const int fromStart = ((vertical ? slot.getBottom() : slot.getLeft()) + size / 2) / size;
    setScrollPosition(vertical ? length - 1 - fromStart : fromStart);
    report(ScrollChosen, position);
}

void GUIScroll::report(int action, int param) {
    if (GUIWidget* const owner = getDelegate()) owner->addWidgetAction(this, getDelegateId(), action, param);
}
