#pragma once

#include "engine/types.h"

namespace engine {

/// One corner of a textured quad, as GL reads it.
struct Vertex {
    float x, y;
    Rgba colour;
    float u, v;
};

/// What the quads of one call have in common.
struct Brush {
    unsigned texture;
    BlendFunc blend;
    bool smooth = false;  // even if the texture shows the nearest pixel
    bool operator==(const Brush&) const = default;
};

/// Draws quads in the current space: four vertices each, bottom left, bottom right, top left, top right.
/// While the scene is drawn they may wait for others, see flushQuads().
void drawQuads(const Vertex* vertices, int quads, const Brush& brush);

/// Draws what waits, and gives GL the current space. Whoever draws with GL calls of its own calls this first,
/// and before it changes GL's state; clip rectangles and canvases do so by themselves.
void flushQuads();

/// The colour of a vertex. Where the blending adds the source unweighted, opacity darkens the colour too.
Rgba vertexColour(const Rgb& colour, int opacity, const BlendFunc& blend);

/// For its life quads wait until the end, or a flush, and those of one texture are drawn in one call: a
/// window has hundreds of pictures, but few textures. What overlaps keeps its order.
class QuadCollector {
public:
    QuadCollector();
    ~QuadCollector();
    QuadCollector(const QuadCollector&) = delete;
    QuadCollector& operator=(const QuadCollector&) = delete;
};

}  // namespace engine
