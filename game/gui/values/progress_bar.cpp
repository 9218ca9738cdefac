/*
 * Draws a bar from a background, a fill that is clipped to the progress, and a text made on first
 * use. The decorated bars go through progressBar() with two patterns, which takes the height from
 * the background. setProgress() is where fill and text are fitted to the bar, so setFillTileset()
 * and setWidthAndHeight() call it with force although the percentage is the same.
 */
#include "game/gui/values/progress_bar.h"

#include <algorithm>

#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"

namespace {

const std::string Skins = "static/data/gui/tilesets/progressbars/";

// One picture serves both ends; a direction of -1 mirrors it for the left.
void addOrnament(GUIWidget& bar, int x, int flags, float direction) {
    GUISprite* const ornament =
        GUISprite::spriteWithName("static/data/gui/progressbars/bookProgressBarBigDecorRight.png");
    ornament->setPosition(x, bar.getHeight() / 2 + 2, flags);
    ornament->setSpriteScaleX(direction);
    bar.addChild(ornament);
}

}  // namespace

GUIProgressBar* GUIProgressBar::progressBar(const engine::Size& size) {
    return createStill<GUIProgressBar>(size);
}

GUIProgressBar* GUIProgressBar::progressBarWithText(const engine::Size& size, const std::string& text,
                                                    const std::string& font) {
    return createStill<GUIProgressBar>(size, text, font);
}

GUIProgressBar* GUIProgressBar::progressBar(float width, const std::string& backgroundPattern,
                                            const std::string& fillPattern) {
    Tileset* const background = Tileset::tilesetWithPattern(0, backgroundPattern);
    GUIProgressBar* const bar = progressBar({width, float(background->getTilesetHeight())});
    bar->addTileset(background);
    bar->setFillTileset(Tileset::tilesetWithPattern(0, fillPattern));
    return bar;
}

GUIProgressBar* GUIProgressBar::progressBarBigWithLeftRightDecor(float width) {
    GUIProgressBar* const bar =
        progressBar(width, Skins + "bookProgressBarBigBg", Skins + "bookProgressBarBigFill");
    addOrnament(*bar, 0, Place::Centre, -1);
    addOrnament(*bar, bar->getWidth() + 6, Place::Right | Place::CentreY, 1);
    return bar;
}

GUIProgressBar* GUIProgressBar::progressBarHugeWithLeftRightDecor(float width, const engine::Rgb& fillColor) {
    return framedBar(width, Skins + "whiteH19", Skins + "hugeProgressBar", fillColor, 6, 2);
}

GUIProgressBar* GUIProgressBar::progressSmallWithLeftRightDecor(float width, const engine::Rgb& fillColor) {
    return framedBar(width, Skins + "whiteH8", Skins + "smallProgressBar", fillColor, 3, 2);
}

// Background and fill share one skin and differ by colour. The frame sticks out by the border on
// each side: a bar 100 wide with a borderX of 6 gets a frame 112 wide that starts at -6.
GUIProgressBar* GUIProgressBar::framedBar(float width, const std::string& skin,
                                          const std::string& framePattern, const engine::Rgb& fillColor,
                                          int borderX, int borderY) {
    GUIProgressBar* const bar = progressBar(width, skin, skin);
    // Tileset 0 is the background that progressBar() has added.
    bar->getTileset(0)->setColor({255, 243, 154});
    bar->setFillTilesetColor(fillColor);
    Tileset* const frame = Tileset::tilesetWithPattern(0, framePattern);
    frame->setPosition({float(-borderX), float(-borderY)});
    frame->setContentSize({float(bar->getWidth() + 2 * borderX), float(bar->getHeight() + 2 * borderY)});
    bar->addChild(frame);
    return bar;
}

GUIProgressBar::GUIProgressBar(const engine::Size& size) : font(Gui::Default::Font::small()) {
    // The base version is enough: there is no fill or text to fit yet.
    GUIWidget::setWidthAndHeight(int(size.width), int(size.height));
}

GUIProgressBar::GUIProgressBar(const engine::Size& size, const std::string& text, const std::string& font)
    : GUIProgressBar(size) {
    // The font must be in place first, as getLabel() makes the label with it.
    this->font = font;
    setProgressText(text);
}

// Defined here, where tileset.h is included: releasing fill may delete a Tileset, which needs the
// full type.
GUIProgressBar::~GUIProgressBar() = default;

void GUIProgressBar::setProgress(int percent, bool force) {
    if (percent == progress && !force) return;
    progress = std::clamp(percent, 0, 100);
    if (fill) {
        fill->setContentSize(getContentSize());
        // The fill keeps the size of the whole bar and is cut off on the right, so its pattern
        // isn't squeezed. The width is a whole number: 33 percent of 150 gives 49.
        fill->setClipRect({0, 0, float(progress * getWidth() / 100), float(getHeight())});
    }
    if (label) label->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
}

GUILabel& GUIProgressBar::getLabel() {
    if (!label) {
        label = GUILabel::labelWithString("", font);
        label->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
        addChild(label, 1);
    }
    return *label;
}

void GUIProgressBar::setProgressText(const std::string& text) { getLabel().setString(text); }
void GUIProgressBar::setProgressTextColor(const engine::Rgb& color) { getLabel().setColor(color); }

void GUIProgressBar::setFillTileset(Tileset* tileset) {
    // The old fill must go before the pointer to it is overwritten. A null tileset leaves the bar
    // without a fill.
    if (fill) removeChild(fill.get());
    fill = tileset;
    if (!fill) return;
    setProgress(progress, true);
    addChild(tileset, -1);
}

void GUIProgressBar::setFillTilesetColor(const engine::Rgb& color) {
    // The colour isn't kept for a later fill, so set the fill first.
    if (fill) fill->setColor(color);
}

void GUIProgressBar::setWidthAndHeight(int width, int height) {
    GUIWidget::setWidthAndHeight(width, height);
    setProgress(progress, true);
}
