#include "engine/quads.h"

#include <algorithm>
#include <limits>
#include <span>
#include <vector>

#include "engine/gl.h"
#include "engine/space.h"

namespace engine {

namespace {

constexpr int QuadsInOneCall = 0x10000 / 4;

/// The corners of each quad as two triangles; grows to the largest number of quads that was asked for.
const GLushort* quadIndices(int quads) {
    static std::vector<GLushort> indices;
    for (int quad = static_cast<int>(indices.size()) / 6; quad < quads; ++quad) {
        for (int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<GLushort>(quad * 4 + corner));
    }
    return indices.data();
}

void setBlending(const BlendFunc& blend) { glBlendFunc(blend.source, blend.destination); }

void setFilter(int filter) {
    for (GLenum size : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) {
        glTexParameteri(GL_TEXTURE_2D, size, filter);
    }
}

void loadMatrix(const Matrix& m) {
    const GLfloat matrix[16] = {m.a, m.b, 0, 0, m.c, m.d, 0, 0, 0, 0, 1, 0, m.tx, m.ty, 0, 1};
    glLoadMatrixf(matrix);
}

void drawNow(const Vertex* vertices, int quads, const Brush& brush) {
    gl::bindTexture(brush.texture);
    if (brush.smooth) setFilter(GL_LINEAR);
    const bool ownBlending = brush.blend != BlendFunc();
    if (ownBlending) setBlending(brush.blend);
    for (; quads > 0; quads -= QuadsInOneCall, vertices += QuadsInOneCall * 4) {
        glVertexPointer(2, GL_FLOAT, sizeof(Vertex), &vertices->x);
        glColorPointer(4, GL_UNSIGNED_BYTE, sizeof(Vertex), &vertices->colour);
        glTexCoordPointer(2, GL_FLOAT, sizeof(Vertex), &vertices->u);
        if (quads == 1) {
            glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
        } else {
            const int now = std::min(quads, QuadsInOneCall);
            glDrawElements(GL_TRIANGLES, now * 6, GL_UNSIGNED_SHORT, quadIndices(now));
        }
    }
    if (ownBlending) setBlending(BlendFunc());
    if (brush.smooth) setFilter(GL_NEAREST);
}

struct Box {
    float left, bottom, right, top;

    bool overlaps(const Box& other) const {
        constexpr float Edge = 0.01f;  // neighbours that only touch don't overlap
        return left + Edge < other.right && other.left + Edge < right && bottom + Edge < other.top &&
               other.bottom + Edge < top;
    }
};

struct Batch {
    Brush brush;
    std::vector<Box> areas;
    std::vector<Vertex> vertices;
};

int collectors = 0;
std::vector<Batch> batches;  // as they were begun; they keep their memory from frame to frame
std::vector<size_t> order;   // in which those that wait are drawn

/// One that has the brush already, or a new one; behind all that the area overlaps, but as early as
/// possible: then more can join those behind it.
Batch& batchFor(const Brush& brush, const Box& area) {
    constexpr size_t MostCompared = 1000;  // in a crowd it would take longer than what it saves
    size_t compared = 0;
    auto place = order.end();
    for (; place != order.begin(); --place) {
        Batch& batch = batches[*(place - 1)];
        if (batch.brush == brush) return batch;
        compared += batch.areas.size();
        if (compared > MostCompared) break;
        if (std::ranges::any_of(batch.areas, [&](const Box& it) { return area.overlaps(it); })) break;
    }
    const size_t begun = order.size();
    order.insert(place, begun);
    if (begun == batches.size()) batches.emplace_back();
    Batch& batch = batches[begun];
    batch.brush = brush;
    return batch;
}

void collect(const Vertex* vertices, int quads, const Brush& brush) {
    const Matrix space = Space::current();
    const std::span all(vertices, size_t(quads) * 4);
    constexpr float Infinity = std::numeric_limits<float>::infinity();
    Box area{Infinity, Infinity, -Infinity, -Infinity};
    for (const Vertex& vertex : all) {
        const Point point = space * Point{vertex.x, vertex.y};
        area.left = std::min(area.left, point.x);
        area.right = std::max(area.right, point.x);
        area.bottom = std::min(area.bottom, point.y);
        area.top = std::max(area.top, point.y);
    }
    Batch& batch = batchFor(brush, area);
    batch.areas.push_back(area);
    for (const Vertex& vertex : all) {
        const Point point = space * Point{vertex.x, vertex.y};
        batch.vertices.push_back({point.x, point.y, vertex.colour, vertex.u, vertex.v});
    }
}

void drawWaiting() {
    GLfloat colour[4];
    GLint source, destination;
    glGetFloatv(GL_CURRENT_COLOR, colour);
    glGetIntegerv(GL_BLEND_SRC, &source);
    glGetIntegerv(GL_BLEND_DST, &destination);
    glLoadIdentity();
    setBlending(BlendFunc());
    for (const size_t i : order) {
        Batch& batch = batches[i];
        drawNow(batch.vertices.data(), int(batch.vertices.size()) / 4, batch.brush);
        batch.areas.clear();
        batch.vertices.clear();
    }
    order.clear();
    setBlending({unsigned(source), unsigned(destination)});
    glColor4f(colour[0], colour[1], colour[2], colour[3]);
}

}  // namespace

void drawQuads(const Vertex* vertices, int quads, const Brush& brush) {
    if (quads <= 0) return;
    constexpr int Many = 500;  // copying them takes longer than another call
    if (collectors > 0 && quads < Many) return collect(vertices, quads, brush);
    flushQuads();
    drawNow(vertices, quads, brush);
}

void flushQuads() {
    if (!order.empty()) drawWaiting();
    loadMatrix(Space::current());
}

Rgba vertexColour(const Rgb& colour, int opacity, const BlendFunc& blend) {
    const auto alpha = static_cast<uint8_t>(opacity);
    if (blend.source != GL_ONE) return {colour.r, colour.g, colour.b, alpha};
    const auto darken = [&](int c) { return static_cast<uint8_t>(c * opacity / 255); };
    return {darken(colour.r), darken(colour.g), darken(colour.b), alpha};
}

QuadCollector::QuadCollector() { ++collectors; }

QuadCollector::~QuadCollector() {
    flushQuads();
    --collectors;
}

}  // namespace engine
