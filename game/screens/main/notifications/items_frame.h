#pragma once

#include <string>

#include "game/gui/widgets/frame.h"
#include "game/screens/main/game_window.h"

namespace Gui::Notification {

namespace Item {
class Frame;
}

/// The strip of notices above the bars of the game screen. It shows the newest ones that it has room for,
/// with the newest on top; during a fight they all wait. While there is one of the foreground among them, it
/// stands over the open windows.
class ItemsFrame : public GUIFrame, public GameWindow {
public:
    /// limit: how many are shown at once.
    explicit ItemsFrame(unsigned limit);

    /// Not one that has closed already: what it tells of is over.
    void addNotificationItem(Item::Frame* item);
    void removeNotificationItem(Item::Frame* item);
    /// The notice about that; null when there is none.
    Item::Frame* findNotificationItem(const std::string& key) const;
    void play();
    void pause();
    void setFightMode(bool fight) override { fight ? pause() : play(); }
    void setWidthAndHeight(int width, int height) override;
    /// Shows those that it has room for now.
    void restate();

private:
    int limit;
    bool isPaused = true;
};

}  // namespace Gui::Notification
