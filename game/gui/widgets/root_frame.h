#pragma once

#include <memory>
#include <optional>

#include "engine/touch.h"
#include "game/gui/widgets/frame.h"

namespace Gui {
class Sight;
}

/// The frame that hears of touches first. It sees to it that a tap means what the player saw: what has come
/// under the finger a moment ago doesn't take it, unless his last touch has brought it there. Drags go on at
/// once.
class GUIRootFrame : public GUIFrame {
public:
    GUIRootFrame();
    ~GUIRootFrame() override;

    void update(float dt) override;
    bool touchesBegan(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesMoved(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesEnded(engine::TouchSet* touches, engine::Event* event) override;

protected:
    /// Nobody hears of the touch, unless it becomes a drag.
    bool isHeldBack() const { return heldBack.has_value(); }

private:
    bool isTooEarly(const engine::Point& point);
    void letGo(engine::Event* event);

    std::unique_ptr<Gui::Sight> sight;
    double time = 0, lastLook = 0;  // seconds
    // His last touch shows its effect for some frames: what comes until then he expects.
    int effectFrames = 0;
    double expected = 0;
    std::optional<engine::Point> lastTap;
    std::weak_ptr<GUIWidget> tapped;
    std::optional<engine::TouchSet> heldBack;
};
