#include <gtest/gtest.h>

#include "engine/data.h"
#include "game/core/amf_map.h"
#include "game/data/areas.h"
#include "game/data/belts.h"
#include "game/data/bots.h"
#include "game/data/chat.h"
#include "game/data/clans.h"
#include "game/data/collections.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/game_events.h"
#include "game/data/game_settings.h"
#include "game/data/interface.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/data/looks.h"
#include "game/data/money.h"
#include "game/data/npcs.h"
#include "game/data/quests.h"
#include "game/data/queues.h"
#include "game/data/spells.h"
#include "game/data/tables.h"
#include "game/data/tutorials.h"
#include "game/data/vurodu.h"
#include "paths.h"

using core::Amf;

namespace {

/// Names every field of a row that its record doesn't read.
template <class Record>
void checkRow(const Amf& row) {
    for (const auto& [name, value] : row) {
        const bool isKey = name == "id" || name == "code";  // rows carry it whether it is read or not
        const bool known = std::ranges::any_of(core::fieldKeys<Record>, [&](core::FieldKey key) {
            return key.plain == name || key.retina == name;
        });
        EXPECT_TRUE(isKey || known) << name;
    }
}

template <class Table>
void checkTable(const Amf& file) {
    if constexpr (!requires { typename Table::mapped_type; }) {
        checkRow<Table>(file);
    } else if constexpr (core::countFields<typename Table::mapped_type>() > 0) {
        for (const auto& [key, row] : file) checkRow<typename Table::mapped_type>(row);
    }
}

}  // namespace

// The world was written apart from the records: a field that they don't read is misspelt on one side.
TEST(Fields, RecordsReadAllThatThePlaygroundSends) {
    const auto load = [](const std::string& name) {
        const auto bytes =
            engine::adopt(engine::Data::fromFile(PACKAGE_DIR "/assets/static/tables/" + name + ".amf?ux=0"));
        Amf file;
        EXPECT_TRUE(bytes &&
                    file.decode(reinterpret_cast<const char*>(bytes->bytes()), int(bytes->size())) > 0);
        return file;
    };
    const auto fileName = [](const char* member, const char* file = nullptr) { return file ? file : member; };
#define CHECK(Type, name, ...)                                              \
    {                                                                       \
        SCOPED_TRACE(#name);                                                \
        checkTable<Type>(load(fileName(#name __VA_OPT__(, ) __VA_ARGS__))); \
    }
    STATIC_TABLES(CHECK)
}
