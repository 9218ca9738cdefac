#pragma once

#include "game/gui/widgets/window.h"

class GUILabel;
class GUIPropertySheet;

/// The player buys the game's money for real money, and exchanges one kind for the other.
class GUIBank : public GUIWindow2 {
public:
    static GUIBank* createBank();
    GUIBank();

    void onOpen() override;
    void onClose() override;

private:
    GUIPropertySheet* sheet;
    GUILabel* caption;  // the pages write it
};
