#include "game/screens/main/hud/loader_timer.h"

#include <algorithm>
#include <utility>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/screens/main/main_gui.h"

/// Seconds after the end in which the server may still say that it is over. Its word can get lost.
static constexpr double Patience = 10;

GUILoaderTimer::GUILoaderTimer()
    : titleLabel(GUILabel::labelWithString("", Gui::Default::Font::normalGradient(), 450, Centre)),
      timeLabel(GUILabel::labelWithString("", Gui::Default::Font::normalGradient(), 0, Centre)) {
    setLayout(Column, 5)->setIsAutoWidth(true)->setIsAutoHeight(true);
    addWidget(timeLabel)->addWidget(titleLabel);
    close();
}

void GUILoaderTimer::setTitle(const std::string& title, double time) {
    endTime = time;
    titleLabel->setString(title);
    timeLabel->setString("");
}

void GUILoaderTimer::update(float dt) {
    if (getIsOpen() && (tick -= dt) <= 0) {
        tick = 1;
        refresh();
    }
    GUIFrame::update(dt);
}

void GUILoaderTimer::refresh() {
    const double left = endTime - core::services().serverTime();
    if (left >= 1) {
        const int seconds = int(std::min(left, 1e9));
        return timeLabel->setString("(" + std::to_string(seconds) + " " + TRANSLATE("сек.") + ")");
    }
    timeLabel->setString("(" + TRANSLATE("еще чуть-чуть") + ")");
    if (!timeOutFunc) {
        if (endTime > 0 && left < -Patience) World::sharedInstance()->gui()->hideLoader();
        return;
    }
    const auto onTimeOut = std::exchange(timeOutFunc, {});  // it may show the next loader
    World::sharedInstance()->gui()->hideLoader();
    onTimeOut();
}

void GUILoaderTimer::onClose() {
    timeOutFunc.clear();
    GUIFrame::onClose();
}
