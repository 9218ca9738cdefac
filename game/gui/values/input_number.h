#pragma once

#include <string>

#include "game/gui/widgets/widget.h"

class GUILabel;

/// A number, plain or in a field that can be touched to change it.
class GUIInputNumber : public GUIWidget {
public:
    /// Of a fixed size, and empty.
    static GUIInputNumber* inputNumber(const engine::Size& size, const std::string& font,
                                       const engine::Rgb& color, bool withField);
    /// As large as its text. A field never gets narrower than that, a plain number does.
    static GUIInputNumber* inputNumber(const std::string& text, const std::string& font,
                                       const engine::Rgb& color, bool withField);
    GUIInputNumber(const engine::Size& size, const std::string& font, const engine::Rgb& color,
                   bool withField);
    GUIInputNumber(const std::string& text, const std::string& font, const engine::Rgb& color,
                   bool withField);

    void setValue(const std::string& text);
    const std::string& getValue() const { return value; }
    /// 0 for what is no number.
    int getIntValue() const;
    float getFloatValue() const;

    /// Follows the width of its number.
    void setIsAutosize(bool on);
    void refreshSize(bool resize);
    void setFontColor(const engine::Rgb& color);
    void setFontOpacity(int opacity);
    void setIsValueVisible(bool visible);
    bool getIsValueVisible() const;

    void setIsTouched(bool touched) override;
    /// A field of a fixed size cuts off what doesn't fit.
    void visit() override;

private:
    GUIInputNumber(const std::string& font, const engine::Rgb& color, bool withField);

    std::string value;
    GUILabel* label;
    Tileset* field = nullptr;
    int border = 0, minWidth = 0;
    bool autosize = false;
};
