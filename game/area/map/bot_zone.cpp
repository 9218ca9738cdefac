/*
 * Turns a zone's template into a square grid of cells with walkable ground, and finds the place on
 * the map for a step between two of them.
 */
#include "game/area/map/bot_zone.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/data/areas.h"

// Clears everything first, so that isInit stays false when a check turns the template down.
void BotZone::initFromTemplate(const Zone& zone) {
    *this = {};
    const long width = zone.getWidth(), height = zone.getHeight(), cells = zone.getSubdivs();
    const auto& ground = zone.getFills();
    const auto first = std::find_if(ground.begin(), ground.end(), [](char fill) { return fill != 0; });
    const long index = first - ground.begin();
    if (width <= 0 || height <= 0 || cells <= 0 || first == ground.end() || index / cells >= cells) return;

    subdivs = int(cells);
    fills = ground;
    start = {int(index % cells), int(index / cells)};
    const float shorter = float(std::min(width, height));
    // The square's diagonal has to equal the shorter side, so a zone 100 high gives a side of
    // about 70.7.
    side = std::sqrt(shorter * shorter * 0.5f);
    stretch = float(std::max(width, height)) / shorter;
    centre = {float(zone.getX() + width / 2), float(zone.getY() + height / 2)};
    // A cell 107 wide gives the full size 1, one 28 wide gives 0.5.
    figureFactor = std::min(1.f, float(width / cells - 28) * 0.5f / 79 + 0.5f);
}

bool BotZone::getFieldID(const Cell& cell) const {
    if (cell.column < 0 || cell.row < 0 || cell.column >= subdivs || cell.row >= subdivs) return false;
    const size_t index = size_t(cell.row) * subdivs + cell.column;
    return index < fills.size() && fills[index];
}

engine::Point BotZone::getAlignPosition(const Cell& from, const Cell& to, float t) const {
    const float cell = side / subdivs;
    const auto along = [&](int a, int b) { return (a + (b - a) * t + 0.5f) * cell - side / 2; };
    const float u = along(from.column, to.column), v = along(from.row, to.row);
    constexpr float Sine = std::numbers::sqrt2_v<float> / 2;  // of the diamond's 45 degrees
    // Cell 0, 0 is the left corner: in a zone of 200 by 100 with two cells a side, its middle lies
    // 50 left of the centre.
    return {centre.x + stretch * Sine * (u + v), Sine * (v - u) - centre.y};
}
