#pragma once

#include <map>

#include "swf/definition.h"
#include "swf/reader.h"

namespace swf {

/// What a file has defined so far. Characters can only hold earlier ones, so they never hold themselves.
class Inventory {
public:
    /// Null when there is no such character, or none that can be drawn.
    Definition* find(int id) const {
        const auto it = characters.find(id);
        return it == characters.end() ? nullptr : it->second.get();
    }
    /// An id that comes again changes nothing.
    void add(int id, intrusive_ptr<Definition> definition) { characters.emplace(id, std::move(definition)); }
    std::map<int, intrusive_ptr<Definition>> release() { return std::move(characters); }

    /// Called for everything whose memory grows with the file: a few bytes can ask for a lot.
    void charge(size_t bytes) { take(bytes, records); }
    /// The largest picture has more bytes than a size_t of 32 bits counts.
    void chargePixels(uint64_t bytes) { take(bytes, pixels); }

private:
    static void take(uint64_t bytes, size_t& allowance) {
        if (bytes > allowance) throw MovieError("takes too much memory");
        allowance -= bytes;
    }

    std::map<int, intrusive_ptr<Definition>> characters;
    size_t records = 64 << 20, pixels = 256 << 20;
};

}  // namespace swf
