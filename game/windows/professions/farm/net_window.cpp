#include "game/windows/professions/farm/net_window.h"

#include <algorithm>
#include <map>
#include <set>
#include <vector>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/farms.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/model/bag.h"
#include "game/model/farming_commands.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cells.h"
#include "game/windows/items/item_place.h"
#include "game/windows/professions/farm/farm_deeds.h"
#include "game/windows/professions/farm/farm_item_cell.h"

using namespace Gui::Kit;

namespace {

constexpr int Width = 510, Height = 370, Columns = 7, Lines = 2;

}  // namespace

GUINetWindow* GUINetWindow::netWindow() { return engine::create<GUINetWindow>(); }

GUINetWindow::GUINetWindow()
    : Showing(Titled),
      assortment(GUIListPanel::listPanel(true)),
      nets(assortment),
      bag(GUIItemCells::createItemCells("static/data/gui/userInfo/cellBig.png", Columns, Lines,
                                        ItemPlace::Bag)),
      scroll(GUIArrowScroll::crearteArrowScroll(false, true)) {
    setWidthAndHeight(Width, Height);
    setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column, 4);
    const int width = getClientWidth() - 16;
    assortment->setListSpace(12);
    assortment->setWidthAndHeight(width, 0);
    scroll->setDelegate(this, 0);
    scroll->setWidthAndHeight(width, scroll->getHeight());
    stack(this,
          {createText(TRANSLATE("Вам доступно") + ":", width, Centre), assortment, createSeparator(width),
           createText(TRANSLATE("У Вас есть") + ":", width, Centre), bag, scroll});
    setPositionToWinCenter(this, Place::Centre);
    follow({EvtUserAttrsChanged, EvtUserEntered, EvtBagChanged});
}

void GUINetWindow::openWithFarmPoint(const FarmPoint* newPoint) {
    close();
    point = newPoint;
    const Farm* const farm = point ? world().farms.get(point->farmId) : nullptr;
    if (farm) setTitle(farm->netWindowCaption, Centre);
    open();
}

void GUINetWindow::fill() {
    std::multimap<long, const ItemTpl*> byQuality;
    getNetItemsByFarmPoint(point, byQuality);
    std::vector<const ItemTpl*> fitting;
    std::set<long> ids;
    for (const auto& [quality, item] : byQuality) {
        if (ids.insert(item->id).second) fitting.push_back(item);
    }

    const UserVO& user = *world().user();
    const long reached = point ? user.getCurQualityByFarm(world().farms.get(point->farmId)) : 0;
    const bool isFollowed = point && FarmDeeds::isFollowed(*point);
    nets.show(fitting, [&](const ItemTpl& item, GUIFarmItemCell* cell) {
        const bool isLocked = reached < item.quality;
        if (!cell) cell = engine::create<GUIFarmItemCell>("");
        const std::string place = isLocked ? "" : ItemPlace::Bag;
        if (cell->getPlace() != place) cell->clearCell(place);
        cell->setCell(item.id);
        cell->setLock(isLocked);
        cell->setMarked(
            isFollowed && &item == fitting.front() && !user.bag.getItemDataByItemTplId(item.id, ""),
            [cell] { cell->defaultAction(false); });
        return cell;
    });

    int page = std::max(bag->getPage(), 0);
    bag->refreshWithFilterByItemList(ids);
    scroll->turn(*bag, page);
    bag->setCellsDelegate(this);
}

void GUINetWindow::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender == scroll && action == ScrollChosen) {
        bag->setPage(param);
        return bag->setCellsDelegate(this);
    }
    const auto* const cell = dynamic_cast<GUIItemCell*>(sender);
    if (action == Click && cell) setNet(cell->itemId());
}

void GUINetWindow::setNet(const std::string& itemId) {
    const ItemData* const net = world().user()->bag.getItem(itemId);
    if (!net || !point) return;
    if (net->getDurability() == 0) {
        return world().gui()->showAlert(TRANSLATE("Сообщение"),
                                        TRANSLATE("Нельзя использовать сломанный предмет"));
    }
    FarmDeeds::setNet(point->id, itemId);
    close();
}
