/*
 * Draws an item cell with a plate that sets owned against needed pieces, and a tick or cross on
 * its corner. Counting comes first: updateItemsCount() stores the quantity, and hasEnough() then
 * picks the pictures of plate and icon. Both are rebuilt rather than altered. The constructor
 * makes only the plate; the icon appears with refresh() or showConditionIcon(true).
 */
#include "game/windows/items/cells/cell_for_collections.h"

#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/windows/items/item_place.h"

namespace {

constexpr int PlateDepth = 10, IconDepth = 19, TextBottom = 3;

std::string picture(const char* name) { return std::string("static/data/gui/userInfo/") + name + ".png"; }

}  // namespace

GUICellForCollections* GUICellForCollections::cell(long itemTplId, long neededCount, const std::string& place,
                                                   const std::string& background) {
    return engine::create<GUICellForCollections>(itemTplId, neededCount, place, background);
}

GUICellForCollections::GUICellForCollections(long itemTplId, long neededCount, const std::string& place,
                                             const std::string& background)
    : GUIItemCell(background, place) {
    setCell(itemTplId);
    setIsVisibleQuantityLabel(false);  // the plate tells it
    // Has to precede updateItemsCount(), which reads it for the plate's picture and text.
    setRequiredCount(int(neededCount));
    updateItemsCount();
}

void GUICellForCollections::refresh() {
    updateItemsCount();
    updateConditionIcon();
    updateConditionOverlay();
}

void GUICellForCollections::updateItemsCount() {
    long count = countItems(getItemTplId(), ItemPlace::Bag);
    // With 2 in the bag and 1 in collections, a professions cell counts 3; at any other place it
    // counts 2.
    if (getPlace() == ItemPlace::Professions) count += countItems(getItemTplId(), ItemPlace::Collections);
    setQuantity(int(count));

    if (plate) removeWidget(plate, true, true);
    GUISprite* const back = GUISprite::spriteWithName(
        picture(hasEnough() ? "item_info_counter_back_good" : "item_info_counter_back"));
    plate = GUIFrame::frame(back->getWidth(), back->getHeight());
    plate->addWidget(back);
    GUILabel* const text =
        Gui::Kit::createLabel(buildProgressText(), {255, 255, 255}, Gui::Default::Font::microOutlined());
    text->setPosition(plate->getWidth() / 2, TextBottom, Place::CentreX | Place::Bottom);
    plate->addWidget(text, 1);
    plate->setPosition(getWidth() / 2 - plate->getWidth() / 2, 0, Place::BottomLeft);
    addWidget(plate, PlateDepth);
}

std::string GUICellForCollections::buildProgressText() const {
    return std::to_string(getQuantity()) + "/" + std::to_string(getRequiredCount());
}

void GUICellForCollections::updateConditionIcon() {
    // showConditionIcon(true) returns at once when there is an icon, so the old one is taken off
    // first to get the picture for the new count.
    showConditionIcon(false);
    showConditionIcon(true);
}

void GUICellForCollections::showConditionIcon(bool show) {
    if (show == (icon != nullptr)) return;
    if (!show) {
        removeWidget(icon, true, true);
        icon = nullptr;
        return;
    }
    icon = GUISprite::spriteWithName(picture(hasEnough() ? "userinfo_v" : "userinfo_x"));
    // Centres the icon on the lower right corner: in a cell 60 wide, one of 16 by 16 starts at 52,
    // -8.
    icon->setPosition(getWidth() - icon->getWidth() / 2, -icon->getHeight() / 2, Place::BottomLeft);
    addWidget(icon, IconDepth);
}
