#pragma once

#include "game/screens/login/page_base.h"

class GUITextEdit;

namespace Modules::Login::Page::CreateUser {

/// The name of a new hero, after his faction and gender; also where he will live.
class Frame : public PageBase {
public:
    explicit Frame(Login::Detail::FrameBase* frame);

    /// Builds the page for the hero as the player has chosen him so far.
    void updateWidgets();

private:
    void okButtonAction();

    GUITextEdit* nick = nullptr;
};

}  // namespace Modules::Login::Page::CreateUser
