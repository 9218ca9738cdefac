// Routes through a world of 2,000 areas and 8,000 links, between areas that lie far apart.
#include <benchmark/benchmark.h>

#include <filesystem>
#include <random>

#include "engine/files.h"
#include "game/app/world.h"
#include "game/core/strap.h"

using core::Amf;

namespace {

constexpr long Areas = 2'000, Links = 8'000;

/// Every area has a way to the next one, and others: most lead to neighbours, a few across the world.
std::string links() {
    std::mt19937 random(1);
    const auto upTo = [&](long limit) { return long(random() % limit); };
    Amf table;
    for (long id = 1; id <= Links; ++id) {
        const long from = id % Areas, step = id <= Areas ? 1 : id % 37 ? upTo(30) + 1 : upTo(Areas);
        table[std::to_string(id)] = std::map<std::string, Amf>{{"id", id},
                                                               {"fromId", from + 1},
                                                               {"toId", (from + step) % Areas + 1},
                                                               {"agilAmount", upTo(20) + 1}};
    }
    core::Strap strap;
    table.encode(strap);
    std::string bytes(strap.size(), '\0');
    strap.output(bytes.data());
    return bytes;
}

World& world() {
    static World& instance = []() -> World& {
        engine::Files::setWritablePath(std::filesystem::temp_directory_path() / "vesko-bench");
        engine::Files::setPackage({PACKAGE_DIR});
        const std::string file = links();
        World::sharedInstance()->install("areaLinks", file.data(), file.size());
        return *World::sharedInstance();
    }();
    return instance;
}

void route(benchmark::State& state) {
    std::list<long> way;
    long from = 0;
    for (auto _ : state) {
        from = (from + 7) % Areas;
        if (!world().agilAmountPath(from + 1, (from + Areas / 2) % Areas + 1, 0, way)) {
            state.SkipWithError("there is no way");
            break;
        }
    }
    state.counters["links"] = way.size();
}

BENCHMARK(route)->Unit(benchmark::kMillisecond);

}  // namespace
