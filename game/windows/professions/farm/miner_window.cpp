#include "game/windows/professions/farm/miner_window.h"

#include <list>

#include "engine/screen.h"
#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/farms.h"
#include "game/data/items.h"
#include "game/gui/kit/button.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/professions/farm/countdown.h"
#include "game/windows/professions/farm/farm_deeds.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int Width = 400, Height = 515, AboveMiddle = 20, Margin = 8, TopBorder = 6;
constexpr engine::Rgb Plain{255, 255, 255}, Ready{127, 226, 59};

bool isRipe(const UserFarmPointVO* point) {
    return point && point->state == world().getEnum("farmPointState", "ready");
}

std::string line(const std::string& what, const std::string& who) { return what + ": " + who; }

}  // namespace

// A deposit

GUIMinerListItem::GUIMinerListItem(long farmPointId, int width)
    : GUIFrame(width, 0),
      farmPointId(farmPointId),
      cell(GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", "")),
      texts(column()),
      body(frame(width, 0)) {
    setIsAutoHeight(true)->setLayout(Column);
    cell->setIconAntiAlias(true);
    texts->setIsAutoWidth(false)->setWidth(width - 2 * Margin - cell->getWidth());
    body->setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row);
    body->setClientMargin(Margin, Margin, Margin, Margin + TopBorder);
    body->addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Window::general()));
    body->addWidget(cell)->addWidget(texts);
    stack(this, {body, createSeparator(width)});
}

GUIMinerListItem::Content GUIMinerListItem::contentOf(const FarmPoint& point) {
    const UserFarmPointVO* const own = user().getUserFarmPointById(point.id);
    const UserFarmPointVO* const there = user().getAreaFarmPointById(point.id);
    const UserFarmPointVO* const work = own && own->state ? own : there && there->state ? there : nullptr;
    const FarmResource* const resource = world().farmResources.get(point.resourceId);
    const long yield = resource ? resource->itemTplId : 0;
    const ItemTpl* const item = world().itemTpls.get(yield);
    const std::string title = item ? item->title : "", deposit = line(TRANSLATE("Месторождение"), title);

    Content it;
    const FarmSeed* const seed = work ? world().farmSeeds.get(work->seedId) : nullptr;
    it.itemTplId = seed ? seed->itemTplId : yield;
    it.isFollowed = FarmDeeds::isFollowed(point);
    const auto offer = [&](const std::string& button, ButtonColor color, Action action) {
        it.button = button;
        it.color = color;
        it.action = action;
    };
    if (!work) {
        it.first = deposit;
        offer(TRANSLATE("Начать добычу"), "Green", Start);
    } else if (isRipe(work)) {
        const long* const count = own ? own->products.get(yield) : nullptr;
        it.first = Vesko::format("%s: %s (%ld %s.)", TRANSLATE("Вы добыли"), title, count ? *count : 0,
                                 TRANSLATE("шт"));
        it.isReady = true;
        offer(TRANSLATE("Забрать"), "Green", Collect);
    } else if (there && there->state && !user().isMe(&there->owner)) {
        it.first = deposit;
        if (!there->owner.nick.empty()) it.second = line(TRANSLATE("Добывает"), there->owner.nick);
        offer(TRANSLATE("Атаковать"), "Red", Attack);
    } else if (there && there->state && !there->pretender.nick.empty()) {
        it.first = deposit;
        it.second = line(TRANSLATE("Атаковано"), there->pretender.nick);
        offer(TRANSLATE("Защитить добычу"), "Red", Defend);
    } else {
        it.first = line(TRANSLATE("Вы добываете"), title);
        it.end = double(work->processTime);
    }
    return it;
}

void GUIMinerListItem::refresh() {
    const FarmPoint* const point = world().farmPoints.get(farmPointId);
    if (!point) return;
    const Content news = contentOf(*point);
    if (news == content) return;
    content = news;
    cell->setCell(content.itemTplId);
    body->getTileset(0)->setColor(content.isReady ? Ready : Plain);

    const bool isCounted = content.end >= core::services().serverTime() + 1;
    GUIWidget* const countdown = isCounted
                                     ? engine::create<GUICountdown>(TRANSLATE("До окончания") + ":",
                                                                    content.end, texts->getWidth(), Centre)
                                     : nullptr;
    const auto text = [this](const std::string& words) {
        return words.empty() ? nullptr : createText(words, texts->getWidth(), Centre, Font::normal());
    };
    texts->removeAllWidgets();
    stack(texts, {text(content.first), countdown, text(content.second), createButton()});
}

GUIWidget* GUIMinerListItem::createButton() {
    if (content.action == None) return nullptr;
    GUIWidget* const button = createColorButton(content.button, content.color, [this] { act(); });
    if (!content.isFollowed) return button;
    auto* const marker = engine::create<Gui::Button::ActionAdapter::Widget<ActionPointer>>(
        [this] { act(); }, ActionPointer::Right);
    marker->setIcon("static/data/gui/follow/useActionIcon.png");
    marker->playAnim();
    GUIFrame* const marked = row();
    marked->addWidget(marker)->addWidget(button);
    return marked;
}

void GUIMinerListItem::act() {
    switch (content.action) {
        case Start:
        case Attack: return world().gui()->showFarmSeedWindow(world().farmPoints.get(farmPointId));
        case Collect: return FarmDeeds::gather(farmPointId);
        case Defend: return FarmDeeds::defend(farmPointId);
        case None: return;
    }
}

// The window

GUIMinerWindow* GUIMinerWindow::minerWindow() { return engine::create<GUIMinerWindow>(); }

GUIMinerWindow::GUIMinerWindow() : Showing(Titled), list(GUIListPanel::listPanel(false)), rows(list) {
    setWidthAndHeight(Width, Height);
    const engine::Size screen = engine::Screen::shared().windowSize();
    setPosition(int(screen.width / 2), int(screen.height / 2) + AboveMiddle, Place::Centre);
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    list->setWidthAndHeight(getClientWidth(), getClientHeight());
    addWidget(list);
    follow({EvtFarmPointsChanged, EvtFarmPointUpdated, EvtAreaFarmPointUpdated});
}

void GUIMinerWindow::openWithFarmGroupId(long groupId) {
    close();
    farmGroupId = groupId;
    const FarmPointGroup* const group = world().farmPointGroups.get(groupId);
    setTitle(group ? group->title : "", Centre);
    open();
}

void GUIMinerWindow::fill() {
    std::list<const FarmPoint*> points;
    world().getFarmPointsByGroupId(farmGroupId, points);
    const auto isMineReady = [](const FarmPoint& point) {
        return isRipe(user().getUserFarmPointById(point.id));
    };
    rows.show(
        points,
        [this](const FarmPoint& point, GUIMinerListItem* row) {
            if (!row) row = engine::create<GUIMinerListItem>(point.id, list->getWidth());
            row->refresh();
            return row;
        },
        [&](const FarmPoint& a, const FarmPoint& b) { return isMineReady(a) && !isMineReady(b); });
}

void GUIMinerWindow::onClose() {
    if (MainGUI* const screen = world().gui()) screen->hideItemInfo();
    Showing::onClose();
}
