#include "game/windows/social/curse_user_dialog.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/clans.h"
#include "game/data/items.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/social/assault_kinds.h"

namespace {

constexpr int Columns = 5, ShownRows = 4, Space = 5, ScrollBar = 20;
const std::string CellPicture = "static/data/gui/userInfo/cellBig.png";

const Curse* curseOf(const ItemData& item) {
    const Curse* found = nullptr;
    for (const auto& [id, curse] : World::sharedInstance()->curses)
        if (item.getArticle() && curse.itemTplId == item.getArticle()->id) found = &curse;
    return found;
}

/// By kind, and what expires first.
std::vector<const ItemData*> curseScrolls() {
    std::vector<const ItemData*> found;
    for (const auto& [id, item] : World::sharedInstance()->user()->bag.items)
        if (curseOf(item)) found.push_back(&item);
    std::ranges::reverse(found);
    std::ranges::stable_sort(found, {}, [](const ItemData* item) {
        return std::pair(curseOf(*item)->order, item->getExpireTime());
    });
    return found;
}

}  // namespace

GUICurseUserDialog* GUICurseUserDialog::curseUser() { return engine::create<GUICurseUserDialog>(); }

GUICurseUserDialog::GUICurseUserDialog()
    : Showing(Titled),
      header(GUIFrame::column()),
      grid(GUIFrame::frame()),
      list(GUIListPanel::listPanel(false)),
      scrolls(grid) {
    setTitle(TRANSLATE("Заклятия порчи"), Centre);
    const int width = Columns * (GUISprite::spriteWithName(CellPicture)->getWidth() + Space);
    grid->setWidth(width);
    grid->setIsAutoHeight(true)->setLayoutAnchor(Place::Top | Place::CentreX)->setLayout(Block, Space);
    list->setWidthAndHeight(width + ScrollBar, 0);
    list->addListItem(grid);
    setLayoutAnchor(Place::Centre)->setLayout(Column, 10)->setIsAutoHeight(true)->setIsAutoWidth(true);
    addWidget(list);
    addWidget(header);
    setPositionToWinCenter(this, Place::Centre);
    follow({EvtBagChanged, EvtUserEntered});
}

void GUICurseUserDialog::open(const BaseUser* whom) {
    target = *whom;
    header->removeAllWidgets();
    header->addWidget(createTargetHeader(
        TRANSLATE("Выберите нужный тип порчи, кликнув на изображение соответствующего свитка"), target));
    refresh();
    open();
}

void GUICurseUserDialog::fill() {
    scrolls.show(curseScrolls(), [this](const ItemData& item, GUIFrame* slot) {
        if (slot) return slot;
        GUIItemCell* const cell = GUIItemCell::itemCell(CellPicture, "bag");
        cell->setItemForCurse(item.getArticle()->id, item.getId());
        cell->setDelegate(this, 0);
        slot = GUIFrame::column();
        slot->setClientMargin(0, 0, 0, Space);
        slot->addWidget(cell);
        return slot;
    });
    const int row = grid->getWidgetCount() ? grid->getWidget(0)->getHeight() : 0;
    list->setWidthAndHeight(list->getWidth(), std::min(grid->getHeight(), ShownRows * row));
    list->refreshList();
}

void GUICurseUserDialog::onWidgetAction(GUIWidget* sender, int, int action, int) {
    const auto* const cell = dynamic_cast<GUIItemCell*>(sender);
    if (action != Click || !cell || cell->getCurseScrollId().empty()) return;
    if (Vesko::Network::Default::Request::curse(cell->getCurseScrollId(), target.nick) > 0) close();
}
