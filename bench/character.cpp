// The character's windows of a rich player: 500 things, 200 collections and 60 reputations. What the
// processor does when a window opens, and when one of his things changes while it is open.

#include <benchmark/benchmark.h>

#include "bench/game_screen.h"
#include "game/data/collections.h"
#include "game/data/levels.h"

using Window = MainGUI::Window;

namespace {

constexpr long Things = 500, Articles = 2000, Collections = 200, Reputations = 60, PiecesOfCollection = 8;

/// Each collection has pieces of its own, and each reputation its ranks.
void grow(World& world) {
    multiply(world.itemTpls, Articles);
    multiply(world.collections, Collections);
    auto piece = world.itemTpls.begin();
    for (auto& [id, collection] : world.collections) {
        collection.items.clear();
        for (long i = 0; i < PiecesOfCollection; ++i) collection.items[std::to_string(i)] = (piece++)->first;
    }
    const auto ranks = world.reputationRanks.getRanksByRepId(1);
    multiply(world.reputations, Reputations);
    for (const auto& [id, reputation] : world.reputations) {
        auto& own = world.reputationRanks.ranksByRepId[id];
        if (own.empty()) own = ranks;
    }
}

Row player() {
    Row items;
    for (long id = 1; id <= Things; ++id) items[std::to_string(id)] = thing(id, 2);
    return {{"evt", "userInfo"},
            {"nick", "Rowan"},
            {"level", 5},
            {"kind", 1},
            {"gender", 1},
            {"trend", 1},
            {"areaId", 1},
            {"items", items},
            {"customData", Row{}},
            {"book", Row{{"0", 1}, {"1", 3}}},
            {"mounts", Row{{"0", 1}, {"1", 2}}},
            {"attrs", Row{{"fireMastery", 60}, {"repRowanford", 500}}}};
}

GUIWidget& window(Window name) {
    static MainGUI& screen = enterGame(player, grow);
    return *screen.window(name);
}

void openWindow(benchmark::State& state, Window name) {
    GUIWidget& it = window(name);
    for (auto _ : state) {
        it.open();
        frame();
        state.PauseTiming();
        it.close();
        frame();
        state.ResumeTiming();
    }
}

void changeAThing(benchmark::State& state, Window name) {
    GUIWidget& it = window(name);
    it.open();
    frame();
    long number = 0;
    for (auto _ : state) {
        ++number;
        Row event = thing(1 + number % Things, 3 + number % 7);
        event["evt"] = "itemInfo";
        hear(event);
        frame();
    }
    it.close();
    frame();
}

#define WINDOW(name)                                                                  \
    BENCHMARK_CAPTURE(openWindow, name, Window::name)->Unit(benchmark::kMillisecond); \
    BENCHMARK_CAPTURE(changeAThing, name, Window::name)->Unit(benchmark::kMillisecond)
WINDOW(Pers);
WINDOW(Book);
WINDOW(Collections);
WINDOW(Reputations);
WINDOW(Map);  // shows none of this: what the rest of the screen costs

}  // namespace
