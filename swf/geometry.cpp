#include "swf/geometry.h"

#include <algorithm>
#include <cmath>

namespace swf {

Box Box::united(const Box& other) const {
    return {std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
            std::max(bottom, other.bottom)};
}

Box Matrix::apply(const Box& box) const {
    const engine::Point corners[] = {apply(box.left, box.top), apply(box.right, box.top),
                                     apply(box.left, box.bottom), apply(box.right, box.bottom)};
    Box result{corners[0].x, corners[0].y, corners[0].x, corners[0].y};
    for (const auto& corner : corners) result = result.united({corner.x, corner.y, corner.x, corner.y});
    return result;
}

Matrix Matrix::inverse() const {
    const double determinant = double(a) * d - double(b) * c;
    if (determinant == 0 || !std::isfinite(determinant)) return {};
    Matrix result;
    result.a = float(d / determinant);
    result.b = float(-b / determinant);
    result.c = float(-c / determinant);
    result.d = float(a / determinant);
    const auto origin = result.apply(tx, ty);
    result.tx = -origin.x;
    result.ty = -origin.y;
    return result;
}

Matrix operator*(const Matrix& outer, const Matrix& inner) {
    const auto origin = outer.apply(inner.tx, inner.ty);
    return {outer.a * inner.a + outer.c * inner.b,
            outer.b * inner.a + outer.d * inner.b,
            outer.a * inner.c + outer.c * inner.d,
            outer.b * inner.c + outer.d * inner.d,
            origin.x,
            origin.y};
}

engine::Rgba ColorTransform::apply(const engine::Rgba& colour) const {
    const auto channel = [this](int i, float value) {
        // Unlike std::clamp these turn a NaN of absurd factors into a number.
        return static_cast<uint8_t>(std::fmin(std::fmax(value * multiply[i] + add[i], 0.0f), 255.0f));
    };
    return {channel(0, colour.r), channel(1, colour.g), channel(2, colour.b), channel(3, colour.a)};
}

ColorTransform operator*(const ColorTransform& outer, const ColorTransform& inner) {
    ColorTransform result;
    for (int i = 0; i < 4; ++i) {
        result.multiply[i] = outer.multiply[i] * inner.multiply[i];
        result.add[i] = outer.multiply[i] * inner.add[i] + outer.add[i];
    }
    return result;
}

}  // namespace swf
