/*
 * Asks for the name of a new hero and hands it to the login frame together with the faction,
 * gender and server chosen there. The page stores none of those choices itself: updateWidgets
 * reads them for display and okButtonAction reads them again when pressed. After one of them
 * changes, updateWidgets has to run for the page to show it.
 */
#include "game/screens/login/pages/create_user.h"

#include "game/core/services.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/layout.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/screens/login/page_widgets.h"

namespace Modules::Login::Page::CreateUser {

using namespace Page::Detail;

Frame::Frame(FrameBase* frame) : PageBase(frame, TRANSLATE("Новый персонаж")) {}

void Frame::updateWidgets() {
    // Read before the old input leaves the page, so a rebuild keeps a half-typed name. On the
    // first build nick is still null and the input starts blank.
    const std::wstring typed = nick ? nick->getWString() : L"";
    removeAllWidgets(false);
    const FrameBase& choice = *getLoginFrameBase();
    const int width = getClientWidth();
    GUIFrame* const server = createRow(
        width,
        {createLabel(TRANSLATE("Текущий сервер") + ": "),
         createLabel(getShardNick(choice.getRegistrationShardCode()))},
        {createSmallButton(TRANSLATE("Изменить"), [this] { getLoginFrameBase()->setToShardsPage(); })});
    const Kind kind = choice.getRegistrationKind();
    GUIFrame* const hero = createRow(
        width,
        {createLabel(TRANSLATE("Вы выбрали расу") + ": "), createLabel(kindShortText(kind), kindColor(kind))},
        {createLabel(TRANSLATE("Пол персонажа") + ": "),
         createLabel(genderText(choice.getRegistrationGender()))});
    // This points nick at the new input, so the saved text can go in only afterwards.
    GUIFrame* const name = setupNickInputFrame(nick, width);
    nick->setWString(typed);
    GUIFrame* const rest = GUIFrame::frame();
    GUIFrame* const buttons = createWayRow(getLoginFrameBase(), width, [this] { okButtonAction(); });
    stack(this, {server, createSeparator(width), hero, createSeparator(width), name, rest,
                 createSeparator(width), buttons});
    Gui::Layout::setWidgetHeightToMax(rest);
}

void Frame::okButtonAction() {
    FrameBase& choice = *getLoginFrameBase();
    choice.actionCreateUser(getText(nick), choice.getRegistrationKind(), choice.getRegistrationGender(),
                            choice.getRegistrationShardCode());
}

}  // namespace Modules::Login::Page::CreateUser
