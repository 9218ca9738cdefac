#pragma once

#include <string>

/// The families of game servers.
enum class ServerKey : long { Mobile, Russian, European };

namespace Modules::Login {

// In the player's language. Empty for a family that isn't known.
std::string localizedServerName(ServerKey key);
std::string localizedServerImage(ServerKey key);

}  // namespace Modules::Login
