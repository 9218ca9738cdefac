#include "game/windows/professions/farm/farm_item_cell.h"

#include "game/gui/kit/button.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/sprite.h"

namespace {

constexpr int AboveAll = 10;

}  // namespace

GUIFarmItemCell::GUIFarmItemCell(const std::string& place)
    : GUIItemCell("static/data/gui/userInfo/cellBig.png", place) {}

void GUIFarmItemCell::setLock(bool locked) {
    if (!lock && locked) {
        lock = GUISprite::spriteWithName("static/data/gui/icons/bigLock.png");
        lock->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
        addWidget(lock, AboveAll);
    }
    if (lock) lock->setIsVisible(locked);
}

void GUIFarmItemCell::setMarked(bool marked, const boost::function<void()>& onMarker) {
    if (marked == isMarked()) return;
    setIsStill(!marked);  // the marker swings
    if (!marked) {
        removeWidget(marker, true, true);
        marker = nullptr;
        return;
    }
    auto* const pointer =
        engine::create<Gui::Button::ActionAdapter::Widget<ActionPointer>>(onMarker, ActionPointer::Down);
    pointer->setIsPined(true);
    pointer->setIcon("static/data/gui/follow/useActionIcon.png");
    pointer->playAnim();
    pointer->setPosition(getWidth() / 2, getHeight(), Place::CentreX | Place::Bottom);
    addWidget(pointer, AboveAll + 1);
    marker = pointer;
}
