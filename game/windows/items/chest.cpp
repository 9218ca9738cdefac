/*
 * Lays out the chest window: the bag, a separator, and two chest panels of which one is visible at
 * a time. Opening looks up the house, chooses the panel by whether the house is a clan's, and
 * gives the same house to the bag and to that panel.
 */
#include "game/windows/items/chest.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/gui/widgets/separator.h"
#include "game/windows/items/chest_bag.h"
#include "game/windows/items/chest_panel.h"
#include "game/windows/items/clan_chest_panel.h"

GUIChest* GUIChest::chest() { return engine::create<GUIChest>(); }

GUIChest::GUIChest()
    : GUIWindow2(Big),
      bag(GUIChestBag::chestBag()),
      ownChest(GUIChestPanel::chestPanel()),
      clanChest(GUIClanChestPanel::clanChestPanel()) {
    setIsStayAlone(true);
    setSuperTitle(TRANSLATE("Сундук"));
    setCastShadow(true);
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Row);
    setIsAutoWidth(true)->setIsAutoHeight(true);
    clanChest->setIsVisible(false);
    addWidget(bag);
    addWidget(GUISeparator::createWithImage("static/data/gui/panels/defaultV.png", bag->getHeight(), true));
    addWidget(ownChest)->addWidget(clanChest);
}

void GUIChest::openWithData(long houseId, const std::string& title) {
    const House* const house = World::sharedInstance()->houses.get(houseId);
    // Closing comes before the check, so an unknown house also takes away the window of the
    // previous one.
    close();
    if (!house) return;
    setSuperTitle(title.empty() ? TRANSLATE("Сундук") : title);
    bag->openHouse(houseId);
    ownChest->setIsVisible(!house->clan);
    clanChest->setIsVisible(house->clan);
    house->clan ? clanChest->openHouse(houseId) : ownChest->openHouse(houseId);
    // Centred only after the panels are switched, because the window's size follows what it
    // contains.
    setPositionToWinCenter(this, Place::Centre);
    open();
}
