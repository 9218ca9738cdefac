#include "swf/triangulator.h"

#include <GL/glu.h>

#include <algorithm>
#include <cmath>
#include <deque>
#include <memory>

#include "swf/reader.h"

namespace swf {

namespace {

struct Edge {
    int left, right, top, bottom;
};

/// The tessellator needs memory for each crossing, and n edges can cross n * n / 2 times. Edges whose boxes
/// meet are counted in their place; in a drawing most edges meet only their neighbours.
void refuseTangles(const std::vector<Outline>& outlines) {
    constexpr size_t MostMeetings = 200'000, MostComparisons = 20'000'000;

    std::vector<Edge> edges;
    for (const auto& outline : outlines) {
        const Vertex* last = &outline.back();
        for (const auto& vertex : outline) {
            edges.push_back({std::min(last->x, vertex.x), std::max(last->x, vertex.x),
                             std::min(last->y, vertex.y), std::max(last->y, vertex.y)});
            last = &vertex;
        }
    }
    std::sort(edges.begin(), edges.end(), [](const Edge& a, const Edge& b) { return a.top < b.top; });

    size_t meetings = 0, comparisons = 0;
    for (size_t i = 0; i < edges.size(); ++i) {
        for (size_t k = i + 1; k < edges.size() && edges[k].top <= edges[i].bottom; ++k) {
            meetings += edges[k].left <= edges[i].right && edges[i].left <= edges[k].right;
            if (++comparisons > MostComparisons || meetings > MostMeetings)
                throw FormatError("tangled shape");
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
        *result = &crossings.emplace_back(int(std::lround(place[0])), int(std::lround(place[1])));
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
