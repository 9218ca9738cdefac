#pragma once

#include <string>

#include "game/core/record.h"

/// The open game session, as the server described it when it let the player in.
struct SessionDescriptor {
    RECORD(SessionDescriptor)
    FIELD(long, cid)
    /// Name of the configuration file, with its version behind "?".
    FIELD(std::string, config)
    FIELD(long, env)
    FIELD(std::string, host)
    /// Where commands and the long poll go.
    FIELD(std::string, http)
    // What stands directly in front of file names and pages.
    FIELD(std::string, info_domain)
    FIELD(std::string, game_domain)
    FIELD(std::string, mobile_domain)
    FIELD(std::string, key)
    FIELD(std::string, lang)
    FIELD(std::string, ccid)
    FIELD(long, port)
    FIELD(long, status)
    /// The player's pass to the social network, for what the game posts there.
    FIELD(std::string, mobileToken)
};
