#pragma once

#include <functional>

/// Counts down to a moment on the server's clock. Its owner calls update() in every frame.
class CustomTimer {
public:
    void init(double endTime);
    void stop();
    void update();
    bool isActive() const { return remaining >= 1; }

    /// Gets the seconds left, each time that they change.
    void setOnTimerFunction(std::function<void(int)> function) { onTimer = std::move(function); }
    void setOnCompleteTimerFunction(std::function<void()> function) { onComplete = std::move(function); }

private:
    std::function<void(int)> onTimer;
    std::function<void()> onComplete;
    double endTime = 0;
    int remaining = 0;
};
