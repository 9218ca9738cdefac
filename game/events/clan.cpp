/*
 * Supplies the readers for the clan events that are not templates.
 */
#include "game/events/clan.h"

EVENT_READER(ClanInfoEvent)
EVENT_READER(ClanRequestEvent)
EVENT_READER(ClanItemDropEvent)
EVENT_READER(ClanWarDeclared)
EVENT_READER(ClanWarStarted)
EVENT_READER(ClanWarFinished)
