#pragma once

#include <string>
#include <utility>

#include "game/core/custom_timer.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"

/// A text that ends with the time left until a moment on the server's clock, wrapped as a whole.
class GUICountdown : public GUILabel {
public:
    GUICountdown(std::string words, double end, int width, int alignment)
        : GUILabel("", Gui::Default::Font::normal()),
          what(std::move(words)),
          lineWidth(width),
          alignment(alignment) {
        setColor(Gui::Kit::Brown);
        show(int(end - core::services().serverTime()));
        timer.init(end);
        timer.setOnTimerFunction([this](int seconds) { show(seconds); });
    }

    void update(float dt) override {
        timer.update();
        GUILabel::update(dt);
    }

private:
    void show(int seconds) {
        setStringWithAlign(what + " " + Utils::secondsToStr(seconds, false, 2), lineWidth, alignment);
    }

    std::string what;
    int lineWidth, alignment;
    CustomTimer timer;
};
