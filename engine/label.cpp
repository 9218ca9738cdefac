#include "engine/label.h"

#include <algorithm>
#include <cmath>

#include "engine/containers.h"
#include "engine/font.h"

namespace engine {

Label* Label::create(const std::string& utf8, const std::string& fontFile, float width, int alignment,
                     bool breakWords) {
    auto font = Font::load(fontFile);
    if (!font) return nullptr;
    auto* label = new Label;
    label->autorelease();
    label->font = std::move(font);
    label->setText(utf8, width, alignment, breakWords);
    return label;
}

void Label::setText(const std::string& utf8) { setWideText(toWide(utf8)); }

void Label::setText(const std::string& utf8, float width, int newAlignment, bool newBreakWords) {
    wrapWidth = width;
    alignment = newAlignment;
    breakWords = newBreakWords;
    setText(utf8);
}

void Label::setWideText(const std::wstring& text) {
    content = text;
    arrange();
}

void Label::setLineSpace(int points) {
    lineSpace = points;
    arrange();
}

void Label::arrange() {
    const auto broken = font->breakLines(content, wrapWidth, breakWords);
    const auto lines = static_cast<int>(broken.size());
    float width = 0;
    for (const auto& line : broken) width = std::max(width, line.width);
    const float step = font->lineHeight() + lineSpace;
    const float height = std::max(0.f, lines * step - (lines ? lineSpace : 0));
    setContentSize({width, height});

    vertices.clear();
    float top = height;
    for (const auto& line : broken) {
        const float gap = width - line.width;
        const float left = alignment == Left ? 0 : alignment == Right ? gap : std::floor(gap / 2);
        addLetters(line.first, line.end, {left, top});
        top -= step;
    }
    recolour();
}

void Label::addLetters(size_t first, size_t end, Point pen) {
    const Size page = font->texture()->size();
    for (size_t i = first; i < end; ++i) {
        const Font::Glyph* glyph = font->glyph(content[i]);
        if (!glyph) continue;
        if (i > first) pen.x += font->kerning(content[i - 1], content[i]);
        const Rect& area = glyph->area;
        const float x0 = pen.x + glyph->xOffset, x1 = x0 + area.size.width;
        const float y1 = pen.y - glyph->yOffset, y0 = y1 - area.size.height;
        const float u0 = area.left() / page.width, u1 = area.right() / page.width;
        const float v0 = area.bottom() / page.height, v1 = area.top() / page.height;  // counted from the top
        if (x1 > x0) {
            vertices.insert(
                vertices.end(),
                {{x0, y0, {}, u0, v1}, {x1, y0, {}, u1, v1}, {x0, y1, {}, u0, v0}, {x1, y1, {}, u1, v0}});
        }
        pen.x += glyph->advance;
    }
}

void Label::recolour() {
    const Rgba colour = vertexColour(tint, alpha, blending);
    for (Vertex& vertex : vertices) vertex.colour = colour;
}

void Label::setColor(const Rgb& colour) {
    tint = colour;
    recolour();
}

void Label::setOpacity(int opacity) {
    alpha = std::clamp(opacity, 0, 255);
    recolour();
}

void Label::setBlend(const BlendFunc& function) {
    blending = function;
    recolour();
}

Texture* Label::texture() const { return font->texture(); }
float Label::lineHeight() const { return font->lineHeight(); }

void Label::draw() {
    drawQuads(vertices.data(), static_cast<int>(vertices.size()) / 4, {texture()->glName(), blending});
}

}  // namespace engine
