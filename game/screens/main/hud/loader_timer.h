#pragma once

#include <boost/function.hpp>
#include <string>

#include "game/gui/widgets/frame.h"

class GUILabel;

/// What the player waits for, below the gear that turns, and how many seconds are left.
class GUILoaderTimer : public GUIFrame {
public:
    GUILoaderTimer();

    /// endTime: in server time; 0 when nobody knows.
    void setTitle(const std::string& title, double endTime);
    /// Called once at the end time, after the loader is gone. Closing the timer drops it.
    void setTimeOutFunc(const boost::function<void()>& function) { timeOutFunc = function; }

    void update(float dt) override;
    void onClose() override;

private:
    void refresh();

    GUILabel* titleLabel;
    GUILabel* timeLabel;
    double endTime = 0;
    boost::function<void()> timeOutFunc;
    float tick = 1;  // seconds until the time is refreshed
};
