#pragma once

#include <array>
#include <cstdint>
#include <iosfwd>
#include <string>

/// The MD5 digest of bytes that are fed in any number of pieces. Translations are found by it.
class MD5 {
public:
    using Digest = std::array<uint8_t, 16>;

    MD5() = default;
    /// Of everything that the stream still holds.
    explicit MD5(std::istream& in);

    void update(const unsigned char* bytes, unsigned length);
    void update(std::istream& in);
    /// Nothing can be fed after this, and the digest can be asked for.
    void finalize();

    Digest raw_digest() const;
    /// 32 lower-case digits.
    std::string hex_digest() const;

private:
    void transform(const uint8_t* block);

    std::array<uint32_t, 4> m_state = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    uint64_t m_length = 0;
    std::array<uint8_t, 64> m_block{};  // the one being filled
    Digest m_digest{};
    bool m_finalized = false;
};

std::ostream& operator<<(std::ostream& out, const MD5& digest);
