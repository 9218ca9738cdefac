#include "game/windows/economy/trade/opp_trade_frame.h"

#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/trade/trade_condition.h"
#include "game/windows/economy/trade/trade_dialog.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

GUIOppTradeFrame::GUIOppTradeFrame(GUITradeDialog& dialog, const Trade& trade, int height)
    : GUITradeSide(TRANSLATE("Имя оппонента"), GUIMoney::createMoneyWithSize(true)),
      trade(trade),
      check(GUISprite::spriteWithName("static/data/gui/icons/checkBigIcon.png")),
      agreed(createLabel(TRANSLATE("Игрок согласен на сделку"), {0, 102, 0}, Font::normalBold())),
      notAgreed(createLabel(TRANSLATE("Игрок ещё не согласен на сделку"), Red, Font::normalBold())),
      waiting(createLabel(TRANSLATE("Игрок ожидает Вашего решения"), Brown, Font::normalBold())) {
    GUISprite* const arrow = GUISprite::spriteWithName("static/data/gui/scroll/scroll_left.png");
    arrow->setSpriteScaleX(-1);
    Gui::ThinButton* const toggle = createYellowButton(
        "", [&] { World::sharedInstance()->gui()->openIfCloseAndCloseIfOpen(dialog.getOppCond()); },
        ToggleWidth);
    toggle->addWidget(arrow);
    GUILabel* const note = createText(TRANSLATE("Игрок добавил условие сделки"), ConditionWidth,
                                      GUIWidget::Centre, Font::normal());
    condition = createRow(Width, {note}, {toggle});
    arrange(height, listPanel, condition, TRANSLATE("Игрок предлагает Вам сумму") + ":", money,
            {check, agreed, notAgreed}, waiting);
}

void GUIOppTradeFrame::fill() {
    nickLabel->setString(trade.oppNick);
    rows.show(trade.oppItems, [](const ItemData& item, GUITradeItem* row) {
        const long count = item.getPlace().isStockable() ? item.getPlaceCount(ItemPlace::Trade) : 1;
        if (row)
            row->setItem(item, count);
        else
            row = GUITradeItem::item(item, count);
        return row;
    });
    offerLabel->setString(Vesko::format(TRANSLATE("Предлагает (предметов: %s)"), rows.size()));
    money->setMoney(int(trade.opp.money), false);
    condition->setIsHidden(trade.opp.note.empty());
    for (GUIWidget* const widget : {check, agreed, waiting}) widget->setIsVisible(trade.hasOppAgreed());
    notAgreed->setIsVisible(!trade.hasOppAgreed());
}
