// The windows of things, for a player with 500 of them in a world of 20,000 articles and 2,000 recipes. What
// a frame costs on the processor while 30 of his things change at once, and what windows leave behind.

#include <benchmark/benchmark.h>

#include "bench/game_screen.h"
#include "game/data/crafting.h"
#include "game/data/item_classes.h"
#include "game/model/bag.h"
#include "game/windows/character/pers_window.h"
#include "game/windows/items/info/item_info.h"

namespace {

constexpr long Things = 500, Articles = 20'000, Recipes = 2'000, News = 30;

// Called by enterGame once the tables are installed and before player() is asked, so the player's
// things and recipes come from the grown tables.
void grow(World& world) {
    multiply(world.itemTpls, Articles);
    multiply(world.recipes, Recipes);
    // What they make: articles from all over the table.
    long number = 0;
    // The step is 20,000 / 2,000 = 10: the first recipe makes the article at position 9, the last
    // one that at 19,999, the end of the table. This needs exactly the sizes that multiply has
    // just made; with more recipes the position would run past the end.
    for (auto& [id, recipe] : world.recipes)
        recipe.itemTplId = std::next(world.itemTpls.begin(), ++number * (Articles / Recipes) - 1)->first;
}

Row player() {
    Row items, recipes;
    for (long id = 1; id <= Things; ++id) items[std::to_string(id)] = thing(id, 2);
    // The first 300 recipes of the table in the order of their ids; the player knows no others.
    for (const auto& [id, recipe] : World::sharedInstance()->recipes)
        if (recipes.size() < 300) recipes[std::to_string(id)] = Row{{"id", id}};
    return {{"evt", "userInfo"}, {"nick", "Rowan"}, {"level", 5},         {"kind", 1},          {"gender", 1},
            {"areaId", 1},       {"items", items},  {"recipes", recipes}, {"customData", Row{}}};
}

MainGUI& screen() {
    // The first call enters the game, and later ones get the same screen. Whatever a benchmark
    // leaves open or changed is therefore still there for the next.
    static MainGUI& screen = enterGame(player, grow);
    return screen;
}

const ItemData& own(const std::string& id) { return *World::sharedInstance()->user()->bag.getItem(id); }

/// The first of the player's things that can be worn.
const ItemData& armour() {
    // Judged by the article, not the thing: a slotId of zero means that it is passed over.
    for (const auto& [id, item] : World::sharedInstance()->user()->bag.items)
        if (item.getArticle()->slotId) return item;
    throw std::runtime_error("nothing to wear");
}

void showThing(const ItemData& item) { screen().showItemInfo("bag", item.getArticle()->id, item, {}); }

// The first argument tells whether the windows are open, the second how many things change before
// each frame.
void changeThings(benchmark::State& state) {
    MainGUI& gui = screen();
    if (state.range(0)) {
        gui.getPersWindow()->open();
        gui.getPersWindow()->selectFirstTab();
        showThing(own("7"));
    }
    // Files that the windows have asked for arrive before the measuring starts.
    load();
    long number = 0;
    for (auto _ : state) {
        for (long i = 0; i < state.range(1); ++i) {
            ++number;
            // Ids run through 1 to 500 and counts through 3 to 9. As 500 isn't a multiple of 7, a
            // thing gets another count each time round: the 1st event gives thing 2 a count of 4,
            // the 501st gives it 7. So no event within a run repeats what the game already knows.
            Row event = thing(1 + number % Things, 3 + number % 7);
            event["evt"] = "itemInfo";
            hear(event);
        }
        // One frame for all the news of this turn, however many there were.
        frame();
    }
    // Done in both cases, so that the next one starts with these windows closed.
    gui.getItemInfo()->close();
    gui.getPersWindow()->close();
    frame();
}

struct Opening {
    MainGUI::Window window;
    // A plain function, called only inside a benchmark. The constants below can thus be made at
    // program start, when there is no game screen yet.
    void (*open)();
};
const Opening Bag{MainGUI::Window::Pers, [] { screen().getPersWindow()->open(); }};
const Opening Info{MainGUI::Window::ItemInfo, [] { showThing(armour()); }};
const Opening Chest{MainGUI::Window::Chest, [] { screen().openChest(1, ""); }};
const Opening Enchants{MainGUI::Window::Enchants, [] { screen().openEnchantsWindow(armour()); }};
const Opening Repair{MainGUI::Window::Repair, [] { screen().showRepairWindow(armour(), false); }};
const Opening Advice{MainGUI::Window::RecommendedItems, [] {
                         screen().openRecommendedItemsWindow(
                             {World::sharedInstance()->slots.get(armour().getArticle()->slotId)});
                     }};
const Opening Metas{MainGUI::Window::RecommendedEnchants,
                    [] { screen().openRecommendedEnchantsWindow("edge", armour().getArticle()->id); }};

void openWindow(benchmark::State& state, const Opening& it) {
    // Looked up once, before it is first opened, so it must exist by then and be the same one at
    // every opening.
    GUIWidget* const window = screen().window(it.window);
    const auto openOnce = [&] {
        it.open();
        // Without this a window that refuses to open would pass for a very fast one.
        if (!window->getIsOpen()) throw std::runtime_error("it doesn't open");
        frame();
        window->close();
        frame();
    };
    // What is made once and then kept is made in these rounds, so it doesn't count as memory left
    // behind.
    for (int i = 0; i < 10; ++i) openOnce();
    load();
    const double before = memoryInKB();
    for (auto _ : state) openOnce();
    load();
    // The sum over all the turns, not per opening; it can be negative if memory was given back.
    state.counters["more memory, KB"] = memoryInKB() - before;
}

/// Whatever can be opened without more ado, one after the other.
void openEveryWindow(benchmark::State& state) {
    std::vector<GUIWidget*> closed;
    for (int name = 0; name < int(MainGUI::Window::Count); ++name) {
        GUIWidget* const window = screen().window(MainGUI::Window(name));
        // Windows that are missing or already open are left alone, since openAll would close the
        // latter for good.
        if (window && !window->getIsOpen()) closed.push_back(window);
    }
    const auto openAll = [&] {
        for (GUIWidget* const window : closed) {
            window->open();
            frame();
            window->close();
            frame();
        }
    };
    for (int i = 0; i < 5; ++i) openAll();
    load();
    const double before = memoryInKB();
    for (auto _ : state) openAll();
    load();
    state.counters["more memory, KB"] = memoryInKB() - before;
    state.counters["windows"] = double(closed.size());
}
// Registered first, so in a full run it meets the screen before the other benchmarks have opened
// anything.
BENCHMARK(openEveryWindow)->Unit(benchmark::kMillisecond)->Iterations(1000);

BENCHMARK(changeThings)
    ->ArgNames({"open", "news"})
    ->ArgsProduct({{0, 1}, {1, News}})
    ->Unit(benchmark::kMillisecond)
    ->Iterations(300);
// The name serves twice, as the label in the results and as the Opening that is passed on. The
// semicolon comes from the place of use.
#define WINDOW(name) \
    BENCHMARK_CAPTURE(openWindow, name, name)->Unit(benchmark::kMillisecond)->Iterations(1000)
WINDOW(Bag);
WINDOW(Info);
WINDOW(Chest);
WINDOW(Enchants);
WINDOW(Repair);
WINDOW(Advice);
WINDOW(Metas);

}  // namespace
