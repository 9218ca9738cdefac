/*
 * Builds one window out of the character panel and the bag, lets the bag decide the height, and
 * passes opening and closing on to both.
 */
#include "game/windows/character/pers_window.h"

#include "game/core/services.h"
#include "game/windows/character/character_view_base.h"
#include "game/windows/character/user_info_frame.h"
#include "game/windows/items/bag_frame.h"

GUIPersWindow* GUIPersWindow::persWindow() { return engine::create<GUIPersWindow>(); }

GUIPersWindow::GUIPersWindow() : GUIWindow2(Big) {
    setDefaultSizeAndPlace();
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Row);
    setSuperTitle(TRANSLATE("Персонаж"));
    setIsStayAlone(true);
    bag = GUIBag::createBag(7, isTallScreen() ? 7 : 5, getRightButtonsWidth());
    // The bag comes first: the panel gets the width it leaves over, and both the panel and the
    // window take their height from it.
    userInfo = GUIUserInfo::userInfo(getClientWidth() - bag->getWidth(), bag->getHeight());
    setWidthAndHeight(getWidth(), getClientTop() + getClientBottom() + bag->getHeight());
    addWidget(userInfo)->addWidget(bag);
    setSoundForAction(Opened, "bag.mp3");
}

void GUIPersWindow::selectFirstTab() { bag->selectFirstTab(); }

void GUIPersWindow::onOpen() {
    // Both parts open before the base class is told, and close after it.
    bag->open();
    userInfo->open();
    GUIWindow2::onOpen();
}

void GUIPersWindow::onClose() {
    GUIWindow2::onClose();
    bag->close();
    userInfo->close();
}

void GUIPersWindow::setGoalHilight(const TargetObjectVO& target) { bag->setGoalHilight(target); }
void GUIPersWindow::removeGoalHilight() { bag->removeGoalHilight(); }
