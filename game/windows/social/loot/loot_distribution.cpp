#include "game/windows/social/loot/loot_distribution.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/events/party.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_heading.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/social/loot/party_item.h"
#include "game/windows/social/loot/party_loot_dialog.h"

using namespace Gui::Kit;

namespace {

constexpr int Width = 300;

}  // namespace

GUILootDistribution* GUILootDistribution::createLootDistribution() {
    return engine::create<GUILootDistribution>();
}

GUILootDistribution::GUILootDistribution() : Showing(Titled), content(column(5)) {
    setTitle(TRANSLATE("Распределение"), Centre);
    content->setClientMargin(5, 5, 5, 5);
    setLayoutAnchor(Place::Centre)->setLayout(Column)->setIsAutoWidth(true)->setIsAutoHeight(true);
    addWidget(content);
    setPositionToWinCenter(this, Place::Centre);
    follow({EvtPartyChanged, EvtPartyItemInfo, EvtPartyItemDrop});
}

void GUILootDistribution::openWithData(const std::string& receiverNick, const ItemData& item, long count) {
    if (!item.getArticle()) return;
    nick = receiverNick;
    itemId = item.getId();
    showContent(item, int(count), 1);
    open();
}

void GUILootDistribution::showContent(const ItemData& item, int count, int chosen) {
    content->removeAllWidgets();
    chooser = GUIItemCount::itemCount(Width);
    chooser->initItemCount(0, 0, count, chosen);
    GUIFrame* const buttons = row(10);
    buttons->addWidget(
        createColorButton(TRANSLATE("Распределить"), "Green", [this] { give(chooser->getCount()); }));
    buttons->addWidget(createColorButton(Vesko::format(TRANSLATE("Все") + "(%1%)", count), "Green",
                                         [this] { give(chooser->getMaxCount()); }));
    buttons->addWidget(createColorButton(TRANSLATE("Отменить"), "Red", [this] { close(); }));
    stack(content, {createItemHeading(*item.getArticle(), Width), createSeparator(Width), chooser,
                    createSeparator(Width), buttons});
}

/// The thing, its receiver or the right to hand it out may be gone by now.
void GUILootDistribution::fill() {
    const PartyItem* const item = user().getPartyItemById(itemId);
    const auto& members = user().party.members;
    const bool isMember = std::ranges::find(members, nick, &BaseUser::nick) != members.end();
    if (!item || !isMember || !user().isMePartyLeader()) return close();
    const int count = int(lootShareOf(*item).value_or(LootShare()).count);
    if (count != chooser->getMaxCount()) showContent(*item, count, chooser->getCount());
}

/// It stays until the pieces are on their way: else he believes that they are.
void GUILootDistribution::give(int count) {
    GUIPartyLootDialog* const loot = World::sharedInstance()->gui()->getPartyLootDialog();
    if (loot && loot->give(itemId, count, nick)) close();
}
