#pragma once

#include <optional>
#include <string>

#include "game/net/cookie.h"
#include "game/net/vesko_server.h"

/// Who plays, and where; what a lost connection is restored with.
struct VeskoServer::Login {
    std::string email;
    std::string shard;
    std::optional<long> uid;
    std::string urbanAirshipToken;
    CookieSet cookies;
};
