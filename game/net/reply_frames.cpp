#include "game/net/reply_frames.h"

#include <boost/endian/conversion.hpp>
#include <span>

#include "engine/log.h"

std::vector<core::Amf> readReplyFrames(const std::vector<char>& body) {
    std::vector<core::Amf> frames;
    std::span<const char> rest = body;
    while (rest.size() >= 4) {
        const uint32_t length =
            boost::endian::load_big_u32(reinterpret_cast<const unsigned char*>(rest.data()));
        rest = rest.subspan(4);
        if (length > rest.size()) break;
        core::Amf frame;
        if (frame.decode(rest.data(), static_cast<int>(length)) >= 0) frames.push_back(std::move(frame));
        rest = rest.subspan(length);
    }
    if (!rest.empty()) engine::androidLog(engine::LogError, "Vesko", "The end of an answer is missing");
    return frames;
}
