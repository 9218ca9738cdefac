#include "game/windows/items/enchant_panels.h"

#include <algorithm>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/skills_frame.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"

namespace Font = Gui::Default::Font;
using namespace Gui::Kit;

namespace {

constexpr engine::Rgb RuleRed{168, 0, 0};
constexpr int Margin = 10;

engine::Rgb grey(int level) { return {uint8_t(level), uint8_t(level), uint8_t(level)}; }

}  // namespace

// The rules

GUIRequirementsPanel* GUIRequirementsPanel::requirementsPanel(int width) {
    return engine::create<GUIRequirementsPanel>(width);
}

GUIRequirementsPanel::GUIRequirementsPanel(int width) : GUIFrame(width, 0) {
    setIsAutoHeight(true)
        ->setClientMargin(56, 4, 4, 4)
        ->setLayoutAnchor(Place::BottomLeft)
        ->setLayout(Column, 2);
    const auto rule = [this](const std::string& text) {
        return createText(text, getClientWidth(), Left, Font::small());
    };
    GUILabel* const title =
        createText(TRANSLATE("Требования для использования и отображения мет из рюкзака") + ":",
                   getClientWidth(), Left, Font::smallBold());
    title->setColor(RuleRed);
    stack(this, {title, GUIFrame::frame(0, 2),
                 rule("1. " + TRANSLATE("Мета должна подходить к гнезду, имеющемуся на предмете")),
                 rule("2. " + TRANSLATE("Мета должна быть такого же класса, как и предмет")),
                 rule("3. " + TRANSLATE("Уровень меты должен быть меньше или равен уровню предмета"))});
}

// A slot

GUIEnchantCell* GUIEnchantCell::enchantCell(const std::string& background, const EnchantSlot& slot) {
    return engine::create<GUIEnchantCell>(background, slot);
}

GUIEnchantCell::GUIEnchantCell(const std::string& background, const EnchantSlot& slot)
    : GUICell(background, ItemPlace::EnchantSlot), code(slot.code) {
    const auto addInMiddle = [this](GUISprite* picture) {
        picture->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
        addWidget(picture);
        return picture;
    };
    addInMiddle(GUILazySprite::lazySprite(slot.backPicture));
    if (user().isSlotWithQuestionMark(ItemPlace::EnchantSlot, code))
        questionMark = addInMiddle(GUISprite::spriteWithName("static/data/gui/slots/smallQuestionIcon.png"));
}

void GUIEnchantCell::setData(long enchantTplId, bool isPending) {
    pending = isPending;
    setCell(enchantTplId);
}

void GUIEnchantCell::hideQuestionMark() {
    if (questionMark) questionMark->setIsVisible(false);
    user().saveSlotWithoutQuestionMark(ItemPlace::EnchantSlot, code);
}

void GUIEnchantCell::setIsEnabled(bool enabled) {
    GUICell::setIsEnabled(enabled);
    setIconColor(grey(pending || !enabled ? 128 : 255));
}

void GUIEnchantCell::setIsTouched(bool touched) {
    GUICell::setIsTouched(touched);
    setIconColor(grey(getIsTouched() ? (pending ? 64 : 196) : (pending ? 128 : 255)));
}

// An item with its slots

GUIEnchantedItem* GUIEnchantedItem::enchantedItem() { return engine::create<GUIEnchantedItem>(); }

GUIEnchantedItem::GUIEnchantedItem()
    : GUIFrame(225, 188),
      cell(GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", "")),
      firstRow(GUIFrame::row()),
      secondRow(GUIFrame::row()) {
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    cell->setPosition(getWidth() - Margin, getHeight() - Margin, Place::Right | Place::Top);
    addWidget(cell);
    GUIFrame* const rows = GUIFrame::column(0, Place::Left);
    stack(rows, {secondRow, firstRow});
    rows->setPosition(Margin, Margin, Place::BottomLeft);
    addWidget(rows);
}

long GUIEnchantedItem::getItemTplId() const { return cell->getItemTplId(); }

void GUIEnchantedItem::clearItem() {
    cell->clearCell("");
    shown.clear();
    firstRow->removeAllWidgets();
    secondRow->removeAllWidgets();
}

/// The slots stay while nothing in them changes: one may be under the player's finger.
void GUIEnchantedItem::setData(const ItemData& item, const EnchantsInfo& pending, GUIWidget* delegate) {
    const ItemTpl* const article = item.getArticle();
    const EnchantsInfo& applied = item.getEnchantsInfo();
    Enchants wanted{applied.enchants, applied.enchants2, pending.enchants, pending.enchants2};
    if (article && article->id == getItemTplId() && wanted == shown) return;
    clearItem();
    if (!article) return;
    shown = std::move(wanted);
    cell->setItem(article->id);
    cell->setIsEnchantsVisible(false);
    const auto* const group = World::sharedInstance()->enchantSlotGroups.get(article->enchantSlotGroupId);
    if (!group) return;
    fillCells(firstRow, *group, applied.enchants, pending.enchants, delegate, FirstSet);
    if (cell->getIsTwoHanded())
        fillCells(secondRow, *group, applied.enchants2, pending.enchants2, delegate, SecondSet);
}

void GUIEnchantedItem::fillCells(GUIFrame* row, const EnchantSlotGroup& group, const AmfMap<long>& applied,
                                 const AmfMap<long>& pending, GUIWidget* delegate, int id) {
    for (const auto& [index, code] : group.slots) {
        const EnchantSlot* const slot = World::sharedInstance()->enchantSlots.get(code);
        if (!slot) continue;
        GUIEnchantCell* const made =
            GUIEnchantCell::enchantCell("static/data/gui/bottom/bottom_cell.png", *slot);
        made->setDelegate(delegate, id);
        const long enchant = findEnchant(applied, code);
        made->setData(enchant ? enchant : findEnchant(pending, code), !enchant && findEnchant(pending, code));
        made->setIsEnabled(true);
        row->addWidget(made);
    }
}

long findEnchant(const AmfMap<long>& enchants, const std::string& slotCode) {
    const long* const enchant = enchants.get(slotCode);
    return enchant ? *enchant : 0;
}

// The bonuses

GUIEnchantedStats* GUIEnchantedStats::enchantedStats(int width) {
    return engine::create<GUIEnchantedStats>(width);
}

GUIEnchantedStats::GUIEnchantedStats(int width) : GUIFrame(width, 0) {
    setIsAutoHeight(true)->setLayout(Column);
}

void GUIEnchantedStats::setData(const ItemData& item, const EnchantsInfo& pending) {
    removeAllWidgets();
    fillEnchantsStats(this, item, pending);
}

namespace {

void addEnchantInfo(GUIFrame* frame, const ItemTpl& enchant, bool isPending) {
    using Table = GUISkillsFrame;
    const int flags = Table::WithPlus | Table::Bold | (isPending ? Table::Dimmed : 0) |
                      (checkEnchantAttr(enchant.enchantAttrRequirements) ? 0 : Table::InRed);
    Table* const table = Table::skillsFrame(frame->getClientWidth());
    table->setClientMargin(2, 2, 2, 2);
    table->setSkills(enchant.skills, "", flags, 0);
    frame->addWidget(table, 0, frame->getWidgetCount());
}

void fillEnchantsFrame(GUIFrame* frame, const AmfMap<long>& enchants, bool isPending) {
    for (const auto& [slot, id] : enchants) {
        if (const ItemTpl* enchant = World::sharedInstance()->itemTpls.get(id))
            addEnchantInfo(frame, *enchant, isPending);
    }
}

}  // namespace

void fillEnchantsStats(GUIFrame* frame, const ItemData& item, const EnchantsInfo& pending) {
    const EnchantsInfo& applied = item.getEnchantsInfo();
    fillEnchantsFrame(frame, pending.enchants, true);
    fillEnchantsFrame(frame, pending.enchants2, true);
    fillEnchantsFrame(frame, applied.enchants, false);
    fillEnchantsFrame(frame, applied.enchants2, false);
}

bool checkEnchantAttr(const AmfMap<long>& requirements) {
    return std::ranges::all_of(requirements, [](const auto& it) {
        const long value = long(user().getAttr(it.first));
        return value != 0 && value >= it.second;
    });
}

// All of it

GUIEnchantsLeftPanel* GUIEnchantsLeftPanel::enchantsLeftPanel(int width) {
    return engine::create<GUIEnchantsLeftPanel>(width);
}

GUIEnchantsLeftPanel::GUIEnchantsLeftPanel(int width) : GUIFrame(width, 0) {
    setIsAutoHeight(true)->setClientMargin(10, 2, 10, 2)->setLayout(Column, 2);
    item = GUIEnchantedItem::enchantedItem();
    stats = GUIEnchantedStats::enchantedStats(getClientWidth());
    stack(this, {item, createLabel(TRANSLATE("Характеристики") + ":", ButtonBrown), stats});
}

void GUIEnchantsLeftPanel::setData(const ItemData& newItem, const EnchantsInfo& pending) {
    item->setData(newItem, pending, this);
    stats->setData(newItem, pending);
}

void GUIEnchantsLeftPanel::reset() {
    selection = {};
    item->clearItem();
    stats->removeAllWidgets();
}

void GUIEnchantsLeftPanel::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    auto* const slot = dynamic_cast<GUIEnchantCell*>(sender);
    MainGUI* const screen = World::sharedInstance()->gui();
    if (action != Click || !slot || !screen) return;
    selection = {id == GUIEnchantedItem::FirstSet ? 1 : 2, slot->getItemTplId(), slot->getIsPending()};
    slot->hideQuestionMark();
    slot->isEmptyCell() ? screen->openRecommendedEnchantsWindow(slot->getSlotCode(), item->getItemTplId())
                        : screen->showItemInfo(ItemPlace::EnchantSlot, slot->getItemTplId(), {}, {});
}
