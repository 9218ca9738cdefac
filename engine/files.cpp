/*
 * Finds and reads files on the disk or in a package made of several folders and archives. Relative
 * paths get "assets/" in front and go through findInPackage(), where the first source that has the
 * name wins; absolute paths bypass the package. The result is a Place, which tells the callers
 * whether to use the disk or an archive. One shared mutex guards the package and the writable
 * path: many threads may look up at once, while a setter waits for them.
 */
#include "engine/files.h"

#include <cstdio>
#include <filesystem>
#include <mutex>
#include <shared_mutex>

#include "engine/archive.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

struct Source {
    std::string path;
    std::shared_ptr<const Archive> archive;  // null for a folder
};

/// Where a file lies: on the disk, or in an archive under a name.
struct Place {
    // Empty when nothing was found, which isFile() reports as false and readFile() fails on.
    std::string path;
    // Shares ownership, so a read that has begun can finish after setPackage() has replaced the
    // list.
    std::shared_ptr<const Archive> archive;

    bool isFile() const {
        std::error_code error;
        return archive || (!path.empty() && fs::is_regular_file(path, error));
    }
};

std::shared_mutex mutex;
std::vector<Source> package;
std::string writable = "./";

/// path: "assets/..." No path leads out of the assets.
Place findInPackage(const fs::path& path) {
    // Resolves ".." before the check: "assets/a/../b" becomes "assets/b", but "assets/../b"
    // becomes "b" and is turned down.
    const fs::path inside = path.lexically_normal();
    if (inside.empty() || *inside.begin() != "assets") return {};

    std::shared_lock lock(mutex);
    for (const auto& [source, archive] : package) {
        if (archive) {
            if (archive->has(inside.string())) return {inside.string(), archive};
            continue;
        }
        std::error_code error;
        const fs::path candidate = fs::path(source) / inside;
        // Folders match here as well, which lets fullPath() give the path of a folder; isFile()
        // sorts them out later.
        if (fs::exists(candidate, error)) return {candidate.string(), nullptr};
    }
    return {};
}

Place find(const std::string& path) {
    if (fs::path(path).is_absolute()) return {path, nullptr};
    return findInPackage("assets" / fs::path(path));
}

bool readFile(const std::string& path, std::vector<unsigned char>& bytes) {
    std::error_code error;
    const auto size = fs::file_size(path, error);  // fails for folders too
    if (error) return false;

    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
    if (!file) return false;
    std::vector<unsigned char> content(size);
    // A short read fails as a whole, and the caller's bytes stay as they were.
    if (std::fread(content.data(), 1, size, file.get()) != size) return false;
    bytes = std::move(content);
    return true;
}

}  // namespace

// A regular file is opened as an archive, and any other path counts as a folder, even one that
// doesn't exist yet. The archives are opened before the lock is taken, so that lookups don't wait
// for it.
void Files::setPackage(std::vector<std::string> foldersOrArchives) {
    std::vector<Source> sources;
    for (auto& path : foldersOrArchives) {
        std::error_code error;
        auto archive = fs::is_regular_file(path, error) ? Archive::open(path) : nullptr;
        sources.push_back({std::move(path), std::move(archive)});
    }
    std::unique_lock lock(mutex);
    package = std::move(sources);
}

void Files::setWritablePath(std::string folder) {
    if (folder.empty() || folder.back() != '/') folder += '/';
    std::unique_lock lock(mutex);
    writable = std::move(folder);
}

std::string Files::writablePath() {
    std::shared_lock lock(mutex);
    return writable;
}

std::string Files::packagePath() {
    std::shared_lock lock(mutex);
    return package.empty() ? std::string() : package.back().path;
}

bool Files::isInPackage(const std::string& path) { return findInPackage(path).isFile(); }

std::string Files::fullPath(const std::string& path) {
    const Place place = find(path);
    return place.path.empty() || place.archive ? path : place.path;
}

bool Files::exists(const std::string& path) { return find(path).isFile(); }

std::set<std::string> Files::filesBelow(const std::string& folder) {
    std::set<std::string> files;
    // Held during the whole walk, so setPackage() waits until the list is complete.
    std::shared_lock lock(mutex);
    for (const auto& [source, archive] : package) {
        if (archive) {
            files.merge(archive->namesBelow("assets/" + folder));
            continue;
        }
        const fs::path root = fs::path(source) / "assets" / folder;
        std::error_code error;
        // A source without this folder gives an empty walk, not an exception. The set keeps a name
        // once, even if several sources have it.
        for (const auto& entry : fs::recursive_directory_iterator(root, error)) {
            if (entry.is_regular_file(error)) files.insert(entry.path().lexically_relative(root));
        }
    }
    return files;
}

bool Files::read(const std::string& path, std::vector<unsigned char>& bytes) {
    const Place place = find(path);
    return place.archive ? place.archive->read(place.path, bytes) : readFile(place.path, bytes);
}

}  // namespace engine
