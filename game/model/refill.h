#pragma once

/// Health and stamina grow evenly from nothing to their maximum between two times of the server's clock.
inline double refilled(double from, double to, double maximum, double now) {
    if (from >= now) return 0;
    if (to < now) return maximum;
    return maximum * (now - from) / (to - from);
}
