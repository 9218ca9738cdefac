/*
 * Builds the top part of an item window: a cell for the item beside a column with its title and
 * type. The heading calls the title builder with the width that remains beside the cell.
 */
#include "game/windows/items/cells/item_heading.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/windows/items/cells/item_cell.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

GUILabel* createItemTitle(const ItemTpl& article, int width) {
    GUILabel* const title = createText(article.title, width, GUIWidget::Left, Font::normalBold());
    const Quality* const quality = World::sharedInstance()->qualities.get(article.quality);
    // A quality that the tables don't know leaves the label in its own colour.
    if (quality) title->setColor(engine::Rgb(quality->getColor()));
    return title;
}

GUIFrame* createItemHeading(const ItemTpl& article, int width) {
    constexpr int Space = 10;
    GUIItemCell* const cell = GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", "emptyPlace");
    cell->setItem(article.id);
    const ItemKind* const kind = World::sharedInstance()->itemKinds.get(article.kindId);
    GUIFrame* const texts = GUIFrame::column(5, Place::Left | Place::CentreY);
    // The title wraps in what the cell and the gap leave: beside a cell 80 wide in a row of 300
    // that is 300 - 80 - 10 = 210. An unknown kind puts null in place of the type.
    stack(texts,
          {createItemTitle(article, width - cell->getWidth() - Space),
           kind ? createLabel(TRANSLATE("Тип") + ": " + kind->title, Brown, Font::normal()) : nullptr});
    return createRow(width, {cell, texts}, {}, Space);
}
