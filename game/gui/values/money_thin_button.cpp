/*
 * Builds a button from a caption and a price side by side: createPrice() makes the price,
 * initWithData() puts both into a row in the order asked for and hands that row to the button as
 * its content.
 */
#include "game/gui/values/money_thin_button.h"

#include "game/gui/kit/look.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/frame.h"
#include "game/gui/widgets/label.h"

namespace {

// The amount must fit an int, as both setters take one. Coins of zero are left out: 500 bronze
// shows just 5 silver.
GUIWidget* createPrice(long amount, bool real) {
    if (amount == 0) {
        return GUISprite::spriteWithName(real ? "static/data/gui/icons/money/moneyReal.png"
                                              : "static/data/gui/icons/money/moneyGold.png");
    }
    GUIMoney* const money = GUIMoney::createMoneyWithSize(false);
    real ? money->setReal(int(amount)) : money->setMoney(int(amount), true);
    return money;
}

}  // namespace

GUIMoneyThinButton* GUIMoneyThinButton::moneyThinButton() { return engine::create<GUIMoneyThinButton>(); }

void GUIMoneyThinButton::initWithData(ButtonColor color, const std::string& caption, bool captionFirst,
                                      long amount, bool real) {
    GUIWidget* const label = GUILabel::labelWithString(caption, Gui::Default::Font::smallGradient());
    GUIWidget* const price = createPrice(amount, real);
    GUIFrame* const row = GUIFrame::row(2);
    row->setClientMargin(4, 4, 4, 4)
        ->addWidget(captionFirst ? label : price)
        ->addWidget(captionFirst ? price : label);
    initWithWidget(tilesetForButton(color), row);
}
