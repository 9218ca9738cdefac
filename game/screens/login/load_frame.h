#pragma once

#include "game/gui/kit/button.h"
#include "game/screens/login/page_base.h"

namespace Modules::Login {

/// The whole screen between the splash and the login. A tap takes the splash away.
class LoadFrame : public Gui::Button::ActionAdapter::Widget<Page::PageBase> {
public:
    LoadFrame();
};

}  // namespace Modules::Login
