#include "game/events/records/queue_data.h"

QueueData::QueueData(const core::Amf& row) { core::readRecord(*this, row); }
