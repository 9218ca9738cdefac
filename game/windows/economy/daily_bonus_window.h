#pragma once

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/window.h"
#include "game/net/replies.h"
#include "game/screens/main/game_window.h"

class GUISprite;

/// The gift for coming back each day. It waits until the player takes it.
class GUIDailyBonusWindow : public GUIWindow2, public GameWindow, public EventListener {
public:
    static GUIDailyBonusWindow* createDailyBonusWindow();
    GUIDailyBonusWindow();

    void onDailyBonus();

    void update(float dt) override;
    void updateClosed(float dt) override;
    void onOpen() override;
    void onClose() override;
    void setFightMode(bool fight) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void watchClock();
    void clear();
    void setupWidgets();
    GUIWidget* setupDays(int width) const;
    void setupDecor(GUISprite* ribbon) const;
    void take();

    bool isDue = false;
    double lastLook = 0;  // at the clock of the server
    LatestReply taking;
    GUIFrame* content = nullptr;
};
