#include "game/windows/social/healing_parts.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/data/items.h"
#include "game/gui/entry/check_box.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_heading.h"

namespace Skin = Gui::Default::Tileset;

namespace {

constexpr int ScrollBar = 20, Space = 5, ShownRows = 3, PriceWidth = 130;

}  // namespace

GUIInjuryRow::GUIInjuryRow(const ItemTpl& injury)
    : GUIFrame(HealingWidth - ScrollBar, 0),
      checkBox(GUICheckBox::createGuiCheckBox(Skin::Button::greenGreenShadowH42(),
                                              "static/data/gui/icons/checkBigIcon.png")) {
    GUIItemCell* const cell = GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", "attack");
    cell->setItem(injury.id);
    setIsAutoHeight(true)->setClientMargin(Space, Space, Space, Space);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, Space);
    addTileset(Tileset::tilesetWithPattern(0, Skin::General::panelYellowOrangeNoise()));
    const int room = getClientWidth() - checkBox->getWidth() - cell->getWidth() - 2 * Space;
    addWidget(checkBox)->addWidget(cell)->addWidget(createItemTitle(injury, room));
}

GUIListPanel* createInjuryList() {
    GUIListPanel* const list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(HealingWidth, 0);
    list->setListSpace(Space);
    return list;
}

void fitInjuryList(GUIListPanel* list, const GUIFrame* window) {
    const int row = list->getListSize() ? list->getListItem(0)->getHeight() + Space : 0;
    const int others = window->getHeight() - list->getHeight();
    const int room = std::max(World::sharedInstance()->gui()->getHeight() - others, row);
    list->setWidthAndHeight(list->getWidth(),
                            std::min({list->getContentHeight(), ShownRows * row - Space, room}));
    list->refreshList();
}

GUIFrame* createPriceRow(const std::string& caption, GUIMoney* price) {
    using namespace Gui::Kit;
    GUILabel* const label = createText(caption + ":", HealingWidth - PriceWidth, GUIWidget::Left,
                                       Gui::Default::Font::normalBold());
    return createRow(HealingWidth, {label}, {price});
}
