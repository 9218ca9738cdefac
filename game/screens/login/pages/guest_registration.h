#pragma once

#include <optional>
#include <string>

#include "game/gui/kit/button.h"
#include "game/screens/login/page_base.h"

class GUITextEdit;

namespace Modules::Login::Page::GuestRegistration {

/// Who a guest is in the social network.
struct SocialLogin {
    std::string email, appCode, token, expireTime;
};

/// A guest keeps his hero: the account gets an e-mail and a password, or belongs to the social network, and
/// the hero a name.
class Frame : public PageBase {
public:
    explicit Frame(Login::Detail::FrameBase* frame);

    /// Builds the page for the account's first hero; without one it stays empty. With a social login it asks
    /// for no e-mail and password.
    void updateWidgets(const std::optional<SocialLogin>& socialLogin);

private:
    void okButtonAction();

    std::optional<SocialLogin> social;
    GUITextEdit *email = nullptr, *password = nullptr, *nick = nullptr;
    Gui::CheckButton* agreement = nullptr;
};

}  // namespace Modules::Login::Page::GuestRegistration
