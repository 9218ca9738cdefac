#pragma once

#include <chrono>
#include <functional>

namespace engine {

/// The time that the game lives by. Whoever tests it holds the clock: then no time passes but what he lets
/// pass, however long a frame takes.
class Clock {
public:
    using duration = std::chrono::microseconds;
    using rep = duration::rep;
    using period = duration::period;
    using time_point = std::chrono::time_point<Clock>;
    static constexpr bool is_steady = true;

    static time_point now();

    /// From this time of day on, in seconds since 1970. onPassed: hears of each step, when it has been made.
    static void hold(double timeOfDay, std::function<void()> onPassed);
    static void release();
    static bool isHeld();
    /// Lets time pass. A clock that nobody holds goes by itself.
    static void pass(double seconds);
};

}  // namespace engine
