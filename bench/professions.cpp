// The professions window, that of reputations, and those of farm points, for a player with 500 things in a
// world of 300 recipes, 400 farm points and 60 reputations. What the processor does when a window opens, and
// when one of the player's things changes while it is open.

#include <benchmark/benchmark.h>

#include "bench/game_screen.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/windows/character/reputations/reputations_window.h"
#include "game/windows/professions/farm/farm_seed_window.h"
#include "game/windows/professions/farm/miner_window.h"
#include "game/windows/professions/farm/net_window.h"
#include "game/windows/professions/farm/prof_alt.h"
#include "game/windows/professions/professions_window.h"

using namespace engine;

namespace {

constexpr long Things = 500, Recipes = 300, FarmPoints = 400, Reputations = 60;
// Ids of rows in the playground's own tables: Bed and Pond are looked up among the farm points,
// Mine goes to the miner window, and Greatsword is an article that a recipe makes. They stay below
// 1000, where the ids of copies begin.
constexpr long Bed = 4, Pond = 21, Mine = 102, Greatsword = 105;

Row player() {
    Row items, recipes;
    for (long id = 1; id <= Things; ++id) items[std::to_string(id)] = thing(id, 2);
    // The key of the row is text, but the id inside it is a number.
    for (const char* id : {"1", "2", "6"}) recipes[id] = Row{{"id", std::stol(id)}};
    return {{"evt", "userInfo"},   {"nick", "Rowan"},
            {"level", 5},          {"kind", 1},
            {"areaId", 1},         {"items", items},
            {"recipes", recipes},  {"activeFarmProf", 1},
            {"customData", Row{}}, {"attrs", Row{{"gardening", 300}, {"smithing", 60}}}};
}

MainGUI& screen() {
    // Unlike with the items, no grow is passed: the tables grow later, in window().
    static MainGUI& screen = enterGame(player);
    return screen;
}

/// The screen's own windows were made before the world grew.
template <class Window>
Window& window() {
    // There is one such static for each type of window, so this runs once per type. The second
    // time the tables already have their size, and multiply adds nothing.
    static Window* const window = [] {
        World& world = *World::sharedInstance();
        // Must come before the tables are multiplied, because entering the game is what fills
        // them, and multiply can't copy from an empty table.
        MainGUI& gui = screen();
        multiply(world.recipes, Recipes);
        multiply(world.farmPoints, FarmPoints);
        multiply(world.reputations, Reputations);
        // Made only now, so that it finds the grown tables from the start.
        auto* const made = create<Window>();
        gui.addWidget(made);
        return made;
    }();
    return *window;
}
Gui::Professions::Window& professions() { return window<Gui::Professions::Window>(); }
Gui::Reputations::Window& reputations() { return window<Gui::Reputations::Window>(); }

struct Opening {
    void (*open)();
    // Asked anew at each closing instead of being kept as a pointer, since at program start, when
    // these constants are made, there is no screen to ask.
    GUIWidget& (*window)();
};
const Opening Gathering{[] { professions().open(); }, []() -> GUIWidget& { return professions(); }};
// The same window as for Gathering, but entered through the recipe for one article.
const Opening Recipe{[] { professions().showCraftRecipeByItemTplId(Greatsword); },
                     []() -> GUIWidget& { return professions(); }};
const Opening Standing{[] { reputations().openOnCurrentReputationRank(1); },
                       []() -> GUIWidget& { return reputations(); }};
const Opening Seeds{[] { screen().showFarmSeedWindow(World::sharedInstance()->farmPoints.get(Bed)); },
                    []() -> GUIWidget& { return *screen().getFarmSeedWindow(); }};
const Opening Nets{[] { screen().showNetWindow(World::sharedInstance()->farmPoints.get(Pond)); },
                   []() -> GUIWidget& { return *screen().getNetWindow(); }};
const Opening Deposits{[] { screen().showMinerWindow(Mine); },
                       []() -> GUIWidget& { return *screen().getMinerWindow(); }};
const Opening Popup{[] {
                        screen().showProfAlt(Bed, {300, 300});
                    },
                    []() -> GUIWidget& { return *screen().getProfAlt(); }};

/// What the rest of the screen costs.
const Opening Nothing{[] {}, []() -> GUIWidget& { return *screen().getProfAlt(); }};

void openWindow(benchmark::State& state, const Opening& it) {
    // Called for its side effect: the first call grows the world. Openings such as Seeds or Popup
    // never go through window() themselves and would otherwise be measured with small tables.
    professions();
    const auto openOnce = [&] {
        it.open();
        frame();
    };
    const auto closeAgain = [&] {
        it.window().close();
        frame();
    };
    // Unmeasured rounds, so that what is made at the first openings counts neither as time nor as
    // memory.
    for (int i = 0; i < 10; ++i) openOnce(), closeAgain();
    const double before = memoryInKB();
    for (auto _ : state) {
        openOnce();
        // Only the opening and the frame after it are timed. The memory counter below still covers
        // the closings too.
        state.PauseTiming();
        closeAgain();
        state.ResumeTiming();
    }
    // The growth over the whole run, to be divided by the number of turns for a single opening.
    state.counters["more memory, KB"] = memoryInKB() - before;
}

void changeAThing(benchmark::State& state, const Opening& it) {
    professions();
    // Opened once and left open: each turn measures the news and the frame that follows, not the
    // opening.
    it.open();
    frame();
    long count = 0;
    for (auto _ : state) {
        ++count;
        // With 1,000 turns each thing has its turn twice, with different counts: thing 1 gets 3 +
        // 500 % 7 = 6 in turn 500 and 3 + 1000 % 7 = 9 in turn 1,000. Its article depends on the
        // id alone and stays the same.
        Row event = thing(1 + count % Things, 3 + count % 7);
        event["evt"] = "itemInfo";
        hear(event);
        frame();
    }
    // The benchmarks share one screen, so a window left open here would add to the cost of the
    // next.
    it.window().close();
    frame();
}

// Two registrations per name, first opening, then change. As it expands to two statements, it
// can't stand where a single one is expected.
#define WINDOW(name)                                                                            \
    BENCHMARK_CAPTURE(openWindow, name, name)->Unit(benchmark::kMillisecond)->Iterations(1000); \
    BENCHMARK_CAPTURE(changeAThing, name, name)->Unit(benchmark::kMillisecond)->Iterations(1000)
WINDOW(Gathering);
WINDOW(Recipe);
WINDOW(Standing);
WINDOW(Seeds);
WINDOW(Nets);
WINDOW(Deposits);
WINDOW(Popup);
// The base for the others: what they cost above this is due to their windows.
WINDOW(Nothing);

}  // namespace
