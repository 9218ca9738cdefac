#include "engine/quads.h"

#include <algorithm>
#include <array>
#include <bitset>
#include <limits>
#include <vector>

#include "engine/gl.h"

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

void drawNow(const Vertex* vertices, int quads, unsigned texture, const BlendFunc& blend) {
    gl::bindTexture(texture);
    const bool ownBlending = blend != BlendFunc();
    if (ownBlending) setBlending(blend);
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
}

/// The cells of the screen that something may touch. What lies outside counts to the nearest cell.
class Coverage {
public:
    Coverage(float left, float bottom, float right, float top)
        : firstRow(cell(bottom)), lastRow(std::max(cell(top - Edge), firstRow)) {
        const int first = cell(left), last = std::max(cell(right - Edge), first);
        columns = Columns().set() >> (Count - 1 - last + first) << first;
    }

    static constexpr int Count = 128;
    using Columns = std::bitset<Count>;
    using Cells = std::array<Columns, Count>;

    bool overlaps(const Cells& cells) const {
        return std::any_of(&cells[firstRow], &cells[lastRow] + 1,
                           [this](const Columns& row) { return (row & columns).any(); });
    }
    void addTo(Cells& cells) const {
        for (int row = firstRow; row <= lastRow; ++row) cells[row] |= columns;
    }

private:
    static constexpr float CellSize = 8, Edge = 0.01f;  // neighbours that only touch don't overlap
    static int cell(float at) { return at > 0 ? int(std::min(at / CellSize, Count - 1.f)) : 0; }

    int firstRow, lastRow;
    Columns columns;
};

struct Batch {
    unsigned texture;
    BlendFunc blend;
    Coverage::Cells cells;
    std::vector<Vertex> vertices;
};

int collectors = 0;
std::vector<Batch> batches;  // they keep their memory from frame to frame
size_t waiting = 0;          // how many of them are in use

Batch& batchFor(unsigned texture, const BlendFunc& blend, const Coverage& area) {
    constexpr size_t LookBack = 16;
    const size_t oldest = waiting > LookBack ? waiting - LookBack : 0;
    for (size_t i = waiting; i-- > oldest;) {
        if (batches[i].texture == texture && batches[i].blend == blend) return batches[i];
        if (area.overlaps(batches[i].cells)) break;
    }
    if (waiting == batches.size()) batches.emplace_back();
    Batch& batch = batches[waiting++];
    batch.texture = texture;
    batch.blend = blend;
    batch.cells = {};
    return batch;
}

void collect(const Vertex* vertices, int quads, unsigned texture, const BlendFunc& blend) {
    GLfloat matrix[16];
    glGetFloatv(GL_MODELVIEW_MATRIX, matrix);
    static std::vector<Vertex> moved;
    moved.assign(vertices, vertices + quads * 4);
    constexpr float Infinity = std::numeric_limits<float>::infinity();
    float left = Infinity, bottom = Infinity, right = -Infinity, top = -Infinity;
    for (Vertex& vertex : moved) {
        const float x = vertex.x, y = vertex.y;
        vertex.x = matrix[0] * x + matrix[4] * y + matrix[12];
        vertex.y = matrix[1] * x + matrix[5] * y + matrix[13];
        left = std::min(left, vertex.x);
        right = std::max(right, vertex.x);
        bottom = std::min(bottom, vertex.y);
        top = std::max(top, vertex.y);
    }
    const Coverage area(left, bottom, right, top);
    Batch& batch = batchFor(texture, blend, area);
    area.addTo(batch.cells);
    batch.vertices.insert(batch.vertices.end(), moved.begin(), moved.end());
}

}  // namespace

void drawQuads(const Vertex* vertices, int quads, unsigned texture, const BlendFunc& blend) {
    if (quads <= 0) return;
    (collectors > 0 ? collect : drawNow)(vertices, quads, texture, blend);
}

void flushQuads() {
    if (waiting == 0) return;
    GLfloat colour[4];
    GLint source, destination;
    glGetFloatv(GL_CURRENT_COLOR, colour);
    glGetIntegerv(GL_BLEND_SRC, &source);
    glGetIntegerv(GL_BLEND_DST, &destination);
    const gl::SavedMatrix saved;
    glLoadIdentity();
    setBlending(BlendFunc());
    for (size_t i = 0; i < waiting; ++i) {
        Batch& batch = batches[i];
        drawNow(batch.vertices.data(), int(batch.vertices.size()) / 4, batch.texture, batch.blend);
        batch.vertices.clear();
    }
    waiting = 0;
    setBlending({unsigned(source), unsigned(destination)});
    glColor4f(colour[0], colour[1], colour[2], colour[3]);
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
