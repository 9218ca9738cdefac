/*
 * Shows a value as a centred label, with or without an edit field drawn behind it. One constructor
 * takes a fixed size, the other measures a first text; both set up label and field through the
 * same private step and finish with refreshSize(). The value is kept as text and converted only
 * when a number is asked for.
 */
#include "game/gui/values/input_number.h"

#include <algorithm>
#include <climits>
#include <cstdlib>

#include "engine/canvas.h"
#include "game/core/image.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/tileset.h"

using engine::Rgb;

GUIInputNumber* GUIInputNumber::inputNumber(const engine::Size& size, const std::string& font,
                                            const Rgb& color, bool withField) {
    return createStill<GUIInputNumber>(size, font, color, withField);
}

GUIInputNumber* GUIInputNumber::inputNumber(const std::string& text, const std::string& font,
                                            const Rgb& color, bool withField) {
    return createStill<GUIInputNumber>(text, font, color, withField);
}

GUIInputNumber::GUIInputNumber(const std::string& font, const Rgb& color, bool withField)
    : label(GUILabel::labelWithString("", font)) {
    label->setColor(color);
    addChild(label, 1);
    if (!withField) return;
    field = Tileset::tilesetWithPattern(0, Gui::Default::Tileset::EditField::editSmallNormal());
    // The mean of both edges in whole numbers: 8 and 10 give 9.
    border = (field->getTilesetLeft() + field->getTilesetRight()) / 2;
    addTileset(field);
}

GUIInputNumber::GUIInputNumber(const engine::Size& size, const std::string& font, const Rgb& color,
                               bool withField)
    : GUIInputNumber(font, color, withField) {
    // With a field the tileset dictates the height and only the given width counts.
    setWidthAndHeight(int(size.width), field ? field->getTilesetHeight() : int(size.height));
    refreshSize(false);
}

GUIInputNumber::GUIInputNumber(const std::string& text, const std::string& font, const Rgb& color,
                               bool withField)
    : GUIInputNumber(font, color, withField) {
    value = text;
    label->setString(text);
    if (field) {
        // The first text sets the least width. With a border of 9 and a label of 40 this is 49,
        // and refreshSize() makes the widget 58 wide; a later label of 60 makes it 69.
        minWidth = border + label->getWidth();
        // Must come before refreshSize(), which keeps the current height when there is a field.
        setHeight(field->getTilesetHeight());
    }
    refreshSize(true);
}

void GUIInputNumber::setValue(const std::string& text) {
    value = text;
    label->setString(text);
    if (autosize) refreshSize(true);
}

int GUIInputNumber::getIntValue() const {
    // Text without a leading number gives 0, and values too large stop at the limits of int.
    return int(std::clamp<long long>(std::strtoll(value.c_str(), nullptr, 10), INT_MIN, INT_MAX));
}

float GUIInputNumber::getFloatValue() const { return std::strtof(value.c_str(), nullptr); }

void GUIInputNumber::setIsAutosize(bool on) {
    autosize = on;
    if (on) refreshSize(true);
}

void GUIInputNumber::refreshSize(bool resize) {
    if (resize) {
        setWidthAndHeight(border + std::max(minWidth, label->getWidth()),
                          field ? getHeight() : label->getHeight());
    }
    label->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
}

void GUIInputNumber::setFontColor(const Rgb& color) { label->setColor(color); }
void GUIInputNumber::setFontOpacity(int opacity) { label->setOpacity(opacity); }
void GUIInputNumber::setIsValueVisible(bool visible) { label->setIsVisible(visible); }
bool GUIInputNumber::getIsValueVisible() const { return label->getIsVisible(); }

void GUIInputNumber::setIsTouched(bool touched) {
    GUIWidget::setIsTouched(touched);
    // Asks the base class for the state instead of relying on the argument.
    if (field && getDelegate()) field->setColor(getIsTouched() ? Rgb{192, 192, 192} : Rgb());
}

void GUIInputNumber::visit() {
    // Only a field of fixed width needs clipping, as its text can be wider than the widget.
    if (!field || autosize || engine::Canvas::isDrawing()) return GUIWidget::visit();
    const engine::Point origin = toWorld({});
    // Each push needs its pop below, or the clipping would go on for whatever is drawn next.
    Image::pushClipRect({origin.x, origin.y, float(getWidth()), float(getHeight())});
    GUIWidget::visit();
    Image::popClipRect();
}
