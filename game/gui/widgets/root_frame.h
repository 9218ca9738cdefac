#pragma once

#include <optional>

#include "engine/touch.h"
#include "game/gui/widgets/frame.h"

/// The frame that hears of touches first. It sees to it that a tap means what the player saw: who taps a
/// button twice doesn't tap what has taken its place meanwhile. Drags go on at once.
class GUIRootFrame : public GUIFrame {
public:
    void update(float dt) override;
    bool touchesBegan(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesMoved(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesEnded(engine::TouchSet* touches, engine::Event* event) override;

protected:
    /// Nobody hears of the touch, unless it becomes a drag.
    bool isHeldBack() const { return heldBack.has_value(); }

private:
    bool isTooEarly(const engine::Point& point);
    void look();
    void letGo(engine::Event* event);

    std::optional<engine::Point> lastTap;
    // What lay there, and what does now; only compared.
    const GUIWidget *tapped = nullptr, *seen = nullptr;
    double lastLook = 0, changed = 0;  // by the server's clock
    std::optional<engine::TouchSet> heldBack;
};
