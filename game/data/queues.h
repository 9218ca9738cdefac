/*
 * Holds the records of queues, their teams, and the battlegrounds and instances behind them. Each
 * record is filled from one row by the constructor in the source file. They refer to one another
 * by plain ids, so whoever wants the target looks it up in that target's table.
 */
#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"

// Battlegrounds and instances, and the queues in front of them.

struct QueueTpl {
    RECORD(QueueTpl)
    PROPERTY(long, Id, "id")
    PROPERTY(long, Order, "order")
    PROPERTY(long, BgTplId, "bgTplId")
    PROPERTY(long, InstanceTplId, "instanceTplId")
    PROPERTY(bool, Kind, "kind")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Description, "description")
    PROPERTY(std::string, Image, "image")
    PROPERTY(std::string, ImageRetina, "imageRetina")
    PROPERTY(std::string, Thumbnail, "thumbnail")
    PROPERTY(std::string, ThumbnailRetina, "thumbnailRetina")
    PROPERTY(std::string, Icon, "icon")
    PROPERTY(std::string, InfoUrl, "infoUrl")
    PROPERTY(AmfLongMap<long>, LevelGroups, "levelGroups")  // lowest level to highest level
    PROPERTY(bool, HideInBgsList, "hideInBgsList")
    PROPERTY(long, Reminder, "reminder")
    PROPERTY(bool, NotAvailableMobile, "notAvailableMobile")
};

// Points to its queue through QueueTplId. The queue holds no list of its teams, so finding them
// means searching this table.
struct QueueTeam {
    RECORD(QueueTeam)
    PROPERTY(long, Id, "id")
    PROPERTY(long, QueueTplId, "queueTplId")
    PROPERTY(long, Order, "order")
    PROPERTY(std::string, Title, "title")
};

struct InstanceTpl {
    RECORD(InstanceTpl)
    PROPERTY(long, Id, "id")
    PROPERTY(long, MinLevel, "minLevel")
    PROPERTY(long, MaxUserCnt, "maxUserCnt")
    PROPERTY(double, TimeToLive, "timeToLive")
};

// Its FIELD lines give no separate key text, unlike the PROPERTY lines of the records above.
struct BgTpl {
    RECORD(BgTpl)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, winnerResultIcon)
    FIELD(std::string, defeatResultIcon)
};
