#include "game/screens/login/pages/create_account.h"

#include "game/core/services.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/separator.h"
#include "game/screens/login/page_widgets.h"

namespace Modules::Login::Page::CreateAccount {

using namespace Page::Detail;

Frame::Frame(FrameBase* frame) : PageBase(frame, TRANSLATE("Новый аккаунт")) { setupWidgets(); }

void Frame::setupWidgets() {
    const int width = getClientWidth();
    GUIFrame* const emailRow = setupLoginInputFrame(email, width);
    GUIFrame* const passwordRow = setupPasswordInputFrame(password, width, false);
    GUIFrame* const agreementFrame = setupAgreementFrame(agreement, width, getLoginFrameBase());
    GUIFrame* const social = createPictureButton("login/fb_reg.png", [this] {
        getLoginFrameBase()->createAccountFacebookStep0(getPrimaryShardCode());
    });
    GUIFrame* const rest = GUIFrame::frame();
    GUIFrame* const buttons = createWayRow(getLoginFrameBase(), width, [this] { okButtonAction(); });
    stack(this, {emailRow, passwordRow, agreementFrame, social, rest, createSeparator(width), buttons});
    Gui::Layout::setWidgetHeightToMax(rest);
}

void Frame::forgetPassword() { password->setWString(L""); }

void Frame::okButtonAction() {
    if (!requireAgreement(agreement)) return;
    getLoginFrameBase()->actionCreateAccount(getText(email), getPassword(password), getPrimaryShardCode());
}

}  // namespace Modules::Login::Page::CreateAccount
