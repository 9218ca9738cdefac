#pragma once

#include <algorithm>
#include <cstring>
#include <list>

namespace core {

/// Bytes in the order in which they were appended, in chunks that never move: what is encoded isn't
/// copied while it grows. Chunks are full except for the last.
class Strap {
    struct Chunk {
        static constexpr int Capacity = 1000;

        Chunk() {}  // leaves the bytes as they are

        int used = 0;
        char bytes[Capacity];
    };

public:
    /// Walks the chunks.
    class Iterator {
    public:
        const char* data() const { return m_chunk->bytes; }
        int size() const { return m_chunk->used; }

        Iterator& operator++() { return ++m_chunk, *this; }
        Iterator operator++(int) { return Iterator(m_chunk++); }
        bool operator==(const Iterator&) const = default;

    private:
        friend class Strap;
        explicit Iterator(std::list<Chunk>::const_iterator chunk) : m_chunk(chunk) {}

        std::list<Chunk>::const_iterator m_chunk;
    };

    /// Returns the new size.
    int append(const char* bytes, int count) {
        if (count <= 0) return m_size;
        m_size += count;
        if (m_chunks.empty()) m_chunks.emplace_back();
        for (;;) {
            Chunk& tail = m_chunks.back();
            const int part = std::min(count, Chunk::Capacity - tail.used);
            std::memcpy(tail.bytes + tail.used, bytes, part);
            tail.used += part;
            if (part == count) return m_size;
            bytes += part;
            count -= part;
            m_chunks.emplace_back();
        }
    }
    int append(const void* bytes, int count) { return append(static_cast<const char*>(bytes), count); }
    int append(const Strap& other);

    void clear() { *this = {}; }
    bool empty() const { return !m_size; }
    int size() const { return m_size; }
    Iterator begin() const { return Iterator(m_chunks.begin()); }
    Iterator end() const { return Iterator(m_chunks.end()); }

    /// The target has room for size() bytes.
    void output(char* target) const;

private:
    std::list<Chunk> m_chunks;
    int m_size = 0;
};

}  // namespace core
