#include "game/windows/professions/farm/farm_require_item_cell.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/button.h"
#include "game/gui/kit/fit_text.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/offer_buttons.h"
#include "game/windows/items/item_place.h"
#include "game/windows/professions/farm/farm_deeds.h"
#include "game/windows/professions/farm/farm_item_cell.h"
#include "game/windows/professions/farm/farm_seed_window.h"

namespace {

void closeSeedWindow() {
    if (GUIFarmSeedWindow* const window = screen().getFarmSeedWindow()) window->close();
}

}  // namespace

// The button

GUIFarmUseButton::GUIFarmUseButton(int width)
    : skin(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Button::greenGreenShadowH42())) {
    addTileset(skin);
    setWidthAndHeight(width, skin->getTilesetHeight());
    setLayout(Row);
    constexpr int Edges = 2;
    GUISprite* const icon = GUISprite::spriteWithName("static/data/gui/iteminfo/buttons/icon_use.png");
    GUILabel* const caption = GUILabel::labelWithString("", Gui::Default::Font::smallGradient());
    Gui::Kit::fitText(*caption, TRANSLATE("Исп."), width - 2 * Edges);
    // A longer word takes the place of the hand.
    if (icon->getWidth() + caption->getWidth() <= width - 2 * Edges) addWidget(icon);
    addWidget(caption);
}

void GUIFarmUseButton::setIsEnabled(bool enabled) {
    GUIFrame::setIsEnabled(enabled);
    tint();
}

void GUIFarmUseButton::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    tint();
}

void GUIFarmUseButton::tint() {
    const uint8_t light = !getIsEnabled() ? 127 : getIsTouched() ? 192 : 255;
    skin->setColor({light, light, light});
}

// The offer

GUIFarmRequireItemCell::GUIFarmRequireItemCell(long farmPointId, long itemTplId, long recordId,
                                               bool isImprove)
    : farmPointId(farmPointId),
      itemTplId(itemTplId),
      recordId(recordId),
      isImprove(isImprove),
      cell(engine::create<GUIFarmItemCell>(ItemPlace::Bag)) {
    setLayout(Column, 2)->setIsAutoWidth(true)->setIsAutoHeight(true);
    addWidget(cell, 1);
}

void GUIFarmRequireItemCell::refresh(bool isLocked) {
    cell->setItemWithReq(itemTplId, 1, ItemPlace::Bag);
    const bool isOwned = cell->getQuantity() >= 1;
    cell->setIsVisibleQuantityLabel(isOwned);
    if (!button || isOwned != !offer) showButton(isOwned);
    if (offer) offer->updateWidgets();
    button->setIsEnabled(!isLocked);
    cell->setLock(isLocked);
}

void GUIFarmRequireItemCell::showButton(bool isOwned) {
    if (button) removeWidget(button, true, true);
    offer =
        isOwned ? nullptr : createGuiItemVariantButtonFrame(itemTplId, cell->getNpcItem(), ItemPlace::Bag);
    button = offer;
    if (isOwned) {
        button = engine::create<Gui::Button::ActionAdapter::Widget<GUIFarmUseButton>>([this] { use(); },
                                                                                      cell->getWidth());
    }
    addWidget(button, 0, 1);
}

void GUIFarmRequireItemCell::setMarked(bool marked) {
    cell->setMarked(marked, [this] { use(); });
}

void GUIFarmRequireItemCell::use() { isImprove ? FarmDeeds::improve(farmPointId, recordId) : sow(); }

void GUIFarmRequireItemCell::sow() {
    if (FarmDeeds::isTaken(farmPointId)) return askToAttack(farmPointId, recordId);
    FarmDeeds::sow(farmPointId, recordId, false);
    closeSeedWindow();
}

void GUIFarmRequireItemCell::askToAttack(long farmPointId, long seedId) {
    GUIAlertButtonWithTag yes(TRANSLATE("Да"), "Green");
    yes.callback = [=] {
        if (FarmDeeds::isTaken(farmPointId)) FarmDeeds::sow(farmPointId, seedId, true);
        closeSeedWindow();
    };
    screen().showAlert(TRANSLATE("Внимание"), TRANSLATE("Место добычи уже занято. Хотите атаковать?"),
                       {yes, GUIAlertButtonWithTag(TRANSLATE("Нет"), "Red")});
}
