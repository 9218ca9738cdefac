/*
 * Loads, checks and replaces the static tables that the game reads through the references in
 * `Tables`. Storage, references and file list all come from STATIC_TABLES, and its order ties them
 * together by index. A file is decoded and checked into a Content, on a worker if `read` is called
 * there; `install` then swaps the finished table into storage and clears the indexes. A Content
 * with a fault changes nothing in storage.
 */
#include "game/data/tables.h"

#include <algorithm>
#include <climits>

#include "engine/data.h"
#include "engine/log.h"
#include "game/core/background_tasks.h"
#include "game/data/game_settings.h"
#include "game/data/indexes.h"
#include "game/data/table_reader.h"
#include "game/data/vurodu.h"

// Each is compiled with its records: all of them in this file take a minute.
#define READER(Type, ...) extern template const TableReader& tableReader<Type>();
STATIC_TABLES(READER)
#undef READER

struct Tables::Storage {
    // The Tables passed in is still being constructed and its references aren't bound yet, so
    // Indexes may keep it here but not read tables through it.
    explicit Storage(const Tables& tables) : indexes(tables) {}

    template <class T>
    T& make() {
        // The reference survives growth of the vector, which moves the owning pointers and not the
        // tables they point to.
        return *static_cast<T*>(tables.emplace_back(tableReader<T>().make()).get());
    }

    std::vector<TableReader::Table> tables;  // in the order of their list
    Indexes indexes;
};

#define MAKE(Type, name, ...) name(storage->make<Type>()),
// Members are initialised in the order of their declaration: storage first, then the tables in
// list order. So each table gets the same index in storage as its file has in allFiles.
Tables::Tables() : storage(std::make_unique<Storage>(*this)), STATIC_TABLES(MAKE) indexes(storage->indexes) {}
#undef MAKE
Tables::~Tables() = default;

namespace {

struct File {
    const char* name;
    const TableReader& (*reader)();
};

// Most tables use the member's name for the file, as `areas` does; a third argument in the list
// overrides it, so `enums` is read from "enum".
constexpr const char* fileName(const char* member, const char* file = nullptr) {
    return file ? file : member;
}

#define FILE_OF(Type, name, ...) {fileName(#name __VA_OPT__(, ) __VA_ARGS__), tableReader<Type>},
constexpr File allFiles[] = {STATIC_TABLES(FILE_OF)};
#undef FILE_OF

bool fits(const core::Amf& value, const TableShape& shape) {
    if ((value.isArray() || value.isObject()) != shape.hasEntries) return false;
    const auto isThere = [&](core::FieldKey key) { return value.find(key.plain) || value.find(key.retina); };
    // With no keys to look for, or nothing inside the value, the shape alone decides. Otherwise
    // one known key is enough, in its plain or its retina spelling.
    return shape.keys.empty() || value.empty() || std::ranges::any_of(shape.keys, isThere);
}

/// A damaged or mixed-up file must not empty a table that the game relies on. A few odd rows do no harm.
std::string faultOf(const core::Amf& value, const File& file) {
    const TableReader& reader = file.reader();
    if (!fits(value, reader.shape)) return "it is no such table";
    if (value.empty()) return Tables::isEssential(file.name) ? "it is empty" : "";
    if (!reader.row) return {};
    // One fitting row is enough: with 49 odd rows out of 50 the file still passes.
    bool any = false;
    const auto look = [&](const auto&, const core::Amf& row) { any = any || fits(row, *reader.row); };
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

class Tables::Content : public engine::Object {
public:
    Content(const std::string& name, const char* bytes, size_t size) : name(name) {
        file = std::ranges::find_if(allFiles, [&](const File& file) { return name == file.name; });
        // The search has to come first, because `read` follows `file`. For an unknown name `file`
        // is the end of allFiles and must not be followed.
        fault = file == std::end(allFiles) ? "there is no such table" : read(bytes, size);
    }

    const std::string name;
    const File* file;
    std::string fault;  // then there is no table
    TableReader::Table table{nullptr, nullptr};

private:
    std::string read(const char* bytes, size_t size) {
        core::Amf value;
        // The size is checked before the cast, since decode takes an int.
        if (size > INT_MAX || value.decode(bytes, static_cast<int>(size)) < 0) return "it is damaged";
        if (std::string wrong = faultOf(value, *file); !wrong.empty()) return wrong;
        int rows = 0;
        table = file->reader().read(value, rows);
        // Of 10 entries sent and 7 read, 3 are logged as left out; with 0 read the file is
        // refused. A single-record file counts as 1 row and passes both checks.
        const int sent = value.size() ? value.size() : value.assocSize();
        if (!rows && sent) return "its keys are no numbers";
        if (file->reader().row && rows < sent)
            engine::androidLog(engine::LogError, "Vesko", "Table %s: left out %d rows with bad keys",
                               file->name, sent - rows);
        return {};
    }
};

engine::intrusive_ptr<engine::Object> Tables::read(const std::string& file, const char* bytes, size_t size) {
    return engine::adopt(new Content(file, bytes, size));
}

std::string Tables::install(const std::string& file, const char* bytes, size_t size) {
    return install(*engine::adopt(new Content(file, bytes, size)));
}

std::string Tables::install(const std::string& file, engine::Data* data) {
    auto content = data->takeContent<Content>();
    // Without a worker's result, or with one read under another name, the bytes are parsed here,
    // on the caller's thread.
    if (!content || content->name != file)
        return install(file, reinterpret_cast<const char*>(data->bytes()), data->size());
    const std::string fault = install(*content);
    BackgroundTasks::sharedInstance()->drop(std::move(content));  // with the table as it was before
    return fault;
}

std::string Tables::install(Content& content) {
    if (!content.fault.empty()) return content.fault;
    // The distance from the start of allFiles is the table's index: 1 for `areas`, the second in
    // the list. Swapping the contents and not the pointers keeps the references in `Tables` valid.
    content.file->reader().swap(storage->tables[content.file - allFiles].get(), content.table.get());
    indexes.clear();
    installed.insert(content.name);
    return {};
}

// The other tables stay, along with their marks in `installed`.
void Tables::reset() {
    settings = {};
    vuroduSettings = {};
    indexes.clear();
    installed.erase("settings");
    installed.erase("vuroduSettings");
}
