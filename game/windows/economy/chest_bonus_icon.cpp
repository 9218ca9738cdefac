#include "game/windows/economy/chest_bonus_icon.h"

#include <algorithm>
#include <utility>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;

namespace {

constexpr engine::Rgb Grey{128, 128, 128}, White{255, 255, 255};

OnlineBonus& bonus() { return World::sharedInstance()->user()->onlineBonus; }

/// Whole seconds; 0 when the player can take it.
int getTimeLeft() { return int(std::clamp(bonus().time - core::services().serverTime(), 0., 1e9)); }

}  // namespace

GUIChestBonusIcon* GUIChestBonusIcon::create() { return engine::create<GUIChestBonusIcon>(); }

GUIChestBonusIcon::GUIChestBonusIcon()
    : opened(GUISprite::spriteWithName("static/data/gui/onlineBonus/chestOpened.png")),
      closed(GUISprite::spriteWithName("static/data/gui/onlineBonus/chestClosed.png")),
      timeLabel(createLabel("", Brown, Gui::Default::Font::smallBold())) {
    setDelaydOpenAfterFight(true);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    closed->setIsVisible(false);
    timeLabel->setIsPined(true);
    addWidget(opened)->addWidget(closed)->addWidget(timeLabel, 1);
    timeLabel->setPosition(getClientWidth() / 2, 7, Place::Centre);
    setDelegate(this, 0);
    follow({EvtUserBonusChanged});
}

void GUIChestBonusIcon::onNews(Evt, const EventParams&) { open(); }

void GUIChestBonusIcon::update(float dt) {
    if (getTimeLeft() != secondsLeft) refresh();
    Showing::update(dt);
}

void GUIChestBonusIcon::fill() {
    secondsLeft = getTimeLeft();
    setMeaning(secondsLeft > 0);  // who taps on to take it asks nothing about the next one
    opened->setIsVisible(!secondsLeft);
    closed->setIsVisible(secondsLeft);
    timeLabel->setString(secondsLeft ? Utils::secondsToStr(secondsLeft, false, 2)
                                     : TRANSLATE("Можно собрать"));
}

void GUIChestBonusIcon::setColor(const engine::Rgb& color) {
    for (GUISprite* const chest : {opened, closed}) chest->setSpriteColor(color);
}

void GUIChestBonusIcon::setIsTouched(bool touched) {
    Showing::setIsTouched(touched);
    setColor(getIsTouched() ? Grey : White);
}

void GUIChestBonusIcon::onWidgetAction(GUIWidget*, int, int action, int) {
    if (action != Click || !getIsOpen()) return;
    if (!getTimeLeft()) return take();
    World::sharedInstance()->gui()->showInfoWindow(
        TRANSLATE("Внимание"), TRANSLATE("Оставайтесь в игре указанное время и вы получите щедрую награду."));
}

/// The next one comes with the player's news.
void GUIChestBonusIcon::take() {
    const double time = std::exchange(bonus().time, 0);
    taking.await(Vesko::Network::Default::Request::getBonus("online"), [=, this](const Reply& reply) {
        if (reply.outcome != Reply::Refused) return;
        bonus().time = time;
        open();
    });
    close();
}
