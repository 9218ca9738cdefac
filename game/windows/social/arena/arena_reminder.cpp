#include "game/windows/social/arena/arena_reminder.h"

#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/queues.h"
#include "game/events/records/queue_data.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/social/arena/queue_rules.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int ShowBefore = 60, DeclineBefore = 3;  // seconds before the start

/// Unless the player has switched it off.
bool isWanted() {
    const core::Amf* const setting = user().globalSettings.find("showBattleConfirm");
    return !setting || core::as<bool>(*setting);
}

}  // namespace

GUIArenaReminder* GUIArenaReminder::create() { return engine::create<GUIArenaReminder>(); }

GUIArenaReminder::GUIArenaReminder()
    : GUIWindow2(Titled),
      content(column(10)),
      countdownLabel(createLabel("", ButtonBrown, Font::largeBold())) {
    setTitle(TRANSLATE("Сражение"), Centre);
    setIsCloseButton(false);
    setIsForeground(true);
    content->setClientMargin(10, 10, 10, 10);
    GUIFrame* const buttons = row(10);
    buttons->addWidget(createColorButton(TRANSLATE("Подтвердить"), "Green", [this] { answer(true); }))
        ->addWidget(createColorButton(TRANSLATE("Отказаться"), "Red", [this] { answer(false); }));
    GUIFrame* const question = column(10);
    question->setClientMargin(10, 10, 10, 0);
    stack(question, {createLabel(TRANSLATE("Попытка старта через"), ButtonBrown, Font::normalBold()),
                     countdownLabel, buttons});
    setLayoutAnchor(Place::Centre)->setLayout(Column)->setIsAutoWidth(true)->setIsAutoHeight(true);
    stack(this, {content, question});
    setPositionToWinCenter(this, Place::Centre);

    news.onNews = [this](Evt, const EventParams& params) {
        unanswered.erase(eventParam<long>(params, "queueId"));
    };
    Model::sharedInstance()->addEventListener(EvtQueueDeclined, news.weakFromThis());
}

void GUIArenaReminder::updateClosed(float dt) {
    GUIWindow2::updateClosed(dt);
    untilCheck -= dt;
    if (untilCheck > 0) return;
    untilCheck = 1;
    check();
}

void GUIArenaReminder::update(float dt) {
    updateClosed(dt);
    GUIWindow2::update(dt);
}

void GUIArenaReminder::check() {
    const UserQueue* const queue = findUrgent();
    if (!queue) return close();
    const int seconds = secondsToStart(*queue);
    countdownLabel->setString(Utils::secondsToStr(seconds, false, 2));
    if (std::exchange(queueId, queue->queueId) != queue->queueId) setData(*queue);
    if (!isWanted()) return answer(true);
    if (seconds < DeclineBefore) return answer(false);
    if (!World::sharedInstance()->gui()->isFightMode()) open();
}

/// The next battle that begins within a minute. Whoever signs up as late as that needn't be asked; who comes
/// back with a new connection hasn't signed up anew.
const UserQueue* GUIArenaReminder::findUrgent() {
    const UserQueue* urgent = nullptr;
    for (const auto& [id, queue] : user().queues) {
        if (!queue.updated) continue;
        if (secondsToStart(queue) >= ShowBefore) {
            unanswered.insert(id);
        } else if (unanswered.contains(id) && (!urgent || queue.startTime < urgent->startTime)) {
            urgent = &queue;
        }
    }
    return urgent;
}

void GUIArenaReminder::setData(const UserQueue& queue) {
    content->removeAllWidgets();
    const QueueTpl* const tpl = templateOf(queue);
    if (!tpl) return;
    stack(content, {createLabel(tpl->getTitle(), ButtonBrown, Font::large()),
                    GUILazySprite::lazySprite(Image::m_retina ? tpl->getImageRetina() : tpl->getImage(),
                                              Image::m_retina)});
}

void GUIArenaReminder::answer(bool takesPart) {
    unanswered.erase(queueId);
    if (!takesPart) Vesko::Network::Default::Request::queueDecline(queueId);
    close();
}
