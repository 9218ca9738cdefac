#pragma once

#include <cmath>

/// Health and stamina grow evenly from nothing to their maximum between two times of the server's clock. A
/// time that is no number counts as none.
inline double refilled(double from, double to, double maximum, double now) {
    if (!std::isfinite(from)) from = 0;
    if (!std::isfinite(to)) to = 0;
    if (from >= now) return 0;
    if (to < now) return maximum;
    return maximum * (now - from) / (to - from);
}
