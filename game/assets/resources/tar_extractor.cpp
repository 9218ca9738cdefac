/*
 * Walks once through the headers of a tar archive when it is constructed and notes where each
 * regular file lies. Later requests only look in that index and cut the bytes out of the archive,
 * which is held as long as the extractor lives.
 */
#include "game/assets/resources/tar_extractor.h"

#include <algorithm>
#include <string_view>

namespace {

constexpr size_t BlockSize = 512;

/// A field of a header, up to its first zero.
std::string_view text(const uint8_t* header, size_t offset, size_t width) {
    // A field may fill its whole width without a zero, so the search ends at the width.
    const auto* const begin = reinterpret_cast<const char*>(header + offset);
    return {begin, std::find(begin, begin + width, '\0')};
}

/// At most twelve digits, so it can't overflow.
uint64_t sizeFromOctalString(std::string_view digits) {
    // For a blank field the search gives npos, which min() cuts to the length.
    digits.remove_prefix(std::min(digits.find_first_not_of(' '), digits.size()));
    uint64_t size = 0;
    for (const char digit : digits) {
        if (digit < '0' || digit > '7') break;
        size = size * 8 + static_cast<uint64_t>(digit - '0');
    }
    return size;
}

}  // namespace

TarExtractor::TarExtractor(engine::Data* archive) : archive(archive) { parse(); }

/// What a cut-off archive lacks isn't in it.
void TarExtractor::parse() {
    for (uint64_t at = 0; at + BlockSize <= archive->size();) {
        const uint8_t* const header = archive->bytes() + at;
        std::string_view name = text(header, 0, 100);
        if (name.empty()) return;  // blocks of zeros follow the last file
        if (name.starts_with("./")) name.remove_prefix(2);

        const uint64_t begin = at + BlockSize, size = sizeFromOctalString(text(header, 124, 12));
        // The loop's condition keeps begin within the archive, so the subtraction can't wrap
        // around.
        if (size > archive->size() - begin) return;
        const char type = static_cast<char>(header[156]);
        // Other entries, such as directories, are skipped together with their data.
        if (type == '\0' || type == '0')
            files[std::string(name)] = {static_cast<size_t>(begin), static_cast<size_t>(size)};
        // Data is padded to whole blocks: 1000 bytes take (1000 + 511) / 512 = 2 blocks, so the
        // next header lies 1024 further.
        at = begin + (size + BlockSize - 1) / BlockSize * BlockSize;
    }
}

const TarExtractor::File* TarExtractor::find(const std::string& name) const {
    const auto found = files.find(name);
    return found == files.end() ? nullptr : &found->second;
}

engine::Data* TarExtractor::extract(const std::string& name) const {
    const File* const file = find(name);
    return file ? engine::create<engine::Data>(archive->bytes() + file->offset, file->size) : nullptr;
}

engine::Data* TarExtractor::extractNoCopy(const std::string& name) const {
    const File* const file = find(name);
    return file ? engine::create<engine::Data>(archive.get(), file->offset, file->size) : nullptr;
}
