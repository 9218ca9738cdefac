#include "game/windows/items/info/item_count.h"

#include <algorithm>
#include <cstdint>

#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/npcs.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/input_number.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/windows/items/cells/offers.h"

using namespace Gui::Kit;

namespace {

enum Id { ItemCountInput = -54, ItemCountLess = -80, ItemCountMore = -81 };
constexpr int Space = 6;

GUISpriteButton* createArrow(GUIWidget* owner, int id, float direction) {
    auto* const button = GUISpriteButton::buttonWithName("static/data/gui/scroll/scroll_button.png");
    GUISprite* const arrow = GUISprite::spriteWithName("static/data/gui/scroll/scroll_left.png");
    arrow->setSpriteScaleX(direction);
    arrow->setPosition(button->getWidth() / 2, button->getHeight() / 2, Place::Centre);
    button->addChild(arrow, 2);
    button->setDelegate(owner, id);
    return button;
}

}  // namespace

GUIItemCount* GUIItemCount::itemCount(int width) { return engine::create<GUIItemCount>(width); }

GUIItemCount::GUIItemCount(int width) : GUIFrame(width, 0) {
    setIsAutoHeight(true)
        ->setClientMargin(8, 4, 8, 4)
        ->setLayoutAnchor(Place::Left | Place::CentreY)
        ->setLayout(Column);
}

void GUIItemCount::initItemCount(double unitPrice, long moneyType, int newMaxCount, int newCount) {
    if (moneyType == 0) return init({}, newMaxCount, newCount);
    const bool isReal = moneyType == World::sharedInstance()->getEnum("moneyType", "real");
    const auto create = [=](int pieces) {
        const int total = int(std::clamp(unitPrice * pieces, 1., double(INT32_MAX)));
        GUIMoney* const money = GUIMoney::createMoneyWithSize(true);
        isReal ? money->setReal(total) : money->setMoney(total, true);
        return money;
    };
    init(create, newMaxCount, newCount);
}

void GUIItemCount::initItemCount(const NpcItem& offer, int newMaxCount, int newCount) {
    init([offer](int pieces) { return ::createPrice(offer, pieces, true); }, newMaxCount, newCount);
}

void GUIItemCount::init(const CreatePrice& newCreatePrice, int newMaxCount, int newCount) {
    removeAllWidgets();
    createPrice = newCreatePrice;
    maxCount = newMaxCount;
    priceRow = nullptr;
    number = nullptr;
    if (createPrice) {
        priceRow = GUIFrame::frame(getClientWidth(), 0);
        priceRow->setIsAutoHeight(true)->setLayout(StretchRow);
        addWidget(priceRow);
    }
    if (maxCount != 1) addChooser();
    setCount(newCount);
}

void GUIItemCount::addChooser() {
    GUISpriteButton* const less = createArrow(this, ItemCountLess, 1);
    GUISpriteButton* const more = createArrow(this, ItemCountMore, -1);
    const int room = getClientWidth() - less->getWidth() - more->getWidth() - 2 * Space;
    number = GUIInputNumber::inputNumber(engine::Size(float(room), float(less->getHeight())),
                                         Gui::Default::Font::invert(), {255, 255, 255}, true);
    number->setDelegate(this, ItemCountInput);
    addWidget(createRow(getClientWidth(), {less, number, more}, {}, Space));
    addWidget(createLabel(TRANSLATE("Количество") + ":", Brown, Gui::Default::Font::normalBold()));
}

void GUIItemCount::setCount(int value) {
    count = std::max(maxCount > 0 ? std::min(value, maxCount) : value, 1);
    refreshCount();
    onChange();
}

void GUIItemCount::setMaxCount(int newMaxCount) {
    if (newMaxCount != maxCount) init(createPrice, newMaxCount, count);
}

void GUIItemCount::refreshCount() {
    if (number) number->setValue(std::to_string(count));
    if (!priceRow) return;
    priceRow->removeAllWidgets();
    const std::string text = Vesko::format(TRANSLATE("Стоимость за %s шт.") + ":", count);
    priceRow->addWidget(createLabel(text, Brown, Gui::Default::Font::normalBold()));
    priceRow->addWidget(createPrice(count));
}

void GUIItemCount::onWidgetAction(GUIWidget*, int id, int action, int param) {
    if (action == NumberAccepted) setCount(param);
    if (action != Click && action != DoubleClick) return;
    if (id == ItemCountLess) setCount(count - 1);
    if (id == ItemCountMore && (maxCount == 0 || count < maxCount)) setCount(count + 1);
    if (id == ItemCountInput && number)
        Gui::game().showNumpad(this, TRANSLATE("Количество:"), "", count, maxCount, number->getWorldCenter());
}
