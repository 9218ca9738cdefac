#include "game/screens/login/load_frame.h"

#include <algorithm>

#include "engine/screen.h"
#include "game/app/world.h"

namespace Modules::Login {

LoadFrame::LoadFrame() : Widget([] { World::sharedInstance()->stopLogo(); }, nullptr, "") {
    const engine::Size window = engine::Screen::shared().windowSize();
    const auto [height, width] = std::minmax({int(window.width), int(window.height)});  // always lying down
    setWidthAndHeight(width, height);
}

}  // namespace Modules::Login
