#pragma once

#include <string>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

class GUILabel;
class GUIWindow2;

/// Tells the player why he waits, and what he can do meanwhile.
class GUIFightPopups : public GUIFrame, public EventListener {
public:
    static GUIFightPopups* fightPopups(int width) { return engine::create<GUIFightPopups>(width); }
    explicit GUIFightPopups(int width);

    /// In reserve or dead, as long as he has no opponent.
    void checkNearPairMode();
    void showObsInfoWindow();
    /// The fight is over, and its results will come.
    void showWaitingResult();
    void hideWindow();

    void setWidthAndHeight(int width, int height) override;
    void update(float dt) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void showStatus(const std::string& text);
    void showWindow(const std::string& title, const std::string& text);
    /// What a dead player can do, in words; the controls hear of it.
    std::string offerToDead();
    void onOppNew(const EventParams& params);

    GUILabel* status;
    GUIWindow2* window;
    GUILabel* message;
    bool isLow = false;     // the window leaves no room above itself
    float resultDelay = 0;  // seconds
};
