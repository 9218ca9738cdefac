#include "game/windows/professions/farm/farm_seed_window.h"

#include <algorithm>
#include <list>
#include <tuple>
#include <type_traits>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/items.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/bag.h"
#include "game/model/task_vo.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"
#include "game/windows/professions/farm/farm_deeds.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int Width = 660, Height = 296, CellSpace = 16, ScrollBar = 8;

void collect(const FarmPoint* point, std::list<const FarmSeed*>& out) {
    world().getSeedsByFarmPoint(point, out);
}
void collect(const FarmPoint* point, std::list<const FarmImprove*>& out) {
    world().getImprovesByFarmPoint(point, out);
}

bool isWanted(const FarmSeed& seed) {
    const GoalVO* const goal = user().getGoalVOById(user().getFollowGoal());
    return goal && std::ranges::any_of(goal->getTargetFarmSeeds(),
                                       [&](const auto& target) { return target.getFarmSeed() == &seed; });
}
bool isWanted(const FarmImprove&) { return false; }

void fillPage(GUIPropertyPage& page, GUILabel* description, GUIWidget* line) {
    page.removeAllWidgets();
    page.setClientMargin(4, 8, 4, 8)
        ->setLayoutAnchor(Place::CentreX | Place::Top)
        ->setLayout(GUIFrame::Column, 8);
    stack(&page, {description, line});
}

}  // namespace

// The offers

template <class Record>
GUIFarmAssortmentLine<Record>::GUIFarmAssortmentLine(const FarmPoint* point, int width)
    : Showing(true), point(point), cells(this) {
    setListSpace(CellSpace);
    setListMargin(0, ScrollBar, 0, 0);
    setMinListAnchor(Place::Centre);
    setWidthAndHeight(width, 0);
    follow({EvtUserAttrsChanged, EvtUserEntered, EvtBagChanged, EvtFarmPointUpdated});
}

template <class Record>
bool GUIFarmAssortmentLine<Record>::sortItemsFunction(const Record& a, const Record& b) {
    const auto key = [](const Record& record) {
        const ItemTpl* const item = world().itemTpls.get(record.itemTplId);
        return std::tuple(item ? item->quality : 0, item ? item->title : "", -record.id);
    };
    return key(a) < key(b);
}

template <class Record>
void GUIFarmAssortmentLine<Record>::fill() {
    std::list<const Record*> records;
    collect(point, records);
    const long reached = user().getCurQualityByFarm(world().farms.get(point->farmId));
    cells.show(
        records,
        [&](const Record& record, GUIFarmRequireItemCell* cell) -> GUIFarmRequireItemCell* {
            if (!world().itemTpls.get(record.itemTplId)) return nullptr;
            if (!cell) {
                cell = engine::create<GUIFarmRequireItemCell>(point->id, record.itemTplId, record.id,
                                                              std::is_same_v<Record, FarmImprove>);
            }
            cell->refresh(reached < record.quality);
            cell->setMarked(isWanted(record));
            return cell;
        },
        sortItemsFunction);
}

template class GUIFarmAssortmentLine<FarmSeed>;
template class GUIFarmAssortmentLine<FarmImprove>;

// The pages

GUISeedPage::GUISeedPage(const FarmPoint* point, const Farm& farm, GUILabel* header)
    : GUIPropertyPage(farm.seedIcon, false, ""), point(point), farm(farm), header(header) {}

void GUISeedPage::onLoad() {
    header->setString(farm.seedWindowCaption);
    fillPage(*this, createLabel(farm.seedWindowDescription + ":", ButtonBrown, Font::normalBold()),
             engine::create<GUISeedsAssortmentLine>(point, getWidth() - 8));
}

GUIImprovePage::GUIImprovePage(const FarmPoint* point, const Farm& farm, GUILabel* header)
    : GUIPropertyPage(farm.improveIcon, false, ""), point(point), farm(farm), header(header) {}

void GUIImprovePage::onLoad() {
    header->setString(farm.improveWindowCaption);
    status = createLabel(statusText(), ButtonBrown, Font::normalBold());
    fillPage(*this, status, engine::create<GUIImproveAssortmentLine>(point, getWidth() - 8));
}

void GUIImprovePage::update(float dt) {
    if (status && getIsOpen()) {
        const std::string text = statusText();
        if (text != status->getString()) status->setString(text);
    }
    GUIPropertyPage::update(dt);
}

std::string GUIImprovePage::statusText() const {
    const UserFarmPointVO* const own = user().getUserFarmPointById(point->id);
    const double left = own && !own->state ? own->improveTime - core::services().serverTime() : 0;
    if (left <= 0) return farm.improveWindowDescription + ":";
    const FarmImprove* const improve = world().farmImproves.get(own->improveId);
    const ItemTpl* const item = improve ? world().itemTpls.get(improve->itemTplId) : nullptr;
    return Vesko::format(farm.currentImproveTitle + ": %s.\n", item ? item->title : "") +
           Vesko::format(TRANSLATE("Окончание действия через %s"), Utils::secondsToStr(int(left), false, 2));
}

// The net

GUICurrentNetFrame::GUICurrentNetFrame() {
    setClientMargin(4, 8, 4, 8)->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row, 8);
    setIsVisible(false);
}

void GUICurrentNetFrame::setData(long newPointId, const std::string& netItemId) {
    farmPointId = newPointId;
    if (netItemId == shownNet) return;
    shownNet = netItemId;
    removeAllWidgets();
    setIsVisible(!netItemId.empty());
    if (netItemId.empty()) return;
    GUIItemCell* const cell = GUIItemCell::itemCell("static/data/gui/userInfo/cellSmall.png", ItemPlace::Bag);
    cell->setIconAntiAlias(true);
    const ItemData* const item = user().bag.getItem(netItemId);
    if (item) cell->setItem(*item, 1);
    cell->setIsVisibleQuantityLabel(false);
    const auto takeOff = [this] {
        FarmDeeds::setNet(farmPointId, "");
        if (auto* const window = world().gui()->getFarmSeedWindow()) window->close();
    };
    addWidget(createLabel(TRANSLATE("Установлено") + ":", Brown, Font::normal()));
    addWidget(cell);
    addWidget(createColorButton(TRANSLATE("Снять"), "Red", takeOff));
}

// The window

GUIFarmSeedWindow* GUIFarmSeedWindow::farmSeedWindow() { return engine::create<GUIFarmSeedWindow>(); }

GUIFarmSeedWindow::GUIFarmSeedWindow()
    : Showing(Titled),
      header(createLabel("", ButtonBrown, Font::largeBold())),
      net(engine::create<GUICurrentNetFrame>()) {
    setTitle(TRANSLATE("Вам доступно:"));
    setWidthAndHeight(Width, Height);
    setLayout(Column);
    sheet = GUIPropertySheet::propertySheet({float(getClientWidth()), float(getClientHeight())}, true, 0, 0);
    sheet->movePagesOnTop();  // the quest's marker reaches over the caption
    header->setIsPined(true);
    GUIFrame* const caption = sheet->getCaptionFrame();
    header->setPosition(caption->getWidth() / 2, caption->getHeight() / 2, Place::Centre);
    caption->addWidget(header);
    stack(this, {sheet, net});
    setPositionToWinCenter(this, Place::Centre);
    follow({EvtFarmPointUpdated, EvtUserEntered});
}

void GUIFarmSeedWindow::openFarmSeedWindow(const FarmPoint* newPoint) {
    close();
    point = newPoint;
    const Farm* const farm = point ? world().farms.get(point->farmId) : nullptr;
    if (farm) {
        sheet->addPage(engine::create<GUISeedPage>(point, *farm, header));
        if (farm->improvement) sheet->addPage(engine::create<GUIImprovePage>(point, *farm, header));
    }
    open();
}

void GUIFarmSeedWindow::fill() {
    const UserFarmPointVO* const own = point ? user().getUserFarmPointById(point->id) : nullptr;
    net->setData(point ? point->id : 0, own ? own->netItemId : "");
    setHeight(Height + (net->getIsVisible() ? net->getHeight() : 0));
}

void GUIFarmSeedWindow::onClose() {
    Showing::onClose();
    sheet->removeAllPages();
    header->setString("");
}
