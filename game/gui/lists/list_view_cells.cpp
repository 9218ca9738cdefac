#include "game/gui/lists/list_view_cells.h"

#include <algorithm>

#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"

ListViewLabel::ListViewLabel(const std::string& text, const TextDecoration& decoration)
    : label(GUILabel::labelWithString(text, decoration.font)) {
    const int side = decoration.horizontal == TextDecoration::Right    ? Place::Right
                     : decoration.horizontal == TextDecoration::Centre ? Place::CentreX
                                                                       : Place::Left;
    setLayoutAnchor(side | Place::CentreY)->setLayout(Row)->addWidget(label);
}

void ListViewLabel::setItemData(void* data) {
    const auto& shown = *static_cast<const ListViewLabelData*>(data);
    label->setString(shown.getText());
    label->setColor(shown.getColor());
    setHeight(std::max(getHeight(), label->getHeight()));
}

ListViewImage::ListViewImage(const TextDecoration& decoration) {
    setLayoutAnchor(decoration.allignAsLayoutAnchor())->setLayout(Row);
}

void ListViewImage::setItemData(void* data) {
    name = static_cast<const char*>(data);
    removeAllWidgets(false);
    GUISprite* const picture = GUISprite::spriteWithName(name);
    addWidget(picture);
    setHeight(std::max(getHeight(), picture->getHeight()));
}
