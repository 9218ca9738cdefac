#include "game/data/farms.h"

Farm::Farm(const core::Amf& row) { core::readRecord(*this, row); }
FarmPoint::FarmPoint(const core::Amf& row) { core::readRecord(*this, row); }
FarmPointGroup::FarmPointGroup(const core::Amf& row) { core::readRecord(*this, row); }
FarmPointType::FarmPointType(const core::Amf& row) { core::readRecord(*this, row); }
FarmResource::FarmResource(const core::Amf& row) { core::readRecord(*this, row); }
FarmTool::FarmTool(const core::Amf& row) { core::readRecord(*this, row); }
FarmNet::FarmNet(const core::Amf& row) { core::readRecord(*this, row); }
FarmImprove::FarmImprove(const core::Amf& row) { core::readRecord(*this, row); }
FarmSeed::FarmSeed(const core::Amf& row) { core::readRecord(*this, row); }
FarmBot::FarmBot(const core::Amf& row) { core::readRecord(*this, row); }
