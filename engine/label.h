#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/sprite.h"

namespace engine {

class Font;

/// Text in a bitmap font. Size and text are right at once.
class Label : public Node {
public:
    enum Alignment { Left, Centre, Right };

    /// Null when the font can't be loaded. width 0: no wrapping; breakWords cuts words longer than a line.
    static Label* create(const std::string& utf8, const std::string& fontFile, float width = 0,
                         int alignment = Left, bool breakWords = false);

    void setText(const std::string& utf8);
    void setText(const std::string& utf8, float width, int alignment, bool breakWords);
    void setWideText(const std::wstring& text);
    const std::wstring& text() const { return content; }
    /// Added between lines; may be negative.
    void setLineSpace(int points);

    void setColor(const Rgb& colour);
    const Rgb& color() const { return tint; }
    void setOpacity(int opacity);
    int opacity() const { return alpha; }
    void setBlend(const BlendFunc& function);
    /// The font's page, shared by all labels of the font.
    Texture* texture() const;
    float lineHeight() const;

    void draw() override;

private:
    Label() = default;
    void arrange();
    void addLetters(size_t first, size_t end, Point pen);
    void recolour();

    std::shared_ptr<const Font> font;
    std::wstring content;
    float wrapWidth = 0;
    int alignment = Left, lineSpace = 0;
    bool breakWords = false;
    Rgb tint;
    int alpha = 255;
    BlendFunc blending;
    std::vector<Vertex> vertices;
};

}  // namespace engine
