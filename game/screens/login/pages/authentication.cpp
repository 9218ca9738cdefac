#include "game/screens/login/pages/authentication.h"

#include "engine/screen.h"
#include "game/core/services.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/screens/login/page_widgets.h"

namespace Modules::Login::Page::Authentication {

using namespace Page::Detail;

Frame::Frame(FrameBase* frame) : PageBase(frame, TRANSLATE("Авторизация")) {
    setupWidgets();
    updateWidgets();
}

void Frame::setupWidgets() {
    const int width = getClientWidth();
    GUIFrame* const emailRow = setupLoginInputFrame(email, width);
    GUIFrame* const passwordRow = setupPasswordInputFrame(password, width, true);
    email->setReturnKeyType(GUITextEdit::Next);
    // Another account would take the place of the saved one, and a guest has no other way back to his hero.
    // So the saved one comes first as long as nobody knows whose it is.
    const auto unlessSaved = [this](const std::function<void()>& way) {
        return [this, way] { offersRetry() ? getLoginFrameBase()->tryAutoLogin(false) : way(); };
    };
    GUIWidget* const enter = createYellowButton44(TRANSLATE("Войти в игру"), [this] {
        // Whoever types a password means that account.
        const bool isForSaved = offersRetry() && getPassword(password).empty();
        isForSaved ? getLoginFrameBase()->tryAutoLogin(false) : okButtonAction();
    });
    failure = createFailureBox();
    GUIFrame* const social = createPictureButton(
        "login/fb_auth.png", unlessSaved([this] { getLoginFrameBase()->loginFacebookStep0(); }));
    rest = GUIFrame::frame();
    GUIFrame* const buttons = createRow(
        width, {createGreenButton44(TRANSLATE("Быстрый старт"), unlessSaved([this] {
                                        getLoginFrameBase()->setToGuestCreationPage();
                                    }))},
        {createYellowButton44(TRANSLATE("Новый аккаунт"),
                              unlessSaved([this] { getLoginFrameBase()->setToCreateAccountPage(); }))});
    stack(this, {emailRow, passwordRow, enter, failure, social, rest, createSeparator(width), buttons});
}

GUIFrame* Frame::createFailureBox() {
    GUIFrame* const box = GUIFrame::column(5, Place::CentreX | Place::Top);
    box->setIsAutoWidth(false)->setWidth(getClientWidth());
    GUIWidget* const text = createText(TRANSLATE("Не получилось войти сохраненном аккаунтом. Проверьте "
                                                 "соединение с интернетом и попробуйте войти еще раз."),
                                       box->getClientWidth(), Centre);
    using namespace Gui::Default::Button::Detail;
    GUIWidget* const retry = createThinButtonFrame(
        activeThinButtonNormalTilesetPatternName(), activeThinButtonPressedTilesetPatternName(),
        TRANSLATE("Попробовать войти еще раз"), [this] { getLoginFrameBase()->tryAutoLogin(false); });
    stack(box, {text, retry});
    return box;
}

void Frame::setIsAutoLogin(bool value) {
    isAutoLogin = value;
    updateWidgets();
}

void Frame::setAutoLoginStatus(bool value) {
    autoLoginStatus = value;
    updateWidgets();
}

void Frame::setIsFirstLoginTry(bool value) { setIsHidden(value); }

void Frame::updateWidgets() {
    failure->setIsVisible(offersRetry());
    Gui::Layout::setWidgetHeightToMax(rest);
}

void Frame::forgetPassword() { password->setWString(L""); }

void Frame::okButtonAction() {
    getLoginFrameBase()->actionLogin(getText(email), getPassword(password));
    engine::Screen::shared().closeKeyboard();
}

}  // namespace Modules::Login::Page::Authentication
