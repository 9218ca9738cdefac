#pragma once

#include <initializer_list>
#include <string>

#include "game/gui/kit/default_buttons.h"

class GUILabel;
class GUISeparator;

/// What windows and pages are built from, from the top down:
///
///     using namespace Gui::Kit;
///     stack(this, {createText(advice, getClientWidth()), scrolls}, {createSeparator(getClientWidth()),
///     buttons});
namespace Gui::Kit {

using Callback = boost::function<void()>;
using Widgets = std::initializer_list<GUIWidget*>;

constexpr engine::Rgb Brown{73, 51, 26}, ButtonBrown{79, 50, 30}, Red{177, 0, 0};
/// Of the yellow and green buttons.
constexpr int ButtonWidth = 170;

// Places. Null widgets are left out.
/// Fills a column from the top down. What follows in the second list stands at the bottom.
void stack(GUIFrame* column, Widgets topDown, Widgets atBottom = {});
/// As wide as that: some widgets from the left on, the others at the right end.
GUIFrame* createRow(int width, Widgets left, Widgets right = {}, int space = 0, int anchor = Place::CentreY);
/// Takes what the others in its column or row leave.
GUIWidget* createGap();
GUISeparator* createSeparator(int width);

// Texts.
GUILabel* createLabel(const std::string& text, const engine::Rgb& color = Brown,
                      const std::string& font = Default::Font::large());
/// Wrapped at that width.
GUILabel* createText(const std::string& text, int width, int alignment = GUIWidget::Left,
                     const std::string& font = Default::Font::large());

// Buttons: the usual ones. For other colours there is createColorButton().
ThinButton* createYellowButton44(const std::string& text, const Callback& onClick);
ThinButton* createGreenButton44(const std::string& text, const Callback& onClick);
/// 34 high. width: none makes it as wide as its caption needs.
ThinButton* createYellowButton(const std::string& text, const Callback& onClick,
                               const Default::Button::Width& width = {});
ThinButton* createGreenButton(const std::string& text, const Callback& onClick,
                              const Default::Button::Width& width = {});

}  // namespace Gui::Kit
