// News of quests for a player who has had 1,500 of them, 40 of which are running, in a world of 2,000 areas.
// What a frame with one of them costs on the processor, and what talks leave behind.

#include <benchmark/benchmark.h>

#include <random>

#include "bench/game_screen.h"
#include "game/data/areas.h"
#include "game/data/quests.h"
#include "game/windows/quests/npc_dialog.h"
#include "game/windows/quests/task_window.h"

namespace {

// Goals is the number per quest, so there are 1,500 * 3 = 4,500 in all, of which the first 120
// belong to the running quests.
constexpr long Quests = 1500, Running = 40, Goals = 3, Areas = 2000, Links = 8000;

/// Every area has ways to its neighbours, and a few lead across the world.
void growPlaces(World& world) {
    // A fixed seed gives the same roads in every run, so that results can be compared.
    std::mt19937 random(1);
    multiply(world.areas, Areas);
    // The ids in a vector, because reaching the n-th entry of a map means walking there, and this
    // is needed twice per link.
    std::vector<long> areas;
    for (const auto& [id, area] : world.areas) areas.push_back(id);
    multiply(world.areaLinks, Links);
    long number = 0;
    for (auto& [id, link] : world.areaLinks) {
        if (id < 1000) continue;  // the playground's own
        // The first 2,000 links form a ring: link 1 leads from position 1 to 2, link 1,999 from
        // the last area to position 0, link 2,000 from 0 to 1. Later ones go less than 30 areas
        // onward, except that each 37th may go to any distance.
        const long from = ++number % Areas, farthest = number % 37 ? 30 : Areas;
        const long step = number <= Areas ? 1 : long(random() % farthest);
        link.setFromId(areas[from]);
        link.setToId(areas[(from + step) % Areas]);
    }
}

/// Each quest has goals of its own, all over the world.
void grow(World& world) {
    // The areas come first, since the goals below are spread over the grown table.
    growPlaces(world);
    multiply(world.tasks, Quests);
    // The quest windows should stay as questNews sets them; it reports an error if the task window
    // doesn't.
    for (auto& [id, task] : world.tasks) task.setAutoOpenNew(false);
    // A copy to take patterns from, as the table itself is emptied and numbered afresh.
    const auto goals = world.taskGoals;
    world.taskGoals.clear();
    long id = 0;
    for (const auto& [taskId, task] : world.tasks) {
        for (long order = 1; order <= Goals; ++order) {
            // Ids count up from 1 without gaps in the order of the tasks, three to each. quest()
            // relies on this to work out a quest's goals from its position alone.
            TaskGoal goal = std::next(goals.begin(), ++id % long(goals.size()))->second;
            goal.setId(id);
            goal.setTaskId(taskId);
            goal.setOrder(order);
            // As 7 and 2,000 have no common factor, the goals reach every area: goal 1 lies at
            // position 7, goal 286 at 2,002 % 2,000 = 2.
            goal.setAreaId(std::next(world.areas.begin(), id * 7 % Areas)->first);
            world.taskGoals[id] = goal;
        }
    }
}

/// The quest of that number, from 0 on.
Row quest(long number, long count) {
    // The number is a position in the table, not an id.
    const long taskId = std::next(World::sharedInstance()->tasks.begin(), number)->first;
    const bool finished = number >= Running;
    Row goals;
    // Quest 0 has the goals 1 to 3, quest 2 has 7 to 9, just as grow numbered them.
    for (long goal = number * Goals + 1; goal <= (number + 1) * Goals; ++goal)
        goals[std::to_string(goal)] = Row{{"taskGoalId", goal}, {"count", count}, {"reached", finished}};
    return {{"taskId", taskId}, {"finish", finished}, {"finished", finished}, {"goals", goals}};
}

Row player() {
    Row active, finished;
    // The rows are keyed by position; the task's real id is inside each row.
    for (long number = 0; number < Quests; ++number)
        (number < Running ? active : finished)[std::to_string(number)] = quest(number, 0);
    return {{"evt", "userInfo"},
            {"nick", "Rowan"},
            {"level", 5},
            {"kind", 1},
            {"gender", 1},
            {"areaId", 1},
            {"tasks", Row{{"active", active}, {"finished", finished}}},
            {"customData", Row{}}};
}

MainGUI& screen() {
    static MainGUI& screen = enterGame(player, grow);
    return screen;
}

// None has to stay zero, because questNews takes any other value to mean that there is something
// to hear.
enum News { None, Quest, Goal };

void questNews(benchmark::State& state) {
    MainGUI& gui = screen();
    gui.getTaskWindow()->close();
    // The first task of the table is quest 0, one of those running, so news of it comes round
    // every 40 turns while it is on show.
    if (state.range(0)) gui.showTaskWindow(World::sharedInstance()->tasks.begin()->first);
    load();
    long number = 0;
    for (auto _ : state) {
        ++number;
        // Only running quests are told of, with a count that rises each turn, so there is always
        // something new. The row is built even for None and Goal, which keeps that cost in all
        // cases.
        Row event = quest(number % Running, number);
        event["evt"] = "taskInfo";
        if (state.range(1) == Goal)
            event = {
                {"evt", "taskGoalInfo"}, {"taskGoalId", 1 + number % (Running * Goals)}, {"count", number}};
        if (state.range(1)) hear(event);
        frame();
    }
    // If news had opened or closed the window, the two cases of "open" would no longer measure
    // different things.
    if (gui.getTaskWindow()->getIsOpen() != bool(state.range(0))) state.SkipWithError("another window");
    gui.getTaskWindow()->close();
    frame();
}
BENCHMARK(questNews)
    ->ArgNames({"open", "news"})
    ->ArgsProduct({{0, 1}, {None, Quest, Goal}})
    ->Unit(benchmark::kMillisecond);

/// An NPC tells of his quests.
void talk() {
    Row quests;
    for (long id = 1; id <= 5; ++id) {
        quests[std::to_string(id)] =
            Row{{"questId", id}, {"title", "Волки у дороги"}, {"status", 1}, {"key", "k"}};
    }
    hear({{"evt", "npcDialog"}, {"npcId", 1}, {"items", false}, {"quests", quests}});
    frame();
    GUINpcDialog& dialog = *screen().getNpcDialog();
    // Otherwise a talk that never showed up would be measured as a cheap one.
    if (!dialog.getIsOpen()) throw std::runtime_error("nobody talks");
    dialog.close();
    frame();
}

void talks(benchmark::State& state) {
    // The game has to be entered before the first talk, which starts with hear() and needs the
    // player to be there.
    screen();
    // The first talks may make things that are kept, so they happen before the memory is read.
    for (int i = 0; i < 10; ++i) talk();
    load();
    const double before = memoryInKB();
    for (auto _ : state) talk();
    load();
    // What all the measured talks together have left, once no file is awaited any more.
    state.counters["more memory, KB"] = memoryInKB() - before;
}
BENCHMARK(talks)->Unit(benchmark::kMillisecond)->Iterations(1000);

}  // namespace
