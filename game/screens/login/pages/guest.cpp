/*
 * Shows a guest his trial hero and offers registration, the game, or leaving the account.
 * updateWidgets rebuilds the page from the login account, and the buttons pass the work on to the
 * login frame. Leaving takes a detour through askToExit, because it costs the guest his hero.
 */
#include "game/screens/login/pages/guest.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/net/account.h"
#include "game/screens/login/page_widgets.h"
#include "game/screens/main/main_gui.h"

namespace Font = Gui::Default::Font;

namespace Modules::Login::Page::Guest {

using namespace Page::Detail;

namespace {
constexpr int PanelHeight = 52, PanelMargin = 20, WarningSpace = 10;
}

Frame::Frame(FrameBase* frame) : PageBase(frame, TRANSLATE("Управление персонажем")) {}

void Frame::updateWidgets() {
    removeAllWidgets(false);
    const auto& users = getLoginFrameBase()->getLoginAccount().getUserAmfLongMap();
    // The old widgets are gone by now, so an account without heroes leaves a blank page. The check
    // also guards begin() below, which must not be dereferenced on an empty map.
    if (users.empty()) return;
    const Vesko::Login::User& user = users.begin()->second;
    const int width = getClientWidth();

    GUIWidget* const exit = createSmallButton(TRANSLATE("Выход"), [this] { askToExit(); });
    // The text gets the width that the exit button and the gap leave over, so the button has to
    // exist first. On a page 600 wide with a button of 100 it wraps at 490.
    GUILabel* const warning = createText(TRANSLATE("При Выходе из аккаунта в режиме гостевого входа, Вы "
                                                   "автоматически потеряете своего пробного персонажа."),
                                         width - exit->getWidth() - WarningSpace);
    warning->setColor(Red);

    GUIFrame* const hero = GUIFrame::frame(width, PanelHeight);
    hero->setLayout(Row)->setLayoutAnchor(Place::Centre);
    hero->addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelDarkYellow()));
    // Narrower than the panel by a margin on both sides: 560 on a panel of 600, which centring
    // turns into 20 left and right.
    hero->addWidget(createRow(width - 2 * PanelMargin,
                              {createNickLabel(user, " "), createLevelLabel(user, Font::largeBold())},
                              {createLabel(getShardNick(user.shard))}));
    GUIFrame* const rest = GUIFrame::frame();
    // The enter button holds its own copy of the shard. user is a reference into the account's
    // map, and the click comes long after this method has returned.
    GUIFrame* const buttons = createRow(
        width,
        {createYellowButton44(TRANSLATE("Регистрация"),
                              [this] { getLoginFrameBase()->setToGuestRegistrationPage(); })},
        {createGreenButton44(TRANSLATE("Войти в игру"),
                             [this, shard = user.shard] { getLoginFrameBase()->actionEnter(shard); })});
    stack(this,
          {createRow(width, {warning, exit}, {}, WarningSpace, Place::Top),
           createLabel(TRANSLATE("Ваш персонаж") + ":"), hero,
           createText(TRANSLATE("Этим персонажем Вы можете играть до 4-го уровня. После этого Вы сможете "
                                "пройти процедуру регистрации и продолжить играть."),
                      width),
           rest, createSeparator(width), buttons});
    Gui::Layout::setWidgetHeightToMax(rest);
}

void Frame::askToExit() {
    // The account is left only from this button's callback; the cancel button gets none.
    GUIAlertButtonWithTag exit(TRANSLATE("Выйти"), "Green");
    exit.callback = [this] { getLoginFrameBase()->exitAccount(); };
    World::sharedInstance()->gui()->showAlert(
        TRANSLATE("Информация"),
        TRANSLATE("Вы уверены, что хотите выйти и забыть своего пробного персонажа?"),
        {exit, {TRANSLATE("Отмена"), "Green"}});
}

}  // namespace Modules::Login::Page::Guest
