#pragma once

struct TargetObjectVO;

/// What the main screen tells its windows and bars. All other news they hear from the model themselves.
class GameWindow {
public:
    virtual ~GameWindow() = default;

    /// The screen is now that of a fight, or the normal one again.
    virtual void setFightMode(bool /*fight*/) {}

    /// The player has entered the game: all of him is new.
    virtual void onUserInfo() {}
    /// The quest that he follows leads to something in this window.
    virtual void setGoalHilight(const TargetObjectVO& /*target*/) {}
    virtual void removeGoalHilight() {}
};
