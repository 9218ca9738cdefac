#pragma once

#include "game/core/event_dispatcher.h"

/// Stops the program when an event carries something that its listeners don't expect. The table of all
/// parameters stands beside it. For builds with assertions.
void checkEventParams(Evt evt, const EventParams& params);
