// The server's frames become a reply and events, whatever it says in them.
#include <cstdint>

#include "engine/log.h"
#include "game/core/record.h"
#include "game/events/event_factory.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    engine::setLogSink([](int, const std::string&, const std::string&) {});
    engine::Pool pool;

    core::Amf frame;
    frame.decode(reinterpret_cast<const char*>(data), size);
    EventFactory::constructReply(frame["cmd"], frame);
    EventFactory::constructArray(frame["events"], 0);
    return 0;
}
