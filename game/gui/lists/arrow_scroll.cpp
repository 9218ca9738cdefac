/*
 * Joins a scroll bar, two arrow buttons and a page label into one pager and keeps them in step.
 * Positions count from zero, while the label counts from one. A click on an arrow goes through
 * onWidgetAction() to turnBy(), and a move of the bar arrives as an action of its own; both end in
 * report(), which passes ScrollChosen to the owner. The setters refresh the label but report
 * nothing themselves.
 */
#include "game/gui/lists/arrow_scroll.h"

#include "game/core/format.h"
#include "game/core/services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"

GUIArrowScroll* GUIArrowScroll::crearteArrowScroll(bool vertical, bool granulated) {
    return engine::create<GUIArrowScroll>(vertical, granulated);
}

GUIArrowScroll::GUIArrowScroll(bool vertical, bool granulated) {
    // A vertical one ends here with its widget pointers still null, so the other methods must test
    // scroll or page before they use them.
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
    // 1 keeps the picture as it is and -1 mirrors it, so one file serves both arrows.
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
        // Two gaps lie between the three parts. With arrows 30 wide, a space of 10 and margins of
        // 6, a width of 300 leaves the bar 300 - 80 - 12 = 208.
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
    if (action != Click && action != DoubleClick) return;
    if (sender == previous) turnBy(-1);
    if (sender == next) turnBy(1);
}

void GUIArrowScroll::turnBy(int pages) {
    const int before = getScrollPosition();
    setScrollPosition(before + pages);
    // Compares with the position read back, so a turn that the bar doesn't take tells the owner
    // nothing.
    if (getScrollPosition() != before) report(ScrollChosen, getScrollPosition());
}

void GUIArrowScroll::report(int action, int param) {
    if (GUIWidget* const owner = getDelegate()) owner->addWidgetAction(this, getDelegateId(), action, param);
}
