#include "engine/files.h"

#include <cstdio>
#include <filesystem>
#include <memory>
#include <mutex>
#include <shared_mutex>

namespace engine {

namespace fs = std::filesystem;

namespace {

std::shared_mutex mutex;
std::vector<std::string> package;
std::string writable = "./";

/// Where a path like "assets/..." lies on the disk; empty when no folder of the package has it.
std::string find(const fs::path& path) {
    const fs::path inside = path.lexically_normal();
    if (inside.empty() || inside.is_absolute() || *inside.begin() == "..") return {};

    std::shared_lock lock(mutex);
    for (const auto& folder : package) {
        std::error_code error;
        const fs::path candidate = fs::path(folder) / inside;
        if (fs::exists(candidate, error)) return candidate.string();
    }
    return {};
}

bool isFile(const std::string& path) {
    std::error_code error;
    return !path.empty() && fs::is_regular_file(path, error);
}

/// "assets" / "../x" would leave the assets, though not the package.
std::string findAsset(const fs::path& path) {
    const fs::path inside = path.lexically_normal();
    return inside.empty() || *inside.begin() == ".." ? std::string() : find("assets" / inside);
}

std::string locate(const std::string& path) { return fs::path(path).is_absolute() ? path : findAsset(path); }

}  // namespace

void Files::setPackage(std::vector<std::string> folders) {
    std::unique_lock lock(mutex);
    package = std::move(folders);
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
    return package.empty() ? std::string() : package.back();
}

bool Files::isInPackage(const std::string& path) { return isFile(find(path)); }

std::string Files::fullPath(const std::string& path) {
    const std::string found = locate(path);
    return found.empty() ? path : found;
}

bool Files::exists(const std::string& path) { return isFile(locate(path)); }

bool Files::read(const std::string& path, std::vector<unsigned char>& bytes) {
    const std::string found = locate(path);
    std::error_code error;
    const auto size = fs::file_size(found, error);  // fails for folders too
    if (error) return false;

    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(found.c_str(), "rb"), std::fclose);
    if (!file) return false;
    std::vector<unsigned char> content(size);
    if (std::fread(content.data(), 1, size, file.get()) != size) return false;
    bytes = std::move(content);
    return true;
}

}  // namespace engine
