// The character's windows of a rich player: 500 things, 200 collections and 60 reputations. What the
// processor does when a window opens, and when one of his things changes while it is open. Nothing is
// rasterised.

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>
#include <stdexcept>
#include <thread>

#include "desktop/host.h"
#include "engine/loop.h"
#include "game/app/world.h"
#include "game/core/model.h"
#include "game/core/strap.h"
#include "game/data/collections.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/events/event_factory.h"
#include "game/model/user_vo.h"
#include "game/net/message.h"
#include "game/screens/main/main_gui.h"

using core::Amf;
using Row = std::map<std::string, Amf>;
using Window = MainGUI::Window;

namespace {

constexpr long Things = 500, Collections = 200, Reputations = 60, CopiesFrom = 1000;

Amf readTable(const std::string& name) {
    std::ifstream file(PACKAGE_DIR "/assets/static/tables/" + name + ".amf?ux=0", std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    Amf table;
    table.decode(bytes.data(), int(bytes.size()));
    return table;
}

void install(const std::string& name, const Amf& table) {
    core::Strap strap;
    table.encode(strap);
    std::string bytes(strap.size(), '\0');
    strap.output(bytes.data());
    const std::string fault = World::sharedInstance()->install(name, bytes.data(), bytes.size());
    if (!fault.empty()) throw std::runtime_error(name + ": " + fault);
}

/// Copies of the row, until there are so many.
void multiply(Amf& table, const std::string& row, long count) {
    for (long id = CopiesFrom; table.assocSize() < count; ++id) {
        Amf copy = table[row];
        copy["id"] = id;
        table[std::to_string(id)] = copy;
    }
}

void installTables() {
    for (const std::string& name : Tables::files()) {
        if (name == "translation") continue;
        Amf table = readTable(name);
        if (name == "collections") multiply(table, "3", Collections);
        if (name == "reputations") multiply(table, "1", Reputations);
        if (name == "reputationRanks") {
            Row ranks;
            for (const auto& [id, rank] : table) {
                if (long(rank["reputationId"]) != 1) continue;
                for (long i = 0; i < Reputations; ++i) {
                    Amf copy = rank;
                    copy["reputationId"] = CopiesFrom + i;
                    ranks[id + std::to_string(CopiesFrom + i)] = copy;
                }
            }
            for (const auto& [id, rank] : ranks) table[id] = rank;
        }
        install(name, table);
    }
}

void tell(Row event) {
    static long number = 0;
    const boost::intrusive_ptr<engine::Array> batch(
        EventFactory::constructArray(Row{{std::to_string(++number), event}}, double(number)));
    for (const auto& it : *batch)
        World::sharedInstance()->user()->onMessage(
            engine::create<ServerMessage>(static_cast<BaseEvent*>(it.get()), batch.get()));
}

Row thing(long id, long count) {
    const auto& articles = World::sharedInstance()->itemTpls;
    const long article = std::next(articles.begin(), id % long(articles.size()))->first;
    return {{"id", std::to_string(id)}, {"itemTplId", article}, {"place", Row{{"bag", count}}}};
}

/// The game with this player in it, without a line to a server.
MainGUI& screen() {
    static std::optional<desktop::Host> host;
    World& world = *World::sharedInstance();
    if (host) return *world.gui();
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    desktop::Options options;
    options.offScreen = true;
    options.packages = {PACKAGE_DIR};
    options.home = std::filesystem::temp_directory_path() / "vesko-bench";
    options.language = "ru";
    host.emplace(options);
    while (!world.gui() || world.gui()->getState() != MainGUI::Login) {
        engine::Loop::shared().frame(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    installTables();
    world.gui()->setState(MainGUI::Normal);
    Row items;
    for (long id = 1; id <= Things; ++id) items[std::to_string(id)] = thing(id, 2);
    tell({{"evt", "userInfo"},
          {"nick", "Rowan"},
          {"level", 5},
          {"kind", 1},
          {"gender", 1},
          {"trend", 1},
          {"areaId", 1},
          {"items", items},
          {"book", Row{{"0", 1}, {"1", 3}}},
          {"mounts", Row{{"0", 1}, {"1", 2}}},
          {"attrs", Row{{"fireMastery", 60}, {"repRowanford", 500}}}});
    engine::Loop::shared().frame(1 / 60.f);
    return *world.gui();
}

void frame(MainGUI& gui) {
    Model::sharedInstance()->dispatchAllScheduledEvents();
    gui.update(1 / 60.f);
}

void openWindow(benchmark::State& state, Window name) {
    MainGUI& gui = screen();
    GUIWidget* const window = gui.window(name);
    for (auto _ : state) {
        const engine::Pool pool;
        window->open();
        frame(gui);
        state.PauseTiming();
        window->close();
        frame(gui);
        state.ResumeTiming();
    }
}

void changeAThing(benchmark::State& state, Window name) {
    MainGUI& gui = screen();
    GUIWidget* const window = gui.window(name);
    window->open();
    frame(gui);
    long count = 0;
    for (auto _ : state) {
        const engine::Pool pool;
        Row event = thing(1 + ++count % Things, 3 + count % 7);
        event["evt"] = "itemInfo";
        tell(event);
        frame(gui);
    }
    window->close();
}

#define WINDOW(name)                                                                        \
    BENCHMARK_CAPTURE(openWindow, name, Window::name)->Unit(benchmark::kMillisecond);       \
    BENCHMARK_CAPTURE(changeAThing, name, Window::name)->Unit(benchmark::kMillisecond)
WINDOW(Pers);
WINDOW(Book);
WINDOW(Collections);
WINDOW(Reputations);
WINDOW(Map);  // shows none of this: what the rest of the screen costs

}  // namespace
