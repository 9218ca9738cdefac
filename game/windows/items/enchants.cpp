#include "game/windows/items/enchants.h"

#include <GLES/gl.h>

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/replies.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_cells.h"
#include "game/windows/items/item_place.h"

namespace Request = Vesko::Network::Default::Request;
using namespace Gui::Kit;

namespace {

constexpr int Columns = 4, Rows = 6;
constexpr float LeftPart = 0.45f;

bool isFreeSlot(const std::string& slotCode, const AmfMap<long>& enchants) {
    return findEnchant(enchants, slotCode) == 0;
}

std::list<long> idsOf(const AmfMap<long>& enchants) {
    std::list<long> ids;
    for (const auto& [slot, id] : enchants) {
        if (id) ids.push_back(id);
    }
    return ids;
}

}  // namespace

GUIEnchants* GUIEnchants::enchantsWindow() { return engine::create<GUIEnchants>(); }

GUIEnchants::GUIEnchants() : Showing(Titled) {
    setTitle(TRANSLATE("Улучшение предмета"));
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row);
    setCastShadow(true);
    GUIFrame* const right = createBagColumn();
    addWidget(createItemColumn(right->getHeight()));
    addWidget(GUISeparator::createWithImage("static/data/gui/panels/defaultV.png", 0, true));
    addWidget(right);
    setPositionToWinCenter(this, Place::Centre);
    follow({EvtBagChanged, EvtUserEntered});
    refreshButtons();
}

GUIFrame* GUIEnchants::createBagColumn() {
    bag = GUIItemCells::createItemCells("static/data/gui/bagtile.png", Columns, Rows, ItemPlace::Bag);
    bag->setCellsDelegate(this);
    pages = GUIArrowScroll::crearteArrowScroll(false, true);
    pages->setIsAutoWidth(false)->setWidth(bag->getWidth());
    pages->setDelegate(this, 0);
    GUIFrame* const column = GUIFrame::column(4, Place::CentreX | Place::Top);
    column->setClientMargin(0, 10, 0, 2);
    stack(column, {createLabel(TRANSLATE("Меты из рюкзака") + ":", ButtonBrown, Gui::Default::Font::huge()),
                   bag, pages});
    return column;
}

GUIFrame* GUIEnchants::createItemColumn(int height) {
    apply = createColorButton(TRANSLATE("Применить"), "Green", [this] { applyEnchants(); });
    reset = createColorButton(TRANSLATE("Сбросить"), "Red", [this] { resetEnchants(); });
    for (GUISetButton* const button : {apply, reset})
        button->setSpriteBlendFunc({GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA});
    GUIFrame* const buttons = GUIFrame::row(8);
    buttons->setClientMargin(8, 8, 8, 8);
    buttons->addWidget(apply)->addWidget(reset);

    const int width = int(screen().getWidth() * LeftPart);
    list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(width, height - buttons->getHeight());
    panel = GUIEnchantsLeftPanel::enchantsLeftPanel(list->getListClientWidth());
    list->addListItem(GUIRequirementsPanel::requirementsPanel(list->getListClientWidth()));
    list->addListItem(panel);
    GUIFrame* const column = GUIFrame::frame(width, height);
    column->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column);
    stack(column, {list, buttons});
    return column;
}

void GUIEnchants::openWithItemInfo(const ItemData& newItem) {
    if (!newItem.getArticle() || !world().user()->bag.getItem(newItem.getId())) return;
    close();
    item = newItem;
    pending = {};
    panel->reset();
    open();
}

void GUIEnchants::onClose() {
    GUIWindow2::onClose();
    pending = {};
    screen().hideItemInfo();
}

// What it shows

void GUIEnchants::fill() {
    const ItemData* const own = world().user()->bag.getItem(item.getId());
    if (!own || !own->getArticle()) return close();
    item = *own;
    dropImpossible();
    bag->refreshWithBagFilter(ItemFilter::FittingEnchants, item.getArticle()->id, {});
    pages->setScrollLength(bag->getPageCount());
    pages->setScrollPosition(std::max(bag->getPage(), 0));
    panel->setData(item, pending);
    list->refreshList();
    refreshButtons();
}

void GUIEnchants::redraw() {
    screen().hideItemInfo();
    panel->reset();
    fill();
}

void GUIEnchants::refreshButtons() {
    const bool isAnything = !idsOf(pending.enchants).empty() || !idsOf(pending.enchants2).empty();
    for (GUISetButton* button : {apply, reset}) {
        button->setIsEnabled(isAnything);
        button->setSpriteOpacity(isAnything ? 255 : 128);
    }
}

// Pending enchantments

long GUIEnchants::countPending(long enchantTplId) const {
    long count = 0;
    for (const auto* enchants : {&pending.enchants, &pending.enchants2})
        count += std::ranges::count(idsOf(*enchants), enchantTplId);
    return count;
}

void GUIEnchants::dropImpossible() {
    const EnchantsInfo& applied = item.getEnchantsInfo();
    const auto drop = [this](AmfMap<long>& enchants, const AmfMap<long>& taken) {
        for (auto& [slot, id] : enchants) {
            if (!isFreeSlot(slot, taken) || countPending(id) > countItems(id, ItemPlace::Bag)) id = 0;
        }
    };
    drop(pending.enchants2, applied.enchants2);
    drop(pending.enchants, applied.enchants);
}

AmfMap<long>* GUIEnchants::roomFor(const ItemTpl& enchant) {
    const std::string& slot = enchant.enchantSlot;
    const EnchantsInfo& applied = item.getEnchantsInfo();
    if (isFreeSlot(slot, applied.enchants) && isFreeSlot(slot, pending.enchants)) return &pending.enchants;
    const bool isTwoHanded = item.getArticle()->weaponType == world().getEnum("weaponType", "doubleHand");
    const bool isFree = isFreeSlot(slot, applied.enchants2) && isFreeSlot(slot, pending.enchants2);
    return isTwoHanded && isFree ? &pending.enchants2 : nullptr;
}

bool GUIEnchants::canAdd(long enchantTplId) {
    const ItemTpl* const enchant = world().itemTpls.get(enchantTplId);
    return getIsOpen() && enchant && roomFor(*enchant) &&
           countPending(enchantTplId) < countItems(enchantTplId, ItemPlace::Bag);
}

void GUIEnchants::addEnchant(long enchantTplId) {
    if (!canAdd(enchantTplId)) return;
    const ItemTpl& enchant = *world().itemTpls.get(enchantTplId);
    (*roomFor(enchant))[enchant.enchantSlot] = enchantTplId;
    redraw();
}

/// They are shown in their slots until the answer is here.
void GUIEnchants::applyEnchants() {
    const std::list<long> first = idsOf(pending.enchants), second = idsOf(pending.enchants2);
    if (first.empty() && second.empty()) return;
    const long command = Request::cmdEnchantItem(item.getId(), first, second);
    if (command <= 0) return;
    pending = {};
    refreshButtons();
    screen().hideItemInfo();
    awaitReply(command, [this, alive = getWeak()](const Reply&) {
        if (!alive.expired()) refresh();
    });
}

void GUIEnchants::resetEnchants() {
    pending = {};
    redraw();
}

// Taking them out

void GUIEnchants::removeEnchant(long enchantTplId) {
    const ItemTpl* const enchant = world().itemTpls.get(enchantTplId);
    const GUIEnchantsLeftPanel::Selection selected = panel->getSelection();
    if (!getIsOpen() || !enchant || selected.enchantTplId != enchantTplId) return;
    if (selected.isPending) {
        (selected.row == 1 ? pending.enchants : pending.enchants2)[enchant->enchantSlot] = 0;
        return redraw();
    }
    askToRemove(enchant->enchantSlot, selected.row,
                long(double(enchant->price) * world().getSettings().removeEnchantRefundRate));
}

void GUIEnchants::askToRemove(const std::string& slotCode, int row, long price) {
    GUIAlertButtonWithTag yes(TRANSLATE("Да"), "Green");
    yes.callback = [this, alive = getWeak(), id = item.getId(), slotCode, row, price] {
        if (alive.expired() || !world().user()->bag.getItem(id)) return;
        if (price > world().user()->gameCoins) {
            return screen().showAlert(TRANSLATE("Удаление меты"),
                                      TRANSLATE("Недостаточно денег для удаления меты. Воспользуйтесь банком "
                                                "для пополнения своего счета."));
        }
        Request::cmdRemoveEnchant(id, row, slotCode);
    };
    screen().showAlert(
        TRANSLATE("Удаление меты"),
        Utils::replaceString(TRANSLATE("Вы уверены, что хотите удалить мету? Стоимость удаления %s."), "%s",
                             "{money " + std::to_string(price) + "}"),
        {yes, {TRANSLATE("Нет"), "Red"}});
}

void GUIEnchants::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (sender == pages && action == ScrollChosen) bag->setPage(param);
    if (action != Click) return;
    const auto* const cell = dynamic_cast<GUIItemCell*>(sender);
    if (cell) screen().showItemInfo(ItemPlace::EnchantBag, cell->getItemTplId(), {}, {});
}
