#pragma once

#include "game/gui/widgets/frame.h"

#include "game/screens/main/game_window.h"

namespace Gui::Notification {

namespace Item {
class Frame;
}

/// The strip of notices above the bars of the game screen. It shows the newest ones, with the newest on top;
/// during a fight they all wait.
class ItemsFrame : public GUIFrame, public GameWindow {
public:
    /// limit: how many are shown at once.
    explicit ItemsFrame(unsigned limit);

    void addNotificationItem(Item::Frame* item);
    void removeNotificationItem(Item::Frame* item);
    void play();
    void pause();
    void setFightMode(bool fight) override { fight ? pause() : play(); }

private:
    void restate();

    int limit;
    bool isPaused = true;
};

}  // namespace Gui::Notification
