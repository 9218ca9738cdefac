#pragma once

#include "game/core/custom_timer.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"

/// The time that is left until a moment on the server's clock.
class GUICountdown : public GUILabel {
public:
    explicit GUICountdown(double end)
        : GUILabel(textFor(int(end - core::services().serverTime())), Gui::Default::Font::normal()) {
        setColor(Gui::Kit::Brown);
        timer.init(end);
        timer.setOnTimerFunction([this](int seconds) { setString(textFor(seconds)); });
    }

    void update(float dt) override {
        timer.update();
        GUILabel::update(dt);
    }

private:
    static std::string textFor(int seconds) { return Utils::secondsToStr(seconds, false, 2); }

    CustomTimer timer;
};
