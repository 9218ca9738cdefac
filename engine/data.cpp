/*
 * Holds bytes as a buffer of their own or as a window into another Data, and unpacks and encodes
 * them. Both unpackers go through unpack(), which bounds the memory by the limit and by what the
 * packed size can yield. inflate() has to guess the unpacked length, while inflateContainer()
 * reads it from the header and accepts no other. Input that fails gives null or false, never half
 * a result.
 */
#include "engine/data.h"

#include <zlib.h>

#include <algorithm>
#include <cstring>

#include "engine/files.h"

namespace engine {

Data::Data(const void* bytes, size_t size)
    : Data(std::vector<uint8_t>(static_cast<const uint8_t*>(bytes),
                                static_cast<const uint8_t*>(bytes) + size)) {}

// The pointer and the length are read from the member buffer after the move, which relies on the
// buffer being declared before them.
Data::Data(std::vector<uint8_t>&& bytes)
    : buffer(std::move(bytes)),
      first(buffer.data()),
      length(buffer.size()),
      path(std::make_shared<std::string>()) {}

// Of a whole of 10 bytes, start 8 and size 5 give 2 bytes, and start 12 gives an empty part at the
// end. The offset adds up through nested parts, so it counts from the start of the file and not
// from the parent.
Data::Data(Data* whole, size_t start, size_t size) : owner(whole), path(whole->path) {
    start = std::min(start, whole->size());
    first = whole->bytes() + start;
    length = std::min(size, whole->size() - start);
    offset = whole->offset + start;
}

Data* Data::fromFile(const std::string& path) {
    std::vector<uint8_t> bytes;
    if (!Files::read(path, bytes)) return nullptr;
    auto* const data = new Data(std::move(bytes));
    *data->path = path;
    return data;
}

namespace {

// Deflate packs at most 1032 bytes into one.
constexpr size_t HighestRatio = 1032;

/// False when the stream is damaged, cut short or unpacks to more than the limit. expected: what to reserve.
bool unpack(const uint8_t* bytes, size_t size, size_t expected, size_t limit, std::vector<uint8_t>& result) {
    z_stream stream{};
    if (size > MaxUnpackedSize || inflateInit(&stream) != Z_OK) return false;
    stream.next_in = const_cast<Bytef*>(bytes);
    stream.avail_in = static_cast<uInt>(size);

    int state = Z_OK;
    // A short stream can't claim a huge buffer: 100 packed bytes reserve at most 103201, whatever
    // length was expected. The extra byte keeps the buffer from being empty.
    size_t room = std::min({expected, limit, size * HighestRatio}) + 1;
    // Input that is cut short ends the loop too: inflate can make no progress then and returns
    // Z_BUF_ERROR.
    while (state == Z_OK && stream.total_out <= limit) {
        result.resize(std::min(room, limit + 1));  // one byte more than allowed tells an oversized stream
        // Set anew in each round, as resize may have moved the buffer.
        stream.next_out = result.data() + stream.total_out;
        stream.avail_out = static_cast<uInt>(result.size() - stream.total_out);
        state = ::inflate(&stream, Z_NO_FLUSH);
        room = result.size() * 2;
    }
    const size_t unpacked = stream.total_out;
    inflateEnd(&stream);
    result.resize(unpacked);
    return state == Z_STREAM_END && unpacked <= limit;
}

uint32_t bigEndian(const uint8_t* bytes, int count) {
    uint32_t value = 0;
    for (int i = 0; i < count; ++i) value = value << 8 | bytes[i];
    return value;
}

constexpr size_t ContainerHeader = 16;

}  // namespace

Data* inflate(const void* bytes, size_t size) {
    std::vector<uint8_t> result;
    if (!unpack(static_cast<const uint8_t*>(bytes), size, size * 4, MaxUnpackedSize, result)) return nullptr;
    return new Data(std::move(result));
}

bool isContainer(const Data* data) {
    return data && data->size() >= ContainerHeader && !std::memcmp(data->bytes(), "CCZ!", 4);
}

Data* inflateContainer(Data* packed) {
    if (!isContainer(packed)) return nullptr;
    const uint8_t* header = packed->bytes();
    const uint32_t type = bigEndian(header + 4, 2), version = bigEndian(header + 6, 2);
    // Numbers in the header are big-endian: 00 01 00 00 means 65536.
    const uint32_t length = bigEndian(header + 12, 4);
    if (type != 0 || version > 2 || length == 0 || length > MaxUnpackedSize) return nullptr;

    std::vector<uint8_t> result;
    if (!unpack(header + ContainerHeader, packed->size() - ContainerHeader, length, length, result))
        return nullptr;
    // A longer stream has already failed at the limit; this turns away a shorter one.
    return result.size() == length ? new Data(std::move(result)) : nullptr;
}

std::string base64Encode(const void* bytes, size_t size) {
    static constexpr char Alphabet[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    const auto* in = static_cast<const uint8_t*>(bytes);
    std::string text;
    text.reserve((size + 2) / 3 * 4);
    for (size_t i = 0; i < size; i += 3) {
        const size_t count = std::min<size_t>(size - i, 3);
        // Missing bytes count as zero bits. "Ma" gives the group 0x4D6100 and, with count 2, three
        // digits and one "=": "TWE=".
        const uint32_t group = in[i] << 16 | (count > 1 ? in[i + 1] << 8 : 0) | (count > 2 ? in[i + 2] : 0);
        for (size_t k = 0; k < 4; ++k) text += k <= count ? Alphabet[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

namespace {

int base64Value(char c) {
    if (c >= 'A' && c <= 'Z') return c - 'A';
    if (c >= 'a' && c <= 'z') return c - 'a' + 26;
    if (c >= '0' && c <= '9') return c - '0' + 52;
    return c == '+' ? 62 : c == '/' ? 63 : -1;
}

}  // namespace

bool base64Decode(const std::string& text, std::string& bytes) {
    if (text.size() % 4 != 0) return false;
    // At most two "=" are taken off the end. Any other is left to the loop, where it fails as no
    // digit.
    size_t digits = text.size();
    while (digits > 0 && text.size() - digits < 2 && text[digits - 1] == '=') --digits;

    std::string result;
    result.reserve(text.size() / 4 * 3);
    uint32_t group = 0;
    for (size_t i = 0; i < digits; ++i) {
        const int value = base64Value(text[i]);
        if (value < 0) return false;
        group = group << 6 | value;
        // Each digit but the first of four completes a byte. For "TWE=", T and W give 1238, and
        // 1238 >> 4 is 77, "M"; E then completes "a". Older bits fall away in the cast to char.
        if (i % 4 != 0) result += static_cast<char>(group >> (6 - i % 4 * 2));
    }
    bytes = std::move(result);
    return true;
}

}  // namespace engine
