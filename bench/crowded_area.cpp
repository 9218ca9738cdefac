// An area with 60 beasts and 40 things: what a frame of it costs on the processor, and what 200 journeys
// leave behind. And what news cost the closed world map.

#include <benchmark/benchmark.h>

#include "bench/game_screen.h"
#include "engine/quads.h"
#include "game/area/map/area_map.h"
#include "game/area/map/bot_object.h"
#include "game/area/screen/main_area_frame.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/areas.h"

namespace {

constexpr long Town = 1, Moor = 2, Things = 40, Beasts = 60, KindsOfBeasts = 4, FirstThing = 1000;

/// More things on the moor, side by side.
void grow(World& world) {
    // Copies of the links that serve as patterns: those with a movie of their own and no part of
    // one named by "sub:". At least one must be found, since the loop below takes a remainder by
    // their number.
    std::vector<AreaLink> things;
    for (const auto& [id, link] : world.areaLinks) {
        const std::string& data = link.getClientData();
        if (data.starts_with("{type:swf") && data.find("sub:") == std::string::npos) things.push_back(link);
    }
    for (long i = 0; i < Things; ++i) {
        AreaLink thing = things[i % things.size()];
        const std::string& data = thing.getClientData();
        // Keeps the text before the old place and writes a new one behind it. Eight things stand
        // in a row, 110 apart, and the rows are 100 apart: thing 9 comes to x 210 and y 250, and
        // the last one, 39, to x 870 and y 550.
        thing.setClientData(data.substr(0, data.find(", x:")) + ", x:" + std::to_string(100 + i % 8 * 110) +
                            ", y:" + std::to_string(150 + i / 8 * 100) + "}");
        // Ids run from 1000 to 1039. The arrival below names its links by the same count, so both
        // must start from FirstThing.
        thing.setId(FirstThing + i);
        thing.setFromId(Moor);
        world.areaLinks[thing.getId()] = thing;
    }
}

Row player() {
    return {{"evt", "userInfo"}, {"nick", "Rowan"}, {"level", 5},         {"kind", 1},
            {"gender", 1},       {"areaId", Town},  {"areaLinks", Row{}}, {"customData", Row{}}};
}

MainGUI& screen() {
    static MainGUI& screen = enterGame(player, grow);
    return screen;
}

// Tells the new area with its links first and then its beasts, whose kinds go round from 1 to 4.
// With both counts at zero the links and beasts are sent as empty tables.
void arrive(long areaId, long things, long beasts) {
    Row links, told;
    for (long i = 0; i < things; ++i) links[std::to_string(FirstThing + i)] = 0;
    for (long id = 1; id <= beasts; ++id)
        told[std::to_string(id)] = Row{{"id", id}, {"areaBotId", 1 + id % KindsOfBeasts}, {"fightId", ""}};
    hear({{"evt", "userInfo"}, {"areaId", areaId}, {"areaLinks", links}});
    hear({{"evt", "areaBots"}, {"bots", told}});
    load();
}

void frameOfTheArea(benchmark::State& state) {
    GUIMainAreaFrame& area = *screen().getMainAreaFrame();
    arrive(Moor, state.range(0) ? Things : 0, state.range(0) ? Beasts : 0);
    // Ten frames of half a second let five seconds of the game pass before anything is measured.
    for (int i = 0; i < 10; ++i) engine::Loop::shared().frame(0.5f);
    load();
    // Looks for the beast with the highest id. Without this check an area that stayed empty would
    // give a fine but meaningless time.
    if (state.range(0) && !getMainArea()->getAreaMapIntrusivePtr()->getBot(Beasts, Moor))
        state.SkipWithError("the beasts haven't come");
    // Forgets the calls made on the way here, so that the average is of the measured frames alone.
    drawCalls = 0;
    for (auto _ : state) {
        const engine::Pool pool;
        area.update(1 / 60.f);
        const engine::QuadCollector collector;
        area.visit();
    }
    state.counters["draw calls"] = double(drawCalls) / double(state.iterations());
}
BENCHMARK(frameOfTheArea)->ArgName("crowded")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void journeys(benchmark::State& state) {
    screen();
    // There and back again: one pass makes two journeys, and the 100 passes make 200.
    const auto journey = [] {
        arrive(Moor, Things, Beasts);
        arrive(Town, 0, 0);
    };
    // Whatever is loaded once and then kept is in memory after these, and doesn't count as growth.
    for (int i = 0; i < 5; ++i) journey();
    const double before = memoryInKB();
    for (auto _ : state) journey();
    state.counters["more memory, KB"] = memoryInKB() - before;
}
// The number of passes is fixed because the counter is a sum over all of them and could not be
// compared otherwise.
BENCHMARK(journeys)->Unit(benchmark::kMillisecond)->Iterations(100);

void closedMap(benchmark::State& state) {
    GUIWidget& map = *screen().window(MainGUI::Window::Map);
    // Opened once and closed again, so that the measured map is one that has already been shown.
    map.open();
    load();
    map.close();
    load();
    for (auto _ : state) {
        Model::sharedInstance()->dispatchEvent(EvtMapSignal127, {});
        map.update(1 / 60.f);
        map.visit();
    }
}
BENCHMARK(closedMap)->Unit(benchmark::kMicrosecond);

}  // namespace
