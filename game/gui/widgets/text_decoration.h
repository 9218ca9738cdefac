#pragma once

#include <string>

#include "engine/types.h"

/// How a piece of text looks, and where it stands in its place.
struct TextDecoration {
    enum Horizontal { Left, Right, Centre };
    enum Vertical { Middle, Top, Bottom };

    /// White, in the normal font.
    TextDecoration();
    TextDecoration(bool bold, const std::string& font, const engine::Rgb& color);

    /// The alignments as place flags.
    int allignAsLayoutAnchor() const;

    bool bold = false;  // for rich text; labels take the font as it is
    engine::Rgb color;
    std::string font;
    int horizontal = Left;
    int vertical = Middle;
};
