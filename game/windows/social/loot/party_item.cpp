#include "game/windows/social/loot/party_item.h"

#include <algorithm>
#include <boost/lexical_cast/try_lexical_convert.hpp>
#include <map>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/events/records/party_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_heading.h"
#include "game/windows/social/loot/loot_popup.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

enum Vote : long { NotYet, Refuse, Need, WouldTake };
constexpr int LeastHeight = 76, Space = 5;

const std::map<long, const char*>& voteTexts() {
    static const std::map<long, const char*> texts = {
        {Need, "Нужно"}, {WouldTake, "Не откажусь"}, {Refuse, "Отказаться"}};
    return texts;
}

}  // namespace

std::optional<LootShare> lootShareOf(const ItemData& item) {
    const auto& places = item.getPlace().counts;
    if (places.empty()) return LootShare();
    LootShare share{0, places.begin()->second};
    const bool isMode = boost::conversion::try_lexical_convert(places.begin()->first, share.dropMode);
    return isMode && places.size() == 1 ? std::optional(share) : std::nullopt;
}

GUIPartyItem* GUIPartyItem::item(const PartyItem& item, int width) {
    return engine::create<GUIPartyItem>(item, width);
}

GUIPartyItem::GUIPartyItem(const PartyItem& item, int width)
    : GUIFrame(width, LeastHeight),
      itemId(item.getId()),
      cell(GUIItemCell::itemCell("static/data/gui/userInfo/cellSmall.png", "attack")),
      actions(row(Space)) {
    setClientMargin(10, 5, 5, 5)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellow()));
    cell->setCell(item.getArticle()->id);
    texts = column(Space, Place::Left | Place::CentreY);
    stack(texts, {createItemTitle(*item.getArticle(), getTextWidth()), actions});
    addWidget(cell)->addWidget(texts);
    setItem(item);
}

/// A button that still does the same stays under the player's finger.
void GUIPartyItem::setItem(const PartyItem& item) {
    const LootShare share = lootShareOf(item).value_or(LootShare());
    cell->setQuantity(int(share.count));
    const State now{share.dropMode, World::sharedInstance()->user()->isMePartyLeader(), item.getVote()};
    if (now == state) return;
    state = now;
    showActions();
    setHeight(std::max(LeastHeight, texts->getHeight() + getClientTop() + getClientBottom()));
}

int GUIPartyItem::getTextWidth() const { return getClientWidth() - cell->getWidth() - getLayoutSpace(); }

void GUIPartyItem::showActions() {
    actions->removeAllWidgets();
    const auto vote = voteTexts().find(state.vote);
    if (state.dropMode == Voting && state.vote != NotYet) {
        const std::string choice = vote == voteTexts().end() ? "" : core::services().translate(vote->second);
        showText(TRANSLATE("Вы уже проголосовали") + ": " + choice);
    } else if (state.dropMode == Voting) {
        for (const long choice : {Need, WouldTake, Refuse}) addVote(voteTexts().at(choice), choice);
    } else if (state.dropMode == LeaderDecides && state.isLeader) {
        addButton(TRANSLATE("Выбрать получателя предмета"), [this] { chooseReceiver(); });
    } else if (state.dropMode == LeaderDecides) {
        showText(TRANSLATE("Ожидайте, добычу распределяет лидер группы"));
    }
}

void GUIPartyItem::showText(const std::string& text) {
    actions->addWidget(createText(text, getTextWidth(), Left, Font::normal()));
}

void GUIPartyItem::addButton(const std::string& text, const boost::function<void()>& onClick) {
    actions->addWidget(Gui::Default::Button::createHugeGuiButtonFrame(text, onClick));
}

void GUIPartyItem::addVote(const char* text, long vote) {
    addButton(core::services().translate(text),
              [=, this] { Vesko::Network::Default::Request::voteForItem(itemId, vote); });
}

void GUIPartyItem::chooseReceiver() {
    GUILootPopup* const popup = World::sharedInstance()->gui()->getLootPopup();
    if (popup) popup->openFor(itemId, *this);
}
