#pragma once

#include <vector>

#include "engine/types.h"

struct Zone;

/// The ground that a beast walks on: a square of cells, turned into a diamond and stretched over the zone's
/// rectangle.
class BotZone {
public:
    struct Cell {
        int column = 0, row = 0;
        bool operator==(const Cell&) const = default;
    };

    /// A zone without size or without ground is none.
    void initFromTemplate(const Zone& zone);
    bool isInit() const { return subdivs > 0; }

    const Cell& getStart() const { return start; }
    /// Where a beast can go from there.
    bool getFieldID(const Cell& cell) const;
    /// On the map, a part of the way from the middle of one cell to that of another.
    engine::Point getAlignPosition(const Cell& from, const Cell& to, float t) const;
    /// Small cells make small beasts.
    float getFigureFactor() const { return figureFactor; }

private:
    int subdivs = 0;  // cells on each side
    float side = 0;   // of the square
    float stretch = 1, figureFactor = 1;
    engine::Point centre;
    Cell start;
    std::vector<char> fills;
};
