/*
 * Small value types for geometry, colour, blending and time. A rectangle is an origin and a size,
 * with y growing upwards, so the origin is its lower left corner and the other edges are computed
 * on demand. Where equality is defined it compares member by member, floats exactly and without a
 * tolerance.
 */
#pragma once

#include <algorithm>
#include <cstdint>

namespace engine {

struct Point {
    float x = 0, y = 0;
    bool operator==(const Point&) const = default;
};

inline Point operator+(const Point& a, const Point& b) { return {a.x + b.x, a.y + b.y}; }
inline Point operator-(const Point& a, const Point& b) { return {a.x - b.x, a.y - b.y}; }
inline Point operator*(const Point& a, float factor) { return {a.x * factor, a.y * factor}; }

struct Size {
    float width = 0, height = 0;

    // Has to be spelled out, because the template constructor below suppresses the implicit one.
    constexpr Size() = default;
    /// Also of whole numbers, as the widgets count.
    template <class Width, class Height>
    constexpr Size(Width width, Height height) : width(float(width)), height(float(height)) {}
    bool operator==(const Size&) const = default;
};

struct Rect {
    Point origin;
    Size size;

    Rect() = default;
    Rect(float x, float y, float width, float height) : origin{x, y}, size{width, height} {}

    float left() const { return origin.x; }
    float bottom() const { return origin.y; }
    float right() const { return origin.x + size.width; }
    float top() const { return origin.y + size.height; }

    /// All four edges belong to the rectangle.
    bool contains(const Point& p) const {
        return p.x >= left() && p.x <= right() && p.y >= bottom() && p.y <= top();
    }
    bool operator==(const Rect&) const = default;
};

/// What both cover; of size 0 when they don't meet.
inline Rect intersection(const Rect& a, const Rect& b) {
    // Spans 0 to 10 and 6 to 20 share 6 to 10, so the width is 4. Spans 0 to 10 and 15 to 20 give
    // left 15 and right 10; the -5 is raised to 0, while the origin stays at 15.
    const float left = std::max(a.left(), b.left()), bottom = std::max(a.bottom(), b.bottom());
    const float right = std::min(a.right(), b.right()), top = std::min(a.top(), b.top());
    return {left, bottom, std::max(right - left, 0.0f), std::max(top - bottom, 0.0f)};
}

struct Rgb {
    uint8_t r = 255, g = 255, b = 255;
    bool operator==(const Rgb&) const = default;
};

struct Rgba {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    bool operator==(const Rgba&) const = default;
};

/// Source and destination factor, as OpenGL numbers them.
struct BlendFunc {
    // GL_ONE and GL_ONE_MINUS_SRC_ALPHA, which suit colours already multiplied by their alpha.
    unsigned source = 1, destination = 771;
    bool operator==(const BlendFunc&) const = default;
};

struct TimeValue {
    long seconds = 0, microseconds = 0;
};

TimeValue timeOfDay();

}  // namespace engine
