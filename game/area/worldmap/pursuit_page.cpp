#include "game/area/worldmap/pursuit_page.h"

#include <algorithm>
#include <map>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/players/chat_user.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/areas.h"
#include "game/data/game_settings.h"
#include "game/data/interface.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"

namespace {

const UserTracking* findPursued(const std::string& nick) {
    const auto& all = user().userTracking;
    const auto found = std::ranges::find_if(all, [&](const auto& it) { return it.target.nick == nick; });
    return found == all.end() ? nullptr : &*found;
}

/// The text ends in a sign that belongs to no number.
std::string timeLeft(double end) {
    std::string text = TRANSLATE("До окончания: %s%");
    if (text.ends_with('%')) text.pop_back();
    return Vesko::format(text, Utils::secondsToStr(int(end - core::services().serverTime()), false, 2));
}

/// What a row shows: a player or a thing.
struct Pursuit {
    const UserTracking* player = nullptr;
    const ItemData* mark = nullptr;

    double end() const { return player ? player->finishTime : mark->getExpireTime(); }
};

}  // namespace

GUIPursuitPage::GUIPursuitPage(GUIPropertySheet* sheet, const Choice& onChoose)
    : GUIMapPage("tabSkull.png", TRANSLATE("Преследование"), sheet), rows(getList()), onChoose(onChoose) {
    follow({EvtUserEntered, EvtItemChanged, EvtItemDropped, EvtBagChanged, EvtUserTrackingUpdated,
            EvtUserTrackingFinished});
}

void GUIPursuitPage::onNews(Evt evt, const EventParams& params) {
    if (evt == EvtUserTrackingFinished && eventParam<std::string>(params, "nick") == chosenNick)
        chosenNick.clear();
}

/// Players first, and first of all what ends soon.
void GUIPursuitPage::fill() {
    std::map<std::string, Pursuit> pursuits;
    for (const UserTracking& it : user().userTracking) pursuits["user " + it.target.nick].player = &it;
    for (const auto& [id, item] : user().bag.items) {
        const ItemTpl* const article = item.getArticle();
        if (article && article->kindId == world().getSettings().invisMarkItemKind)
            pursuits["item " + id].mark = &item;
    }
    rows.show(
        pursuits,
        [this](const Pursuit& pursuit, GUIPursuitItem* row) {
            if (!row) row = engine::create<GUIPursuitItem>();
            if (pursuit.player) {
                row->setDelegate(this, 0);
                row->refreshAsUserItem(*pursuit.player, pursuit.player->target.nick == chosenNick);
            } else {
                row->refreshAsMarkerItem(*pursuit.mark);
            }
            return row;
        },
        [](const Pursuit& a, const Pursuit& b) {
            return std::pair(!a.player, a.end()) < std::pair(!b.player, b.end());
        });
}

GUIWidget* GUIPursuitPage::createCaptionButton() {
    infoButton = GUISprite::spriteWithName("static/data/gui/userInfo/infoIcon.png");
    infoButton->setDelegate(this, 0);
    return infoButton;
}

void GUIPursuitPage::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click) return;
    if (sender == infoButton) {
        if (const Url* const page = world().urls.get("pursuit"))
            World::sharedInstance()->gui()->showWebWindow(page->title, page->url);
        return;
    }
    const std::string* const key = rows.keyOf(sender);
    const UserTracking* const pursued = key ? findPursued(key->substr(5)) : nullptr;
    if (!pursued) return;
    chosenNick = pursued->online && chosenNick != pursued->target.nick ? pursued->target.nick : "";
    refresh();
    if (!chosenNick.empty()) onChoose(pursued->areaId, pursued->target);
}

GUILabel* GUIPursuitItem::createClock(double end, int width) {
    endTime = end;
    return clock = GUIMapPage::createLine(timeLeft(endTime), width);
}

void GUIPursuitItem::refreshAsUserItem(const UserTracking& pursued, bool isChosen) {
    removeAllWidgets();
    GUIMapPage::setupRow(this, isChosen);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Column, 5);
    const int width = getClientWidth() - 10;
    const Area* const area = world().areas.get(pursued.areaId);
    GUILabel* const place =
        pursued.online ? GUIMapPage::createLine(area ? area->title : "", width)
                       : GUIMapPage::createLine(TRANSLATE("(вне игры)"), width, GUIMapPage::RedColor);
    Gui::Kit::stack(
        this, {GUIChatUser::chatUser(pursued.target, false), place, createClock(pursued.finishTime, width)});
}

void GUIPursuitItem::refreshAsMarkerItem(const ItemData& mark) {
    removeAllWidgets();
    GUIMapPage::setupRow(this, false);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
    GUIItemCell* const cell = GUIItemCell::itemCell("static/data/gui/userInfo/cellSmall.png", "bag");
    cell->setItem(mark, 1);
    const int width = getClientWidth() - cell->getWidth() - 30;
    GUIFrame* const texts = column(5, Place::Left | Place::CentreY);
    Gui::Kit::stack(texts, {GUIMapPage::createLine(mark.getArticle()->title, width),
                            createClock(mark.getExpireTime(), width)});
    addWidget(cell)->addWidget(texts);
}

void GUIPursuitItem::update(float dt) {
    untilRefresh -= dt;
    if (clock && untilRefresh < 0 && isShown()) {
        untilRefresh = 1;
        clock->setString(timeLeft(endTime));
    }
    GUIFrame::update(dt);
}
