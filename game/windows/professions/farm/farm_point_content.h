#pragma once

#include <string>

#include "engine/types.h"
#include "game/gui/kit/parts.h"

/// What there is to tell about a farm point, and what the player can do there now.
struct FarmPointContent {
    enum Deed { Nothing, SetNet, Sow, Gather, Clean, Water };

    /// Only a caption when the tables don't know the point.
    static FarmPointContent of(long farmPointId);

    std::string picture, caption;
    std::string state;
    double stateEnd = 0;             // in server time; 0 when nobody knows
    std::string yield, description;  // with mark-up
    std::string message;
    engine::Rgb messageColor = Gui::Kit::Brown;
    bool isMessageBold = false;
    double messageEnd = 0;
    std::string action;  // what the button says; empty without one
    Deed deed = Nothing;

    bool operator==(const FarmPointContent&) const = default;
};
