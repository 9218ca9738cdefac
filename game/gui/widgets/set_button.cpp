#include "game/gui/widgets/set_button.h"

#include "engine/canvas.h"
#include "game/core/image.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::Button;

GUISetButton* GUISetButton::createEmpty() { return engine::create<GUISetButton>(); }

GUISetButton* GUISetButton::createWithWidget(const std::string& pattern, GUIWidget* content) {
    GUISetButton* const button = createEmpty();
    button->initWithWidget(pattern, content);
    return button;
}

GUISetButton* GUISetButton::createWithWidget(const std::string& left, const std::string& body,
                                             const std::string& right, GUIWidget* content) {
    GUISetButton* const button = createEmpty();
    button->initWithWidget(left, body, right, content);
    return button;
}

void GUISetButton::initWithWidget(const std::string& pattern, GUIWidget* content) {
    initWithWidget(pattern + "TL.png", pattern + "T.png", pattern + "TR.png", content);
}

void GUISetButton::initWithWidget(const std::string& left, const std::string& body, const std::string& right,
                                  GUIWidget* content, int margin) {
    initWithWidgetAndBodyWidth(left, body, right, content, content->getWidth() + 2 * margin);
}

void GUISetButton::initWithWidgetAndBodyWidth(const std::string& left, const std::string& body,
                                              const std::string& right, GUIWidget* drawn, int bodyWidth) {
    const std::vector<boost::intrusive_ptr<GUISprite>> parts{
        GUISprite::spriteWithName(left), GUISprite::spriteWithName(body), GUISprite::spriteWithName(right)};
    const float pictureWidth = parts[1]->getSpriteWidth();
    if (pictureWidth <= 0) return;
    parts[1]->setSpriteScaleX(bodyWidth / pictureWidth);

    int width = 0;
    for (const auto& part : parts) {
        part->setPosition(width, 0, Place::BottomLeft);
        width += part->getWidth();
    }
    const int height = parts[1]->getHeight();
    drawn->setPosition(width / 2, height / 2, Place::Centre);
    const auto paint = [parts, drawn = boost::intrusive_ptr<GUIWidget>(drawn)] {
        for (const auto& part : parts) part->visit();
        drawn->visit();
    };
    engine::Texture* const whole = engine::Canvas::paint(width, height, Image::m_retina, paint);
    if (!whole) return;
    content = drawn;
    setSpriteWithTexture(whole);
    setSpriteScaleY(-1);
    Image::removeUnusedTextures();
}

void GUISetButton::initWithLabelAndColor(const std::string& text, ButtonColor color) {
    initWithWidget(tilesetForButton(color), GUILabel::labelWithString(text, Font::smallGradient()));
}

GUISplitButton* GUISplitButton::splitButton(GUIWidget* content, int kind) {
    auto* const button = engine::create<GUISplitButton>();
    button->initWithParams(content, kind);
    return button;
}

void GUISplitButton::initWithParams(GUIWidget* content, int kind) {
    const std::string folder = "static/data/gui/buttons/tabpanel_";
    std::string left, right;
    if (kind >= NoArrows && kind <= LeftArrow) {
        left = folder + (kind == LeftArrow ? "arrow_buttonTL.png" : "caption_buttonTL.png");
        right = folder + (kind == RightArrow ? "arrow_buttonTR.png" : "caption_buttonTR.png");
    }
    initWithWidget(left, folder + "caption_buttonT.png", right, content);
}

const std::string& tilesetForButton(ButtonColor color) {
    switch (color) {
        case ButtonColor::Green: return Skin::lightGreenGradientShadowH34();
        case ButtonColor::Blue: return Skin::lightBlueGradientShadowH34();
        case ButtonColor::DarkGreen: return Skin::darkGreenGradientShadowH34();
        case ButtonColor::Red: return Skin::lightRedGradientShadowH34();
        case ButtonColor::Yellow: break;
    }
    return Skin::lightYellowGradientShadowH34();
}

GUISetButton* makeThinButton(GUIWidget* content, ButtonColor color) {
    return GUISetButton::createWithWidget(tilesetForButton(color), content);
}

GUISetButton* makeThinButton(const std::string& text, ButtonColor color) {
    const std::string& font = color == ButtonColor::Red ? Font::smallGradient() : Font::normal();
    return makeThinButton(text, {79, 50, 30}, font, tilesetForButton(color));
}

GUISetButton* makeThinButton(const std::string& text, const engine::Rgb& color, const std::string& font,
                             const std::string& pattern) {
    GUILabel* const label = GUILabel::labelWithString(text, font);
    if (font != Font::smallGradient()) label->setColor(color);  // its letters have colours of their own
    return GUISetButton::createWithWidget(pattern, label);
}
