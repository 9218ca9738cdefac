#pragma once

#include "game/gui/kit/button.h"
#include "game/screens/login/page_base.h"

class GUITextEdit;

namespace Modules::Login::Page::CreateAccount {

/// E-mail and password of a new player. What he typed stays while the login lasts.
class Frame : public PageBase {
public:
    explicit Frame(Login::Detail::FrameBase* frame);
    /// Whoever comes next doesn't know it.
    void forgetPassword();

private:
    void setupWidgets();
    void okButtonAction();

    GUITextEdit *email = nullptr, *password = nullptr;
    Gui::CheckButton* agreement = nullptr;
};

}  // namespace Modules::Login::Page::CreateAccount
