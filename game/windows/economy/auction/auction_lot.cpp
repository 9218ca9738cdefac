#include "game/windows/economy/auction/auction_lot.h"

#include <algorithm>
#include <cmath>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/auction/my_pages.h"
#include "game/windows/economy/auction_button.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_cells.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::Button;

namespace {

constexpr int Space = 4, TextX = 64, ActionWidth = 100, ScrollBarWidth = 8;
constexpr engine::Rgb FeeBrown{100, 50, 0};
const std::string CellPicture = "static/data/gui/bagtile.png";

int countInBag(const std::string& itemId) {
    const ItemData* const item = user().bag.getItem(itemId);
    return item ? int(item->getPlaceCount(ItemPlace::Bag)) : 0;
}

GUIFrame* createHeader(int width) {
    GUIFrame* const header = GUIFrame::frame(width, 40);
    Tileset* const skin = header->addTileset(Tileset::tilesetWithColumn(
        0, "static/data/gui/panels/panel11B.png", "static/data/gui/panels/panel11C.png",
        "static/data/gui/panels/panel11T.png"));
    skin->setOpacity(128);
    header->setLayout(GUIFrame::Column);
    header->addWidget(GUILabel::labelWithString(TRANSLATE("Создание лота"), Font::invert()));
    return header;
}

GUIMoney* createPrice() { return GUIMoney::createMoneyWithSize(true, true); }

GUIAuctionButton* createChoice(int width, const std::string& text, GUIWidget* owner) {
    GUIAuctionButton* const button = GUIAuctionButton::buttonSmallWithLabel(
        width, text, Skin::lightYellowShadowH38(), Skin::lightGreenPressedH38());
    button->setDelegate(owner, 0);
    return button;
}

}  // namespace

// The bag

GUIAuctionBag* GUIAuctionBag::auctionBag(int width, int height) {
    return engine::create<GUIAuctionBag>(width, height);
}

GUIAuctionBag::GUIAuctionBag(int width, int height)
    : Showing(width, height), pages(GUIArrowScroll::crearteArrowScroll(false, true)) {
    setLayoutAnchor(Place::Top | Place::CentreX)->setLayout(Column, Space);
    GUIFrame* const header = createHeader(getClientWidth());
    pages->setDelegate(this, 0);
    pages->setIsAutoWidth(false)->setWidth(getClientWidth() - 2 * Space);
    const GUISprite* const cell = GUISprite::spriteWithName(CellPicture);
    const int room = getClientHeight() - pages->getHeight() - header->getHeight() - 2 * Space;
    cells = GUIItemCells::createItemCells(CellPicture, getClientWidth() / std::max(cell->getWidth(), 1),
                                          room / std::max(cell->getHeight(), 1), ItemPlace::Bag);
    cells->setCellsDelegate(this);
    stack(this, {header, cells, pages});
    follow({EvtBagChanged});
}

void GUIAuctionBag::fill() {
    cells->refreshWithBagFilter(ItemFilter::AllItems, ItemFilter::Tradable | ItemFilter::NotOfClan, {});
    pages->turn(*cells, page);
}

void GUIAuctionBag::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (sender == pages && action == ScrollChosen) {
        page = param;
        cells->setPage(page);
    }
    const auto* const cell = dynamic_cast<GUIItemCell*>(sender);
    if (id == GUIItemCell::DelegateId && action == Click && cell && cell->getItemTplId())
        world().gui()->showItemInfo(ItemPlace::Lot, cell->getItemTplId(), cell->getItem(),
                                    cell->getNpcItem());
}

// The item

GUILotInfo* GUILotInfo::lotInfo(GUIAuctionLot* owner, int width) {
    return engine::create<GUILotInfo>(owner, width);
}

GUILotInfo::GUILotInfo(GUIAuctionLot* owner, int width)
    : GUIFrame(width, 0),
      picture(engine::create<GUILazySprite>()),
      title(createText("", width - TextX - Space, Left, Font::normalBold())),
      info(createText("", width - TextX - Space, Left, Font::smallBold())),
      count(GUIItemCount::itemCount(width)) {
    info->setColor(AuctionBrown);
    count->setOnChange([owner] { owner->refreshText(); });
    GUIFrame* const pictureRoom = frame(TextX, TextX);
    picture->setPosition(TextX / 2, TextX / 2, Place::Centre);
    pictureRoom->addWidget(picture);
    GUIFrame* const texts = column(Space, Place::Left | Place::Top);
    texts->setClientMargin(0, 0, 0, Space);
    stack(texts, {title, info});
    setIsAutoHeight(true)->setLayout(Column);
    stack(this, {createRow(width, {pictureRoom, texts}, {}, 0, Place::Top), count});
}

int GUILotInfo::getCount() const { return count->getCount(); }

void GUILotInfo::clearInfo() {
    picture->loadImage("");
    title->setString("");
    info->setString("");
    count->initItemCount(0, 0, 1, 1);
}

void GUILotInfo::initWithItemId(const std::string& itemId) {
    const ItemData* const item = user().bag.getItem(itemId);
    const ItemTpl* const article = item ? item->getArticle() : nullptr;
    if (!article) return clearInfo();
    picture->loadImage(article->picture, Image::m_retina);
    const Quality* const quality = world().qualities.get(article->quality);
    title->setString(article->title);
    title->setColor(quality ? engine::Rgb(quality->getColor()) : AuctionBrown);
    std::string text;
    if (const ItemKind* const kind = world().itemKinds.get(article->kindId))
        text = TRANSLATE("Тип") + ": " + kind->title;
    if (const long most = item->getArticleMaxDurability(); most >= 1)
        text += Vesko::format("\n%s: %i/%i", TRANSLATE("Прочность"), item->getDurability(), most);
    info->setString(text);
    count->initItemCount(0, 0, std::max(countInBag(itemId), 1), 1);
}

void GUILotInfo::limitCount(const std::string& itemId) {
    count->setMaxCount(std::max(countInBag(itemId), 1));
}

// The duration

GUILotTime* GUILotTime::lotTime(GUIAuctionLot* owner, int width) {
    return engine::create<GUILotTime>(owner, width);
}

GUILotTime::GUILotTime(GUIAuctionLot* owner, int width) : GUIFrame(width, 0), owner(owner) {
    setIsAutoHeight(true)->setLayout(Row, Space);
    int id = 0;
    for (const std::string& text : {TRANSLATE("4 часа"), TRANSLATE("10 часов"), TRANSLATE("20 часов")}) {
        GUIAuctionButton* const button = createChoice(60, text, this);
        button->setId(++id);
        addWidget(button);
    }
    selectTime(1);
}

void GUILotTime::selectTime(int newDuration) {
    duration = newDuration;
    for (const auto& button : getWidgets())
        static_cast<GUIAuctionButton*>(button.get())->setIsPressed(button->getId() == duration);
}

void GUILotTime::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || !sender) return;
    selectTime(sender->getId());
    owner->refreshText();
}

// The lot

GUIAuctionLot* GUIAuctionLot::auctionLot(GUIMyLotsPage* page, int width, int height) {
    return engine::create<GUIAuctionLot>(page, width, height);
}

GUIAuctionLot::GUIAuctionLot(GUIMyLotsPage* page, int width, int height)
    : Showing(width, height),
      page(page),
      price(createPrice()),
      buyout(createPrice()),
      createLotButton(createChoice(ActionWidth, TRANSLATE("Создать"), this)),
      cancelButton(createChoice(ActionWidth, TRANSLATE("Отменить"), this)) {
    setClientMargin(Space, Space, Space, 0);
    GUIListPanel* const form = GUIListPanel::listPanel(false);
    form->setClientMargin(0, 0, ScrollBarWidth, 0);
    form->setWidthAndHeight(getClientWidth(), getClientHeight() - createLotButton->getHeight() - Space);
    const int room = form->getListClientWidth();
    info = GUILotInfo::lotInfo(this, room);
    time = GUILotTime::lotTime(this, room);
    feeText = GUICustomRichTextView::customRichText(engine::Size(float(room), 0));
    TextDecoration style = *feeText->getDecoration();
    style.color = FeeBrown;
    style.horizontal = TextDecoration::Left;
    feeText->pushDecoration(style);

    form->addListItem(createHeader(room));
    form->addListItem(info);
    const auto addEntry = [=](const std::string& caption, GUIWidget* entry) {
        form->addListItem(createSeparator(room));
        form->addListItem(createLabel(caption + ":", AuctionBrown, Font::smallBold()));
        form->addListItem(entry);
    };
    addEntry(TRANSLATE("Начальная цена"), price);
    addEntry(TRANSLATE("Выкуп (0 — без выкупа)"), buyout);
    addEntry(TRANSLATE("Длительность аукциона"), time);
    form->addListItem(createSeparator(room));
    form->addListItem(feeText);
    GUIFrame* const buttons = row(2 * Space);
    buttons->addWidget(createLotButton)->addWidget(cancelButton);
    stack(this, {form, buttons});
    setLayout(Column, Space);
    follow({EvtBagChanged});
    beginClosed();
}

void GUIAuctionLot::initWith(const std::string& newItemId) {
    fee = 0;
    itemId = newItemId;
    price->setMoney(0, false);
    buyout->setMoney(0, false);
    time->selectTime(1);
    info->initWithItemId(itemId);
    refreshText();
}

int GUIAuctionLot::getPrice() const { return price->getMoney(); }
int GUIAuctionLot::getBuyout() const { return buyout->getMoney(); }

// The fee. The server reckons it in the same steps, so that what is shown is what is paid.

/// The tax of a trade follows the same curve, but is never below a hundredth.
float GUIAuctionLot::itemTax(long long total) {
    constexpr float Most = 0.06f, AtOneGold = 0.04f;
    const double gold = double(total / 10000);
    const double rate = AtOneGold * std::pow(gold, std::log10(0.5) / 2);  // halved with each hundredfold
    return float(total * std::min(rate, double(Most)));
}

float GUIAuctionLot::getTimerTax() const { return getTime() == 3 ? 1.4f : getTime() == 2 ? 1.2f : 1; }

void GUIAuctionLot::refreshText() {
    const ItemData* const item = user().bag.getItem(itemId);
    if (!item || !item->getArticle()) return;
    const float exact = itemTax(static_cast<long long>(getCount()) * item->getArticle()->price);
    fee = std::max(static_cast<long long>(std::floor(exact * getTimerTax())), 1LL);
    feeText->setText(Vesko::format(
        TRANSLATE(
            "Аукционный сбор составит {money %s}.\nСбор не возвращается вне зависимости от итога торгов, "
            "а также в случае отмены аукциона.\nВ случае если аукцион состоится, с Вас будет "
            "дополнительно удержан налог в размере %s от суммы продажи."),
        fee, "1%"));
}

// Putting it up

bool GUIAuctionLot::checkOutputData(bool showAlert) const {
    std::string fault;
    if (countInBag(itemId) < 1)
        fault = TRANSLATE("Объект не выбран");
    else if (getPrice() == 0)
        fault = TRANSLATE("Стартовая цена не может быть нулевой");
    else if (getBuyout() >= 1 && getBuyout() <= getPrice())
        fault = TRANSLATE("Цена выкупа должна быть\nбольше стартовой цены");
    else if (user().gameCoins < fee)
        fault = TRANSLATE("У Вас недостаточно денег\nна аукционный сбор");
    if (showAlert && !fault.empty()) world().gui()->showAlert(TRANSLATE("Аукцион"), fault);
    return fault.empty();
}

/// It stays in the making while another one from the same stack waits for its answer.
void GUIAuctionLot::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || !getIsOpen()) return;
    if (sender == createLotButton && checkOutputData(true)) {
        const long command = page->auctionStart(itemId, getCount(), getPrice(), getBuyout(), getTime());
        if (command > 0) page->switchToSelectMode();
    }
    if (sender == cancelButton) page->switchToSelectMode();
}
