#include "game/gui/lists/scroll.h"

#include <algorithm>
#include <cstdint>

#include "game/core/format.h"
#include "game/core/services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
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

void GUIScroll::setScrollMode(Mode newMode) {
    mode = newMode;
    setIsHidden(mode != Shown);
}

void GUIScroll::setScrollLength(int newLength) {
    length = std::max(newLength, 1);
    if (granulated) addSlots();
    setScrollPosition(position);
}

void GUIScroll::addSlots() {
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
    const bool movable = getDelegate() != nullptr;
    vertical ? slider->setIsMovableY(movable) : slider->setIsMovableX(movable);

    int size = railLength() / length;
    if (!granulated) {
        const Tileset& skin = *slider->getTileset(0);
        size = std::max(size, vertical ? skin.getTilesetHeight() : skin.getTilesetWidth());
    }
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
    if (getWidthAndHeight() != before) setScrollLength(length);
}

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
    const int at = std::clamp(vertical ? slider->getBottom() : slider->getLeft(), 0, std::max(room, 0));
    vertical ? slider->setPosition(slider->getLeft(), at, Place::BottomLeft)
             : slider->setPosition(at, slider->getBottom(), Place::BottomLeft);
    const int atFarEnd = room > 0 && at == room;
    report(ScrollDragged, vertical ? 1 - atFarEnd : atFarEnd);
}

/// The slot itself, or the one under the middle of the slider.
void GUIScroll::choose(const GUIWidget& slot) {
    const int size = vertical ? slot.getHeight() : slot.getWidth();
    if (size <= 0) return;
    const int fromStart = ((vertical ? slot.getBottom() : slot.getLeft()) + size / 2) / size;
    setScrollPosition(vertical ? length - 1 - fromStart : fromStart);
    report(ScrollChosen, position);
}

void GUIScroll::report(int action, int param) {
    if (GUIWidget* const owner = getDelegate()) owner->addWidgetAction(this, getDelegateId(), action, param);
}

GUIArrowScroll* GUIArrowScroll::crearteArrowScroll(bool vertical, bool granulated) {
    return engine::create<GUIArrowScroll>(vertical, granulated);
}

GUIArrowScroll::GUIArrowScroll(bool vertical, bool granulated) {
    if (vertical) return;
    previous = addArrow(1);
    GUIFrame* const middle = column(4);
    scroll = GUIScroll::createScroll(false, granulated);
    scroll->setDelegate(this, 0);
    middle->addWidget(scroll);
    addWidget(middle);
    page = GUILabel::labelWithString("Page 1 of 1", Gui::Default::Font::normalBold());
    page->setColor(engine::Rgb{73, 51, 26});
    page->setIsPined(true);
    addWidget(page);
    next = addArrow(-1);
    setLayout(Row, 10)->setIsAutoWidth(true)->setIsAutoHeight(true)->setClientMargin(6, 6, 6, 6);
}

/// The picture points to the left.
GUISpriteButton* GUIArrowScroll::addArrow(float direction) {
    auto* const button = GUISpriteButton::buttonWithName("static/data/gui/scroll/scroll_button_small.png");
    GUISprite* const arrow = GUISprite::spriteWithName("static/data/gui/scroll/scroll_left.png");
    arrow->setSpriteScaleX(direction);
    arrow->setPosition(button->getWidth() / 2, button->getHeight() / 2, Place::Centre);
    button->addChild(arrow, 1);
    button->setDelegate(this, 0);
    addWidget(button);
    return button;
}

void GUIArrowScroll::setScrollLength(int length) {
    if (scroll) scroll->setScrollLength(length);
    refreshScrollLabel();
}

void GUIArrowScroll::setScrollPosition(int position) {
    if (scroll) scroll->setScrollPosition(position);
    refreshScrollLabel();
}

void GUIArrowScroll::refreshScrollLabel() {
    if (!page) return;
    page->setString(Vesko::format(core::services().translate("Страница %i из %i"), getScrollPosition() + 1,
                                  getScrollLength()));
    page->setPosition(getWidth() / 2, 0, Place::CentreX | Place::Bottom);
}

void GUIArrowScroll::setWidthAndHeight(int width, int height) {
    if (scroll) {
        const int arrows = previous->getWidth() + next->getWidth() + 2 * getLayoutSpace();
        scroll->setWidthAndHeight(width - arrows - getClientLeft() - getClientRight(), scroll->getHeight());
    }
    GUIFrame::setWidthAndHeight(width, height);
    refreshScrollLabel();
}

void GUIArrowScroll::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (action == ScrollDragged) report(ScrollDragged, param);
    if (action == ScrollChosen) {
        refreshScrollLabel();
        report(ScrollChosen, param);
    }
    if (action != Click) return;
    if (sender == previous) turnBy(-1);
    if (sender == next) turnBy(1);
}

void GUIArrowScroll::turnBy(int pages) {
    const int before = getScrollPosition();
    setScrollPosition(before + pages);
    if (getScrollPosition() != before) report(ScrollChosen, getScrollPosition());
}

void GUIArrowScroll::report(int action, int param) {
    if (GUIWidget* const owner = getDelegate()) owner->addWidgetAction(this, getDelegateId(), action, param);
}
