/*
 * Keeps the skin of a simple button in tileset slot 0, where setupWidgets puts it and setOpacity
 * looks for it, and lets a caption fade along with it.
 */
#include "game/gui/kit/button.h"

#include "game/gui/widgets/label.h"

namespace Gui::Button::Basic {

void Frame::setupWidgets(const std::string& pattern) { addTileset(Tileset::tilesetWithPattern(0, pattern)); }

void Frame::setOpacity(int opacity) {
    if (Tileset* const skin = getTileset(0)) skin->setOpacity(opacity);
}

namespace WithText {

Frame::Frame(const std::string& text, const std::string& font, const std::string& pattern,
             const boost::optional<engine::Rgb>& color)
    : caption(GUILabel::labelWithString(text, font)) {
    setupWidgets(pattern);
    if (color) caption->setColor(*color);
    addWidget(caption);
}

void Frame::setText(const std::string& text) { caption->setString(text); }

void Frame::setOpacity(int opacity) {
    caption->setOpacity(opacity);
    // Named with its class, because a plain setOpacity would call this override again without end.
    Basic::Frame::setOpacity(opacity);
}

}  // namespace WithText

}  // namespace Gui::Button::Basic
