#pragma once

#include "game/screens/login/page_base.h"

class GUITextEdit;

namespace Modules::Login::Page::Authentication {

/// E-mail and password, and the ways for those who have none. When the saved account can't log in because
/// there is no connection, the page offers to try again.
class Frame : public PageBase {
public:
    explicit Frame(Login::Detail::FrameBase* frame);

    /// The page was opened to log in the saved account.
    void setIsAutoLogin(bool value);
    /// False after a connection failed.
    void setAutoLoginStatus(bool value);
    /// Nobody knows yet whose the saved account is.
    bool offersRetry() const { return isAutoLogin && !autoLoginStatus; }
    /// While the game logs in by itself, right after its start, there is nothing to see here.
    void setIsFirstLoginTry(bool value);
    /// Whoever comes next doesn't know it.
    void forgetPassword();

private:
    void setupWidgets();
    GUIFrame* createFailureBox();
    void updateWidgets();
    void okButtonAction();

    bool isAutoLogin = false, autoLoginStatus = true;
    GUITextEdit *email = nullptr, *password = nullptr;
    GUIFrame *failure = nullptr, *rest = nullptr;
};

}  // namespace Modules::Login::Page::Authentication
