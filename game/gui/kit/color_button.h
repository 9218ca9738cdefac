#pragma once

#include <boost/function.hpp>
#include <string>

#include "game/gui/widgets/button_color.h"

class GUISetButton;
class GUIWidget;

namespace Gui::Kit {

/// For "Red" and other colours that the usual buttons of parts.h haven't got.
GUISetButton* createColorButton(const std::string& text, ButtonColor color,
                                const boost::function<void()>& onClick);
/// Later changes of the content don't show.
GUISetButton* createColorButton(GUIWidget* content, ButtonColor color,
                                const boost::function<void()>& onClick);

}  // namespace Gui::Kit
