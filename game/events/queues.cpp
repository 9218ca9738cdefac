#include "game/events/queues.h"

EVENT_READER(QueuesInfo)
EVENT_READER(QueueInfo)
EVENT_READER(QueueDeclined)
EVENT_READER(QueueRequest)
