// News of quests for a player with 40 of them, in a world of 1,500. What a frame costs on the processor with
// one of them, and what talks leave behind.

#include <benchmark/benchmark.h>

#include "bench/game_screen.h"
#include "game/data/quests.h"
#include "game/windows/quests/npc_dialog.h"
#include "game/windows/quests/task_window.h"

namespace {

constexpr long Quests = 1500, Running = 40, Goals = 3;

/// Each quest has goals of its own, all over the world.
void grow(World& world) {
    multiply(world.tasks, Quests);
    const auto goals = world.taskGoals;
    world.taskGoals.clear();
    long id = 0;
    for (const auto& [taskId, task] : world.tasks) {
        for (long order = 1; order <= Goals; ++order) {
            TaskGoal goal = std::next(goals.begin(), ++id % long(goals.size()))->second;
            goal.setId(id);
            goal.setTaskId(taskId);
            goal.setOrder(order);
            world.taskGoals[id] = goal;
        }
    }
}

/// The quest of that number, from 0 on.
Row quest(long number, long count) {
    const World& world = *World::sharedInstance();
    const long taskId = std::next(world.tasks.begin(), number)->first;
    Row goals;
    for (long goal = number * Goals + 1; goal <= (number + 1) * Goals; ++goal)
        goals[std::to_string(goal)] = Row{{"taskGoalId", goal}, {"count", count}, {"reached", false}};
    return {{"taskId", taskId}, {"finish", false}, {"finished", false}, {"goals", goals}};
}

Row player() {
    Row tasks;
    for (long number = 0; number < Running; ++number) tasks[std::to_string(number)] = quest(number, 0);
    return {{"evt", "userInfo"}, {"nick", "Rowan"}, {"level", 5},     {"kind", 1},
            {"gender", 1},       {"areaId", 1},     {"tasks", tasks}, {"customData", Row{}}};
}

MainGUI& screen() {
    static MainGUI& screen = enterGame(player, grow);
    return screen;
}
