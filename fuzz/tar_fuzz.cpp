// Packs of fighters, arenas and sounds; every file in them is read to its end.
#include <numeric>

#include "game/assets/resources/tar_extractor.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    const engine::Pool pool;
    const auto archive = engine::adopt(new engine::Data(bytes, size));
    const TarExtractor tar(archive.get());
    for (const std::string name : {"a", "atlas.plist", "b/c"}) {
        const engine::Data* file = tar.extract(name);
        volatile unsigned sum = file ? std::accumulate(file->bytes(), file->bytes() + file->size(), 0u) : 0;
        (void)sum;
    }
    return 0;
}
