#include "game/gui/kit/fit_text.h"

#include "game/gui/widgets/label.h"

void Gui::Kit::fitText(GUILabel& label, const std::string& text, int width) {
    label.setLabelScale(1);
    label.setString(text);
    if (label.getWidth() > width) label.setLabelScale(float(width) / float(label.getWidth()));
}
