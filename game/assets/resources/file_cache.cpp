#include "game/assets/resources/file_cache.h"

#include <boost/multi_index/hashed_index.hpp>
#include <boost/multi_index/key.hpp>
#include <boost/multi_index_container.hpp>
#include <boost/range/iterator_range.hpp>
#include <filesystem>

#include "engine/files.h"
#include "game/core/amf.h"
#include "game/core/utils.h"

namespace fs = std::filesystem;
namespace mi = boost::multi_index;

namespace Engine::Resources::FileCache {

namespace {

const std::string Folder = "cache/";
const std::string SavePath = Folder + "file_cache.amf";
const std::string PreCacheFolder = "static/precache/";
/// The server of what came with the package: it serves requests to all servers.
const std::string AnyDomain = "anydomain";
constexpr long FormatVersion = 7;

URI storedCopy(const std::string& localCopyName) { return {localCopyName, {}, URI::localDomainWritable()}; }

bool isInCache(const std::string& localCopyName) {
    const fs::path path = localCopyName;
    return localCopyName.starts_with(Folder) && std::find(path.begin(), path.end(), "..") == path.end();
}

/// The folder also holds what others save, such as the login: files directly in it, without a "?".
void deleteStoredCopies() {
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(engine::Files::writablePath() + Folder, error)) {
        const bool isCopy =
            entry.is_directory(error) || entry.path().filename().string().find('?') != std::string::npos;
        if (isCopy) fs::remove_all(entry.path(), error);
    }
}

}  // namespace

std::string getLocalCopyName(const URI& uri) {
    const std::string address = uri.getDomain() + uri.getFilename(), scheme = "http://";
    std::string name =
        Folder + address.substr(address.starts_with(scheme) ? scheme.size() : 0) + "?" + uri.getVersion();
    if (name.find(".mp4?ux=") != std::string::npos) name += ".mp4";  // players go by the extension
    return isInCache(name) ? name : "";
}

class Cache::Records {
    struct OfFile {};
    struct OfVersion {};
    struct OfCopy {};

    mi::multi_index_container<
        Record,
        mi::indexed_by<mi::hashed_unique<mi::tag<OfFile>, mi::key<&Record::domain, &Record::name>>,
                       mi::hashed_non_unique<mi::tag<OfVersion>, mi::key<&Record::name, &Record::version>>,
                       mi::hashed_non_unique<mi::tag<OfCopy>, mi::key<&Record::localCopyName>>>>
        all;

public:
    auto begin() const { return all.begin(); }
    auto end() const { return all.end(); }

    /// Null when there is none.
    const Record* find(const URI& uri) const {
        const auto found = all.find(std::tie(uri.getDomain(), uri.getFilename()));
        return found == all.end() ? nullptr : &*found;
    }
    /// The copies of a version, from all servers.
    auto findVersion(const std::string& name, const std::string& version) const {
        return boost::make_iterator_range(all.get<OfVersion>().equal_range(std::tie(name, version)));
    }
    bool isCopyNeeded(const std::string& localCopyName) const {
        return all.get<OfCopy>().contains(localCopyName);
    }

    void add(const Record& record) { all.insert(record); }
    void remove(const Record& record) { all.erase(all.iterator_to(record)); }
    void removeCopy(const std::string& localCopyName) { all.get<OfCopy>().erase(localCopyName); }
};

Cache::Cache() : records(std::make_unique<Records>()) {
    std::error_code error;
    fs::create_directories(engine::Files::writablePath() + Folder, error);
    if (load()) {
        cleanupUnversionedFiles();
    } else {
        deleteStoredCopies();
        loadUsingPreCache();
    }
}

Cache::~Cache() = default;

bool Cache::load() {
    core::Amf saved;
    if (!saved.load(engine::Files::writablePath() + SavePath)) return false;
    if (static_cast<long>(saved["version"]) != FormatVersion) return false;
    const core::Amf& data = saved["data"];
    for (int i = 0; i < data.size(); ++i) {
        const core::Amf& entry = data[i];
        const Record record{entry["s"], entry["n"], entry["v"], entry["l"]};
        if (isInCache(record.localCopyName)) records->add(record);
    }
    return true;
}

void Cache::loadUsingPreCache() {
    for (const std::string& path : engine::Files::filesBelow(PreCacheFolder)) {
        const std::string name = URI::extractFilename(path), version = URI::extractVersion(path);
        const std::string localCopyName = Folder + AnyDomain + "/" + name + "?" + version;
        std::vector<unsigned char> bytes;
        if (!engine::Files::read(PreCacheFolder + path, bytes)) continue;
        if (Utils::saveData(localCopyName, bytes.data(), bytes.size()).empty()) continue;
        records->add({AnyDomain, name, version.substr(0, version.rfind(".mp4")), localCopyName});
    }
    changed = true;
}

/// Nobody can tell whether they are still current.
void Cache::cleanupUnversionedFiles() {
    std::vector<URI> unversioned;
    for (const Record& record : *records) {
        if (record.version.empty()) unversioned.emplace_back(record.name, "", record.domain);
    }
    for (const URI& uri : unversioned) {
        if (const auto cached = removeRecord(uri))
            Utils::deleteFile(storedCopy(cached->localCopyName).fullPath());
    }
}

std::optional<Cached> Cache::removeRecord(const URI& uri) {
    const Record* const found = records->find(uri);
    if (!found) return {};
    const Cached cached{found->localCopyName, found->version};
    records->remove(*found);
    changed = true;
    if (records->isCopyNeeded(cached.localCopyName)) return {};
    return cached;
}

std::optional<Cached> Cache::addRecord(const Record& record) {
    auto replaced = removeRecord({record.name, {}, record.domain});
    records->add(record);
    changed = true;
    if (replaced && replaced->localCopyName == record.localCopyName) return {};
    return replaced;
}

std::variant<RecordWasNotFound, RecordWasFound> Cache::request(const URI& uri) {
    const std::string &name = uri.getFilename(), &version = uri.getVersion();
    const Record* const known = records->find(uri);
    if (known && known->version == version) return RecordWasFound{known->localCopyName, version, {}};

    const std::optional<Cached> outdated = removeRecord(uri);
    const auto same = records->findVersion(name, version);
    if (same.empty()) return RecordWasNotFound{outdated};
    const std::string shared = same.front().localCopyName;
    addRecord({uri.getDomain(), name, version, shared});
    return RecordWasFound{shared, version, outdated};
}

bool Cache::hasLocal(const URI& uri) const {
    return !getPathByFilenameAndVersion(uri.getFilename(), uri.getVersion()).empty();
}

std::string Cache::getPathByFilenameAndVersion(const std::string& name, const std::string& version) const {
    for (const Record& record : records->findVersion(name, version)) {
        const URI copy = storedCopy(record.localCopyName);
        if (copy.doesExist()) return copy.fullPath();
    }
    return {};
}

URI Cache::getLocalUri(const URI& uri) const {
    const Record* const found = records->find(uri);
    return found ? storedCopy(found->localCopyName) : URI();
}

std::optional<Cached> Cache::removeCached(const URI& uri) {
    const Record* const found = records->find(uri);
    if (!found || found->version != uri.getVersion()) return {};
    return removeRecord(uri);
}

void Cache::removeCopy(const std::string& localCopyName) {
    records->removeCopy(localCopyName);
    changed = true;
}

std::set<std::string> Cache::removeDownloads() {
    std::set<std::string> copies;
    for (const Record& record : *records) {
        if (!record.localCopyName.starts_with(Folder + AnyDomain + "/")) copies.insert(record.localCopyName);
    }
    for (const std::string& copy : copies) removeCopy(copy);
    return copies;
}

bool Cache::saveIfChanged() {
    if (!changed) return false;
    core::Amf saved;
    saved["version"] = FormatVersion;
    core::Amf& data = saved["data"];
    for (const Record& record : *records) {
        core::Amf& entry = data.add();
        entry["s"] = record.domain;
        entry["n"] = record.name;
        entry["v"] = record.version;
        entry["l"] = record.localCopyName;
    }
    if (!saved.save(engine::Files::writablePath() + SavePath)) return false;
    changed = false;
    return true;
}

}  // namespace Engine::Resources::FileCache
