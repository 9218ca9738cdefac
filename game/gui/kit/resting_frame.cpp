#include "game/gui/kit/resting_frame.h"

#include "engine/screen.h"
#include "engine/touch.h"
#include "game/gui/game_services.h"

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

/// A touch is taken all the same: nothing behind the buttons hears of it.
bool GUIRestingFrame::touchesBegan(engine::TouchSet* touches, engine::Event* event) {
    if (!isResting()) return GUIFrame::touchesBegan(touches, event);
    return isShown() && isIntersect(engine::Screen::shared().toScene(touches->any().location));
}
