/*
 * Holds the plain data behind the chat: channels, kinds of system message, smiles and pictures.
 * Nothing is computed here; chat.cpp fills each record from one Amf row.
 */
#pragma once

#include <string>

#include "game/core/record.h"

// Carries both a channel number and a bit, which are separate columns: don't derive one from the
// other.
struct ChatChannel {
    RECORD(ChatChannel)
    FIELD(std::string, title)
    FIELD(long, channel)
    FIELD(long, bit)
    FIELD(std::string, textColor)
    FIELD(long, iconType)
    FIELD(bool, hideInInput)
    FIELD(bool, hideInSettings)
    FIELD(std::string, checkFunction)  // "checkClan": who may write there; empty for everyone
    FIELD(bool, langDepend)
};

/// A kind of system message.
struct MsgType {
    // order is a double here but a long in Smile.
    RECORD(MsgType)
    FIELD(std::string, code)
    FIELD(std::string, title)
    FIELD(double, order)
    FIELD(bool, important)
};

struct Smile {
    RECORD(Smile)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, code)
    FIELD(long, order)
    FIELD(bool, personal)
    FIELD(std::string, picture, "pictureMobile", "pictureRetina")
};

struct ChatPicture {
    RECORD(ChatPicture)
    FIELD(std::string, code)
    FIELD(std::string, url)
    FIELD(std::string, urlRetina)
    FIELD(long, width)
    FIELD(long, height)
    FIELD(std::string, clientData)
};
