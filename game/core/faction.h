#pragma once

#include "engine/types.h"

// A player's or an area's "kind" is a faction: rozed or zuved.

constexpr bool isRozed(long kind) { return kind == 1; }

/// Of names and titles.
constexpr engine::Rgb factionColour(long kind) {
    return isRozed(kind) ? engine::Rgb{124, 57, 46} : engine::Rgb{46, 74, 124};
}
