#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace engine {

/// A ZIP archive on the disk, such as an installed Android package. Safe on all threads.
class Archive {
public:
    /// Null when the file is none.
    static std::shared_ptr<const Archive> open(const std::string& path);

    bool has(const std::string& name) const { return entries.count(name) != 0; }
    /// Without the prefix.
    std::set<std::string> namesBelow(const std::string& prefix) const;
    /// False when there is no such entry, or it is damaged.
    bool read(const std::string& name, std::vector<unsigned char>& bytes) const;

private:
    struct Place {
        uint64_t directory, number;
    };
    std::string path;
    std::map<std::string, Place> entries;
};

}  // namespace engine
