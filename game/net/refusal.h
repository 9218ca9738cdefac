#pragma once

#include <optional>
#include <string>

namespace core {
class Amf;
}

/// Whether the reason for a refusal says something to the player, and not only to those who made the game.
bool isForPlayer(const std::string& reason);
/// Why the server refuses, in words for the player; none when it has none.
std::optional<std::string> getRefusalReason(const core::Amf& answer);
