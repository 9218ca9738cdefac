#include "game/core/custom_timer.h"

#include <algorithm>
#include <climits>

#include "game/core/services.h"

namespace {

int wholeSeconds(double seconds) {
    return seconds > 0 ? static_cast<int>(std::min<double>(seconds, INT_MAX - 1)) : 0;
}

double secondsUntil(double time) { return time - core::services().serverTime(); }

}  // namespace

void CustomTimer::init(double time) {
    endTime = time;
    remaining = wholeSeconds(secondsUntil(time));
}

void CustomTimer::stop() {
    endTime = 0;
    remaining = 0;
}

// The functions are called through copies: they may replace themselves.
void CustomTimer::update() {
    if (!isActive()) return;
    const double left = secondsUntil(endTime);
    if (left > 0) {
        const int seconds = wholeSeconds(left) + 1;
        if (seconds >= remaining) return;
        remaining = seconds;
        if (const auto function = onTimer) function(seconds);
        return;
    }
    stop();
    if (const auto function = onComplete) function();
}
