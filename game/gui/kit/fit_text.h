#pragma once

#include <string>

class GUILabel;

namespace Gui::Kit {

/// Smaller when it would be wider than that: words are longer in some languages.
void fitText(GUILabel& label, const std::string& text, int width);

}  // namespace Gui::Kit
