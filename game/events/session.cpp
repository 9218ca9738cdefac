#include "game/events/session.h"

EVENT_READER(ServerPong)
EVENT_READER(EnterReply)
