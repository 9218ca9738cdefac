#pragma once

#include "game/gui/widgets/button_color.h"
#include "game/gui/widgets/sprite_button.h"

/// A thin button for any content: two caps, a body as wide as the content needs and the content itself, drawn
/// once into one picture. Later changes of the content don't show.
class GUISetButton : public GUISpriteButton {
public:
    static GUISetButton* createEmpty();
    /// The pictures are those of a skin: pattern + "TL.png", "T.png" and "TR.png".
    static GUISetButton* createWithWidget(const std::string& pattern, GUIWidget* content);
    static GUISetButton* createWithWidget(const std::string& left, const std::string& body,
                                          const std::string& right, GUIWidget* content);
    GUISetButton() : GUISpriteButton("") {}

    void initWithWidget(const std::string& pattern, GUIWidget* content);
    /// margin: of the body, at both sides of the content.
    void initWithWidget(const std::string& left, const std::string& body, const std::string& right,
                        GUIWidget* content, int margin = 5);
    /// Without a picture for the body nothing changes; a cap without a picture is left out.
    void initWithWidgetAndBodyWidth(const std::string& left, const std::string& body,
                                    const std::string& right, GUIWidget* content, int bodyWidth);
    void initWithLabelAndColor(const std::string& text, ButtonColor color);

    /// What was drawn on it, for those who read the screen; null before that.
    const GUIWidget* getContent() const { return content.get(); }

private:
    engine::intrusive_ptr<GUIWidget> content;
};

/// The caption of a tab panel's page, with an arrow at one end or none.
class GUISplitButton : public GUISetButton {
public:
    enum Kind { NoArrows = 0, RightArrow = 1, LeftArrow = 3 };

    static GUISplitButton* splitButton(GUIWidget* content, int kind);
    void initWithParams(GUIWidget* content, int kind);
};

/// The skin of a thin button.
const std::string& tilesetForButton(ButtonColor color);

GUISetButton* makeThinButton(GUIWidget* content, ButtonColor color);
GUISetButton* makeThinButton(const std::string& text, ButtonColor color);
GUISetButton* makeThinButton(const std::string& text, const engine::Rgb& color, const std::string& font,
                             const std::string& pattern);
