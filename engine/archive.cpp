/*
 * Lists a ZIP file's entries once and remembers where each one stands in its directory. Reading
 * opens the file anew and jumps to that place, so an archive holds no open file and concurrent
 * reads share no position. The file must not change on the disk meanwhile, or the places no longer
 * fit.
 */
#include "engine/archive.h"

#include <unzip.h>

#include "engine/data.h"

namespace engine {

namespace {

using File = std::unique_ptr<void, int (*)(unzFile)>;

File openFile(const std::string& path) { return {unzOpen64(path.c_str()), unzClose}; }

}  // namespace

std::shared_ptr<const Archive> Archive::open(const std::string& path) {
    const File file = openFile(path);
    if (!file) return nullptr;
    auto archive = std::make_shared<Archive>();
    archive->path = path;
    for (int state = unzGoToFirstFile(file.get()); state == UNZ_OK; state = unzGoToNextFile(file.get())) {
        char name[1024];
        unz64_file_pos place;
        if (unzGetCurrentFileInfo64(file.get(), nullptr, name, sizeof name, nullptr, 0, nullptr, 0) !=
                UNZ_OK ||
            unzGetFilePos64(file.get(), &place) != UNZ_OK) {
            return nullptr;
        }
        // minizip writes no final zero when a name fills the buffer; longer names are cut to 1023
        // bytes.
        name[sizeof name - 1] = '\0';
        archive->entries[name] = {place.pos_in_zip_directory, place.num_of_file};
    }
    return archive;
}

std::set<std::string> Archive::namesBelow(const std::string& prefix) const {
    std::set<std::string> names;
    // The map is sorted, so names with the same prefix stand in a row. For "a/", the entries
    // "a/x", "a/y/" and "b" give only "x", as "a/y/" is a folder.
    for (auto it = entries.lower_bound(prefix); it != entries.end() && it->first.starts_with(prefix); ++it) {
        if (!it->first.ends_with('/')) names.insert(it->first.substr(prefix.size()));
    }
    return names;
}

bool Archive::read(const std::string& name, std::vector<unsigned char>& bytes) const {
    const auto it = entries.find(name);
    const File file = it == entries.end() ? File(nullptr, unzClose) : openFile(path);
    if (!file) return false;

    unz64_file_pos place{it->second.directory, it->second.number};
    unz_file_info64 info;
    // The size is only what the archive claims, so it is checked before a buffer of that size is
    // made.
    if (unzGoToFilePos64(file.get(), &place) != UNZ_OK ||
        unzGetCurrentFileInfo64(file.get(), &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK ||
        info.uncompressed_size > MaxUnpackedSize || unzOpenCurrentFile(file.get()) != UNZ_OK) {
        return false;
    }
    std::vector<unsigned char> content(info.uncompressed_size);
    const int size = unzReadCurrentFile(file.get(), content.data(), static_cast<unsigned>(content.size()));
    const bool intact = unzCloseCurrentFile(file.get()) == UNZ_OK;  // compares the checksum
    // minizip compares the checksum only when an entry was read to its end; a short read shows in
    // the size alone. Until both are right, the caller's bytes stay untouched.
    if (!intact || size != static_cast<int>(content.size())) return false;
    bytes = std::move(content);
    return true;
}

}  // namespace engine
