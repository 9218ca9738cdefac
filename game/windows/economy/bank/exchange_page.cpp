#include "game/windows/economy/bank/exchange_page.h"

#include <algorithm>
#include <climits>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;

namespace {

enum Id { LessId = -80, MoreId = -81 };
constexpr int Margin = 20, OneReal = 100;
constexpr int WidestBox = 240;  // three of them fit into the window
constexpr long long BronzeForHundredth = 100;

GUIFrame* createBox(GUIWidget* content) {
    Tileset* const skin =
        Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Button::lightYellowGradientShadowH74());
    GUIFrame* const box = GUIFrame::row(2);
    box->setClientMargin(10, 0, 10, 0);
    box->addTileset(skin);
    box->addWidget(content);
    box->setIsAutoWidth(false)->setIsAutoHeight(false);
    const int least = std::min(World::sharedInstance()->gui()->getWidth() / 5, WidestBox);
    box->setWidthAndHeight(std::max(box->getWidth(), least), skin->getTilesetHeight());
    return box;
}

GUIFrame* createColumn(const std::string& title, GUIWidget* content) {
    GUIFrame* const column = GUIFrame::column(10);
    stack(column, {createLabel(title + ":", ButtonBrown), createBox(content)});
    return column;
}

}  // namespace

GUIExchangePage* GUIExchangePage::exchangePage(GUILabel* caption) {
    return engine::create<GUIExchangePage>(caption);
}

GUIExchangePage::GUIExchangePage(GUILabel* caption)
    : Showing("static/data/gui/bank/icon_bank2.png", Image::m_retina, TRANSLATE("Обмен")),
      caption(caption),
      balance(GUIMoney::createMoneyWithSize(true)),
      amount(GUIMoney::createMoneyWithSize(true, true, [this] { onActionNumpad(); })),
      result(GUIMoney::createMoneyWithSize(true)) {
    setClientMargin(Margin, Margin, Margin, Margin);
    setLayoutAnchor(Place::Top | Place::CentreX)->setLayout(Column, Margin);
    amount->setMaxHeroMoney(true);
    amount->setNumpadOffset({-12, 0});
    setAmount(0);
    GUIFrame* const columns = row(40);
    columns->addWidget(createColumn(TRANSLATE("У Вас сейчас"), balance))
        ->addWidget(createColumn(TRANSLATE("Обменять"), createAmount()))
        ->addWidget(createColumn(TRANSLATE("Вы получите"), result));
    stack(this, {columns, createColorButton(TRANSLATE("Обменять"), "Green", [this] { exchange(); })});
    follow({EvtUserEntered});
}

/// Between two arrows: a real less, and a real more.
GUIFrame* GUIExchangePage::createAmount() {
    const auto createArrow = [this](int id, float direction) {
        auto* const button =
            GUISpriteButton::buttonWithName("static/data/gui/scroll/scroll_button_small.png");
        button->setDelegate(this, id);
        GUISprite* const picture = GUISprite::spriteWithName("static/data/gui/scroll/scroll_left.png");
        picture->setSpriteScaleX(direction);
        picture->setPosition(button->getWidth() / 2, button->getHeight() / 2, Place::Centre);
        button->addChild(picture, 1);
        return button;
    };
    GUIFrame* const field = row(2);
    field->addWidget(createArrow(LessId, 1))->addWidget(amount)->addWidget(createArrow(MoreId, -1));
    return field;
}

void GUIExchangePage::onLoad() {
    caption->setString(TRANSLATE("Укажите, сколько реалов Вы хотете обменять на монеты") + ":");
    setAmount(0);
}

/// Who taps quickly means each tap.
void GUIExchangePage::onWidgetAction(GUIWidget*, int id, int action, int) {
    if (action != Click && action != DoubleClick) return;
    if (id == LessId) setAmount(amount->getReal() - OneReal);
    if (id == MoreId) setAmount(amount->getReal() + OneReal);
}

void GUIExchangePage::fill() { balance->setReal(int(World::sharedInstance()->user()->realCoins)); }

/// What was typed can be more than he has.
void GUIExchangePage::onActionNumpad() { setAmount(amount->getReal()); }

void GUIExchangePage::setAmount(int hundredths) {
    amount->setReal(hundredths);
    result->setMoney(int(std::min<long long>(amount->getReal() * BronzeForHundredth, INT_MAX)), true);
}

void GUIExchangePage::exchange() {
    if (Vesko::Network::Default::Request::cmdExchange(amount->getReal()) > 0) setAmount(0);
}
