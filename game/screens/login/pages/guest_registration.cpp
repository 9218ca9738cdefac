/*
 * Makes a guest's account permanent by one of two routes, and social decides which. updateWidgets
 * stores the social login and builds the matching inputs; okButtonAction later branches on the
 * same member, so the inputs and the request agree. Both routes need the hero's name and the
 * agreement.
 */
#include "game/screens/login/pages/guest_registration.h"

#include "game/core/services.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/net/account.h"
#include "game/screens/login/page_widgets.h"

namespace Font = Gui::Default::Font;

namespace Modules::Login::Page::GuestRegistration {

using namespace Page::Detail;

namespace {

/// Whom the player is about to keep.
GUIFrame* createHeroFrame(const Vesko::Login::User& user, int width) {
    GUIFrame* const hero = GUIFrame::row();
    hero->addWidget(createNickLabel(user, " "))
        ->addWidget(createLevelLabel(user, Font::largeBold()))
        ->addWidget(createLabel(" " + getShardNick(user.shard)));
    GUIFrame* const frame = GUIFrame::column(10);
    stack(frame, {hero,
                  createText(TRANSLATE("Чтобы продолжить играть Вашим персонажем далее, необходимо пройти "
                                       "дорегистрацию:"),
                             width, GUIWidget::Centre),
                  createSeparator(width)});
    return frame;
}

}  // namespace

Frame::Frame(FrameBase* frame) : PageBase(frame, TRANSLATE("Новый аккаунт")) {}

void Frame::updateWidgets(const std::optional<SocialLogin>& socialLogin) {
    // Kept for okButtonAction, which runs when the player presses the button and has no other
    // access to the argument.
    social = socialLogin;
    removeAllWidgets(false);
    const auto& users = getLoginFrameBase()->getLoginAccount().getUserAmfLongMap();
    if (users.empty()) return;
    const int width = getClientWidth();

    // Null stands for a part that is left out of the stack below. A small layout has no room for
    // the hero, and a social login needs no e-mail or password row.
    GUIFrame* const hero =
        getLoginFrameBase()->getIsSmallLayout() ? nullptr : createHeroFrame(users.begin()->second, width);
    // email and password are set up only without a social login, so code that reads them has to
    // check social first, as okButtonAction does.
    GUIFrame* const emailRow = social ? nullptr : setupLoginInputFrame(email, width);
    GUIFrame* const passwordRow = social ? nullptr : setupPasswordInputFrame(password, width, false);
    GUIFrame* const nickRow = setupNickInputFrame(nick, width);
    GUIFrame* const agreementFrame = setupAgreementFrame(agreement, width, getLoginFrameBase());
    // Starts the social route at step 0. Its last call here is step 2 in okButtonAction, which
    // needs the data that updateWidgets received.
    GUIFrame* const socialButton = createPictureButton(
        "login/fb_auth.png", [this] { getLoginFrameBase()->guestPostRegisterFacebookStep0(); });
    GUIFrame* const rest = GUIFrame::frame();
    GUIFrame* const buttons = createRow(
        width,
        {createYellowButton44(TRANSLATE("Назад"), [this] { getLoginFrameBase()->setToPreviousPage(); })},
        {createGreenButton44(TRANSLATE("Далее"), [this] { okButtonAction(); })});
    stack(this, {hero, emailRow, passwordRow, nickRow, agreementFrame, socialButton, rest,
                 createSeparator(width), buttons});
    Gui::Layout::setWidgetHeightToMax(rest);
}

void Frame::okButtonAction() {
    // Without the agreement nothing is read from the inputs and no request is made.
    if (!requireAgreement(agreement)) return;
    FrameBase& login = *getLoginFrameBase();
    // One declaration, two kinds of variable: name is a string of its own, shard a const
    // reference. The reference stays valid to the end of the method even if the function returns a
    // temporary.
    const std::string name = getText(nick), &shard = getPrimaryShardCode();
    if (!social) return login.actionGuestPostRegister(name, getText(email), getPassword(password), shard);
    login.guestPostRegisterFacebookStep2(name, social->email, social->appCode, social->token,
                                         social->expireTime, shard);
}

}  // namespace Modules::Login::Page::GuestRegistration
