/*
 * Builds coloured push buttons: the text version makes a label and hands it to the content
 * version, which joins it with the skin for the colour and the click callback.
 */
#include "game/gui/kit/color_button.h"

#include "game/gui/kit/button.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"

namespace Gui::Kit {

GUISetButton* createColorButton(const std::string& text, ButtonColor color,
                                const boost::function<void()>& onClick) {
    const bool isGradient = color == ButtonColor::Red;  // letters with colours of their own
    GUILabel* const label = GUILabel::labelWithString(
        text, isGradient ? Default::Font::smallGradient() : Default::Font::normal());
    // A tint would spoil the gradient font, so Red goes without.
    if (!isGradient) label->setColor(ButtonBrown);
    return createColorButton(label, color, onClick);
}

GUISetButton* createColorButton(GUIWidget* content, ButtonColor color,
                                const boost::function<void()>& onClick) {
    // The adapter keeps onClick and constructs the GUISetButton without arguments, so skin and
    // content follow through initWithWidget.
    auto* const button = engine::create<Button::ActionAdapter::Widget<GUISetButton>>(onClick);
    button->initWithWidget(tilesetForButton(color), content);
    return button;
}

}  // namespace Gui::Kit
