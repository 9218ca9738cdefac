#include "game/windows/character/vurodu/vurodu_rename_window.h"

#include <algorithm>
#include <boost/locale/encoding_utf.hpp>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/bots.h"
#include "game/data/game_settings.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"

using namespace Gui::Kit;
using boost::locale::conv::utf_to_utf;
namespace Font = Gui::Default::Font;

namespace {

constexpr size_t MinLength = 4;

const VuroduVO& dragon() { return world().user()->vurodu; }
bool isFree() { return dragon().getNick().empty(); }

}  // namespace

GUIVuroduRenameWindow* GUIVuroduRenameWindow::vuroduRenameWindow() {
    return engine::create<GUIVuroduRenameWindow>();
}

GUIVuroduRenameWindow::GUIVuroduRenameWindow() : Showing(Titled) {
    setTitle(TRANSLATE("Переименовать дракона"));
    setWidth(std::max(world().gui()->getWidth() / 3, 420));
    setIsAutoHeight(true)->setLayout(Column, 6);
    GUIFrame* const content = GUIFrame::frame(getClientWidth(), 0);
    content->setIsAutoHeight(true)->setClientMargin(8, 8, 8, 8);
    content->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Column, 6);

    Tileset* const skin = Tileset::tilesetWithRow(1, "static/data/gui/chat/chatInputLeft.png",
                                                  "static/data/gui/chat/chatInputBody.png",
                                                  "static/data/gui/chat/chatInputRight.png");
    nameEdit = GUITextEdit::textEdit({content->getClientWidth(), skin->getTilesetHeight()}, true, false,
                                     {false, Font::largeBold(), ButtonBrown});
    nameEdit->addTileset(skin);
    priceText = GUICustomRichTextView::customRichText({content->getClientWidth(), 0});
    priceText->pushDecoration({false, priceText->getDecoration()->font, ButtonBrown});

    topUpButton = createGreenButton(TRANSLATE("Пополнить счет"), {});
    topUpButton->setDelegate(world().gui(), MainGuiEventId::Bank);
    renameButton = createGreenButton(TRANSLATE("Переименовать"), [this] {
        if (rename()) close();
    });
    GUIFrame* const buttons = GUIFrame::row(4);
    buttons->addWidget(topUpButton)
        ->addWidget(renameButton)
        ->addWidget(createColorButton(TRANSLATE("Отменить"), "Red", [this] { close(); }));
    stack(content, {createLabel(TRANSLATE("Имя дракона") + ":", ButtonBrown, Font::normalBold()), nameEdit,
                    priceText, buttons});
    addWidget(content);
    follow({EvtUserEntered, EvtVuroduInfoChanged, EvtUserMoneyChanged});
}

bool GUIVuroduRenameWindow::checkMoney() const {
    return world().user()->realCoins >= world().getSettings().vuroduRenamePrice;
}

void GUIVuroduRenameWindow::onOpen() {
    currentName.clear();
    nameEdit->setWString(L"");
    Showing::onOpen();
    setPosition(world().gui()->getWidth() / 2, world().gui()->getHeight() / 2 + 40,
                Place::CentreX | Place::Bottom);
}

/// What the player types stays, unless the dragon itself has got another name.
void GUIVuroduRenameWindow::fill() {
    const BotTpl* const kind = dragon().getArticle();
    const std::string name = isFree() && kind ? kind->title : dragon().getNick();
    const std::wstring shown = utf_to_utf<wchar_t>(name);
    if (shown != currentName) nameEdit->setWString(shown);
    currentName = shown;

    const bool isAffordable = isFree() || checkMoney();
    const std::string price = "{REAL " + std::to_string(world().getSettings().vuroduRenamePrice) + "}";
    nameEdit->setIsEnabled(isAffordable);
    topUpButton->setIsVisible(!isAffordable);
    renameButton->setIsVisible(isAffordable);
    if (!isAffordable) {
        return priceText->setText("{sys " + TRANSLATE("Недостаточно реалов") + ". " + TRANSLATE("Стоимость") +
                                  ": , #A80000}" + price);
    }
    priceText->setText((isFree() ? TRANSLATE("Стоимость следующего переименовывания")
                                 : TRANSLATE("Стоимость переименовывания")) +
                       ": " + price);
}

bool GUIVuroduRenameWindow::rename() {
    const std::wstring name = nameEdit->getTrimmed();
    std::string problem;
    if (name.empty() || name == currentName) {
        problem = TRANSLATE("Введите новое имя");
    } else if (name.size() < MinLength) {
        problem = TRANSLATE("Имя дракона должно быть более 3 символов");
    } else if (!isFree() && !checkMoney()) {
        problem = TRANSLATE("Недостаточно денег");
    }
    if (problem.empty()) return Vesko::Network::Default::Request::cmdVuroduRename(utf_to_utf<char>(name)) > 0;
    world().gui()->showAlert(TRANSLATE("Имя дракона"), problem);
    return false;
}
