#pragma once

#include <string>

#include "game/core/html_color.h"
#include "game/core/record.h"

// What happens in the game world for a while: holidays, invasions, contests.

struct Event {
    RECORD(Event)
    PROPERTY(std::string, Description, "description")
    PROPERTY(bool, FreeAssaults, "freeAssaults")
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, InfoUrl, "infoUrl")
    PROPERTY(long, MaxLevel, "maxLevel")
    PROPERTY(long, MinLevel, "minLevel")
    PROPERTY(std::string, Title, "title")
    PROPERTY(long, EventGroupId, "eventGroupId")
};

struct EventGroup {
    RECORD(EventGroup)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, InfoUrl, "infoUrl")
    PROPERTY(long, MaxLevel, "maxLevel")
    PROPERTY(long, MinLevel, "minLevel")
    PROPERTY(std::string, Title, "title")
};

/// A bar, clock, text or balance in an event's window.
struct EventCounter {
    RECORD(EventCounter)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, eventId)
    FIELD(double, order)
    FIELD(std::string, type)  // "progress", "timer", "text" or "balance"; others are not shown
    FIELD(double, maxValue)
    FIELD(std::string, attr)
    FIELD(std::string, attr2)
    FIELD(std::string, label)
    FIELD(std::string, label2)
    FIELD(HtmlColor, color)
    FIELD(HtmlColor, color2)
};
