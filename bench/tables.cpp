// Item templates from the server's file: 20,000 rows with every field that an item has. "read" makes records
// of decoded rows, "install" is all that is done with a file, and "exchange" what is left of it for the frame
// when a worker has read the file.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "engine/data.h"
#include "game/core/strap.h"
#include "game/data/items.h"
#include "game/data/tables.h"

using core::Amf;

namespace {

constexpr int Items = 20'000;

Amf row(long id) {
    Amf row;
    for (core::FieldKey key : core::fieldKeys<ItemTplBase>) row[std::string(key.plain)] = id % 100;
    for (const char* name :
         {"spellView1Android", "spellView2Android", "enchantSlot", "pack", "fPack", "oppSpellAnim"})
        row[name] = "";
    const std::string number = std::to_string(id);
    row["id"] = id;
    row["title"] = "Меч северного ветра " + number;
    row["description"] = "Выкован гномами в " + number + " году до Раскола";
    row["effectDescription"] = id % 5 ? "" : "Увеличивает силу на 10";
    row["picture"] = row["wPicture"] = row["pictureSpell"] = "images/items/sword" + number + ".png";
    row["packMobile"] = row["fPackMobile"] = "clothes/sword" + number + ".tar";
    row["spellAnim"] = id % 5 ? "" : "cast/spellView1#hit:250/spellView2";
    row["skills"] = std::map<std::string, Amf>{{"STR", 5}, {"AGIL", 2.5}, {"INT", 1}, {"HP", 40}};
    row["spellGroup"] = row["enchantAttrRequirements"] = row["spellRestrict"] = Amf::Type::Array;
    return row;
}

std::string file() {
    Amf rows;
    for (long id = 1; id <= Items; ++id) rows[std::to_string(id)] = row(id);
    core::Strap strap;
    rows.encode(strap);
    std::string bytes(strap.size(), '\0');
    strap.output(bytes.data());
    return bytes;
}

size_t memoryInUse() { return mallinfo2().uordblks + mallinfo2().hblkhd; }

void read(benchmark::State& state) {
    const std::string bytes = file();
    Amf rows;
    rows.decode(bytes.data(), static_cast<int>(bytes.size()));
    for (auto _ : state) {
        const AmfLongMap<ItemTpl> items(rows);
        if (items.size() != Items) state.SkipWithError("not all items were read");
    }
    const size_t before = memoryInUse();
    const AmfLongMap<ItemTpl> items(rows);
    state.counters["MB"] = (memoryInUse() - before) / 1e6;
}

void install(benchmark::State& state) {
    const std::string bytes = file();
    Tables tables;
    for (auto _ : state)
        if (!tables.install("itemTpls", bytes.data(), bytes.size()).empty())
            state.SkipWithError("not installed");
    state.counters["file MB"] = bytes.size() / 1e6;
}

void exchange(benchmark::State& state) {
    const std::string bytes = file();
    Tables tables;
    for (auto _ : state) {
        state.PauseTiming();
        const auto data = engine::adopt(new engine::Data(""));
        data->setContent(Tables::read("itemTpls", bytes.data(), bytes.size()));
        state.ResumeTiming();
        if (!tables.install("itemTpls", data.get()).empty()) state.SkipWithError("not installed");
    }
}

BENCHMARK(read)->Unit(benchmark::kMillisecond);
BENCHMARK(install)->Unit(benchmark::kMillisecond);
BENCHMARK(exchange)->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
