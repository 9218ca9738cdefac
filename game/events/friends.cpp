/*
 * Supplies the reader for the list of friends.
 */
#include "game/events/friends.h"

EVENT_READER(FriendListEvent)
