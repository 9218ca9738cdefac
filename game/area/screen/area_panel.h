#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUILabel;

/// The area's name between the buttons for its fights and for the settings. It can be used, but nobody makes
/// one: the areas fill their screen.
class GUIAreaPanel : public GUIFrame {
public:
    static GUIAreaPanel* areaPanel(int x, int y, int placeFlags);
    GUIAreaPanel();

    void setAreaName(const std::string& name);

private:
    GUILabel* nameLabel;
};
