#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"

// Small tables of the screens themselves.

struct Lang {
    RECORD(Lang)
    FIELD(std::string, code)
    FIELD(long, parentId)
    FIELD(std::string, flag)
};

/// A button of the main menu, by name: locked below its level.
struct MenuButton {
    RECORD(MenuButton)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, code)
    FIELD(long, level)
    FIELD(AmfLongMap<long>, tasks)
};

struct IntroVideo {
    RECORD(IntroVideo)
    FIELD(std::string, title)
    FIELD(std::string, video)
};

/// A strip that slides in and out again.
struct Notification {
    RECORD(Notification)
    FIELD(std::string, type)
    FIELD(std::string, clientTitle)
    FIELD(std::string, picture)
    FIELD(long, timeOut)  // seconds
    FIELD(long, width)
    FIELD(long, height)
};

/// A page of the game's site, by code.
struct Url {
    RECORD(Url)
    FIELD(long, m_id)
    FIELD(std::string, code)
    FIELD(std::string, title)
    FIELD(std::string, url)
};

struct Socnet {
    RECORD(Socnet)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, code)
    FIELD(std::string, smallPicture)
    FIELD(std::string, tinyPicture)
    FIELD(std::string, groupUrl)
    FIELD(bool, share)
    FIELD(bool, silentShare)
    FIELD(bool, imageSupport)
    FIELD(bool, adminOnly)
    FIELD(long, ord)

    const std::string& getCode() const { return code; }
};
