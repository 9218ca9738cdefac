/*
 * Turns Amf data into the area records. Each row constructor hands its row to core::readRecord,
 * and the TABLE_READER lines name the table types made of such rows. Zones has no such line: it
 * decodes the byte arrays under "masks" one by one and builds a Zone from each.
 */
#include "game/data/areas.h"

#include "game/data/table_reader.h"

Area::Area(const core::Amf& row) { core::readRecord(*this, row); }
SubArea::SubArea(const core::Amf& row) { core::readRecord(*this, row); }
AreaLink::AreaLink(const core::Amf& row) { core::readRecord(*this, row); }
AreaLinkConfirmation::AreaLinkConfirmation(const core::Amf& row) { core::readRecord(*this, row); }
AreaObject::AreaObject(const core::Amf& row) { core::readRecord(*this, row); }
AreaBot::AreaBot(const core::Amf& row) { core::readRecord(*this, row); }
AreaPreloader::AreaPreloader(const core::Amf& row) { core::readRecord(*this, row); }
Map::Map(const core::Amf& row) { core::readRecord(*this, row); }
House::House(const core::Amf& row) { core::readRecord(*this, row); }
Zone::Zone(const core::Amf& row) { core::readRecord(*this, row); }

Zone::Cells::Cells(const core::Amf& digits) {
    // "0110" gives 0, 1, 1, 0. Any character but '0' counts as filled, and an empty string gives
    // no cells.
    for (char digit : core::as<std::string>(digits)) push_back(digit != '0');
}

Zones::Zones(const core::Amf& file) {
    const core::Amf* masks = file.find("masks");
    // Without "masks" the map stays empty.
    if (!masks) return;
    for (const core::Amf* mask = masks->beginDense(); mask != masks->endDense(); ++mask) {
        if (mask->type() != core::Amf::Type::ByteArray) continue;
        core::Amf zone;
        const std::vector<char>& bytes = mask->byteArray();
        // A mask that fails to decode is passed over, so the others are still read.
        if (zone.decode(bytes.data(), static_cast<int>(bytes.size())) < 0) continue;
        Zone read(zone);
        // emplace keeps the first zone of a name; a later one with the same name is dropped.
        emplace(read.getName(), read);
    }
}

TABLE_READER(AmfLongMap<AreaBot>)
TABLE_READER(AmfLongMap<Area>)
TABLE_READER(AmfLongMap<AreaLinkConfirmation>)
TABLE_READER(AmfLongMap<AreaLink>)
TABLE_READER(AmfLongMap<AreaObject>)
TABLE_READER(AmfLongMap<SubArea>)
TABLE_READER(AmfLongMap<House>)
TABLE_READER(AmfLongMap<Map>)
TABLE_READER(AmfLongMap<AreaPreloader>)
