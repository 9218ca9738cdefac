// Messages and tables come from the network. What decodes must survive being read, copied and written, and
// what was written must decode to the same.
#include <cstdint>
#include <cstdlib>
#include <string>

#include "engine/log.h"
#include "game/core/amf.h"
#include "game/core/strap.h"

namespace {

std::string encoded(const core::Amf& value) {
    core::Strap strap;
    value.encode(strap);
    std::string bytes(strap.size(), '\0');
    strap.output(bytes.data());
    return bytes;
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    engine::setLogSink([](int, const std::string&, const std::string&) {});

    core::Amf value;
    if (value.decode(reinterpret_cast<const char*>(data), size) > static_cast<int>(size)) std::abort();
    const core::Amf copy = value;
    const std::string bytes = encoded(copy);

    core::Amf again;
    if (again.decode(bytes.data(), bytes.size()) != static_cast<int>(bytes.size())) std::abort();
    if (encoded(again) != bytes) std::abort();

    value["later"] = value[0];
    for (const auto& [name, member] : value) again[name] = member;
    return 0;
}
