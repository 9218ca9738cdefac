#include "game/windows/items/recommended_enchants_window.h"

#include <algorithm>
#include <functional>
#include <tuple>
#include <vector>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/offers.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;

namespace {

constexpr int Columns = 4, Space = 3, Width = 300, VisibleRows = 5;

/// The best first.
std::vector<const ItemTpl*> findBest(const std::string& slotCode, long itemTplId) {
    World& world = *World::sharedInstance();
    std::vector<const ItemTpl*> best;
    if (slotCode.empty()) return best;
    for (const auto& advice : world.getBestEnchantsForSlot(slotCode, itemTplId)) {
        if (const ItemTpl* enchant = world.itemTpls.get(advice.itemTplId)) best.push_back(enchant);
    }
    std::ranges::sort(best, std::greater(), [](const ItemTpl* it) {
        return std::tie(it->level, it->quality, it->enchantSlot, it->trend, it->title);
    });
    return best;
}

}  // namespace

GUIRecommendedEnchantsWindow* GUIRecommendedEnchantsWindow::createRecommendedEnchantsWindow() {
    return engine::create<GUIRecommendedEnchantsWindow>();
}

GUIRecommendedEnchantsWindow::GUIRecommendedEnchantsWindow()
    : GUIWindow2(Titled),
      slotLabel(createLabel("", Brown, Gui::Default::Font::hugeBold())),
      list(GUIListPanel::listPanel(false)),
      emptyLabel(createLabel(TRANSLATE("Для этого слота нет доступных мет"), Brown,
                             Gui::Default::Font::normalBold())) {
    setTitle(TRANSLATE("Лучшие меты в слот"), Centre);
    setIsCloseButton(false);
    setIsAutoClose(true);
    setIsForeground(true);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    list->setListSpace(Space);
    GUIFrame* const content = GUIFrame::column(10);
    content->setClientMargin(10, 10, 10, 20);
    stack(content,
          {slotLabel, list, emptyLabel, createYellowButton(TRANSLATE("Закрыть"), [this] { close(); })});
    addWidget(content);
}

void GUIRecommendedEnchantsWindow::openWithEnchant(const std::string& slotCode, long itemTplId) {
    const auto best = findBest(slotCode, itemTplId);
    const EnchantSlot* const slot = World::sharedInstance()->enchantSlots.get(slotCode);
    slotLabel->setString(slot ? slot->title : "");
    slotLabel->setIsVisible(!best.empty());
    list->setIsVisible(!best.empty());
    emptyLabel->setIsVisible(best.empty());

    list->clearList();
    GUIFrame* row = nullptr;
    for (size_t i = 0; i < best.size(); ++i) {
        if (i % Columns == 0) list->addListItem(row = GUIFrame::row(Space));
        GUIItemCell* const cell =
            GUIItemCell::itemCell("static/data/gui/bottom/bottom_cell.png", ItemPlace::BestAmunit);
        cell->setCell(best[i]->id);
        markUnavailable(*cell);
        row->addWidget(cell);
    }
    const int most = row ? VisibleRows * row->getHeight() + VisibleRows * Space : 0;
    list->setWidthAndHeight(Width, std::min(list->getContentHeight(), most));
    setPositionToWinCenter(this, Place::Centre);
    open();
}
