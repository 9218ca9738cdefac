#pragma once

#include "game/gui/widgets/window.h"

class GUIListPanel;

namespace Modules::Log {

/// What the game has written to its log, for those who look for a fault on a device.
class Window : public GUIWindow2 {
public:
    Window();

    void onOpen() override;

private:
    GUIListPanel* lines;
};

}  // namespace Modules::Log
