/*
 * Supplies the readers for the farming events that are not templates.
 */
#include "game/events/farming.h"

EVENT_READER(AreaFarmPointsInfoEvent)
EVENT_READER(FarmPointAttackedEvent)
