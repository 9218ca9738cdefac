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
    /// without a look in between. The latest tap takes the place of that one.
    bool hasTappedOn(long& since) const { return isInRow(since, firstInRow); }
    /// The same for taps as slow as those of somebody who waits.
    bool hasTriedOn(long& since) const { return isInRow(since, firstTry); }

protected:
    /// He can't have meant what he taps.
    bool isTooEarly() const { return tooEarly; }
    /// Without a look at what his last tap has done.
    bool isTappingOn() const { return firstInRow < taps; }

private:
    bool isInRow(long& since, long first) const;

    Gui::Sight sight;
    std::optional<engine::Point> lastTap;
    bool tooEarly = false;
    float sinceTap = 0;
    long taps = 0, firstInRow = 0, firstTry = 0;
};
