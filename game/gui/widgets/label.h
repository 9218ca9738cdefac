#pragma once

#include <concepts>
#include <string>

#include "game/gui/widgets/widget.h"

struct TextDecoration;

namespace engine {
class Label;
}

/// Text in one font and colour; the widget is always as large as its text.
class GUILabel : public GUIWidget {
public:
    /// width: where lines wrap, 0 for nowhere; breakWords cuts words that are longer than a line.
    static GUILabel* labelWithString(const std::string& text, const std::string& font, int width = 0,
                                     int alignment = Left, bool breakWords = false);
    GUILabel(const std::string& text, const std::string& font, int width = 0, int alignment = Left,
             bool breakWords = false);
    ~GUILabel() override;

    virtual void setString(const std::string& text);
    virtual void setStringWithAlign(const std::string& text, int width, int alignment,
                                    bool breakWords = false);
    const std::string& getString() const { return text; }
    virtual std::wstring getWString() const;

    virtual void setColor(const engine::Rgb& color);
    /// A template, so that three numbers in braces are an Rgb.
    template <std::same_as<engine::Rgba> Color>
    void setColor(const Color& color) {
        setColor(engine::Rgb{color.r, color.g, color.b});
        setOpacity(color.a);
    }
    /// Only the lowest byte counts.
    virtual void setOpacity(int opacity);
    virtual void setLabelScale(float scale);
    /// In points, added between lines.
    virtual void setLineSpace(int points);
    /// Holds for every text in this font.
    void setFontAntiAlias(bool smooth);

private:
    void fit();

    engine::intrusive_ptr<engine::Label> label;  // null when not even the plain font can be read
    std::string text;
    float density = 1;  // pixels of the font in a point
};

namespace GUIHelper {
/// On one line, in the decoration's font and colour.
GUILabel* createLabel(const std::string& text, const TextDecoration& decoration);
}  // namespace GUIHelper
