#pragma once

#include <utility>

#include "engine/types.h"

namespace engine {

/// x' = a x + c y + tx, y' = b x + d y + ty
struct Matrix {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Point operator*(const Point& p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// The inner one acts first.
    Matrix operator*(const Matrix& inner) const {
        const auto [x, y] = *this * Point{inner.tx, inner.ty};
        return {a * inner.a + c * inner.b,
                b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,
                b * inner.c + d * inner.d,
                x,
                y};
    }
};

/// For its life things are drawn in a space within the current one. It is kept here because GL takes longer
/// to move its own matrix than to take most pictures; flushQuads() tells GL.
class Space {
public:
    /// The screen's or the canvas's own.
    Space() : outside(std::exchange(now, {})) {}
    explicit Space(const Point& origin) : outside(now) {
        const auto [x, y] = now * origin;
        now.tx = x;
        now.ty = y;
    }
    explicit Space(const Matrix& place) : outside(now) { now = now * place; }
    ~Space() { now = outside; }
    Space(const Space&) = delete;
    Space& operator=(const Space&) = delete;

    static const Matrix& current() { return now; }
    /// For what has no scope; answers what was current.
    static Matrix change(const Matrix& place) { return std::exchange(now, place); }

private:
    static inline Matrix now;
    const Matrix outside;
};

}  // namespace engine
