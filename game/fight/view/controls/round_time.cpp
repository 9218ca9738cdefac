#include "game/fight/view/controls/round_time.h"

#include <algorithm>
#include <cmath>

#include "game/core/events.h"
#include "game/core/services.h"
#include "game/fight/fight_model.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/timer.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Yellow{255, 255, 0};

}  // namespace

GUIRoundTime::GUIRoundTime()
    : timer(GUITimer::timerWithText("", Font::hugeOutlined())),
      caption(createLabel(TRANSLATE("до конца хода"), Yellow, Font::normalOutlined())),
      closedLabel(createLabel(TRANSLATE("бой закрыт"), Yellow, Font::normalOutlined())) {
    timer->setTextColor(Yellow);
    timer->setTimeFormat(GUITimer::MinutesSeconds);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    stack(this, {caption, timer, closedLabel});
    setIsAutoWidth(false)->setIsAutoHeight(false);
    setAlpha(0);
    checkFightClosed();
    FightModel::shared()->addEventListener(EvtFightInfo, EventListener::weakFromThis());
}

void GUIRoundTime::start(double turnEnd, float alpha) {
    setAlpha(alpha);
    end = turnEnd;
    timer->setTime(timeLeft());
    timer->startTime(true);
}

double GUIRoundTime::timeLeft() const { return std::max(0., end - core::services().serverTime()); }

/// Here no time passes while another application is in front; the server tells it afterwards.
void GUIRoundTime::update(float dt) {
    if (timer->isRunning() && std::abs(timer->getTime() - timeLeft()) > 1) timer->setTime(timeLeft());
    GUIFrame::update(dt);
}

void GUIRoundTime::stop() {
    setAlpha(0);
    timer->stopTime();
}

void GUIRoundTime::setAlpha(float alpha) {
    timer->setTextOpacity(int(alpha * 255));
    caption->setOpacity(int(alpha * 255));
}

/// On a battleground everybody knows.
void GUIRoundTime::checkFightClosed() {
    const FightModel& fight = *FightModel::shared();
    closedLabel->setIsVisible(fight.getClosed() && fight.getBgInfo().empty());
}

void GUIRoundTime::onEvent(Evt, EventDispatcher&, const EventParams&) { checkFightClosed(); }
