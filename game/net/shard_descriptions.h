#pragma once

#include <map>
#include <string>

#include "game/core/record.h"

namespace Vesko::Shard {

/// One of the game's worlds, each on servers of its own.
struct Description {
    RECORD(Description)
    FIELD(std::string, code)
    FIELD(std::string, description)
    /// Hosts of the account actions and of the information pages.
    FIELD(std::string, game_domain)
    FIELD(std::string, info_domain)
    /// One bit for each language spoken there.
    FIELD(long, langs)
    FIELD(std::string, nick)
    FIELD(std::string, title)
};

/// The list of a package folder, in the device's language or else in English.
class Descriptions {
public:
    explicit Descriptions(const std::string& folder);

    /// By code.
    const std::map<std::string, Description>& getDescriptions() const { return descriptions; }
    /// Where new accounts are made.
    const std::string& getPrimaryShardCode() const { return primaryCode; }
    /// Throws std::out_of_range when the list lacks it.
    const Description& getPrimaryDescription() const { return descriptions.at(primaryCode); }

private:
    std::map<std::string, Description> descriptions;
    std::string primaryCode = "mobile";
};

namespace Default {

/// The game's own list, read on first use.
const Descriptions& getDescriptions();
void resetDescriptions();
/// Whether the test servers are offered; the settings decide until somebody else does.
bool getIsDescriptionsTest();
void setIsDescriptionsTest(bool value);

}  // namespace Default

}  // namespace Vesko::Shard
