#pragma once

#include <string>

#include "game/gui/kit/button.h"

class GUISprite;

/// A box to tick, with or without a caption. It ticks itself; an owner that makes itself the delegate hears
/// of the click instead and decides.
class GUICheckBox : public Gui::Button::ActionAdapter::Widget<GUIFrame> {
public:
    /// The look of the login screen.
    static constexpr struct LoginTag {
    } loginTag{};

    /// boxPattern: the box's skin, or empty for the check mark alone.
    static GUICheckBox* createGuiCheckBox(const std::string& boxPattern, const std::string& mark);
    GUICheckBox(const std::string& boxPattern, const std::string& mark);
    explicit GUICheckBox(LoginTag);

    void setChecked(bool value);
    bool isChecked() const { return checked; }
    bool toggle();

    /// An empty font keeps the last one.
    void setText(const std::string& text, const std::string& font = "");
    void setTextColorNormal(const engine::Rgb& color);
    void setTextColorChecked(const engine::Rgb& color);
    /// With the caption.
    int fullWidth() const;
    void setOpacity(int opacity);
    /// Only of the check mark.
    void setScale(float scale) override;

private:
    void updateLabelColor();

    GUIFrame* box;
    GUISprite* mark;
    GUILabel* caption = nullptr;
    std::string font;
    engine::Rgb normalColor, checkedColor;
    bool checked = false;
};
