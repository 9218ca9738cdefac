#include "game/windows/social/arena/arena_widget.h"

#include <algorithm>
#include <utility>

#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/queues.h"
#include "game/events/records/queue_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/screens/main/hud/goal_pointer.h"
#include "game/windows/social/arena/queue_rules.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

static constexpr int TextLeft = 96, Dimmed = 128;

GUIArenaWidget* GUIArenaWidget::arenaWidget(const UserQueue& queue, int width) {
    return engine::create<GUIArenaWidget>(queue, width);
}

GUIArenaWidget::GUIArenaWidget(const UserQueue& queue, int width)
    : GUIFrame(width, 0),
      startLabel(createLabel("", ButtonBrown, Font::normal())),
      queueLabel(createLabel("", ButtonBrown, Font::normal())),
      check(GUISprite::spriteWithName("static/data/gui/greenCheckCircle.png")),
      pointer(ActionPointer::actionPointer(ActionPointer::Left)) {
    setId(int(queue.queueId));
    setClientMargin(TextLeft, 8, 4, 8)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Column);
    Tileset* const skin =
        addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Button::yellowGradient2()));
    skin->setOpacity(Dimmed);
    const QueueTpl& tpl = *templateOf(queue);
    GUILabel* const title = createText(tpl.getTitle(), getClientWidth(), GUIWidget::Left, Font::normalBold());
    title->setColor(ButtonBrown);
    startLabel->setIsVisible(!isInstance(queue));
    stack(this, {title, startLabel, queueLabel});
    const int lines = title->getHeight() + 2 * createLabel("0", ButtonBrown, Font::normal())->getHeight();
    setHeight(std::max(skin->getTilesetHeight(), lines + getClientTop()));

    const auto pin = [this](GUIWidget* widget, int x, int y, int place, int z) {
        widget->setIsPined(true);
        widget->setPosition(x, y, place);
        addWidget(widget, z);
    };
    const std::string& thumbnail = Image::m_retina ? tpl.getThumbnailRetina() : tpl.getThumbnail();
    pin(GUILazySprite::lazySprite(thumbnail, Image::m_retina), 2, getHeight() / 2,
        Place::Left | Place::CentreY, 0);
    pin(check, 10, 10, Place::Centre, 1);
    pin(pointer, getWidth() + 10, getHeight() / 2 - 4, Place::Left | Place::CentreY, 1);
    updateQueueData(queue);
}

void GUIArenaWidget::updateQueueData(const UserQueue& queue) {
    isSigned = queue.updated;
    check->setIsVisible(isSigned);
    queueLabel->setIsVisible(isSigned);
    queueLabel->setString(describeQueueLength(getQueueLengthInfo(queue)));
    updateCooldownField(queue);
    refreshPointer();
}

void GUIArenaWidget::updateCooldownField(const UserQueue& queue) {
    const int seconds = secondsToStart(queue);
    if (!startLabel->getIsVisible() || std::exchange(shownSeconds, seconds) == seconds) return;
    startLabel->setString(Vesko::format(TRANSLATE("Старт через %s"), Utils::secondsToStr(seconds, false, 2)));
}

void GUIArenaWidget::setHilight(const TargetObjectVO& target) {
    goal = target;
    refreshPointer();
}

void GUIArenaWidget::setIsSelected(bool selected) {
    GUIFrame::setIsSelected(selected);
    getTileset(0)->setOpacity(selected ? 255 : Dimmed);
    refreshPointer();
}

void GUIArenaWidget::refreshPointer() {
    const bool isShown = goal.getId() == getId() && !getIsSelected() && !isSigned;
    if (isShown != pointer->getIsVisible())
        isShown ? GoalPointer::show(*pointer, goal) : GoalPointer::hide(*pointer);
}
