#pragma once

#include <string>
#include <vector>

#include "game/data/forward.h"
#include "game/events/records/quest_data.h"

/// Something that a goal of a quest points at, so that the player finds it.
struct TargetObjectVO {
    TargetObjectVO() = default;
    /// From the goal's template: "type:bot, id: 12/15, iconX:10.5". What can't be read is left out.
    explicit TargetObjectVO(const std::string& description);

    MADE_PROPERTY(long, Id)  // 0 when there are several
    MADE_PROPERTY(long, Src)
    MADE_PROPERTY(float, IconX)
    MADE_PROPERTY(float, IconY)
    MADE_PROPERTY(std::string, Action)
    MADE_PROPERTY(std::string, Type)
    MADE_PROPERTY(std::string, SubType)
    MADE_PROPERTY(std::string, Status)
    MADE_PROPERTY(std::vector<long>, Ids)

    /// Null when it isn't one.
    const FarmSeed* getFarmSeed() const;
};

struct TaskGoalAdditionalInfoVO {
    TaskGoalAdditionalInfoVO() = default;
    explicit TaskGoalAdditionalInfoVO(const std::string& description);

    MADE_PROPERTY(std::string, Action)
    MADE_PROPERTY(std::string, Capton)
    MADE_PROPERTY(std::string, Code)
};

struct GoalVO {
    GoalVO() = default;
    explicit GoalVO(const GoalData& news);
    void refreshGoal(const GoalData& news);

    MADE_PROPERTY(const TaskGoal*, Article)  // null when the tables don't know the goal
    MADE_PROPERTY(long, TaskGoalId)
    MADE_PROPERTY(long, Count)
    MADE_PROPERTY(bool, Reached)
    MADE_PROPERTY(std::vector<TargetObjectVO>, TargetBots)
    MADE_PROPERTY(std::vector<TargetObjectVO>, TargetAreaLinks)
    MADE_PROPERTY(std::vector<TargetObjectVO>, TargetFarmSeeds)
    MADE_PROPERTY(std::vector<TargetObjectVO>, TargetInterfaces)
    MADE_PROPERTY(TaskGoalAdditionalInfoVO, AdditionalInfo)

    /// Where the player can gather what the goal asks for: in that area, or else the shortest way from where
    /// he is. Null when he can nowhere.
    const FarmPoint* getNearestFarmPointVO(long areaId) const;
};

/// A quest of the player.
struct TaskVO {
    TaskVO() = default;
    explicit TaskVO(const TaskData& news);
    void refreshTask(const TaskData& news, bool isUpdate);
    void refreshGoal(const GoalData& news);

    MADE_PROPERTY(long, TaskId)
    MADE_PROPERTY(bool, Finish)  // may be handed in
    MADE_PROPERTY(bool, Finished)
    MADE_PROPERTY(double, AssignTime)
    MADE_PROPERTY(double, ExpireTime)
    MADE_PROPERTY(bool, NotActual)
    MADE_PROPERTY(bool, WasShown)
    MADE_PROPERTY(bool, NewTask)         // or changed since he looked
    MADE_PROPERTY(long, FollowGoal)      // the goal that he follows on the map; 0 for none
    MADE_PROPERTY(long, ProgressState)   // 1 after progress
    MADE_PROPERTY(const Task*, Article)  // null when the tables don't know the quest
    MADE_PROPERTY(AmfLongMap<GoalVO>, Goals)

    /// Null when the quest has no such goal.
    const GoalVO* getGoal(long goalId) const { return m_Goals.get(goalId); }
    /// The goal to follow now; 0 when none is left.
    long getNextFollowGoalId() const;
};

/// Of the first quest that the player follows; null when he follows none, or has reached it.
const GoalVO* followedGoal(const AmfLongMap<TaskVO>& tasks);
