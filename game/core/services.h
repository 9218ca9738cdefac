#pragma once

#include <functional>
#include <string>

namespace core {

/// What the core asks of the game above it. The world installs its answers when it starts; until then, and
/// in tests, the defaults answer.
struct Services {
    Services();

    /// A line for the player, in the chat panel. Default: the device's log.
    std::function<void(const std::string& text)> showLine;
    /// The server's clock, in seconds. Default: the device's clock.
    std::function<double()> serverTime;
    /// The text in the player's language. Default: unchanged.
    std::function<std::string(const std::string& text)> translate;
    /// The two-letter code that the device prefers.
    std::function<std::string()> language;
};

Services& services();

}  // namespace core
