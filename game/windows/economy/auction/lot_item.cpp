#include "game/windows/economy/auction/lot_item.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int RowHeight = 50, Dimmed = 128, Faint = 192;
constexpr float IconScale = 0.6f;
constexpr int IconX = 10, TextX = 70;
constexpr engine::Rgb DarkRed{168, 0, 0}, Green{0, 102, 0}, Grey{64, 64, 64};
constexpr double LongestTime = 1e6;

GUIWidget* createCell(const engine::Size& size) {
    GUIWidget* const cell = GUIWidget::widget();
    cell->setWidthAndHeight(int(size.width), int(size.height));
    return cell;
}

void centreIn(GUIWidget* cell, GUIWidget* content) {
    content->setPosition(cell->getWidth() / 2, cell->getHeight() / 2, Place::Centre);
    cell->addChild(content, 1);
}

GUILabel* createNumber(const std::string& text) { return GUILabel::labelWithString(text, Font::invert()); }

GUILabel* createNone() {
    GUILabel* const none = createNumber(TRANSLATE("-"));
    none->setOpacity(Faint);
    return none;
}

/// In the middle of its cell. A great sum does with one picture.
GUIMoney* addPrice(GUIWidget* cell, long price) {
    GUIMoney* const money = GUIMoney::createMoneyWithSize(false);
    money->setMoney(int(price), true);
    if (money->getWidth() > cell->getWidth()) money->minimizeWidth();
    centreIn(cell, money);
    return money;
}

// Columns

/// An item that the tables lack has just its seller.
GUIWidget* colTitle(const engine::Size& size, const Lot& lot) {
    GUIFrame* const cell = GUIFrame::frame(size);
    const int middle = cell->getHeight() / 2;
    GUILotIcon* const icon = GUILotIcon::lotIcon(lot);
    icon->setSpriteScale(IconScale);
    icon->setPosition(IconX, middle - 1, Place::Left | Place::CentreY);
    GUILabel* const seller = createLabel(lot.getUser().nick, Grey, Font::small());
    seller->setPosition(TextX, middle - 8, Place::Left | Place::Top);
    cell->addWidget(icon)->addWidget(seller);
    const ItemTpl* const article = lot.getItem().getArticle();
    if (!article) return cell;

    GUILabel* const title =
        GUILabel::labelWithString(article->title, Font::normalBold(), cell->getClientWidth() - TextX - 5);
    title->setLineSpace(-4);
    if (const Quality* const quality = world().qualities.get(article->quality))
        title->setColor(quality->getColor());
    title->setPosition(TextX, middle + 6, Place::Left | Place::CentreY);
    cell->addWidget(title);
    return cell;
}

/// The server counts pairs of hours, and leaves out the one that runs.
GUIWidget* colTime(const engine::Size& size, const Lot& lot) {
    constexpr int Margin = 4;
    auto* const text = GUICustomRichTextView::customRichText({size.width - 2 * Margin, size.height});
    TextDecoration style = *text->getDecoration();
    style.horizontal = TextDecoration::Centre;
    style.color = Brown;
    const auto write = [&](const std::string& words, bool bold, const engine::Rgb& color) {
        style.bold = bold;
        style.color = color;
        text->pushDecoration(style);
        text->setText(words);
    };
    if (lot.getStatus() == "normal") {
        write(TRANSLATE("Завершен"), true, DarkRed);
    } else if (lot.getStatus() == "buyout") {
        write(TRANSLATE("Выкуплен"), true, DarkRed);
    } else if (lot.getStatus() == "cancel") {
        write(TRANSLATE("Отменен"), true, Brown);
    } else {
        const int hours = int(std::clamp(2 * (lot.getTime() + 1), 0., LongestTime));
        write(Vesko::format(TRANSLATE("менее %s ч."), "<b>" + std::to_string(hours) + "</b>"), style.bold,
              Brown);
    }
    GUIWidget* const cell = createCell(size);
    centreIn(cell, text);
    return cell;
}

GUIWidget* colLevel(const engine::Size& size, const Lot& lot) {
    const ItemTpl* const article = lot.getItem().getArticle();
    const long level = article ? article->level : 0;
    GUIWidget* const cell = createCell(size);
    centreIn(cell, level < 1 ? createNone() : createNumber(std::to_string(level)));
    return cell;
}

GUIWidget* colBid(const engine::Size& size, const Lot& lot) {
    GUIWidget* const cell = createCell(size);
    GUIMoney* const money = addPrice(cell, lot.getPrice());
    if (!lot.getBid() && !lot.getMyBid()) return cell;
    money->setPosition(cell->getWidth() / 2, 4, Place::CentreX | Place::Bottom);
    GUILabel* const mark = lot.getBid() ? createLabel(TRANSLATE("Перебита"), DarkRed, Font::small())
                                        : createLabel(TRANSLATE("Ваша ставка"), Green, Font::small());
    mark->setPosition(cell->getWidth() / 2, cell->getHeight() - 2, Place::CentreX | Place::Top);
    cell->addChild(mark, 1);
    return cell;
}

GUIWidget* colBuyout(const engine::Size& size, const Lot& lot) {
    GUIWidget* const cell = createCell(size);
    if (lot.getBuyout())
        addPrice(cell, lot.getBuyout());
    else
        centreIn(cell, createNone());
    return cell;
}

}  // namespace

GUILotItem* GUILotItem::lotItem(const Lot& lot, const std::vector<LotColumn>& columns) {
    return engine::create<GUILotItem>(lot, columns);
}

GUILotItem::GUILotItem(const Lot& lot, const std::vector<LotColumn>& columns)
    : GUIFrame(0, RowHeight), lot(lot) {
    Tileset* const skin = addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel2"));
    skin->setOpacity(Dimmed);
    setIsTransparent(false);
    setInstanceLayout(false);
    setClientMargin(0, skin->getTilesetBottom() - 2, 0, skin->getTilesetTop() - 2);
    setIsAutoWidth(true)->setLayout(Row);
    int x = 0;
    for (const LotColumn& column : columns) {
        addWidget(createColumn(column, lot, getClientHeight()));
        if (x > 0) {
            GUISeparator* const line = GUISeparator::createWithImage(
                "static/data/gui/separators/dotted_vertical.png", getClientHeight(), true);
            line->setIsPined(true);
            line->setPosition(x, getClientBottom(), Place::BottomLeft);
            addWidget(line);
        }
        x += column.width;
    }
    setInstanceLayout(true);
}

GUIWidget* GUILotItem::createColumn(const LotColumn& column, const Lot& lot, int height) {
    const engine::Size size(float(column.width), float(height));
    if (column.key == "title") return colTitle(size, lot);
    if (column.key == "time") return colTime(size, lot);
    if (column.key == "level") return colLevel(size, lot);
    if (column.key == "price") return colBid(size, lot);
    if (column.key == "buyout") return colBuyout(size, lot);
    return nullptr;
}

void GUILotItem::setIsSelected(bool selected) {
    GUIFrame::setIsSelected(selected);
    getTileset(0)->setOpacity(selected ? 255 : Dimmed);
}

// The picture

GUILotIcon* GUILotIcon::lotIcon(const Lot& lot) { return engine::create<GUILotIcon>(lot); }

GUILotIcon::GUILotIcon(const Lot& lot)
    : item(lot.getItem()),
      countLabel(GUILabel::labelWithString(std::to_string(item.getPlaceCount(ItemPlace::Auction)),
                                           Font::smallOutlined())) {
    countLabel->setIsVisible(false);
    addChild(countLabel, 2);
    setDelegate(this, 0);
    if (item.getArticle()) loadImage(item.getArticle()->picture, Image::m_retina);
}

void GUILotIcon::updateSize() {
    GUILazySprite::updateSize();
    countLabel->setPosition(getWidth() - 2, 2, Place::Right | Place::Bottom);
    countLabel->setIsVisible(getTexture() != nullptr);
}

void GUILotIcon::setIsTouched(bool touched) {
    GUILazySprite::setIsTouched(touched);
    setSpriteColor(getIsTouched() ? engine::Rgb{192, 192, 192} : engine::Rgb());
}

void GUILotIcon::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender == this && action == Click && item.getArticle())
        world().gui()->showItemInfo(ItemPlace::Auction, item.getArticle()->id, item, {});
}
