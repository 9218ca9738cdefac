#pragma once

#include <vector>

namespace swf {

/// In twips.
struct Vertex {
    int x = 0, y = 0;
    bool operator==(const Vertex&) const = default;
};

/// The last vertex is joined to the first one.
using Outline = std::vector<Vertex>;

/// Three vertices for each triangle inside the outlines. Where outlines overlap, every second layer is a
/// hole, or none with nonZero. Throws FormatError when the outlines are tangled beyond any drawing.
std::vector<Vertex> triangulate(const std::vector<Outline>& outlines, bool nonZero);

}  // namespace swf
