#include "game/net/reply_frames.h"

#include <boost/endian/conversion.hpp>
#include <span>

ReplyFrames readReplyFrames(const std::vector<char>& body) {
    ReplyFrames reply;
    std::span<const char> rest = body;
    while (rest.size() >= 4) {
        const uint32_t length =
            boost::endian::load_big_u32(reinterpret_cast<const unsigned char*>(rest.data()));
        if (length > rest.size() - 4) break;
        core::Amf frame;
        if (frame.decode(rest.data() + 4, static_cast<int>(length)) >= 0)
            reply.frames.push_back(std::move(frame));
        rest = rest.subspan(4 + length);
    }
    reply.isCutShort = !rest.empty();
    return reply;
}
