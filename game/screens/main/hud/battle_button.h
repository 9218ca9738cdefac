#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUILabel;
class GUISprite;

/// The way into the arena. While the player waits in a queue it blinks, and a bubble below it tells how long
/// he still has to.
class GUIBattleButton : public GUIFrame {
public:
    static GUIBattleButton* createBattleButton();
    GUIBattleButton();

    void showTimer();
    void hideTimer();
    /// The upper line of the bubble.
    void setTimer(const std::string& text);
    void setQueueLabel(const std::string& text);
    /// For the bot panel, which stands where the bubble hangs.
    void setBubbleVisible(bool visible);

    void setColor(const engine::Rgb& value);
    void setIsEnabled(bool enabled) override;
    void setIsTouched(bool touched) override;
    void update(float dt) override;

private:
    /// One picture with its caption.
    struct Look {
        GUIFrame* frame;
        GUISprite* picture;
    };

    static Look createLook(const std::string& picture, const std::string& caption);
    GUIFrame* createBubble();
    void applyColor();

    Look idle, waiting, flashing;
    GUILabel* timerLabel = nullptr;
    GUILabel* queueLabel = nullptr;
    GUIFrame* bubble;
    GUIFrame* waitingBox;
    engine::Rgb color;
    bool isWaiting = false, isFlashing = false;
    float untilBlink;
};
