#include "game/core/strap.h"

namespace core {

int Strap::append(const Strap& other) {
    // A buffer can be appended to itself: what is added on the way doesn't count.
    int left = other.m_size;
    for (auto chunk = other.begin(); left > 0; ++chunk) {
        const int part = std::min(left, chunk.size());
        append(chunk.data(), part);
        left -= part;
    }
    return m_size;
}

void Strap::output(char* target) const {
    for (auto chunk = begin(); chunk != end(); ++chunk) {
        std::memcpy(target, chunk.data(), chunk.size());
        target += chunk.size();
    }
}

}  // namespace core
