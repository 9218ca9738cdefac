#pragma once

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <variant>

#include "game/assets/resources/uri.h"

/// Remembers which downloads are stored on the device, in which version and under which name, so that each
/// comes only once. It decides and keeps the index; others read, write and delete the copies.
namespace Engine::Resources::FileCache {

struct Record {
    std::string domain, name, version;
    std::string localCopyName;  // below the writable folder; servers can share a copy

    bool operator==(const Record&) const = default;
};

/// A stored copy that no record needs any more: whoever gets it deletes the file.
struct Cached {
    std::string localCopyName, version;
};

struct RecordWasNotFound {
    std::optional<Cached> cached;
};

struct RecordWasFound {
    std::string localCopyName, version;
    std::optional<Cached> cached;
};

/// The place for a file's copy. Empty when the server's name would lead out of the cache.
std::string getLocalCopyName(const URI& uri);

class Cache {
public:
    /// Reads the index. Without a usable one the cache starts with the files that the package brings along.
    Cache();
    ~Cache();

    /// What to do for a server's file: read its copy, or download it.
    std::variant<RecordWasNotFound, RecordWasFound> request(const URI& uri);
    /// Replaces the record of another version of the file.
    std::optional<Cached> addRecord(const Record& record);

    /// Whether this version is stored, from any server.
    bool hasLocal(const URI& uri) const;
    /// The same as a path on the device; empty when it isn't.
    std::string getPathByFilenameAndVersion(const std::string& name, const std::string& version) const;
    /// The copy of a server's file, whatever its version; empty when there is none.
    URI getLocalUri(const URI& uri) const;

    /// The server has a newer version of the file, or none.
    std::optional<Cached> removeCached(const URI& uri);
    /// The copy is damaged or has vanished, for all servers that share it.
    void removeCopy(const std::string& localCopyName);
    /// Forgets all but what the package has brought along. Answers the copies: whoever gets them deletes
    /// them.
    std::set<std::string> removeDownloads();

    /// Writes the index if anything has changed since. False when there was no need or it failed; then the
    /// next call tries again.
    bool saveIfChanged();

private:
    class Records;

    bool load();
    void loadUsingPreCache();
    void cleanupUnversionedFiles();
    std::optional<Cached> removeRecord(const URI& uri);

    std::unique_ptr<Records> records;
    bool changed = false;
};

}  // namespace Engine::Resources::FileCache
