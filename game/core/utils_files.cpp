#include <sys/stat.h>

#include <cstdio>
#include <filesystem>

#include "engine/data.h"
#include "engine/files.h"
#include "game/core/utils.h"

namespace fs = std::filesystem;

namespace {

/// Whether a path below some folder leads out of it.
bool leavesFolder(const std::string& path) {
    int depth = 0;
    for (const auto& part : fs::path("./" + path)) {
        if (part == "..") {
            if (--depth < 0) return true;
        } else if (!part.empty() && part != ".") {
            ++depth;
        }
    }
    return false;
}

bool writeFile(const std::string& path, const void* bytes, size_t length) {
    std::FILE* const file = std::fopen(path.c_str(), "wb");
    if (!file) return false;
    const bool written = length == 0 || std::fwrite(bytes, 1, length, file) == length;
    return std::fclose(file) == 0 && written;
}

void report(const std::string& text, const std::error_code& error) {
    std::fprintf(stderr, "%s: %s\n", text.c_str(), error.message().c_str());
}

struct Entry {
    std::string path, name;
    fs::file_type type;
};

/// Problems are reported, and what they concern is left out.
std::vector<Entry> entriesOf(const std::string& folder) {
    std::vector<Entry> entries;
    std::error_code error;
    fs::directory_iterator iterator(folder, error);
    if (error) report("Couldn't open the directory", error);
    for (; !error && iterator != fs::directory_iterator(); iterator.increment(error)) {
        const std::string name = iterator->path().filename().string(), path = folder + "/" + name;
        std::error_code unknown;
        const fs::file_type type = iterator->symlink_status(unknown).type();
        if (unknown) {
            report(path, unknown);
            continue;
        }
        entries.push_back({path, name, type});
    }
    return entries;
}

}  // namespace

std::string Utils::getFileName(const std::string& path) {
    const size_t slash = path.rfind('/');
    return slash == std::string::npos || slash + 1 == path.size() ? path : path.substr(slash + 1);
}

std::string Utils::getFolderName(const std::string& path) {
    const size_t slash = path.rfind('/');
    return slash == std::string::npos ? "" : path.substr(0, slash);
}

std::string Utils::getFileExtension(const std::string& path) {
    const size_t dot = path.find('.');
    return dot == std::string::npos ? "" : path.substr(dot + 1);
}

std::string Utils::getFullPathWithoutExtension(const std::string& path) {
    return path.substr(0, path.find('.'));
}

std::string Utils::getFileNameWithoutExtension(const std::string& path) {
    const size_t begin = path.rfind('/') + 1;  // npos + 1 == 0
    const size_t end = std::min(path.find('.'), path.size());
    return end > begin ? path.substr(begin, end - begin) : "";
}

std::string Utils::getRetinaName(const std::string& path) {
    if (path.empty() || isRetinaName(path)) return path;
    return getFullPathWithoutExtension(path) + "@2x." + getFileExtension(path);
}

bool Utils::isRetinaName(const std::string& path) { return path.find("@2x.") != std::string::npos; }

std::string Utils::getNotRetinaName(const std::string& path) {
    if (!isRetinaName(path)) return path;
    const std::string stem = getFullPathWithoutExtension(path);
    return stem.substr(0, stem.find("@2x")) + "." + getFileExtension(path);
}

bool Utils::isFileExists(const std::string& path) {
    if (path.starts_with("static/")) return engine::Files::isInPackage("assets/" + path);
    std::FILE* const file = std::fopen(path.c_str(), "rb");
    return file && std::fclose(file) == 0;
}

int Utils::deleteFile(const std::string& path) { return std::remove(path.c_str()); }

std::string Utils::saveData(const std::string& path, const void* bytes, size_t length) {
    if (leavesFolder(path)) return {};
    const std::string fullPath = engine::Files::writablePath() + path, draft = fullPath + ".tmp";
    std::error_code error;
    fs::create_directories(getFolderName(fullPath), error);
    if (writeFile(draft, bytes, length) && std::rename(draft.c_str(), fullPath.c_str()) == 0) return fullPath;
    std::remove(draft.c_str());
    return {};
}

std::string Utils::saveData(const std::string& path, const engine::Data* data) {
    return saveData(path, data->bytes(), data->size());
}

std::vector<std::string> Utils::getFilesInDir(const std::string& dir, const std::string& skip) {
    std::vector<std::string> files;
    for (const Entry& entry : entriesOf(engine::Files::fullPath(dir))) {
        if (entry.type != fs::file_type::regular || ("/" + entry.name).find(skip) != std::string::npos)
            continue;
        files.push_back(dir + "/" + entry.name);
    }
    return files;
}

void Utils::recursiveDelete(const std::string& path) {
    for (const Entry& entry : entriesOf(path)) {
        if (entry.type == fs::file_type::directory) {
            recursiveDelete(entry.path);
        } else {
            deleteFile(entry.path);
        }
    }
    deleteFile(path);
}
