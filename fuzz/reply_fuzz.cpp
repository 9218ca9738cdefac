// What the game server answers to commands and to the long poll.
#include <cstdint>

#include "engine/log.h"
#include "game/net/reply_frames.h"
#include "game/net/vesko_server.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    engine::setLogSink([](int, const std::string&, const std::string&) {});
    engine::Pool pool;
    const char* const bytes = reinterpret_cast<const char*>(data);
    for (const core::Amf& frame : readReplyFrames({bytes, bytes + size}).frames)
        VeskoServer::shared()->poolingHandler(frame);
    VeskoServer::shared()->update(0);
    return 0;
}
