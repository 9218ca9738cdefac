#include "game/windows/character/collections/collection_items.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/collections.h"
#include "game/data/money.h"
#include "game/data/npcs.h"
#include "game/events/records/item_data.h"
#include "game/model/user_vo.h"
#include "game/net/replies.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"

namespace {

constexpr engine::Rgb Grey{128, 128, 128};

}  // namespace

long countForCollection(long itemTplId) {
    const long inBag = countItems(itemTplId, ItemPlace::Bag);
    return inBag > 0 ? inBag : countItems(itemTplId, ItemPlace::Collections);
}

void handInCollection(long collectionId) {
    awaitReply(Vesko::Network::Default::Request::exchangeCollection(collectionId), [=](const Reply& reply) {
        if (reply.isAccepted())
            Model::sharedInstance()->scheduleEvent(EvtCollectionChanged, {{"collectionId", collectionId}});
    });
}

GUICollectionItems* GUICollectionItems::collectionItems(const Collection* collection,
                                                        const std::string& cellPicture) {
    return engine::create<GUICollectionItems>(collection, cellPicture);
}

GUICollectionItems::GUICollectionItems(const Collection* collection, const std::string& cellPicture)
    : collection(collection), cellPicture(cellPicture) {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row, 2);
    follow({EvtUserEntered, EvtBagChanged, EvtItemDropped});
    GUICollectionItems::fill();
}

void GUICollectionItems::fill() {
    removeAllWidgets();
    isComplete = true;
    if (!collection) return;
    for (const auto& [position, id] : collection->items) {
        const long count = countForCollection(id);
        isComplete = isComplete && count > 0;
        GUICell* const cell = GUICell::cell(cellPicture, "");
        cell->setCell(id);
        cell->setQuantity(int(count));
        cell->setIsVisibleQuantityLabel(count > 1);
        if (count < 1) cell->showOverlay(Grey);
        cell->setDelegate(this, GUIItemCell::DelegateId);
        addWidget(cell);
    }
}

void GUICollectionItems::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    const auto* const cell = dynamic_cast<GUICell*>(sender);
    if (id == GUIItemCell::DelegateId && action == Click && cell) {
        World::sharedInstance()->gui()->showItemInfo(cell->getPlace(), cell->getItemTplId(), ItemData(),
                                                     NpcItem());
    }
}
