/*
 * Shows text through an engine label and keeps the widget as large as the text appears. On retina
 * screens the font is made larger by density and the label scaled down by it, so callers work in
 * points throughout. Changes of text, scale or line space end in fit(), which takes over the new
 * size.
 */
#include "game/gui/widgets/label.h"

#include "engine/label.h"
#include "game/core/image.h"
#include "game/core/utils.h"
#include "game/gui/widgets/text_decoration.h"

GUILabel* GUILabel::labelWithString(const std::string& text, const std::string& font, int width,
                                    int alignment, bool breakWords) {
    return createStill<GUILabel>(text, font, width, alignment, breakWords);
}

GUILabel::GUILabel(const std::string& text, const std::string& font, int width, int alignment,
                   bool breakWords) {
    if (Image::m_retina) {
        density = Image::m_retinaPixelScale;
        label = engine::Label::create("", Utils::getRetinaName(font), width * density, alignment, breakWords);
    }
    // Without a retina font the plain one serves at density 1. With density 2, a width of 100
    // becomes 200 at scale 0.5.
    if (!label) {
        density = 1;
        label = engine::Label::create("", font, width, alignment, breakWords);
    }
    if (!label) return;
    label->setScale(1 / density);
    label->setIsVisible(false);  // as long as it is empty
    addChild(label.get());
    setString(text);
}

GUILabel::~GUILabel() = default;

void GUILabel::setString(const std::string& newText) {
    if (newText == text) return;
    text = newText;
    if (label) label->setText(text);
    fit();
}

void GUILabel::setStringWithAlign(const std::string& newText, int width, int alignment, bool breakWords) {
    // No check for equal text here, as width or alignment may differ.
    text = newText;
    if (label) label->setText(text, width * density, alignment, breakWords);
    fit();
}

std::wstring GUILabel::getWString() const { return label ? label->text() : std::wstring(); }

void GUILabel::setColor(const engine::Rgb& color) {
    if (label) label->setColor(color);
}

void GUILabel::setOpacity(int opacity) {
    // Keeps the low byte: 256 becomes 0.
    if (label) label->setOpacity(opacity & 0xFF);
}

void GUILabel::setLabelScale(float scale) {
    if (label) label->setScale(scale / density);
    fit();
}

void GUILabel::setLineSpace(int points) {
    // Converts to the font's own pixels: 4 points at scale 0.5 give 8. A later change of scale
    // doesn't convert them again.
    if (label) label->setLineSpace(int(points / label->getScale()));
    fit();
}

void GUILabel::setFontAntiAlias(bool smooth) {
    if (label) label->texture()->setSmooth(smooth);
}

void GUILabel::fit() {
    if (!label) return;
    label->setIsVisible(!text.empty());
    const engine::Size size = label->getContentSize();
    const float scale = label->getScale();
    setWidthAndHeight(int(size.width * scale), int(size.height * scale));
}

GUILabel* GUIHelper::createLabel(const std::string& text, const TextDecoration& decoration) {
    GUILabel* const label = GUILabel::labelWithString(text, decoration.font);
    label->setColor(decoration.color);
    return label;
}
