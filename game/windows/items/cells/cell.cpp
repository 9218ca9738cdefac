/*
 * Draws an item as a stack of widgets: background, icon, labels, enchant marks and, when asked
 * for, an overlay and a selection frame. setCell() looks the template up and derives the picture,
 * the two-handed state and the marks from it; clearCell() takes them away again. The icon may
 * arrive later than the call that asked for it, and onWidgetAction() then shows it. Whatever
 * changes a size or a text ends in refreshContentSize(), which fits and places the parts anew.
 */
#include "game/windows/items/cells/cell.h"

#include <GLES/gl.h>

#include <algorithm>

#include "game/app/world.h"
#include "game/core/image.h"
#include "game/core/utils.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/fight/fight_model.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/windows/items/cells/enchant_slot.h"

using namespace Gui::Kit;

namespace {

constexpr engine::Rgb White{255, 255, 255}, Touched{196, 196, 196}, Unavailable{128, 128, 255};
constexpr int IconMargin = 4, QuantityRight = 8, QuantityBottom = 4, MarkSpace = -2;
/// Marks with a lower order stand further left; a frame puts higher ones first.
constexpr long FirstMark = 1000;

// Marks and the cooldown share a depth above the quantity; the overlay and the selection lie over
// all of them.
enum Depth { Background, Icon, Quantity, Marks, Overlay = 9, Selection };

/// As large as the room allows, in its middle.
void fit(GUISprite& picture, const GUIWidget& cell, int margin) {
    const float width = picture.getSpriteWidth(), height = picture.getSpriteHeight();
    // A picture that isn't loaded yet may have no size, and there is nothing to divide by.
    // Otherwise the smaller ratio wins, so nothing sticks out: 128 x 64 in a cell of 68 x 68 with
    // a margin of 4 gets min(64 / 128, 64 / 64) = 0.5.
    if (width > 0 && height > 0) {
        picture.setSpriteScale(
            std::min((cell.getWidth() - margin) / width, (cell.getHeight() - margin) / height));
    }
    picture.setPosition(cell.getWidth() / 2, cell.getHeight() / 2, Place::Centre);
}

void setPicture(GUISprite*& picture, GUIFrame& cell, const std::string& path, int depth) {
    // The pointer is also the sign that the picture is shown, so a second call adds nothing.
    if (picture) return;
    picture = GUISprite::spriteWithName(path);
    cell.addWidget(picture, depth);
}

void removePicture(GUISprite*& picture, GUIFrame& cell) {
    if (!picture) return;
    cell.removeWidget(picture, true, true);
    // Must be null again: isOverlayShown() and isSelectionShown() test the pointer, and the next
    // show call creates a new sprite only then.
    picture = nullptr;
}

}  // namespace

const std::string& GUICell::defaultOverlayImageFileName() {
    static const std::string path = "static/data/gui/userInfo/item_info_overlay.png";
    return path;
}

GUICell* GUICell::cell(const std::string& background, const std::string& place, const std::string& overlay) {
    return engine::create<GUICell>(background, place, overlay);
}

GUICell::GUICell(const std::string& backgroundPath, const std::string& place, const std::string& overlayPath)
    : place(place),
      overlayPath(overlayPath),
      background(GUISprite::spriteWithName(backgroundPath)),
      icon(GUILazySprite::lazySprite("")),
      quantityLabel(createLabel("", White, Gui::Default::Font::smallOutlined())),
      cooldownLabel(createLabel("", White, Gui::Default::Font::smallOutlined())) {
    icon->setSpriteBlendFunc({GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA});
    // Makes the icon report to onWidgetAction() when its image has come.
    icon->setDelegate(this, 0);
    icon->setIsTransparent(true);
    addWidget(background, Background);
    addWidget(icon, Icon);
    addWidget(quantityLabel, Quantity);
    addWidget(cooldownLabel, Marks);
    // Comes after the icon and the labels are made, because it places them through
    // refreshContentSize().
    setBackground(backgroundPath, 1);
    GUICell::setIsEnabled(false);
}

// What it shows.

const ItemTpl* GUICell::getArticle() const { return World::sharedInstance()->itemTpls.get(getItemTplId()); }

long GUICell::getPlaceId() const {
    return World::sharedInstance()->getFightConstValue("spellSrcType", getPlace());
}

void GUICell::setCell(long newItemTplId) {
    const World& world = *World::sharedInstance();
    // Compared before the id is overwritten. For the same item the marks are left alone, so rows
    // that a derived class got from getEnchantRow() stay valid.
    const bool isNew = itemTplId != newItemTplId;
    itemTplId = newItemTplId;
    if (const ItemTpl* article = getArticle()) {
        // Has to be known before setupEnchantSlots(), which builds a second row of marks for
        // two-handed weapons.
        twoHanded = article->weaponType == world.getEnum("weaponType", "doubleHand");
        const std::string& picture = twoHanded && wPicture ? article->wPicture : article->picture;
        if (icon->getPath() != picture) setIcon(picture, Image::m_retina);
        setIsEnabled(true);
    }
    if (isNew) setupEnchantSlots();
}

void GUICell::clearCell(const std::string& newPlace) {
    place = newPlace;
    hideCooldown();
    // The place and the cooldown change even if the cell was empty already; the rest would have
    // nothing to clear.
    if (itemTplId == 0) return;
    setIcon("", false);
    // The id must be 0 before setupEnchantSlots() runs, or the marks of the old item would be
    // built again.
    itemTplId = 0;
    quantity = 0;
    quantityLabel->setString("");
    setIsEnabled(false);
    setupEnchantSlots();
}

void GUICell::setupEnchantSlots() {
    if (enchants) removeWidget(enchants, true, true);
    enchants = nullptr;
    const World& world = *World::sharedInstance();
    const ItemTpl* const article = getArticle();
    const auto* const group = article ? world.enchantSlotGroups.get(article->enchantSlotGroupId) : nullptr;
    if (!group || group->slots.empty()) return;

    enchants = GUIFrame::column(0, Place::Left);
    // A new frame takes over the setting, so marks that were hidden stay hidden when the item
    // changes.
    enchants->setIsVisible(enchantsVisible);
    for (int set = 1; set <= (twoHanded ? 2 : 1); ++set) {
        GUIFrame* const row = GUIFrame::row(MarkSpace);
        for (const auto& [index, code] : group->slots) {
            const EnchantSlot* const slot = world.enchantSlots.get(code);
            // The order is turned round for the frame: 1 becomes 999 and 3 becomes 997, so 1
            // stands first. A slot that the tables don't know counts as 0 and comes before both.
            row->addWidget(GUIEnchantSlot::enchantSlot(code), 0, int(FirstMark - (slot ? slot->order : 0)));
        }
        enchants->addWidget(row);
    }
    enchants->setPosition(1, 2, Place::BottomLeft);
    addWidget(enchants, Marks);
}

GUIFrame* GUICell::getEnchantRow(int set) const {
    // Sets are counted from 1, the rows in the frame from 0.
    return enchants ? enchants->getWidget<GUIFrame>(set - 1) : nullptr;
}

void GUICell::setQuantity(int count) {
    // After clearCell() the quantity is 0 but the label is empty, so a count of 0 must still be
    // written then.
    if (quantity == count && !quantityLabel->getString().empty()) return;
    quantity = count;
    quantityLabel->setString(Utils::itoa(count));
    refreshContentSize();
}

void GUICell::setIsVisibleQuantityLabel(bool visible) { quantityLabel->setIsVisible(visible); }

void GUICell::setIsEnchantsVisible(bool visible) {
    enchantsVisible = visible;
    if (enchants) enchants->setIsVisible(visible);
}

// Its look.

void GUICell::setBackground(const std::string& path, float scale) {
    background->setSprite(path);
    background->setSpriteScale(scale);
    background->setSpriteAntiAlias(scale != 1);
    // Read after the scale is set, as the cell takes its size from the background. With an empty
    // path the size that the owner gave is kept.
    if (!path.empty()) setWidthAndHeight(background->getWidth(), background->getHeight());
    refreshContentSize();
}

void GUICell::setIcon(const std::string& path, bool retina) {
    icon->loadImage(path, retina);
    // An image that is still on its way has no texture, so the icon stays hidden until
    // onWidgetAction() shows it.
    icon->setIsVisible(icon->getTexture() != nullptr);
    refreshContentSize();
}

void GUICell::setIconAntiAlias(bool on) { icon->setSpriteAntiAlias(on); }
void GUICell::setIconColor(const engine::Rgb& color) { icon->setSpriteColor(color); }

void GUICell::refreshContentSize() {
    fit(*icon, *this, IconMargin);
    if (overlay) fit(*overlay, *this, IconMargin);
    if (selection) fit(*selection, *this, 0);
    quantityLabel->setPosition(getWidth() - QuantityRight, QuantityBottom, Place::Right | Place::Bottom);
    cooldownLabel->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
}

void GUICell::setWidthAndHeight(int width, int height) {
    GUIFrame::setWidthAndHeight(width, height);
    refreshContentSize();
}

void GUICell::showOverlay(const engine::Rgb& color) {
    setPicture(overlay, *this, overlayPath, Overlay);
    // Outside the check in setPicture(), so a call while the overlay is shown gives it the new
    // colour.
    overlay->setSpriteColor(color);
    refreshContentSize();
}

void GUICell::hideOverlay() { removePicture(overlay, *this); }

void GUICell::showSelection() {
    setPicture(selection, *this, "static/data/gui/quests/cellSelectedFrame.png", Selection);
    selection->setAnimHilight(true);
    refreshContentSize();
}

void GUICell::hideSelection() { removePicture(selection, *this); }

// Whether it can be used.

void GUICell::setIsAvailable(bool value) {
    available = value;
    setIconColor(available ? White : Unavailable);
}

void GUICell::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    // An unavailable cell keeps its tint while it is touched and after it is let go.
    if (available) setIconColor(getIsTouched() ? Touched : White);
}

void GUICell::showCooldown(long rounds) {
    cooldownLabel->setString(Utils::itoa(int(rounds)));
    refreshContentSize();
}
void GUICell::hideCooldown() { cooldownLabel->setString(""); }

long GUICell::getCooldownRound() const {
    const ItemTpl* const article = getArticle();
    if (!article) return 0;
    long last = 0;
    // The group that is blocked longest decides: with rounds 4 and 7 the result is 7, and
    // checkIsCooldown() is true for round 6 and false for round 7.
    for (const auto& [group, rounds] : article->spellGroup)
        last = std::max(last, FightModel::shared()->getSpellGroupRound(group));
    return last;
}

void GUICell::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    // Only an image set on the icon with a nonzero param counts. The icon is fitted again because
    // its size is known only now.
    if (sender != icon || action != ImageSet || !param) return;
    icon->setIsVisible(true);
    refreshContentSize();
}
