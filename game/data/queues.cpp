#include "game/data/queues.h"

QueueTpl::QueueTpl(const core::Amf& row) { core::readRecord(*this, row); }
QueueTeam::QueueTeam(const core::Amf& row) { core::readRecord(*this, row); }
InstanceTpl::InstanceTpl(const core::Amf& row) { core::readRecord(*this, row); }
BgTpl::BgTpl(const core::Amf& row) { core::readRecord(*this, row); }
