#include "game/area/travel/unique_item_buy_window.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/travel/teleport_dialog.h"
#include "game/core/faction.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_heading.h"

namespace Font = Gui::Default::Font;
using namespace Gui::Kit;

namespace {

constexpr int TextWidth = 300;
constexpr engine::Rgb NoticeColor{168, 0, 0};

GUIFrame* createRowOf(const std::string& caption, const std::string& value) {
    return createRow(TextWidth, {createLabel(caption + ":", Brown, Font::normal())},
                     {createLabel(value, Brown, Font::normalBold())});
}

}  // namespace

GUIUniqueItemBuyWindow* GUIUniqueItemBuyWindow::createUniqueItemBuyWindow() {
    return engine::create<GUIUniqueItemBuyWindow>();
}

GUIUniqueItemBuyWindow::GUIUniqueItemBuyWindow() : GUIWindow2(Titled), content(column(10)) {
    setTitle(TRANSLATE("Покупка"), Centre);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::Centre)->setLayout(Column);
    content->setClientMargin(10, 10, 10, 10);
    addWidget(content);
    setIsAutoClose(true);
    setIsForeground(true);
    setPositionToWinCenter(this, Place::Centre);
}

void GUIUniqueItemBuyWindow::openWithData(const std::vector<long>& npcIds, long itemTplId) {
    const Npc* const seller = npcIds.empty() ? nullptr : world().npcs.get(npcIds.front());
    const ItemTpl* const article = world().itemTpls.get(itemTplId);
    if (!seller || !article) return;
    const Area* const area =
        world().areas.get(isRozed(user().getKind()) ? seller->locShopRozed : seller->locShopZuved);
    if (!area) return;
    route = PaidRoute::to(area->id);

    content->removeAllWidgets();
    GUIFrame* const description = column(10);
    stack(description, {createLabel(TRANSLATE("Описание") + ":", Brown, Font::normalBold()),
                        createText(seller->shopDescr, TextWidth, Centre, Font::normal())});
    GUILabel* const notice =
        createText(TRANSLATE("Предмет отсутствует в основном магазине.\nЕго можно приобрести:"), TextWidth,
                   Centre, Font::normalBold());
    notice->setColor(NoticeColor);
    stack(content, {createItemHeading(*article, TextWidth), createSeparator(TextWidth), notice,
                    createPlace(*seller, *area), description, createMoveButton(), createSeparator(TextWidth),
                    createColorButton(TRANSLATE("Отменить"), "Red", [this] { close(); })});
    open();
}

GUIFrame* GUIUniqueItemBuyWindow::createPlace(const Npc& seller, const Area& area) const {
    GUIFrame* const place = column(15);
    stack(place,
          {createRowOf(TRANSLATE("Магазин"), seller.title), createRowOf(TRANSLATE("Локация"), area.title)});
    return place;
}

/// Null for a player who is there already.
GUIWidget* GUIUniqueItemBuyWindow::createMoveButton() {
    if (route.areaId == user().getAreaId()) return nullptr;
    return route.createButton(TRANSLATE("Переместиться") + " %s", [this] { move(); });
}

void GUIUniqueItemBuyWindow::move() {
    const PaidRoute::Outcome outcome = route.travel();
    close();
    if (outcome == PaidRoute::Left) World::sharedInstance()->gui()->closePersWindow();
}
