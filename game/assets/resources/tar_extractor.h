#pragma once

#include <map>
#include <string>

#include "engine/data.h"

/// The files in a tar archive, as fighters, arenas and sounds come:
///
///     const TarExtractor tar(data);
///     engine::Data* atlas = tar.extractNoCopy("atlas.plist");
class TarExtractor {
public:
    explicit TarExtractor(engine::Data* archive);

    /// Null when the archive has no such file. Belongs to the pool.
    engine::Data* extract(const std::string& name) const;
    /// The same without a copy: it keeps the whole archive in memory.
    engine::Data* extractNoCopy(const std::string& name) const;

private:
    struct File {
        size_t offset, size;
    };
    void parse();
    const File* find(const std::string& name) const;

    const engine::intrusive_ptr<engine::Data> archive;
    std::map<std::string, File> files;
};
