#include "game/gui/kit/resting_frame.h"

#include "engine/screen.h"
#include "engine/touch.h"
#include "game/gui/game_services.h"

namespace {

constexpr float Moment = 0.7;  // seconds

}  // namespace

GUIRestingFrame::GUIRestingFrame(int space) {
    setLayout(Row, space)->setIsAutoWidth(true)->setIsAutoHeight(true);
}

void GUIRestingFrame::restFor(long command) {
    if (command <= 0) return;
    ++resting;
    Gui::game().whenAnswered(command, [this, alive = getWeak()] {
        if (!alive.expired()) --resting;
    });
}

void GUIRestingFrame::update(float dt) {
    sinceVainTouch += dt;
    GUIFrame::update(dt);
}

/// A touch is taken all the same: nothing behind the buttons hears of it. Who taps on when the answer comes
/// hasn't seen yet which buttons are there now.
bool GUIRestingFrame::touchesBegan(engine::TouchSet* touches, engine::Event* event) {
    if (!isResting() && sinceVainTouch >= Moment) return GUIFrame::touchesBegan(touches, event);
    if (!isShown() || !isIntersect(engine::Screen::shared().toScene(touches->any().location))) return false;
    sinceVainTouch = 0;
    return true;
}
