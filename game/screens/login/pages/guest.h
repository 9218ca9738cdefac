#pragma once

#include "game/screens/login/page_base.h"

namespace Modules::Login::Page::Guest {

/// A guest and his hero on trial: he plays on, registers, or leaves and loses him.
class Frame : public PageBase {
public:
    explicit Frame(Login::Detail::FrameBase* frame);

    /// Builds the page for the account's first hero; without one it stays empty.
    void updateWidgets();

private:
    void askToExit();
};

}  // namespace Modules::Login::Page::Guest
