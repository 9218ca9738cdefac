/*
 * Tells the time, from one stored value while the clock is held and from the system otherwise.
 * Held time moves only in pass(), which calls onPassed after the step, so the callback already
 * sees the new time. When not held, now() counts from the steady clock, so its points can't be
 * compared with timeOfDay() or with points taken while held.
 */
#include <sys/time.h>

#include <cmath>
#include <optional>
#include <utility>

#include "engine/clock.h"
#include "engine/types.h"

namespace engine {

namespace {

struct Held {
    std::chrono::microseconds sinceEpoch;
    std::function<void()> onPassed;
};

std::optional<Held>& held() {
    static std::optional<Held> instance;
    return instance;
}

// Rounds to the nearest: a step of 1/60 s becomes 16667, not 16666.
std::chrono::microseconds inMicroseconds(double seconds) {
    return std::chrono::microseconds(std::llround(seconds * 1e6));
}

}  // namespace

Clock::time_point Clock::now() {
    if (held()) return time_point(held()->sinceEpoch);
    const auto time = std::chrono::steady_clock::now().time_since_epoch();
    return time_point(std::chrono::duration_cast<duration>(time));
}

void Clock::hold(double timeOfDay, std::function<void()> onPassed) {
    held() = {inMicroseconds(timeOfDay), std::move(onPassed)};
}

void Clock::release() { held().reset(); }

bool Clock::isHeld() { return held().has_value(); }

void Clock::pass(double seconds) {
    if (!held()) return;
    held()->sinceEpoch += inMicroseconds(seconds);
    held()->onPassed();
}

TimeValue timeOfDay() {
    if (held()) {
        const long long time = held()->sinceEpoch.count();
        return {long(time / 1'000'000), long(time % 1'000'000)};
    }
    timeval now;
    gettimeofday(&now, nullptr);
    return {now.tv_sec, now.tv_usec};
}

}  // namespace engine
