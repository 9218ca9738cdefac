#include "game/data/tables.h"

#include "game/data/areas.h"
#include "game/data/belts.h"
#include "game/data/bots.h"
#include "game/data/chat.h"
#include "game/data/clans.h"
#include "game/data/collections.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/game_events.h"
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
#define MEMBER(Type, name, ...) Type name;
    STATIC_TABLES(MEMBER)
#undef MEMBER
};

#define BIND(Type, name, ...) , name(storage->name)
Tables::Tables() : storage(std::make_unique<Storage>()) STATIC_TABLES(BIND) {}
#undef BIND
Tables::~Tables() = default;

namespace {

template <class T>
std::string replace(T& table, const core::Amf& value) {
    table = T(value);
    return {};
}

struct File {
    const char* name;
    std::string (*replace)(Tables& tables, const core::Amf& value);
};

constexpr const char* fileName(const char* member, const char* file = nullptr) { return file ? file : member; }

#define FILE_OF(Type, name, ...)               \
    {fileName(#name __VA_OPT__(, ) __VA_ARGS__), \
     [](Tables& tables, const core::Amf& value) { return replace(tables.name, value); }},
constexpr File files[] = {STATIC_TABLES(FILE_OF)};
#undef FILE_OF

}  // namespace

std::string Tables::install(const std::string& name, const char* data, int size) {
    core::Amf value;
    if (value.decode(data, size) < 0) return "it is damaged";
    for (const File& file : files)
        if (name == file.name) return file.replace(*this, value);
    return "there is no such table";
}
