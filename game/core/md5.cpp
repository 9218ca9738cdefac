/*
 * Computes MD5 in blocks of 64 bytes. update() gathers input in m_block and hands each full block
 * to transform(), which mixes it into m_state; finalize() sends the padding the same way and
 * writes the state out as the digest. Calls in the wrong order are reported on stderr.
 */
#include "game/core/md5.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <iostream>

namespace {

// Worked out once: the integer part of |sin(i + 1)| * 2^32, with the angle in radians.
const std::array<uint32_t, 64>& sines() {
    static const auto table = [] {
        std::array<uint32_t, 64> values;
        for (int i = 0; i < 64; ++i) values[i] = static_cast<uint32_t>(std::fabs(std::sin(i + 1)) * 0x1p32);
        return values;
    }();
    return table;
}

constexpr int Shifts[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

// Low byte first on any machine: 0x67452301 becomes 01 23 45 67.
template <class Word>
void putLittleEndian(Word value, uint8_t* target) {
    for (size_t i = 0; i < sizeof value; ++i) target[i] = static_cast<uint8_t>(value >> 8 * i);
}

}  // namespace

MD5::MD5(std::istream& in) {
    update(in);
    finalize();
}

void MD5::update(const unsigned char* bytes, unsigned length) {
    if (m_finalized) {
        std::cerr << "MD5::update:  Can't update a finalized digest!" << std::endl;
        return;
    }
    while (length > 0) {
        // The fill of m_block is the total modulo 64. With 60 bytes fed and 10 coming, 4 complete
        // the block and 6 start the next.
        const size_t used = m_length % m_block.size();
        const size_t part = std::min<size_t>(length, m_block.size() - used);
        std::copy_n(bytes, part, m_block.begin() + used);
        if (used + part == m_block.size()) transform(m_block.data());
        m_length += part;
        bytes += part;
        length -= part;
    }
}

void MD5::update(std::istream& in) {
    char bytes[1024];
    while (in.good()) {
        in.read(bytes, sizeof bytes);
        // The last read usually falls short and ends the loop; gcount() still feeds its bytes.
        update(reinterpret_cast<const unsigned char*>(bytes), in.gcount());
    }
}

void MD5::finalize() {
    if (m_finalized) {
        std::cerr << "MD5::finalize:  Already finalized this digest!" << std::endl;
        return;
    }
    uint8_t length[8];
    // In bits, and taken before the padding, which update() counts too.
    putLittleEndian(m_length * 8, length);
    // A one bit, then zeros up to the last eight bytes of a block, which hold the length.
    static constexpr uint8_t padding[64] = {0x80};
    // From 1 to 64 bytes, leaving 56 in the block: length 3 adds 53, length 56 adds 64. Above 55
    // the subtraction wraps, which keeps the remainder right because 64 divides 2^64.
    update(padding, (55 - m_length) % 64 + 1);
    update(length, sizeof length);
    for (int i = 0; i < 4; ++i) putLittleEndian(m_state[i], &m_digest[4 * i]);
    m_finalized = true;
}

MD5::Digest MD5::raw_digest() const {
    if (!m_finalized) {
        std::cerr << "MD5::raw_digest:  Can't get digest if you haven't finalized the digest!" << std::endl;
    }
    return m_digest;
}

std::string MD5::hex_digest() const {
    if (!m_finalized) {
        std::cerr << "MD5::hex_digest:  Can't get digest if you haven't finalized the digest!" << std::endl;
    }
    std::string text;
    for (uint8_t byte : m_digest) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

void MD5::transform(const uint8_t* block) {
    std::array<uint32_t, 16> words;
    for (int i = 0; i < 16; ++i) {
        const uint8_t* at = block + 4 * i;
        // The top byte is made unsigned first; as an int it could be shifted into the sign bit.
        words[i] = at[0] | at[1] << 8 | at[2] << 16 | static_cast<uint32_t>(at[3]) << 24;
    }

    auto [a, b, c, d] = m_state;
    for (int i = 0; i < 64; ++i) {
        const int round = i / 16;
        uint32_t mixed;
        int word;
        switch (round) {
            case 0: mixed = (b & c) | (~b & d), word = i; break;
            case 1: mixed = (b & d) | (c & ~d), word = 5 * i + 1; break;
            case 2: mixed = b ^ c ^ d, word = 3 * i + 5; break;
            default: mixed = c ^ (b | ~d), word = 7 * i; break;
        }
        // The index wraps within the block: i = 16 gives 5 * 16 + 1 = 81, so word 1.
        const uint32_t sum = a + mixed + sines()[i] + words[word % 16];
        a = d;
        d = c;
        c = b;
        b += std::rotl(sum, Shifts[round][i % 4]);
    }
    m_state[0] += a;
    m_state[1] += b;
    m_state[2] += c;
    m_state[3] += d;
}

std::ostream& operator<<(std::ostream& out, const MD5& digest) { return out << digest.hex_digest(); }
