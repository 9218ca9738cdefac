#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/core/amf_map.h"
#include "game/core/record.h"

struct Area {
    RECORD(Area)
    FIELD(long, id)
    FIELD(long, mapId)  // 0 for the main map
    FIELD(long, parentId)
    FIELD(std::string, subAreaId)  // its part of a movie that several areas share
    FIELD(std::optional<std::string>, arena)
    FIELD(std::optional<std::string>, arenaAndroid)
    FIELD(std::string, arenaBack)
    FIELD(std::string, swf)
    FIELD(std::string, pictureMapRetina)
    FIELD(std::string, pictureMapMobile)
    FIELD(std::string, zones)
    FIELD(bool, noAssaults)
    FIELD(long, kind)
    FIELD(long, buffKind)
    FIELD(long, buffItemTplId)
    FIELD(bool, morok)
    FIELD(bool, flashlight)
    FIELD(long, instanceTplId)
    FIELD(std::string, mapTitle)
    FIELD(double, mapTitleOffsetY)
    FIELD(double, mapPosX)
    FIELD(double, mapPosY)
    FIELD(std::string, soundIntro)
    FIELD(std::string, soundAmbient)
    FIELD(std::optional<long>, preloader)
    FIELD(std::string, areaBack)
    FIELD(std::optional<std::string>, areaBackRetina)
    FIELD(std::optional<std::string>, areaFrontSwf)
    FIELD(std::string, title)
};

/// A room inside an area, shown in a window over it.
struct SubArea {
    RECORD(SubArea)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, areaId)
    FIELD(std::string, swf)
    FIELD(std::string, zones)
    FIELD(bool, morok)
    FIELD(std::string, size)  // "width,height"
    FIELD(bool, flashlight)
    FIELD(std::string, description)
    FIELD(std::string, areaBack)
    FIELD(std::string, areaBackRetina)
    FIELD(std::string, areaFrontSwf)
};

/// One way out of an area: a passage, a door to a room, somebody to talk to, a chest.
struct AreaLink {
    RECORD(AreaLink)
    PROPERTY(long, Id, "id")
    PROPERTY(long, Order, "order")
    PROPERTY(long, FromId, "fromId")
    PROPERTY(long, ToId, "toId")  // 0 when it leads nowhere
    PROPERTY(long, Cost, "cost")
    PROPERTY(long, AgilAmount, "agilAmount")  // stamina
    PROPERTY(long, NpcId, "npcId")
    PROPERTY(long, ActionId, "actionId")
    PROPERTY(long, Kind, "kind")  // only for this faction; 0 for everyone
    PROPERTY(long, HouseId, "houseId")
    PROPERTY(long, SubAreaId, "subAreaId")
    PROPERTY(long, ActionDuration, "actionDuration")  // seconds
    PROPERTY(bool, NoConfirm, "noConfirm")
    PROPERTY(long, AreaLinkConfirmationId, "areaLinkConfirmationId")
    PROPERTY(bool, ClanChest, "clanChest")
    PROPERTY(bool, VisibleFromDistance, "visibleFromDistance")
    PROPERTY(long, AttrId, "attrId")
    PROPERTY(bool, GardenBed, "gardenBed")
    PROPERTY(long, EventId, "eventId")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, AreaObjBtnTitle, "areaObjBtnTitle")
    PROPERTY(std::string, ConfirmText, "confirmText")
    PROPERTY(std::string, Group, "group")
    PROPERTY(std::string, LocIcon, "locIcon")
    PROPERTY(std::string, ClientData, "clientData")
    PROPERTY(std::string, AreObjAlt, "areObjAlt")
};

struct AreaLinkConfirmation {
    RECORD(AreaLinkConfirmation)
    FIELD(long, npcId)
    FIELD(std::string, description)
};

/// Scenery.
struct AreaObject {
    RECORD(AreaObject)
    FIELD(std::string, swf)
    FIELD(std::string, title)
    FIELD(std::optional<std::string>, swfMobile)
};

struct AreaBot {
    RECORD(AreaBot)
    FIELD(long, id)
    FIELD(long, areaId)
    FIELD(long, botTplId)
    FIELD(long, cloneCnt)
    FIELD(std::string, zone)
};

struct AreaPreloader {
    RECORD(AreaPreloader)
    FIELD(std::string, swf)
    FIELD(AmfLongMap<std::string>, captions)
    FIELD(long, posX)
    FIELD(long, posY)
    FIELD(long, textPosX)
    FIELD(long, textPosY)
    FIELD(long, buttonPosX)
    FIELD(long, buttonPosY)
    FIELD(double, duration)
};

/// The two layers of a world map.
struct Map {
    RECORD(Map)
    FIELD(std::string, mapBg, "mapBg", "mapBgRetina")
    FIELD(std::string, mapFg, "mapFg", "mapFgRetina")
};

/// Rented for a while or bought; it comes with a chest.
struct House {
    RECORD(House)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, rentPeriod)  // seconds
    FIELD(long, rentPrice)
    FIELD(long, rentMoneyType)
    FIELD(long, buyPrice)
    FIELD(long, areaId)
    FIELD(std::string, chest)
    FIELD(long, chestSize)
    FIELD(bool, clan)
    FIELD(AmfLongMap<long>, itemKinds)  // what the chest takes; everything when empty
    FIELD(std::string, chestDescription)
};

/// Where bots may stand: a rectangle of cells, each 0 or 1 in Fills.
struct Zone {
    struct Cells : std::vector<char> {
        Cells() = default;
        explicit Cells(const core::Amf& digits);
    };

    RECORD(Zone)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, Name, "name")
    PROPERTY(long, X, "x")
    PROPERTY(long, Y, "y")
    PROPERTY(long, Width, "width")
    PROPERTY(long, Height, "height")
    PROPERTY(long, Subdivs, "subdivs")  // cells on each side
    PROPERTY(long, Color, "color")
    PROPERTY(Cells, Fills, "fills")
};

/// The zones file of an area, by name.
struct Zones : std::map<std::string, Zone> {
    Zones() = default;
    explicit Zones(const core::Amf& file);
};
