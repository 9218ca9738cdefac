/*
 * Reads arbitrary bytes as a serialized dictionary; adopting the result releases it at once.
 */
#include "engine/containers.h"
#include "engine/data.h"
#include "game/core/utils.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    const auto data = engine::adopt(new engine::Data(bytes, size));
    engine::adopt(Utils::dictionaryWithDataThreadSafe(data.get()));
    return 0;
}
