#include "game/windows/economy/trade/trade_condition.h"

#include "engine/containers.h"
#include "game/core/services.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/tileset.h"
#include "game/windows/economy/auction_button.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int TextWidth = 350, TextHeight = 250, ButtonsHeight = 50;

}  // namespace

GUITradeCondition* GUITradeCondition::cond(bool isMine, const Callback& callback) {
    return engine::create<GUITradeCondition>(isMine, callback);
}

GUITradeCondition::GUITradeCondition(bool isMine, const Callback& callback)
    : GUIWindow2(Titled),
      callback(callback),
      text(GUITextEdit::textEdit({TextWidth, TextHeight}, false, true,
                                 {false, Font::normal(), Brown})) {
    setTitle(isMine ? TRANSLATE("Ваше условие сделки") : TRANSLATE("Условие оппонента"), Centre);
    text->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel3"));
    text->setIsEnabled(isMine);
    GUIFrame* const buttons = frame(TextWidth, ButtonsHeight);
    buttons->setLayout(Row);
    if (isMine) {
        sendButton = GUIAuctionButton::buttonWithLabel(TextWidth - 20, TRANSLATE("Отправить условие"),
                                                       Font::normalBold());
        sendButton->setDelegate(this, 0);
        buttons->addWidget(sendButton);
    }
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    setWidthAndHeight(TextWidth + 10, TextHeight + ButtonsHeight + 70);
    setLayout(Column, 10);
    stack(this, {text, buttons});
    setIsPined(true);
    setIsModal(true);
    setPositionToWinCenter(this, Place::Centre);
}

void GUITradeCondition::setString(const std::string& utf8) { text->setWString(engine::toWide(utf8)); }

std::string GUITradeCondition::getString() const { return engine::toUtf8(text->getWString()); }

void GUITradeCondition::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || !sender || sender != sendButton) return;
    if (callback) callback(getString());
    close();
}
