#include "game/data/quests.h"
#include "game/data/areas.h"
#include "game/data/farms.h"
#include "game/model/task_vo.h"
#include "tests/data/table_files.h"
#include "tests/model/small_world.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Quests : public testing::Test, protected SmallWorld {
protected:
    void goal(long id, long taskId, long order, const std::string& hilights = "{type:bot, id:1}") {
        TaskGoal& goal = world.taskGoals[id];
        goal.setTaskId(taskId);
        goal.setOrder(order);
        goal.setHilights(hilights);
    }
    static TaskData task(long id, std::vector<long> goals, std::map<std::string, Amf> more = {}) {
        std::map<std::string, Amf> records;
        for (long goalId : goals) records[std::to_string(goalId)] = rows({{"taskGoalId", goalId}});
        more.insert({{"taskId", id}, {"goals", rows(records)}});
        return TaskData(rows(more));
    }
    static GoalData reached(long id) { return GoalData(rows({{"taskGoalId", id}, {"reached", true}})); }
};

}  // namespace

TEST_F(Quests, GoalsPointAtWhatTheirTemplateDescribes) {
    goal(1, 5, 0,
         "{type:areaLink, id:5}{type:npc, id:3} {type:bot, subType:boss, id: 7/x/8, iconX:10.5, iconY:-3, "
         "src:99999999999}"
         "{type:farmSeed, src:7, id:4} ");
    const GoalVO read(GoalData(rows({{"taskGoalId", 1}, {"count", 3}})));
    EXPECT_EQ(read.getCount(), 3);
    ASSERT_EQ(read.getTargetAreaLinks().size(), 1);
    EXPECT_EQ(read.getTargetAreaLinks()[0].getId(), 5);
    ASSERT_EQ(read.getTargetBots().size(), 1);
    const TargetObjectVO& bot = read.getTargetBots()[0];
    EXPECT_THAT(bot.getIds(), ElementsAre(7, 8));
    EXPECT_EQ(bot.getId(), 0);
    EXPECT_EQ(bot.getSubType(), "boss");
    EXPECT_EQ(bot.getIconX(), 10.5);
    EXPECT_EQ(bot.getIconY(), -3);
    EXPECT_EQ(bot.getSrc(), 0);
    EXPECT_EQ(read.getTargetFarmSeeds()[0].getSrc(), 7);
    EXPECT_THAT(read.getTargetInterfaces(), IsEmpty());
}

TEST_F(Quests, ThePlayerFollowsOneGoalAfterTheOther) {
    goal(11, 1, 3);
    goal(12, 1, 5);
    goal(13, 1, 5);
    goal(14, 1, 1, "");  // nowhere to go
    goal(21, 2, 0);
    user.updateTask(task(1, {11, 12, 13, 14}));
    EXPECT_EQ(user.getFollowGoal(), 11);
    user.updateTask(task(2, {21}));
    EXPECT_EQ(user.getFollowGoal(), 11);
    EXPECT_THAT(news(), ElementsAre("81 taskId=1"));

    user.updateGoal(reached(11));
    EXPECT_EQ(user.getFollowGoal(), 12);
    EXPECT_EQ(user.getTaskVOById(1)->getProgressState(), 0);
    user.updateGoal(reached(21));
    EXPECT_EQ(user.getTaskVOById(2)->getProgressState(), 1);
    EXPECT_EQ(user.getFollowGoal(), 12);

    user.setFollowGoal(21);
    EXPECT_EQ(user.getFollowGoal(), 21);
    EXPECT_EQ(user.getTaskVOById(1)->getFollowGoal(), 0);
    news();
    user.setFollowGoal(21);
    EXPECT_THAT(news(), IsEmpty());
    user.setFollowGoal(0);
    EXPECT_EQ(user.getFollowGoal(), 0);
    EXPECT_EQ(user.getFirstTaskIdAndActivateFollow(), 1);
    EXPECT_EQ(user.getFollowGoal(), 12);
}

TEST_F(Quests, AFinishedQuestIsNoNews) {
    goal(11, 1, 3);
    user.updateTask(task(1, {11}, {{"finish", true}}));
    user.updateTask(task(1, {}, {{"finished", true}}));
    const TaskVO* quest = user.getTaskVOById(1);
    EXPECT_TRUE(quest->getFinished());
    EXPECT_FALSE(quest->getFinish() || quest->getNewTask() || quest->getFollowGoal());

    user.updateTask(task(1, {}));
    EXPECT_FALSE(quest->getFinished());
    EXPECT_TRUE(quest->getNewTask());
    news();
    user.setTaskWasShown(1, true);
    user.setTaskWasShown(1, true);
    user.setTaskNew(1, false);
    user.setTaskNew(9, true);
    EXPECT_FALSE(quest->getNewTask());
    EXPECT_THAT(news(), ElementsAre("81 taskId=1"));
}

TEST_F(Quests, SeedsGrowAtTheNearestPointThatThePlayerCanUse) {
    const auto link = [&](long id, long from, long to) {
        AreaLink& link = world.areaLinks[id];
        link.setFromId(from);
        link.setToId(to);
        link.setAgilAmount(1);
    };
    const auto point = [&](long id, long area) {
        FarmPoint& point = world.farmPoints[id];
        point.id = id;
        point.areaId = area;
        point.farmId = 1;
        point.farmPointTypeId = 4;
    };
    link(1, 1, 2);
    link(2, 2, 3);
    point(30, 3);
    point(40, 9);  // no way leads there
    world.farmSeeds[7].farmId = 1;
    world.farmSeeds[7].farmPointTypeId = 4;
    goal(1, 5, 0, "{type:farmSeed, src:7}{type:farmSeed, src:8}");
    const GoalVO seeds(GoalData(rows({{"taskGoalId", 1}})));
    user.areaId = 1;
    const auto nearest = [&](long area) {
        const FarmPoint* point = seeds.getNearestFarmPointVO(area);
        return point ? point->id : 0;
    };
    EXPECT_EQ(nearest(1), 30);
    EXPECT_EQ(nearest(9), 40);
    point(50, 2);
    EXPECT_EQ(nearest(1), 50);
    world.farmPoints[50].concurrent = 1;
    EXPECT_EQ(nearest(1), 30);
    world.farms[1].farmBots = true;  // guarded, but by nobody who could be beaten
    EXPECT_EQ(nearest(1), 0);
}
