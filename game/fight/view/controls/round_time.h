#pragma once

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

class GUILabel;
class GUITimer;

/// How long the turn lasts, and whether somebody else may join the fight.
class GUIRoundTime : public GUIFrame, public EventListener {
public:
    static GUIRoundTime* roundTime() { return engine::create<GUIRoundTime>(); }
    GUIRoundTime();

    /// end: in server time. alpha: from 0 to 1.
    void start(double end, float alpha);
    void stop();
    void setAlpha(float alpha);
    void checkFightClosed();

    void update(float dt) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    double timeLeft() const;

    double end = 0;
    GUITimer* timer;
    GUILabel* caption;
    GUILabel* closedLabel;
};
