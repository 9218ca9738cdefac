#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/types.h"

class GUIWidget;

namespace Gui {

/// A widget, and the part of the screen where it takes touches.
struct Touchable {
    engine::Rect place;
    std::weak_ptr<GUIWidget> widget;
    long meaning;
};

/// What the player has seen: what lay where on the screen in the last moment.
class Sight {
public:
    /// In seconds: who taps faster doesn't look in between.
    static constexpr float BetweenTaps = 0.7;
    /// So long does he who waits for something wait for the effect of each tap.
    static constexpr float BetweenTries = 1.5;

    /// With each frame, when all has changed that does.
    void update(GUIWidget& screen, float dt);
    /// He has done something: what the next frames bring he expects.
    void expectEffect();
    /// He can't have meant what a touch there would reach now: a moment ago something else lay there.
    /// sinceTap: in seconds, when he has just tapped there. That may have been his own doing, and who goes on
    /// tapping means what he began with.
    bool isNew(GUIWidget& screen, const engine::Point& point, std::optional<float> sinceTap);

private:
    struct Look {
        double time;
        std::vector<Touchable> things;  // the topmost comes last
    };

    std::vector<Look> looks;        // the oldest comes first
    std::vector<Touchable> known;   // what lay there when he began to tap
    double time = 0, expected = 0;  // in seconds
    int effectFrames = 0;
};

}  // namespace Gui
