// Packed data from the server, in a container or bare.
#include "engine/data.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    adopt(inflate(bytes, size));
    adopt(inflateContainer(adopt(new Data(bytes, size)).get()));
    return 0;
}
