/*
 * Reads the wall clock, which can jump when the system time is set.
 */
#include <sys/time.h>

#include "engine/types.h"

namespace engine {

TimeValue timeOfDay() {
    timeval now;
    gettimeofday(&now, nullptr);
    return {now.tv_sec, now.tv_usec};
}

}  // namespace engine
