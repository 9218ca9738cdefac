/*
 * Builds ready-made buttons and checkboxes from the layers of button.h. The outer functions choose
 * skins, fonts and measures and pass them down to a few builders: textButton for a caption over
 * one skin, createButtonFrame for a normal and a pressed skin, createCheckboxFrameImpl for a box
 * with a mark beside a caption. The last two pack layout, margins, size and content into a setup
 * function that the innermost layer runs while the button is still being constructed, whereas
 * textButton sets its layout on the finished button.
 */
#include "game/gui/kit/default_buttons.h"

#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"

namespace Gui::Default::Button {

namespace {

// The height is always fixed. An empty width turns on the automatic one, so that the button
// follows its content; a given width is set as it is.
void setSize(GUIFrame& button, const Width& width, int height) {
    if (width) return button.setWidthAndHeight(*width, height);
    button.setHeight(height);
    button.setIsAutoWidth(true);
}

// The adapter takes the first argument, onClick, and passes the rest on to the frame with the
// caption. An empty colour leaves the label in the colours of its font.
TextButton* textButton(const std::string& title, const std::string& font, const std::string& pattern,
                       const Color& color, const Callback& onClick) {
    auto* const button = engine::create<TextButton>(onClick, title, font, pattern, color);
    button->setLayout(GUIFrame::Column)->setLayoutAnchor(Place::Centre);
    return button;
}

// The colour stays empty so that the gradient font keeps its own colours. The width is automatic,
// with a margin of 10 to the left and right of the title and none above or below.
TextButton* tallTextButton(const std::string& title, const std::string& pattern, int height,
                           const Callback& onClick) {
    TextButton* const button = textButton(title, Font::smallGradient(), pattern, {}, onClick);
    button->setClientMargin(10, 0, 10, 0);
    setSize(*button, {}, height);
    return button;
}

}  // namespace

// Passes no callback, so a click does nothing until the caller sets a delegate of its own.
ThinButton* createThinButtonFrame(const std::string& title) {
    return Detail::createThinButtonFrame(Detail::thinButtonNormalTilesetPatternName(),
                                         Detail::thinButtonPressedTilesetPatternName(), title, {});
}

ThinButton* createActiveThinButtonFrame(const std::string& title) {
    return Detail::createThinButtonFrame(Detail::activeThinButtonNormalTilesetPatternName(),
                                         Detail::activeThinButtonPressedTilesetPatternName(), title, {});
}

TextButton* createWindowGuiButtonFrame(const std::string& title, const Callback& onClick) {
    return tallTextButton(title, Tileset::Button::greenH39(), 36, onClick);
}

TextButton* createHugeGuiButtonFrame(const std::string& title, const Callback& onClick) {
    return tallTextButton(title, Tileset::Button::greenGreenShadowH42(), 42, onClick);
}

TextButton* createLightGuiButtonFrame(const std::string& title, const Callback& onClick) {
    return tallTextButton(title, "static/data/gui/panels/button_light_yellow", 42, onClick);
}

TextButton* createLinkGuiButtonFrame(const std::string& title, const Callback& onClick) {
    TextButton* const button =
        textButton(title, Font::normalBold(), "static/data/gui/buttons/tabpanel_caption_button",
                   engine::Rgb{73, 51, 26}, onClick);
    button->setClientMargin(10, 2, 10, 2);
    // Fixed in both directions, unlike the tall buttons above: a longer title doesn't ask for a
    // wider button.
    button->setWidthAndHeight(150, 34);
    return button;
}

CheckButton* createThinCheckboxWithImageAndText(const std::string& image, const std::string& text,
                                                const Color& color, const Width& width) {
    return Detail::createThinCheckboxWithImageAndTextImpl(
        Detail::thinButtonNormalTilesetPatternName(), Detail::thinButtonPressedTilesetPatternName(),
        Detail::checkImageFileName(), Detail::checkImageBackNormalFileName(), image, text, color, width);
}

CheckButton* createThinCheckboxWithImageAndTextH44(const std::string& image, const std::string& text,
                                                   const Color& color) {
    CheckButton* const button = Detail::createThinCheckboxWithImageAndTextImpl(
        Detail::thinButtonNormalTilesetPatternNameH44(),
        Detail::thinButtonGreenPressedTilesetPatternNameH44(), Detail::checkImageFileName(),
        Detail::checkImageBackNormalFileName(), image, text, color);
    // The builder below has no parameter for the height and uses thinButtonHeight(), so the height
    // that belongs to these skins is set afterwards.
    button->setHeight(44);
    return button;
}

namespace Detail {

// Like the other file names below, this is a static string made at the first call, so the
// reference that is returned stays valid after it.
const std::string& checkImageFileName() {
    static const std::string file = "static/data/gui/buttons/check_box_check_green.png";
    return file;
}
const std::string& checkImageBackNormalFileName() {
    static const std::string file = "static/data/gui/buttons/check_box_yellow_normal.png";
    return file;
}
const std::string& checkImageBackPressedFileName() {
    static const std::string file = "static/data/gui/buttons/check_box_yellow_pressed.png";
    return file;
}
const std::string& activeCheckImageBackNormalFileName() {
    static const std::string file = "static/data/gui/buttons/check_box_green_normal.png";
    return file;
}
const std::string& activeCheckImageBackPressedFileName() {
    static const std::string file = "static/data/gui/buttons/check_box_green_pressed.png";
    return file;
}

GUILabel* createButtonFrameLabel(const std::string& text, const std::string& font, const Color& color) {
    GUILabel* const label = GUILabel::labelWithString(text, font);
    if (color) label->setColor(*color);
    // Negative, to draw the lines of a wrapped caption closer together.
    label->setLineSpace(-5);
    return label;
}

// Runs inside the constructor of the button, before its skins and its click handling exist, so it
// may only use what a plain GUIFrame offers. The margins come in the order left, bottom, right,
// top, here and in all the builders below.
void setupButtonFrameSetupWidgets(GUIFrame* frame, GUIWidget* content, const Width& width, int height,
                                  int left, int bottom, int right, int top) {
    frame->setLayout(GUIFrame::Column)->setLayoutAnchor(Place::Centre);
    frame->setClientMargin(left, bottom, right, top);
    setSize(*frame, width, height);
    frame->addWidget(content);
}

ThinButton* createButtonFrame(const std::string& normalPattern, const std::string& pressedPattern,
                              const Width& width, int height, int left, int bottom, int right, int top,
                              const std::string& title, const std::string& font, const Color& color,
                              const Callback& onClick) {
    // Capturing by reference is enough, because the setup runs before create returns and isn't
    // kept.
    const auto setup = [&](GUIFrame* frame) {
        setupButtonFrameSetupWidgets(frame, createButtonFrameLabel(title, font, color), width, height, left,
                                     bottom, right, top);
    };
    // Each layer takes its own arguments from the front: the adapter onClick, the skin layer the
    // two patterns, and the innermost Button::Widget the setup. The order must match the nesting
    // of ThinButton.
    return engine::create<ThinButton>(onClick, normalPattern, pressedPattern, setup);
}

ThinButton* createThinButtonFrame(const std::string& normalPattern, const std::string& pressedPattern,
                                  const std::string& title, const Callback& onClick, const Width& width) {
    return createButtonFrame(normalPattern, pressedPattern, width, thinButtonHeight(), thinButtonClientLeft(),
                             thinButtonClientBottom(), thinButtonClientRight(), thinButtonClientTop(), title,
                             thinButtonFontName(), thinButtonTextColor(), onClick);
}

// The one callback of the CheckButton is used up by showing the mark, so a caller asks
// getIsChecked() for the state. A caller that sets another delegate takes over the clicks and has
// to call setIsChecked itself, since the toggling hangs on the button being its own delegate.
CheckButton* createCheckboxFrameImpl(const std::string& normalPattern, const std::string& pressedPattern,
                                     const std::string& checkImage, const std::string& backImage,
                                     const Width& width, int height, int left, int bottom, int right, int top,
                                     int space, GUIWidget* caption) {
    GUIWidget* const check = GUILazySprite::lazySprite(checkImage);
    check->setIsPined(true);  // it lies over the box
    GUIFrame* const box = GUIFrame::column(0, Place::Left | Place::Top);
    box->addWidget(GUILazySprite::lazySprite(backImage))->addWidget(check);

    const auto setup = [&](GUIFrame* frame) {
        frame->setLayout(GUIFrame::Row, space)->setLayoutAnchor(Place::Left | Place::CentreY);
        frame->setClientMargin(left, bottom, right, top);
        setSize(*frame, width, height);
        frame->addWidget(box)->addWidget(caption);
    };
    // The checkbox calls this with false at the end of its construction, which hides the mark at
    // the start. The first click then turns checked from false to true and calls it again, which
    // shows the mark. The intrusive_ptr keeps the mark alive as long as the callback, even if the
    // mark is taken out of its box.
    const auto showCheck = [check = engine::intrusive_ptr(check)](bool checked) {
        check->setIsVisible(checked);
    };
    return engine::create<CheckButton>(showCheck, normalPattern, pressedPattern, setup);
}

// Puts the measures of the thin buttons around any caption, for the plain label and for the row of
// image and text alike.
static CheckButton* thinCheckbox(const std::string& normalPattern, const std::string& pressedPattern,
                                 const std::string& checkImage, const std::string& backImage,
                                 const Width& width, GUIWidget* caption) {
    return createCheckboxFrameImpl(normalPattern, pressedPattern, checkImage, backImage, width,
                                   thinButtonHeight(), thinButtonClientLeft(), thinButtonClientBottom(),
                                   thinButtonClientRight(), thinButtonClientTop(),
                                   checkAndLabelFrameLayoutSpace(), caption);
}

CheckButton* createCheckboxFrame(const std::string& normalPattern, const std::string& pressedPattern,
                                 const std::string& checkImage, const std::string& backImage,
                                 const Width& width, int height, int left, int bottom, int right, int top,
                                 int space, const std::string& text, const std::string& font,
                                 const Color& color) {
    return createCheckboxFrameImpl(normalPattern, pressedPattern, checkImage, backImage, width, height, left,
                                   bottom, right, top, space, createButtonFrameLabel(text, font, color));
}

CheckButton* createThinCheckboxFrame(const std::string& normalPattern, const std::string& pressedPattern,
                                     const std::string& checkImage, const std::string& backImage,
                                     const std::string& text, const Width& width) {
    return thinCheckbox(normalPattern, pressedPattern, checkImage, backImage, width,
                        createButtonFrameLabel(text, thinButtonFontName(), thinButtonTextColor()));
}

CheckButton* createThinCheckboxWithImageAndTextImpl(const std::string& normalPattern,
                                                    const std::string& pressedPattern,
                                                    const std::string& checkImage,
                                                    const std::string& backImage, const std::string& image,
                                                    const std::string& text, const Color& color,
                                                    const Width& width) {
    // Image and text go into one row with a space of 5, because the builder takes a single widget
    // as the caption. The space between the box and this row is a separate one,
    // checkAndLabelFrameLayoutSpace().
    GUIFrame* const caption = GUIFrame::row(5, Place::Left | Place::CentreY);
    caption->addWidget(GUILazySprite::lazySprite(image));
    caption->addWidget(
        createButtonFrameLabel(text, thinButtonFontName(), color.value_or(thinButtonTextColor())));
    return thinCheckbox(normalPattern, pressedPattern, checkImage, backImage, width, caption);
}

}  // namespace Detail

}  // namespace Gui::Default::Button
