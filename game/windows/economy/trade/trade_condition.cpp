#include "game/windows/economy/trade/trade_condition.h"

#include "engine/containers.h"
#include "game/core/services.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/tileset.h"
#include "game/windows/economy/auction_button.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int TextWidth = 350, TextHeight = 250, ButtonsHeight = 50, Margin = 6;

}  // namespace

GUITradeCondition* GUITradeCondition::cond(bool isMine, const Callback& callback) {
    return engine::create<GUITradeCondition>(isMine, callback);
}

GUITradeCondition::GUITradeCondition(bool isMine, const Callback& callback)
    : GUIWindow2(Titled), callback(callback) {
    setTitle(isMine ? TRANSLATE("Ваше условие сделки") : TRANSLATE("Условие оппонента"), Centre);
    GUIFrame* const buttons = frame(TextWidth, ButtonsHeight);
    buttons->setLayout(Row);
    if (isMine) {
        entry = GUITextEdit::textEdit({TextWidth, TextHeight}, false, true, {false, Font::normal(), Brown});
        sendButton = GUIAuctionButton::buttonWithLabel(TextWidth - 20, TRANSLATE("Отправить условие"),
                                                       Font::normalBold());
        sendButton->setDelegate(this, 0);
        buttons->addWidget(sendButton);
    } else {
        list = GUIListPanel::listPanel(false);
        list->setListMargin(Margin, Margin, Margin, Margin);
        list->setWidthAndHeight(TextWidth, TextHeight);
        text = createText("", 0, Left, Font::normal());
        list->addListItem(createRow(list->getListClientWidth(), {text}));
    }
    GUIFrame* const condition = entry ? static_cast<GUIFrame*>(entry) : list;
    condition->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel3"));
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    setWidthAndHeight(TextWidth + 10, TextHeight + ButtonsHeight + 70);
    setLayout(Column, 10);
    stack(this, {condition, buttons});
    setIsPined(true);
    setIsModal(true);
    setPositionToWinCenter(this, Place::Centre);
}

void GUITradeCondition::setString(const std::string& utf8) {
    if (entry) return entry->setWString(engine::toWide(utf8));
    text->setStringWithAlign(utf8, list->getListClientWidth(), Left, true);
    list->setScrollPosition(0);
}

std::string GUITradeCondition::getString() const {
    return entry ? engine::toUtf8(entry->getWString()) : text->getString();
}

void GUITradeCondition::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || !sender || sender != sendButton) return;
    if (callback) callback(getString());
    close();
}
