#include "game/core/html_color.h"

#include <sstream>

#include "game/core/amf.h"
#include "game/core/format.h"

HtmlColor::HtmlColor(const core::Amf& value) { parse(value.operator std::string()); }

void HtmlColor::parse(const std::string& text) {
    if (text.size() < 6) return;
    const size_t prefix = text.starts_with("#") ? 1 : text.starts_with("0x") ? 2 : 0;
    std::istringstream digits(text.substr(prefix));
    uint32_t parsed;
    if (digits >> std::hex >> parsed) value = parsed;
}

std::string HtmlColor::format(Format format) const {
    const char* const directive = format == Hexadecimal ? "0x%06x" : format == Html ? "#%06x" : "%06x";
    return Vesko::format(directive, value);
}
