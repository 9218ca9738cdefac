/*
 * Declares the window that holds the character panel and the bag side by side and hands out both.
 */
#pragma once

#include "game/gui/widgets/window.h"
#include "game/screens/main/game_window.h"

class GUIBag;
class GUIUserInfo;

/// The player's character beside his bag.
class GUIPersWindow : public GUIWindow2, public GameWindow {
public:
    static GUIPersWindow* persWindow();
    GUIPersWindow();

    GUIBag* getBag() const { return bag; }
    GUIUserInfo* getUserInfo() const { return userInfo; }
    /// Of the bag.
    void selectFirstTab();

    void onOpen() override;
    void onClose() override;
    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override;

private:
    // Both are made in the constructor and added as children there.
    GUIBag* bag;
    GUIUserInfo* userInfo;
};
