#pragma once

#include "game/gui/kit/button.h"
#include "game/gui/kit/look.h"

/// The everyday buttons. All are autoreleased. Where no callback is given, set a delegate.
namespace Gui::Default::Button {

using Callback = boost::function<void()>;
using Color = boost::optional<engine::Rgb>;
using Width = boost::optional<int>;  // none: as wide as the caption needs

ThinButton* createThinButtonFrame(const std::string& title);
/// In green, for what the player should press.
ThinButton* createActiveThinButtonFrame(const std::string& title);

/// In the top right corner of windows.
TextButton* createWindowGuiButtonFrame(const std::string& title, const Callback& onClick);
TextButton* createHugeGuiButtonFrame(const std::string& title, const Callback& onClick);
TextButton* createLightGuiButtonFrame(const std::string& title, const Callback& onClick);
/// Always 150 x 34.
TextButton* createLinkGuiButtonFrame(const std::string& title, const Callback& onClick);

CheckButton* createThinCheckboxWithImageAndText(const std::string& image, const std::string& text,
                                                const Color& color = {}, const Width& width = {});
CheckButton* createThinCheckboxWithImageAndTextH44(const std::string& image, const std::string& text,
                                                   const Color& color = {});

/// What the usual buttons are made of, for buttons that differ in something.
namespace Detail {

inline const std::string& lightYellowShadowH38TilesetPatternName() {
    return Tileset::Button::lightYellowShadowH38();
}
inline const std::string& lightGreenPressedH38TilesetPatternName() {
    return Tileset::Button::lightGreenPressedH38();
}
inline const std::string& thinButtonNormalTilesetPatternName() {
    return Tileset::Button::lightYellowGradientShadowH34();
}
inline const std::string& thinButtonPressedTilesetPatternName() {
    return Tileset::Button::lightYellowGradientPressedH34();
}
inline const std::string& thinButtonNormalTilesetPatternNameH44() {
    return Tileset::Button::lightYellowGradientShadowH44();
}
inline const std::string& thinButtonPressedTilesetPatternNameH44() {
    return Tileset::Button::lightYellowGradientPressedH44();
}
inline const std::string& thinButtonGreenNormalTilesetPatternNameH44() {
    return Tileset::Button::lightGreenGradientShadowH44();
}
inline const std::string& thinButtonGreenPressedTilesetPatternNameH44() {
    return Tileset::Button::lightGreenGradientPressedH44();
}
inline const std::string& activeThinButtonNormalTilesetPatternName() {
    return Tileset::Button::lightGreenGradientShadowH34();
}
inline const std::string& activeThinButtonPressedTilesetPatternName() {
    return Tileset::Button::lightGreenGradientPressedH34();
}

inline int thinButtonHeight() { return 34; }
inline int thinButtonClientLeft() { return 10; }
inline int thinButtonClientBottom() { return 0; }
inline int thinButtonClientRight() { return 10; }
inline int thinButtonClientTop() { return 0; }
inline const std::string& thinButtonFontName() { return Font::normal(); }
inline engine::Rgb thinButtonTextColor() { return {79, 50, 30}; }
inline int checkAndLabelFrameLayoutSpace() { return 5; }

const std::string& checkImageFileName();
const std::string& checkImageBackNormalFileName();
const std::string& checkImageBackPressedFileName();
const std::string& activeCheckImageBackNormalFileName();
const std::string& activeCheckImageBackPressedFileName();

GUILabel* createButtonFrameLabel(const std::string& text, const std::string& font, const Color& color);
/// Margins from the left, counterclockwise. The content stands in the middle.
void setupButtonFrameSetupWidgets(GUIFrame* frame, GUIWidget* content, const Width& width, int height,
                                  int left, int bottom, int right, int top);
ThinButton* createButtonFrame(const std::string& normalPattern, const std::string& pressedPattern,
                              const Width& width, int height, int left, int bottom, int right, int top,
                              const std::string& title, const std::string& font, const Color& color,
                              const Callback& onClick);
ThinButton* createThinButtonFrame(const std::string& normalPattern, const std::string& pressedPattern,
                                  const std::string& title, const Callback& onClick, const Width& width = {});

/// A check box with its caption beside it.
CheckButton* createCheckboxFrameImpl(const std::string& normalPattern, const std::string& pressedPattern,
                                     const std::string& checkImage, const std::string& backImage,
                                     const Width& width, int height, int left, int bottom, int right, int top,
                                     int space, GUIWidget* caption);
CheckButton* createCheckboxFrame(const std::string& normalPattern, const std::string& pressedPattern,
                                 const std::string& checkImage, const std::string& backImage,
                                 const Width& width, int height, int left, int bottom, int right, int top,
                                 int space, const std::string& text, const std::string& font,
                                 const Color& color);
CheckButton* createThinCheckboxFrame(const std::string& normalPattern, const std::string& pressedPattern,
                                     const std::string& checkImage, const std::string& backImage,
                                     const std::string& text, const Width& width = {});
CheckButton* createThinCheckboxWithImageAndTextImpl(const std::string& normalPattern,
                                                    const std::string& pressedPattern,
                                                    const std::string& checkImage,
                                                    const std::string& backImage, const std::string& image,
                                                    const std::string& text, const Color& color = {},
                                                    const Width& width = {});

}  // namespace Detail
}  // namespace Gui::Default::Button
