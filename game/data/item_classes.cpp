/*
 * Builds the records that classify items, and the tables that hold them, from AMF. Most records
 * are filled by one call of core::readRecord, and their tables are plain maps named in the
 * TABLE_READER lines. Item types and subtypes have map classes of their own, whose constructors
 * share one looser reading of the row names.
 */
#include "game/data/item_classes.h"

#include <algorithm>

#include "game/data/table_reader.h"

namespace {

// Works for a map from long to a record that can be built from an AMF row; the record type is
// taken from the map itself.
template <class Table>
void readLoosely(Table& table, const core::Amf& rows) {
    // With rows "3" and "3a" both keys become 3: emplace leaves the record that came first, and
    // the later one is built and thrown away. Assigning by key would let the last row win.
    for (const auto& [name, row] : rows)
        table.emplace(core::as<long>(core::Amf(name)), typename Table::mapped_type(row));
}

}  // namespace

ItemKind::ItemKind(const core::Amf& row) { core::readRecord(*this, row); }
ItemType::ItemType(const core::Amf& row) { core::readRecord(*this, row); }
ItemSubType::ItemSubType(const core::Amf& row) { core::readRecord(*this, row); }
ItemTypes::ItemTypes(const core::Amf& table) { readLoosely(*this, table); }
ItemSubTypes::ItemSubTypes(const core::Amf& table) { readLoosely(*this, table); }
ItemCategory::ItemCategory(const core::Amf& row) { core::readRecord(*this, row); }
ItemGroup::ItemGroup(const core::Amf& row) { core::readRecord(*this, row); }
Quality::Quality(const core::Amf& row) { core::readRecord(*this, row); }
Trend::Trend(const core::Amf& row) { core::readRecord(*this, row); }
Slot::Slot(const core::Amf& row) { core::readRecord(*this, row); }
Part::Part(const core::Amf& row) { core::readRecord(*this, row); }
RepairType::RepairType(const core::Amf& row) { core::readRecord(*this, row); }
EnchantSlot::EnchantSlot(const core::Amf& row) { core::readRecord(*this, row); }
EnchantSlotGroup::EnchantSlotGroup(const core::Amf& row) { core::readRecord(*this, row); }
DoubleHandUpgrade::DoubleHandUpgrade(const core::Amf& row) { core::readRecord(*this, row); }

// Compares the values, not the keys, which only give the order. The match is exact, and a group
// without slots gives false.
bool EnchantSlotGroup::checkSlot(const std::string& code) const {
    return std::ranges::any_of(slots, [&](const auto& slot) { return slot.second == code; });
}

TABLE_READER(AmfLongMap<ItemKind>)
TABLE_READER(ItemSubTypes)
TABLE_READER(ItemTypes)
TABLE_READER(AmfLongMap<ItemCategory>)
TABLE_READER(AmfLongMap<Slot>)
TABLE_READER(AmfLongMap<Part>)
TABLE_READER(AmfLongMap<Quality>)
TABLE_READER(AmfLongMap<Trend>)
TABLE_READER(AmfLongMap<RepairType>)
TABLE_READER(AmfLongMap<ItemGroup>)
TABLE_READER(AmfLongMap<EnchantSlotGroup>)
TABLE_READER(AmfMap<EnchantSlot>)
TABLE_READER(AmfLongMap<DoubleHandUpgrade>)
