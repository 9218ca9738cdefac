#include "game/windows/economy/trade/trade_item.h"

#include "game/app/world.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;

namespace {

constexpr int Width = 350, Height = 50, Margin = 5, TitleWidth = 335;

}  // namespace

GUITradeItem* GUITradeItem::item(const ItemData& item, long count, const Drop& drop) {
    return engine::create<GUITradeItem>(item, count, drop);
}

GUITradeItem::GUITradeItem(const ItemData& item, long count, const Drop& drop)
    : GUIRestingFrame(Margin),
      drop(drop),
      cell(GUIItemCell::itemCell("static/data/gui/userInfo/cellSmall.png", ItemPlace::Attack)) {
    addTileset(Tileset::tilesetWithRow(1, "static/data/gui/chat/chatUserSelectedLeft.png",
                                       "static/data/gui/chat/chatUserSelectedCenter.png",
                                       "static/data/gui/chat/chatUserSelectedRight.png"));
    setIsAutoWidth(false)->setIsAutoHeight(false)->setWidthAndHeight(Width, Height);
    setClientMargin(Margin, 0, Margin, 0)->setLayoutAnchor(Place::Left | Place::CentreY);
    if (drop) dropButton = GUISpriteButton::buttonWithName("static/data/gui/notification/close_button.png");
    const int forButton = dropButton ? dropButton->getWidth() + Margin : 0;
    title = createText("", TitleWidth - forButton - cell->getWidth(), Left, Gui::Default::Font::normalBold());
    GUIFrame* const titleFrame = createRow(TitleWidth - forButton - cell->getWidth(), {title});
    addWidget(cell)->addWidget(titleFrame)->addWidget(dropButton);
    if (dropButton) dropButton->setDelegate(this, 0);
    setItem(item, count);
}

/// One that the tables lack keeps an empty row: it can be withdrawn.
void GUITradeItem::setItem(const ItemData& item, long count) {
    cell->setItem(item, int(count));
    const ItemTpl* const article = item.getArticle();
    const auto& qualities = World::sharedInstance()->qualities;
    const Quality* const quality = article ? qualities.get(article->quality) : nullptr;
    title->setString(article ? article->title : "");
    title->setColor(quality ? engine::Rgb(quality->getColor()) : Brown);
}

void GUITradeItem::setQuantity(long count) { cell->setQuantity(int(count)); }

long long GUITradeItem::getItemPrice() const {
    const ItemData& item = cell->getItem();
    return item.getArticle() ? (long long)item.getArticle()->price * item.getPlaceCount(ItemPlace::Trade) : 0;
}

void GUITradeItem::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action == Click && sender == dropButton) restFor(drop(cell->itemId()));
}
