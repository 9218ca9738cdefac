/*
 * Describes quests as three flat records: the type, the quest and the goal. They refer to one
 * another by number and hold no pointers, so the tables can be read in any order and a reference
 * has to be looked up when it is needed. The quoted names are those of the values in the AMF row,
 * and must stay as the data spells them even if a property is renamed.
 */
#pragma once

#include <string>

#include "game/core/record.h"

// The look and wording that quests of one type share.
struct TaskType {
    // RECORD also declares the constructor from an AMF row that quests.cpp defines; the same goes
    // for the two records below.
    RECORD(TaskType)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, Color, "color")  // "Gold": a part of the marker pictures' names
    PROPERTY(std::string, EmptyText, "emptyText")
    PROPERTY(std::string, Format, "format")
    PROPERTY(std::string, Icon, "icon")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, InfoUrl, "infoUrl")
};

// A quest as the data describes it; nothing here tells how far a player has come with it. It
// doesn't list its goals: they point back to it through their TaskId.
struct Task {
    // Type, GroupId and Npc are plain numbers, and the awards are text, not lists of item ids.
    RECORD(Task)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, Title, "title")
    PROPERTY(long, Type, "type")
    PROPERTY(long, GroupId, "groupId")
    PROPERTY(long, Level, "level")
    PROPERTY(std::string, ImpactDescription, "impactDescription")
    PROPERTY(long, ActualLevel, "actualLevel")
    PROPERTY(long, Npc, "npc")
    PROPERTY(std::string, Description, "description")
    PROPERTY(std::string, FinishText, "finishText")
    PROPERTY(bool, OptionalAward, "optionalAward")
    PROPERTY(long, Period, "period")
    PROPERTY(bool, Cancelable, "cancelable")
    PROPERTY(bool, Clan, "clan")
    PROPERTY(bool, Important, "important")
    PROPERTY(std::string, Icon, "icon")
    PROPERTY(std::string, Awards, "awards")
    PROPERTY(std::string, AdditionalImpactDescription, "additionalImpactDescription")
    PROPERTY(std::string, AdditionalAwards, "additionalAwards")
    PROPERTY(double, Validity, "validity")
    PROPERTY(std::string, TutorialOpen, "tutorialOpen")
    PROPERTY(bool, BrokenAward, "brokenAward")
    PROPERTY(bool, TradableAward, "tradableAward")
    PROPERTY(bool, NotTradableAward, "notTradableAward")
    PROPERTY(bool, BindOnEquipAward, "bindOnEquipAward")
    PROPERTY(bool, ShowOnTop, "showOnTop")
    PROPERTY(bool, AutoOpenNew, "autoOpenNew")
    PROPERTY(bool, AutoOpenFinished, "autoOpenFinished")
    PROPERTY(bool, AutoStartFollow, "autoStartFollow")
    PROPERTY(bool, ImportantTutorial, "importantTutorial")
    PROPERTY(bool, MouseIndicator, "mouseIndicator")
    PROPERTY(bool, HiddenMobile, "hiddenMobile")
};

// One step of a quest. Several goals may carry the same TaskId, so collecting those of one quest
// means going through the goals, with Order to arrange them.
struct TaskGoal {
    // Price means little without MoneyType, which says what it is counted in.
    RECORD(TaskGoal)
    PROPERTY(long, Id, "id")
    PROPERTY(long, Order, "order")
    PROPERTY(long, TaskId, "taskId")
    PROPERTY(long, AreaId, "areaId")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Description, "description")
    PROPERTY(long, GoalCounterHint, "goalCounterHint")  // how many are asked for; 0 without a counter
    PROPERTY(std::string, GoalHint, "goalHint")
    PROPERTY(std::string, Hilights, "hilights")
    PROPERTY(std::string, AdditionalParams, "additionalParams")
    PROPERTY(bool, Optional, "optional")
    PROPERTY(long, Price, "price")
    PROPERTY(long, MoneyType, "moneyType")
    PROPERTY(bool, NoTeleport, "noTeleport")
    PROPERTY(bool, NotAvailableMobile, "notAvailableMobile")
};
