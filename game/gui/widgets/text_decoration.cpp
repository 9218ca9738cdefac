/*
 * Bundles font, colour and alignment of a text, and translates the two alignments into one set of
 * place flags.
 */
#include "game/gui/widgets/text_decoration.h"

#include "game/gui/kit/look.h"
#include "game/gui/widgets/widget.h"

TextDecoration::TextDecoration() : font(Gui::Default::Font::normal()) {}

TextDecoration::TextDecoration(bool bold, const std::string& font, const engine::Rgb& color)
    : bold(bold), color(color), font(font) {}

int TextDecoration::allignAsLayoutAnchor() const {
    // Left and Middle are the fallbacks for unlisted values. Right with Top gives Place::Right |
    // Place::Top.
    const int x = horizontal == Centre ? Place::CentreX : horizontal == Right ? Place::Right : Place::Left;
    const int y = vertical == Top ? Place::Top : vertical == Bottom ? Place::Bottom : Place::CentreY;
    return x | y;
}
