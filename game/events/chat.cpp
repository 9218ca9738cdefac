/*
 * Supplies the readers that fill the header's chat events from server records.
 */
#include "game/events/chat.h"

EVENT_READER(ChatMessage)
EVENT_READER(ChatUsers)
EVENT_READER(ChatUsersDiff)
