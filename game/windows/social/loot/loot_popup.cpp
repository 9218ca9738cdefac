#include "game/windows/social/loot/loot_popup.h"

#include <algorithm>
#include <ranges>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/players/chat_user.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/events/party.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/social/loot/party_item.h"
#include "game/windows/social/loot/party_loot_dialog.h"

using namespace Gui::Kit;

namespace {

constexpr int Width = 280, RowHeight = 50;

}  // namespace

GUILootPopup* GUILootPopup::create() { return engine::create<GUILootPopup>(); }

GUILootPopup::GUILootPopup() : arrow(column()), membersFrame(column()), members(membersFrame) {
    setIsMoveTopSelected(true);
    setIsTransparent(false);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::Bottom);
    setLayout(Row, -1);
    GUISprite* const picture = GUILazySprite::lazySprite("static/data/gui/panels/ActionsMenuTriangle.png");
    picture->setSpriteScaleX(-1);
    arrow->addWidget(picture);

    GUIFrame* const panel = column(10);
    panel->setClientMargin(10, 10, 10, 10);
    panel->addTileset(
        Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    GUILabel* const question =
        createLabel(TRANSLATE("Укажите получателя") + ":", Brown, Gui::Default::Font::normal());
    stack(panel, {question, createSeparator(Width), membersFrame});
    addWidget(arrow, 1)->addWidget(panel);
    beginClosed();
    follow({EvtPartyChanged, EvtPartyItemDrop});
}

void GUILootPopup::openFor(const std::string& partyItemId, const GUIWidget& row) {
    itemId = partyItemId;
    pointsAt = row.toWorld({float(row.getWidth()), float(row.getHeight() / 2)});
    members.clear();  // their levels may have changed since
    refresh();
    open();
}

void GUILootPopup::fill() {
    if (!user().isMePartyLeader() || !user().getPartyItemById(itemId)) return close();
    std::vector<const BaseUser*> party;
    for (const BaseUser& member : user().party.members | std::views::reverse) party.push_back(&member);
    members.show(party, [this](const BaseUser& member) {
        GUIChatUser* const name = GUIChatUser::chatUser(member, false);
        name->setIsEnabled(false);
        GUIFrame* const row = frame(Width, RowHeight);
        row->addTileset(Tileset::tilesetWithRow(1, "static/data/gui/chat/chatUserItemLeft.png",
                                                "static/data/gui/chat/chatUserItemCenter.png",
                                                "static/data/gui/chat/chatUserItemRight.png"));
        row->setClientMargin(5, 0, 0, 0)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 5);
        row->addWidget(name);
        row->setDelegate(this, 0);
        return row;
    });
    place();
}

/// To the right of the thing and centred on it, as far as the screen allows.
void GUILootPopup::place() {
    const engine::Point at = getParentFrame()->toLocal(pointsAt);
    const int highest = screen().getHeight() - getHeight();
    const int y = std::clamp(int(at.y) - getHeight() / 2, 0, std::max(highest, 0));
    setPosition(std::min(int(at.x), screen().getWidth() - getWidth()), y, Place::BottomLeft);
    arrow->setClientMargin(0, std::max(int(at.y) - y - RowHeight / 4, 0), 0, 0);
}

void GUILootPopup::onWidgetAction(GUIWidget* sender, int, int action, int) {
    const std::string* const nick = members.keyOf(sender);
    const PartyItem* const item = user().getPartyItemById(itemId);
    if (action != Click || !nick || !item) return;
    const long count = lootShareOf(*item).value_or(LootShare()).count;
    if (count > 1)
        screen().openLootDistribution(*nick, *item, count);
    else if (GUIPartyLootDialog* const loot = screen().getPartyLootDialog())
        loot->give(itemId, 1, *nick);
    close();
}
