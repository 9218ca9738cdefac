#pragma once

#include <functional>
#include <optional>

#include "game/gui/widgets/frame.h"
#include "game/gui/widgets/sight.h"

/// The frame that hears of touches first. It sees to it that a tap means what the player saw: what has come
/// under the finger a moment ago isn't clicked, unless his last tap elsewhere has brought it. All else that a
/// finger does begins at once.
class GUIRootFrame : public GUIFrame {
public:
    void update(float dt) override;
    bool touchesBegan(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesMoved(engine::TouchSet* touches, engine::Event* event) override;
    bool touchesEnded(engine::TouchSet* touches, engine::Event* event) override;

    /// For what his last tap asks for, and what comes only with an answer or its picture. Call the result
    /// right before: if he hasn't tapped anything else since, he expects it.
    std::function<void()> awaitEffect();
    /// For what he wants only once however often he taps: whether he has tapped on at one place since then,
    /// without a look in between. isUnseen: what he waited for is hardly there, so he can't have looked
    /// however slowly he taps. The latest tap takes the place of that one.
    bool hasTappedOn(long& since, bool isUnseen = false) const;

protected:
    /// He can't have meant what he taps.
    bool isTooEarly() const { return tooEarly; }
    /// Without a look at what his last tap has done.
    bool isTappingOn() const { return firstInRow < taps; }

private:
    Gui::Sight sight;
    std::optional<engine::Point> lastTap;
    bool tooEarly = false;
    float sinceTap = 0;
    long taps = 0, firstInRow = 0, firstHere = 0;
};
