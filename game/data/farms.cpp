/*
 * Fills the gathering records from Amf rows, one table keyed by number for each type. The one
 * method with logic, isClanWar, goes from a point through the global worldTables to its farm, so
 * its answer depends on the tables being there.
 */
#include "game/data/farms.h"

#include "game/core/amf_map.h"
#include "game/data/table_reader.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"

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

bool FarmPoint::isClanWar() const {
    // Null both while worldTables is null and when the farm is unknown; either way the answer is
    // false.
    const Farm* farm = worldTables ? worldTables->farms.get(farmId) : nullptr;
    // A farm implies worldTables, so enums can be reached without a second test. The farm's code
    // is compared, not its id.
    return farm && farm->code == numberOf(worldTables->enums, "farm", "clanWar");
}

TABLE_READER(AmfLongMap<Farm>)
TABLE_READER(AmfLongMap<FarmBot>)
TABLE_READER(AmfLongMap<FarmTool>)
TABLE_READER(AmfLongMap<FarmSeed>)
TABLE_READER(AmfLongMap<FarmNet>)
TABLE_READER(AmfLongMap<FarmImprove>)
TABLE_READER(AmfLongMap<FarmResource>)
TABLE_READER(AmfLongMap<FarmPoint>)
TABLE_READER(AmfLongMap<FarmPointGroup>)
TABLE_READER(AmfLongMap<FarmPointType>)
