// Answers of any server, in pieces of any size: the first byte tells it.
#include <algorithm>
#include <cstdint>

#include "game/net/response_parser.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (!size) return 0;
    const size_t piece = *data + 1;
    Vesko::Network::Http::ResponseParser parser;
    for (size_t at = 1; at < size; at += piece) {
        const size_t length = std::min(piece, size - at);
        if (parser.read(reinterpret_cast<const char*>(data) + at, length)) return 0;
    }
    parser.finish();
    return 0;
}
