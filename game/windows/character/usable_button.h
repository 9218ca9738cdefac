#pragma once

#include "game/gui/widgets/tileset.h"
#include "game/gui/widgets/widget.h"

/// A button that can't be used now pales.
inline void setIsUsable(GUIWidget* button, bool usable) {
    button->setIsEnabled(usable);
    for (const int skin : {0, 1}) {
        if (Tileset* const tileset = button->getTileset(skin)) tileset->setOpacity(usable ? 255 : 96);
    }
}
