#pragma once

#include <boost/function.hpp>
#include <string>

class GUISetButton;
class GUIWidget;

namespace Gui::Kit {

/// A thin button in "Green", "Red" or another colour of tilesetForButton().
GUISetButton* createColorButton(const std::string& text, const std::string& colorName,
                                const boost::function<void()>& onClick);
/// Later changes of the content don't show.
GUISetButton* createColorButton(GUIWidget* content, const std::string& colorName,
                                const boost::function<void()>& onClick);

}  // namespace Gui::Kit
