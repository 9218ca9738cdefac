/*
 * Derives a pressable picture's tint from its state. The overridden setters let the base class
 * store the new state first, since updateColorAndOpacity() reads it back through the getters.
 */
#include "game/gui/widgets/sprite_button.h"

namespace {

// Whole numbers, rounded down: a channel of 255 becomes 170 at 2/3 and 127 at 1/2.
engine::Rgb shade(const engine::Rgb& color, int part, int whole) {
    const auto darken = [&](int channel) { return uint8_t(channel * part / whole); };
    return {darken(color.r), darken(color.g), darken(color.b)};
}

}  // namespace

GUISpriteButton::GUISpriteButton(const std::string& path, bool retina) : GUILazySprite(path, retina) {
    setIsTransparent(false);
    setSoundForAction(Click, "button.mp3");
}

void GUISpriteButton::setIsTouched(bool touched) {
    GUILazySprite::setIsTouched(touched);
    updateColorAndOpacity();
}

void GUISpriteButton::setIsEnabled(bool enabled) {
    GUILazySprite::setIsEnabled(enabled);
    updateColorAndOpacity();
}

void GUISpriteButton::setIsColored(bool value) {
    colored = value;
    updateColorAndOpacity();
}

void GUISpriteButton::updateColorAndOpacity() {
    // Tested first, so a disabled colored button ignores touch.
    if (colored && !getIsEnabled()) return applyColor(shade(getSpriteColor(), 1, 2));
    applyColor(getIsTouched() ? shade(getSpriteColor(), 2, 3) : getSpriteColor());
}
