#pragma once

#include <cstdint>
#include <string>

#include "engine/types.h"

namespace core {
class Amf;
}

/// A colour as texts write it: "#ff8000", "0xff8000" or "ff8000".
class HtmlColor {
public:
    enum Format { Bare = 0, Hexadecimal = 1, Html = 2 };

    HtmlColor() = default;
    HtmlColor(const char* text) { parse(text); }
    HtmlColor(const std::string& text) { parse(text); }
    explicit HtmlColor(const core::Amf& value);
    HtmlColor(engine::Rgb color) : value(color.r << 16 | color.g << 8 | color.b) {}

    /// A text that is no colour changes nothing.
    void parse(const std::string& text);
    std::string format(Format format) const;

    operator std::string() const { return format(Html); }
    /// 0xRRGGBB
    operator int() const { return static_cast<int>(value); }
    operator engine::Rgb() const { return {uint8_t(value >> 16), uint8_t(value >> 8), uint8_t(value)}; }

private:
    uint32_t value = 0;
};
