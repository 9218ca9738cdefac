#include "game/windows/items/recommended_items_window.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/windows/character/notices/item_pack.h"

using namespace Gui::Kit;
namespace Packing = Gui::Item::Packing;

namespace {

constexpr int Width = 356, ListHeight = 180;

}  // namespace

GUIRecommendedItemsWindow* GUIRecommendedItemsWindow::createRecommendedWindow() {
    return engine::create<GUIRecommendedItemsWindow>();
}

GUIRecommendedItemsWindow::GUIRecommendedItemsWindow()
    : GUIWindow2(Titled),
      slotLabel(createLabel("", Brown, Gui::Default::Font::hugeBold())),
      list(GUIListPanel::listPanel(false)),
      ribbon(GUISprite::spriteWithName("static/data/gui/quests/ribbonOrange.png")),
      banner(GUISprite::spriteWithName(World::sharedInstance()->localizedResource("gui/bestEquipment.png"))),
      packer(Packing::Detail::getItemGroupPtrByItemTplPtr,
             [this](const ItemGroup* group, const Packing::ItemTplPtrRange& items) {
                 return Gui::Levelup::setupItemPack(list, group, items);
             }) {
    setIsCloseButton(false);
    setIsAutoHeight(true)->setLayout(Column)->setWidth(Width);
    list->setListSpace(4);
    GUIFrame* const content = GUIFrame::column(10);
    content->setClientMargin(0, 10, 0, 20);
    stack(content, {slotLabel, list, createYellowButton(TRANSLATE("Закрыть"), [this] { close(); })});
    addWidget(content);
    for (GUISprite* decor : {ribbon, banner}) {
        decor->setIsPined(true);
        addWidget(decor, 1);
    }
}

void GUIRecommendedItemsWindow::openWithSlots(const std::vector<const Slot*>& slots) {
    if (slots.empty()) return;
    World& world = *World::sharedInstance();
    std::vector<const ItemTpl*> items;
    for (const auto& advice : world.getBestAmunitionForSlots(slots)) {
        if (const ItemTpl* item = world.itemTpls.get(advice.itemTplId)) items.push_back(item);
    }
    slotLabel->setString(slots.front()->getTitle());
    list->clearList();
    list->setWidthAndHeight(Width - 30, ListHeight);
    packer(items);
    list->setWidthAndHeight(Width - 30, std::min(list->getContentHeight(), ListHeight));
    ribbon->setPosition(getClientWidth() / 2, getClientHeight() + 60, Place::CentreX | Place::Top);
    banner->setPosition(getClientWidth() / 2, getClientHeight() + 45, Place::CentreX | Place::Top);
    setPositionToWinCenter(this, Place::Centre);
    open();
}
