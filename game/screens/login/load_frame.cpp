#include "game/screens/login/load_frame.h"

#include <algorithm>

#include "engine/screen.h"
#include "game/app/world.h"

namespace Modules::Login {

LoadFrame::LoadFrame() : Widget([] { World::sharedInstance()->stopLogo(); }, nullptr, "") {
    const engine::Size window = engine::Screen::shared().windowSize();
    // Always lying down, whatever the device says at its start.
    setWidthAndHeight(int(std::max(window.width, window.height)), int(std::min(window.width, window.height)));
}

}  // namespace Modules::Login
