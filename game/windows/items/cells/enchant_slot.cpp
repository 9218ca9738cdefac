/*
 * Shows one enchant slot as a small picture with a gem on top, which setData() reveals and tints
 * by the enchantment's quality.
 */
#include "game/windows/items/cells/enchant_slot.h"

#include "game/app/world.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/widgets/sprite.h"

namespace {

constexpr float Size = 12;  // small enough for a row of them in a cell

GUISprite* createPicture(const char* path) {
    GUISprite* const picture = GUISprite::spriteWithName(path);
    picture->setSpriteAntiAlias(true);
    // A picture 48 wide gets the scale 12 / 48 = 0.25; the test keeps a width of 0 out of the
    // division.
    if (picture->getSpriteWidth() > 0) picture->setSpriteScale(Size / picture->getSpriteWidth());
    return picture;
}

}  // namespace

GUIEnchantSlot* GUIEnchantSlot::enchantSlot(const std::string& slotName) {
    return engine::create<GUIEnchantSlot>(slotName);
}

GUIEnchantSlot::GUIEnchantSlot(const std::string& slotName)
    : slotName(slotName), gem(createPicture("static/data/gui/iteminfo/meta.png")) {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    addWidget(createPicture("static/data/gui/iteminfo/meta_slot.png"));
    gem->setIsPined(true);
    gem->setIsVisible(false);
    // The slot picture is added before this, so that the frame has its size when the gem is
    // centred in it.
    gem->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    addWidget(gem, 1);
}

void GUIEnchantSlot::setData(long tplId) {
    gem->setIsVisible(tplId != 0);
    const World& world = *World::sharedInstance();
    const ItemTpl* const enchant = world.itemTpls.get(tplId);
    // An unknown template or quality leaves the gem's colour as it was.
    if (const Quality* quality = enchant ? world.qualities.get(enchant->quality) : nullptr)
        gem->setSpriteColor(quality->getColor());
}
