#pragma once

#include <string>

struct TargetObjectVO;

/// What the main screen tells its windows and bars. Each overrides what it shows; that of a single window it
/// hears from the model itself.
class GameWindow {
public:
    virtual ~GameWindow() = default;

    /// The screen is now that of a fight, or the normal one again.
    virtual void setFightMode(bool /*fight*/) {}

    // The player's news.
    /// He has entered the game: all of it is new.
    virtual void onUserInfo() {}
    /// levelUp: he has reached it just now.
    virtual void onUserLevel(long /*level*/, bool /*levelUp*/) {}
    /// A setting that his client keeps on the server is loaded.
    virtual void onUserCustomData(const std::string& /*key*/) {}

    // His quests.
    /// The quest that he follows leads to something in this window.
    virtual void setGoalHilight(const TargetObjectVO& /*target*/) {}
    virtual void removeGoalHilight() {}
};
