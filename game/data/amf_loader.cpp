#include "game/data/amf_loader.h"

#include <algorithm>

#include "engine/log.h"
#include "game/core/amf.h"
#include "game/data/tables.h"

namespace {

constexpr int Attempts = 3;

/// An undefined value for what is missing.
const core::Amf& member(const core::Amf& value, const std::string& name) {
    static const core::Amf none;
    const core::Amf* found = value.find(name);
    return found ? *found : none;
}

}  // namespace

std::string AmfLoader::fileName(const core::Amf& config, const std::string& table) {
    const std::string folder = member(member(config, "settings"), "pathAmfObjects");
    const long version = member(member(member(config, "templates"), table), "mtime");
    return folder + table + ".amf?ux=" + std::to_string(version);
}

AmfLoader::AmfLoader(Tables& tables, const core::Amf& config, TableFiles& files)
    : tables(tables), files(files) {
    for (const std::string& table : Tables::files()) expected[fileName(config, table)].table = table;
}

void AmfLoader::initLoad() {
    for (auto& [name, file] : expected) {
        if (file.state == State::Installed) continue;
        file.state = State::Awaited;
        file.failures = 0;
        files.readFile(name);
    }
}

void AmfLoader::onFileReceived(const std::string& name, engine::Data* data) {
    const auto found = expected.find(name);
    if (found == expected.end()) return;
    Expected& file = found->second;
    if (const std::string fault = tables.install(file.table, data); !fault.empty()) {
        files.removeCached(name);
        return fail(name, file, fault);
    }
    file.state = State::Installed;
    if (onInstalled) onInstalled(file.table, name);
}

void AmfLoader::onFileError(const std::string& name) {
    if (const auto found = expected.find(name); found != expected.end())
        fail(name, found->second, "it didn't come");
}

void AmfLoader::fail(const std::string& name, Expected& file, const std::string& fault) {
    engine::androidLog(engine::LogError, "Vesko", "Table %s: %s", file.table.c_str(), fault.c_str());
    if (file.state != State::Awaited) return;
    if (++file.failures < Attempts) return files.readFile(name);
    file.state = State::GivenUp;
}

size_t AmfLoader::getReceivedFileCount() const {
    return std::ranges::count_if(expected,
                                 [](const auto& file) { return file.second.state != State::Awaited; });
}

std::vector<std::string> AmfLoader::getMissingTables() const {
    std::vector<std::string> missing = Tables::files();
    std::erase_if(missing, [this](const std::string& table) {
        return !Tables::isEssential(table) || tables.isInstalled(table);
    });
    return missing;
}
