#include "game/windows/economy/bank/bank_collections.h"

#include <algorithm>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/collections.h"
#include "game/data/money.h"
#include "game/data/npcs.h"
#include "game/events/records/item_data.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/fit_text.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/collections/collection_items.h"
#include "game/windows/items/cells/item_cell.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int Space = 4, Margin = 8, RowMargin = 20;
constexpr engine::Rgb PrizeGreen{156, 226, 63}, BannerGreen{199, 212, 72}, BrightRed{255, 0, 0};
const std::string Pictures = "static/data/gui/bank/";

}  // namespace

GUIBankCollections* GUIBankCollections::bankCollections(int width) {
    return engine::create<GUIBankCollections>(width);
}

GUIBankCollections::GUIBankCollections(int width) {
    setWidth(width);
    setClientMargin(RowMargin, 10, RowMargin, 10);
    setLayoutAnchor(Place::Top | Place::Left)->setIsAutoHeight(true)->setLayout(Row, Space);
    const PaymentSettings& settings = world().getPaymentSettings();
    const int half = getClientWidth() / 2 - Space / 2;
    const auto add = [&](long id, const std::string& description, long discount, long itemTplId) {
        const Collection* const taken = world().collections.get(id);
        if (!taken) return;
        addWidget(GUIBankCollection::bankCollection(taken, description, discount, itemTplId, half));
    };
    add(settings.discountCollection, settings.discountDescription, settings.discountValue, 0);
    add(settings.bonusCollection, settings.bonusDescription, 0, settings.bonusItemTplId);
}

GUIBankCollection* GUIBankCollection::bankCollection(const Collection* collection,
                                                     const std::string& description, long discountValue,
                                                     long bonusItemTplId, int width) {
    return engine::create<GUIBankCollection>(collection, description, discountValue, bonusItemTplId, width);
}

GUIBankCollection::GUIBankCollection(const Collection* collection, const std::string& description,
                                     long discountValue, long bonusItemTplId, int width)
    : collectionId(collection->id),
      discountValue(discountValue),
      bonusItemTplId(bonusItemTplId),
      content(column(Space)),
      items(GUICollectionItems::collectionItems(collection, "static/data/gui/bottom/bottom_cell.png")),
      status(createLabel(" ", ButtonBrown, Font::normal())) {
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellow()));
    stack(content, {createLabel(TRANSLATE("Коллекция") + "\"" + collection->title + "\"", ButtonBrown), items,
                    status, createButton(description)});
    setWidthAndHeight(width, content->getHeight() + 2 * Margin);
    setLayout(Column);
    addWidget(content);
    if (discountValue) addBanner();
    follow({EvtUserEntered, EvtBagChanged});
}

/// With what the player gets for the collection.
GUIFrame* GUIBankCollection::createButton(const std::string& description) {
    collect = GUISpriteButton::buttonWithName(Pictures + "btnBigGreenBank.png");
    collect->setDelegate(this, 0);
    GUIFrame* const button = frame(collect->getWidth(), collect->getHeight());
    button->addWidget(collect);

    GUIWidget* prize;
    if (discountValue) {
        prize = createLabel(Utils::itoa(int(discountValue)) + "%", PrizeGreen, Font::hugeOutlined());
    } else {
        GUICell* const cell = GUICell::cell(Pictures + "cell_small.png", "");
        cell->setCell(bonusItemTplId);
        cell->setDelegate(this, GUIItemCell::DelegateId);
        prize = cell;
    }
    const int middle = button->getHeight() / 2;
    prize->setPosition(button->getWidth() - 20, middle, Place::Right | Place::CentreY);
    GUILabel* const text =
        createText(description, button->getWidth() - 60 - prize->getWidth(), Centre, Font::normalOutlined());
    text->setColor(PrizeGreen);
    text->setLineSpace(-4);
    text->setPosition(20, middle, Place::Left | Place::CentreY);
    button->addWidget(text, 1)->addWidget(prize, 1);
    return button;
}

void GUIBankCollection::addBanner() {
    GUISprite* const back = GUISprite::spriteWithName(Pictures + "back_discount.png");
    if (back->getWidth() > getWidth()) back->setSpriteScale(getWidth() / back->getSpriteWidth());
    const int width = back->getWidth(), height = back->getHeight();
    banner = frame(width, height);
    GUISprite* const words = GUISprite::spriteWithName(world().localizedResource("gui/text_discount.png"));
    words->setPosition(width / 2, height - 14, Place::Top | Place::CentreX);
    percentage = GUISprite::spriteWithName("");
    percentage->setPosition(width / 2, height / 2 - 8, Place::Centre);
    timeLeft = createLabel("", BannerGreen, Font::normalOutlined());
    timeLeft->setPosition(width / 2, 16, Place::Bottom | Place::CentreX);
    banner->addWidget(back)->addWidget(words, 1)->addWidget(percentage, 1)->addWidget(timeLeft, 1);
    addWidget(banner);
}

// What is shown

void GUIBankCollection::fill() {
    isComplete = items->isComplete;
    const MoneyBonus& bonus = world().user()->moneyBonus;
    const bool isRunning = discountValue && bonus.expireTime > core::services().serverTime();
    expireTime = isRunning ? bonus.expireTime : 0;
    showBanner(isRunning, bonus.bonus);
    status->setString(isComplete ? TRANSLATE("Вы можете собрать коллекцию")
                                 : TRANSLATE("Добудьте все элементы коллекции"));
    status->setColor(isComplete ? ButtonBrown : BrightRed);
    collect->setIsEnabled(isComplete);
}

void GUIBankCollection::showBanner(bool show, long percent) {
    content->setIsVisible(!show);
    show ? hideTileset(0) : showTileset(0);
    if (!banner) return;
    banner->setIsVisible(show);
    if (show) percentage->setSprite(Vesko::format(Pictures + "plus%i.png", percent));
}

void GUIBankCollection::update(float dt) {
    Showing::update(dt);
    if (expireTime > 0) showTimeLeft(expireTime - core::services().serverTime());
    // It follows the bag by itself, while it can be seen.
    if (items->isComplete != isComplete) refresh();
}

void GUIBankCollection::showTimeLeft(double seconds) {
    if (seconds <= 0) return refresh();
    const int left = int(std::min(seconds, 1e9));
    if (std::exchange(secondsLeft, left) == left) return;
    // A second line would lie on the percentage.
    fitText(*timeLeft, TRANSLATE("Скидка будет действовать в течении ") + Utils::secondsToStr(left, false, 2),
            banner->getWidth() - 80);
}

// What the player does

void GUIBankCollection::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    if (action != Click) return;
    if (sender == collect && isComplete) handInCollection(collectionId);
    if (id == GUIItemCell::DelegateId && bonusItemTplId)
        world().gui()->showItemInfo("", bonusItemTplId, ItemData(), NpcItem());
}
