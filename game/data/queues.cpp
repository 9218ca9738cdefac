/*
 * Builds the queue, team, instance and battleground records from decoded AMF rows, and
 * instantiates the table readers that `Tables` declares extern.
 */
#include "game/data/queues.h"

#include "game/data/table_reader.h"

QueueTpl::QueueTpl(const core::Amf& row) { core::readRecord(*this, row); }
QueueTeam::QueueTeam(const core::Amf& row) { core::readRecord(*this, row); }
InstanceTpl::InstanceTpl(const core::Amf& row) { core::readRecord(*this, row); }
BgTpl::BgTpl(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfLongMap<QueueTpl>)
TABLE_READER(AmfLongMap<InstanceTpl>)
TABLE_READER(AmfLongMap<QueueTeam>)
TABLE_READER(AmfLongMap<BgTpl>)
