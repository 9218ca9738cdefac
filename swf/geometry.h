#pragma once

#include "engine/types.h"

namespace swf {

/// Movies measure in twips, with y pointing down.
constexpr float TwipsPerPixel = 20;

/// In twips.
struct Box {
    float left = 0, top = 0, right = 0, bottom = 0;

    float width() const { return right - left; }
    float height() const { return bottom - top; }
    /// The smallest box around both.
    Box united(const Box& other) const;
    bool operator==(const Box&) const = default;
};

/// x' = a x + c y + tx, y' = b x + d y + ty
struct Matrix {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    static Matrix translation(float x, float y) { return {1, 0, 0, 1, x, y}; }
    static Matrix scaling(float x, float y) { return {x, 0, 0, y, 0, 0}; }

    engine::Point apply(float x, float y) const { return {a * x + c * y + tx, b * x + d * y + ty}; }
    /// The box around the four moved corners.
    Box apply(const Box& box) const;
    /// The identity when there is none.
    Matrix inverse() const;
    bool operator==(const Matrix&) const = default;
};

/// The inner one acts first.
Matrix operator*(const Matrix& outer, const Matrix& inner);

/// Four floats from 0 to 1.
struct TNormalizedRGBA {
    float red = 1, green = 1, blue = 1, alpha = 1;
    bool operator==(const TNormalizedRGBA&) const = default;
};

/// colour' = colour * multiply + add, for red, green, blue and alpha. Colours count from 0 to 255.
struct ColorTransform {
    float multiply[4] = {1, 1, 1, 1};
    float add[4] = {0, 0, 0, 0};

    engine::Rgba apply(const engine::Rgba& colour) const;
    bool operator==(const ColorTransform&) const = default;
};

/// The inner one acts first.
ColorTransform operator*(const ColorTransform& outer, const ColorTransform& inner);

}  // namespace swf
