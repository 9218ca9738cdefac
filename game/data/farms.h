/*
 * Describes gathering as a set of flat tables joined by ids. A point names its farm, type and
 * group by number, and the tools, nets, seeds and the rest name their farm the same way, so
 * nothing here holds a pointer to another record. farms.cpp fills the rows from Amf and follows
 * such an id in isClanWar.
 */
#pragma once

#include <string>

#include "game/core/record.h"

// Gathering: a farm is one trade (mining, hunting, gardening), its points lie on the areas.

struct Farm {
    // id is the key that other records refer to through farmId, while code is matched against the
    // "farm" enum in isClanWar; the two are not interchangeable. maxActivePointsCnt is read by
    // Prof::maxActivePoints. needItemTplId is a string here, unlike the numeric itemTplId of the
    // tables below.
    RECORD(Farm)
    FIELD(long, id)
    FIELD(long, profId)
    FIELD(long, resourceFarmId)
    FIELD(long, toolFarmId)
    FIELD(std::string, mapIcon, "mapIconMobile", "mapIconRetina")
    FIELD(std::string, badIcon)
    FIELD(long, code)
    FIELD(std::string, toolsCaption)
    FIELD(std::string, seedsCaption)
    FIELD(std::string, netsCaption)
    FIELD(std::string, improvesCaption)
    FIELD(std::string, resourcesCaption)
    FIELD(std::string, onlyMeatCaption)
    FIELD(long, maxActivePointsCnt)
    FIELD(std::string, useCntCaption)
    FIELD(bool, farmBots)
    FIELD(std::string, netStatusIcon)
    FIELD(std::string, seedStatusIcon)
    FIELD(std::string, waterStatusIcon)
    FIELD(std::string, readyStatusIcon)
    FIELD(std::string, deadStatusIcon)
    FIELD(bool, needNet)
    FIELD(bool, watering)
    FIELD(bool, needToolOnStart)
    FIELD(bool, needToolOnGather)
    FIELD(std::string, needItemTplId)
    FIELD(bool, improvement)
    FIELD(std::string, needToolOnStartMsg)
    FIELD(std::string, needToolOnGatherMsg)
    FIELD(std::string, needItemTplMsg)
    FIELD(std::string, seedAltCaption)
    FIELD(std::string, seedMouseAction)
    FIELD(std::string, netAltCaption)
    FIELD(std::string, netMouseAction)
    FIELD(std::string, growAltCaption)
    FIELD(std::string, seedName)
    FIELD(std::string, readyAltCaption)
    FIELD(std::string, readyMouseAction)
    FIELD(std::string, readyItemsCaption)
    FIELD(std::string, deadAltCaption)
    FIELD(std::string, deadMouseAction)
    FIELD(std::string, deadDescription)
    FIELD(std::string, blockAltCaption)
    FIELD(std::string, seedItemsCaption)
    FIELD(std::string, netWindowCaption)
    FIELD(std::string, seedWindowCaption)
    FIELD(std::string, seedIcon)
    FIELD(std::string, seedWindowDescription)
    FIELD(std::string, improveWindowCaption)
    FIELD(std::string, improveIcon)
    FIELD(std::string, improveWindowDescription)
    FIELD(std::string, currentImproveTitle)
    FIELD(double, improvementDuration)  // seconds
};

// Holds only the id of its farm, so isClanWar looks the farm up again on each call.
struct FarmPoint {
    RECORD(FarmPoint)
    FIELD(long, id)
    FIELD(long, areaId)
    FIELD(long, farmId)
    FIELD(std::string, clientData)
    FIELD(long, farmPointTypeId)
    FIELD(long, farmPointGroupId)
    FIELD(long, place)
    FIELD(long, resourceId)
    FIELD(long, concurrent)

    /// Whether clans fight over it.
    bool isClanWar() const;
};

// Has an area and a farm of its own, besides those of its points. concurrent is a bool here but a
// long in FarmPoint.
struct FarmPointGroup {
    RECORD(FarmPointGroup)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, areaId)
    FIELD(long, farmId)
    FIELD(std::string, clientData)
    FIELD(bool, concurrent)
};

// Not tied to a farm: the row has no farmId, so the link between the two is made by the records
// that name both.
struct FarmPointType {
    RECORD(FarmPointType)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, icon)
    FIELD(long, quality)
};

// What belongs to a farm. `farmPointTypeId` narrows it to points of one type; 0 is for all.

struct FarmResource {
    // Two type columns that are easy to mix up: farmPointTypeId is a number for the point,
    // farmResourceTypeId a string for the resource.
    RECORD(FarmResource)
    FIELD(long, id)
    FIELD(long, farmId)
    FIELD(long, itemTplId)
    FIELD(long, quality)
    FIELD(long, farmPointTypeId)
    FIELD(std::string, farmResourceTypeId)  // "meat" for meat
    FIELD(std::string, mapIconType)
};

// Has the same columns as FarmNet and FarmImprove. They stay separate types because each has its
// own table, which is picked by the type of its rows.
struct FarmTool {
    RECORD(FarmTool)
    FIELD(long, id)
    FIELD(long, farmId)
    FIELD(long, itemTplId)
    FIELD(long, quality)
    FIELD(long, farmPointTypeId)
};

struct FarmNet {
    RECORD(FarmNet)
    FIELD(long, id)
    FIELD(long, farmId)
    FIELD(long, itemTplId)
    FIELD(long, quality)
    FIELD(long, farmPointTypeId)
};

struct FarmImprove {
    RECORD(FarmImprove)
    FIELD(long, id)
    FIELD(long, farmId)
    FIELD(long, itemTplId)
    FIELD(long, quality)
    FIELD(long, farmPointTypeId)
};

// Two items meet in a seed: itemTplId, and resourceTplId for what comes of it.
struct FarmSeed {
    RECORD(FarmSeed)
    FIELD(long, id)
    FIELD(long, farmId)
    FIELD(long, itemTplId)
    FIELD(long, quality)
    FIELD(long, farmPointTypeId)
    FIELD(std::string, clientData)
    FIELD(long, resourceTplId)  // the item that grows from it
    FIELD(double, duration)     // seconds
};

/// A beast that guards the points of a farm.
struct FarmBot {
    // botTplId is the beast itself and corpseItemTplId an item, so they are looked up in different
    // tables.
    RECORD(FarmBot)
    FIELD(long, id)
    FIELD(long, farmId)
    FIELD(long, botTplId)
    FIELD(long, quality)
    FIELD(long, farmPointTypeId)
    FIELD(bool, noHunter)
    FIELD(std::string, comment)
    FIELD(long, corpseItemTplId)
};
