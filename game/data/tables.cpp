#include "game/data/tables.h"

#include <algorithm>
#include <climits>
#include <optional>
#include <span>

#include "engine/log.h"
#include "game/data/areas.h"
#include "game/data/belts.h"
#include "game/data/bots.h"
#include "game/data/chat.h"
#include "game/data/clans.h"
#include "game/data/collections.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/game_events.h"
#include "game/data/indexes.h"
#include "game/data/interface.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/data/looks.h"
#include "game/data/money.h"
#include "game/data/npcs.h"
#include "game/data/quests.h"
#include "game/data/queues.h"
#include "game/data/settings.h"
#include "game/data/spells.h"
#include "game/data/tutorials.h"
#include "game/data/vurodu.h"

struct Tables::Storage {
    explicit Storage(const Tables& tables) : indexes(tables) {}

#define MEMBER(Type, name, ...) Type name;
    STATIC_TABLES(MEMBER)
#undef MEMBER
    Indexes indexes;
};

#define BIND(Type, name, ...) name(storage->name),
Tables::Tables() : storage(std::make_unique<Storage>(*this)), STATIC_TABLES(BIND) indexes(storage->indexes) {}
#undef BIND
Tables::~Tables() = default;

namespace {

template <class T>
constexpr bool isTable = requires {
    typename T::mapped_type;
};

/// What a value must look like to be read as some type.
struct Shape {
    bool hasEntries;
    std::span<const core::FieldKey> keys;  // of a record: one of them at least is there
};

template <class T>
constexpr Shape shapeOf() {
    if constexpr (core::isRecord<T> && !isTable<T>)
        return {true, core::fieldKeys<T>};
    else
        return {isTable<T>, {}};
}

template <class T>
constexpr std::optional<Shape> rowShapeOf() {
    if constexpr (isTable<T>)
        return shapeOf<typename T::mapped_type>();
    else
        return {};
}

struct File {
    const char* name;
    Shape shape;
    std::optional<Shape> row;
    /// Answers the number of rows; without any good key nothing changes.
    int (*replace)(Tables& tables, const core::Amf& file);
};

template <class T>
int replace(T& table, const core::Amf& file) {
    T read(file);
    int rows = 1;
    if constexpr (isTable<T>) {
        rows = static_cast<int>(read.size());
        if (!rows && !file.empty()) return 0;
    }
    table = std::move(read);
    return rows;
}

constexpr const char* fileName(const char* member, const char* file = nullptr) {
    return file ? file : member;
}

#define FILE_OF(Type, name, ...)                                                      \
    {fileName(#name __VA_OPT__(, ) __VA_ARGS__), shapeOf<Type>(), rowShapeOf<Type>(), \
     [](Tables& tables, const core::Amf& file) { return replace(tables.name, file); }},
constexpr File allFiles[] = {STATIC_TABLES(FILE_OF)};
#undef FILE_OF

bool fits(const core::Amf& value, const Shape& shape) {
    if ((value.isArray() || value.isObject()) != shape.hasEntries) return false;
    const auto isThere = [&](core::FieldKey key) { return value.find(key.plain) || value.find(key.retina); };
    return shape.keys.empty() || value.empty() || std::ranges::any_of(shape.keys, isThere);
}

/// A damaged or mixed-up file must not empty a table that the game relies on. A few odd rows do no harm.
std::string faultOf(const core::Amf& value, const File& file) {
    if (!fits(value, file.shape)) return "it is no such table";
    if (value.empty()) return Tables::isEssential(file.name) ? "it is empty" : "";
    if (!file.row) return {};
    bool any = false;
    const auto look = [&](const auto&, const core::Amf& row) { any = any || fits(row, *file.row); };
    core::readTable(value, look, look);
    return any ? "" : "its rows belong to another table";
}

}  // namespace

std::vector<std::string> Tables::files() {
    std::vector<std::string> names;
    for (const File& file : allFiles) names.push_back(file.name);
    return names;
}

bool Tables::isEssential(const std::string& file) {
    return file == "settings" || file == "areas" || file == "itemTpls";
}

std::string Tables::install(const std::string& name, const char* bytes, size_t size) {
    const auto file = std::ranges::find_if(allFiles, [&](const File& file) { return name == file.name; });
    if (file == std::end(allFiles)) return "there is no such table";
    core::Amf value;
    if (size > INT_MAX || value.decode(bytes, static_cast<int>(size)) < 0) return "it is damaged";
    if (std::string fault = faultOf(value, *file); !fault.empty()) return fault;
    const int rows = file->replace(*this, value), sent = value.size() ? value.size() : value.assocSize();
    if (!rows && sent) return "its keys are no numbers";
    if (file->row && rows < sent)
        engine::androidLog(engine::LogError, "Vesko", "Table %s: left out %d rows with bad keys", file->name,
                           sent - rows);
    indexes.clear();
    installed.insert(name);
    return {};
}

void Tables::reset() {
    settings = {};
    vuroduSettings = {};
    indexes.clear();
    installed.erase("settings");
    installed.erase("vuroduSettings");
}
