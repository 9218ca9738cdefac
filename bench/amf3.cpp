// Decoding and encoding of static tables: rows of a dozen named numbers and three Russian texts.
#include <benchmark/benchmark.h>

#include "game/core/amf.h"
#include "game/core/strap.h"

using core::Amf;

namespace {

// Fills one row with numbers that follow from the id alone, so a table of the same size has the
// same contents on every run.
Amf row(long id) {
    static const char* const kinds[] = {"Оружие", "Доспех", "Свиток", "Кольцо"};
    static const char* const numbers[] = {"id",         "level",      "price",    "quality",
                                          "durability", "weight",     "maxLevel", "slotId",
                                          "kind",       "dropChance", "trend",    "animation"};
    Amf row;
    long value = id;
    for (const char* name : numbers) {
        // The remainder bounds what is stored, while the running value goes on uncut. Id 1 gives
        // 1, 38, 1185, 36742 and then 39009, out of 1139009.
        row[name] = value % 100'000;
        value = value * 31 + 7;
    }
    row["title"] = "Меч северного ветра " + std::to_string(id);
    row["description"] = "Выкован гномами в " + std::to_string(id * 7) + " году до Раскола";
    row["type"] = kinds[id % 4];
    return row;
}

/// A table of about that many bytes, its rows under their ids.
Amf table(int size) {
    Amf rows;
    // Two hundred bytes are reckoned for a row, so a size of 100,000 makes 500 rows, and one below
    // 200 makes an empty table.
    for (int id = 1; id <= size / 200; ++id) rows[std::to_string(id)] = row(id);
    return rows;
}

std::string encoded(const Amf& value) {
    core::Strap strap;
    value.encode(strap);
    // The string gets its full length first, because output writes through a bare pointer and
    // can't make it grow.
    std::string bytes(strap.size(), '\0');
    strap.output(bytes.data());
    return bytes;
}

void decode(benchmark::State& state) {
    const std::string bytes = encoded(table(state.range(0)));
    for (auto _ : state) {
        // A new value for each pass, so no rows of the former pass are there already.
        Amf value;
        if (value.decode(bytes.data(), bytes.size()) < 0) state.SkipWithError("does not decode");
    }
    state.SetBytesProcessed(state.iterations() * bytes.size());
}

void encode(benchmark::State& state) {
    // What is encoded here has itself been decoded from bytes, outside the timed loop.
    const std::string bytes = encoded(table(state.range(0)));
    Amf value;
    value.decode(bytes.data(), bytes.size());
    for (auto _ : state) {
        core::Strap strap;
        benchmark::DoNotOptimize(value.encode(strap));
    }
    state.SetBytesProcessed(state.iterations() * bytes.size());
}

BENCHMARK(decode)->Arg(100'000)->Arg(1'000'000)->Arg(10'000'000);
BENCHMARK(encode)->Arg(100'000)->Arg(1'000'000)->Arg(10'000'000);

}  // namespace
