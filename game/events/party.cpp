/*
 * Supplies the readers for the party and raid events.
 */
#include "game/events/party.h"

EVENT_READER(PartyType)
EVENT_READER(PartyRequestEvent)
EVENT_READER(PartyDropModeChangedEvent)
EVENT_READER(PartyItemInfoEvent)
EVENT_READER(RaidInfoEvent)
EVENT_READER(RaidRequestEvent)
