#include "game/screens/login/server_key.h"

#include "game/app/world.h"
#include "game/core/services.h"

namespace Modules::Login {

std::string localizedServerName(ServerKey key) {
    switch (key) {
        case ServerKey::Mobile: return TRANSLATE("мобильный сервер");
        case ServerKey::Russian: return TRANSLATE("российский сервер");
        case ServerKey::European: return TRANSLATE("европейский сервер");
    }
    return {};
}

/// One picture serves them all.
std::string localizedServerImage(ServerKey key) {
    if (localizedServerName(key).empty()) return {};
    return World::sharedInstance()->localizedResource("login/logo_server_vurodu.png");
}

}  // namespace Modules::Login
