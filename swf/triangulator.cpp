#include "swf/triangulator.h"

#include <GL/glu.h>

#include <algorithm>
#include <cmath>
#include <deque>
#include <memory>

#include "swf/reader.h"

namespace swf {

namespace {

/// From top to bottom.
struct Edge {
    Vertex top, bottom;
};

/// Above 0 when the vertex lies on one side of the edge, below 0 on the other one.
int64_t sideOf(const Edge& edge, const Vertex& vertex) {
    return int64_t(edge.bottom.x - edge.top.x) * (vertex.y - edge.top.y) -
           int64_t(edge.bottom.y - edge.top.y) * (vertex.x - edge.top.x);
}

bool areApart(const Edge& edge, const Edge& other) {
    const int64_t top = sideOf(edge, other.top), bottom = sideOf(edge, other.bottom);
    return (top > 0 && bottom > 0) || (top < 0 && bottom < 0);
}

bool cross(const Edge& a, const Edge& b) {
    const bool isCorner = a.top == b.top || a.bottom == b.bottom || a.top == b.bottom || a.bottom == b.top;
    return !isCorner && !areApart(a, b) && !areApart(b, a);
}

/// In a drawing hardly any edges cross. The tessellator's time and memory grow with the crossings, and a
/// hostile file can make millions of them.
void refuseTangles(const std::vector<Outline>& outlines) {
    constexpr int MostCrossings = 1'000, MostComparisons = 20'000'000;

    std::vector<Edge> edges;
    for (const auto& outline : outlines) {
        const Vertex* last = &outline.back();
        for (const auto& vertex : outline) {
            edges.push_back(last->y < vertex.y ? Edge{*last, vertex} : Edge{vertex, *last});
            last = &vertex;
        }
    }
    std::sort(edges.begin(), edges.end(), [](const Edge& a, const Edge& b) { return a.top.y < b.top.y; });

    int crossings = 0, comparisons = 0;
    for (auto edge = edges.begin(); edge != edges.end(); ++edge) {
        for (auto other = edge + 1; other != edges.end() && other->top.y <= edge->bottom.y; ++other) {
            crossings += cross(*edge, *other);
            if (++comparisons > MostComparisons || crossings > MostCrossings)
                throw FormatError("is a tangle");
        }
    }
}

/// Collects what the tessellator answers.
struct Collector {
    std::vector<Vertex> triangles;
    /// Where edges cross; the tessellator keeps pointers to them.
    std::deque<Vertex> crossings;

    static void onVertex(void* vertex, void* self) {
        static_cast<Collector*>(self)->triangles.push_back(*static_cast<Vertex*>(vertex));
    }
    /// Its presence makes the tessellator answer single triangles only, no strips and fans.
    static void onEdge(GLboolean) {}
    static void onCombine(GLdouble place[3], void* [4], GLfloat[4], void** result, void* self) {
        auto& crossings = static_cast<Collector*>(self)->crossings;
        crossings.push_back({int(std::lround(place[0])), int(std::lround(place[1]))});
        *result = &crossings.back();
    }
};

using Callback = void (*)();

}  // namespace

std::vector<Vertex> triangulate(const std::vector<Outline>& outlines, bool nonZero) {
    refuseTangles(outlines);

    const std::unique_ptr<GLUtesselator, void (*)(GLUtesselator*)> tess(gluNewTess(), gluDeleteTess);
    gluTessCallback(tess.get(), GLU_TESS_VERTEX_DATA, reinterpret_cast<Callback>(Collector::onVertex));
    gluTessCallback(tess.get(), GLU_TESS_EDGE_FLAG, reinterpret_cast<Callback>(Collector::onEdge));
    gluTessCallback(tess.get(), GLU_TESS_COMBINE_DATA, reinterpret_cast<Callback>(Collector::onCombine));
    gluTessProperty(tess.get(), GLU_TESS_WINDING_RULE,
                    nonZero ? GLU_TESS_WINDING_NONZERO : GLU_TESS_WINDING_ODD);
    gluTessNormal(tess.get(), 0, 0, 1);

    Collector collector;
    gluTessBeginPolygon(tess.get(), &collector);
    for (const auto& outline : outlines) {
        gluTessBeginContour(tess.get());
        for (const auto& vertex : outline) {
            GLdouble place[] = {double(vertex.x), double(vertex.y), 0};
            gluTessVertex(tess.get(), place, const_cast<Vertex*>(&vertex));
        }
        gluTessEndContour(tess.get());
    }
    gluTessEndPolygon(tess.get());
    return std::move(collector.triangles);
}

}  // namespace swf
