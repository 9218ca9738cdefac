#include "game/area/worldmap/clan_wars_page.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/travel/paid_route.h"
#include "game/chat/players/chat_user.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/farms.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/hero_clan.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"

GUIClanWarsPage::GUIClanWarsPage(GUIPropertySheet* sheet)
    : GUIMapPage("tabClanDuels.png", TRANSLATE("Клановые войны"), sheet), rows(getList()) {
    follow({EvtClanChanged, EvtFarmPointAttacked, EvtAreaFarmPointUpdated, EvtFarmPointUpdated,
            EvtUserAreaChanged, EvtGameEntered});
}

/// Of the end of an attack an owner who is elsewhere hears only from his own point.
void GUIClanWarsPage::onNews(Evt evt, const EventParams& params) {
    if (evt == EvtGameEntered) attackers.clear();  // fill() finds those who still attack
    if (evt == EvtFarmPointAttacked)
        attackers[eventParam<long>(params, "id")] = eventParam<BaseUser>(params, "user");
    if (evt == EvtAreaFarmPointUpdated &&
        eventParam<HeroFarmPoint>(params, "farmPoint").pretender.nick.empty())
        attackers.erase(eventParam<long>(params, "id"));
    if (evt == EvtFarmPointUpdated) {
        const long id = eventParam<long>(params, "farmPointId");
        const UserFarmPointVO* const own = user().farmPoints.get(id);
        if (own && own->pretender.nick.empty()) attackers.erase(id);
    }
}

void GUIClanWarsPage::fill() {
    for (const auto& [id, point] : user().clan.farmPoints)
        if (!point.pretender.nick.empty()) attackers.emplace(id, point.pretender);
    AmfLongMap<std::pair<long, BaseUser>> attacks;
    for (const auto& [id, enemy] : attackers) attacks[id] = {id, enemy};
    rows.show(attacks, [](const auto& attack, GUIClanWarsItem* row) -> GUIClanWarsItem* {
        if (!world().farmPoints.contains(attack.first)) return nullptr;
        if (!row) row = engine::create<GUIClanWarsItem>();
        row->show(attack.second, attack.first);
        return row;
    });
}

void GUIClanWarsItem::show(const BaseUser& enemy, long farmPointId) {
    const long areaId = world().farmPoints.get(farmPointId)->areaId;
    const Area* const area = world().areas.get(areaId);
    removeAllWidgets();
    GUIMapPage::setupRow(this, false);
    setLayoutAnchor(Place::Centre)->setLayout(Column, 5);

    GUIFrame* const enemyLine = row();
    enemyLine->addWidget(GUIMapPage::createLine(TRANSLATE("Враг") + ":"))
        ->addWidget(GUIChatUser::chatUser(enemy, false));
    const bool isHere = areaId == user().getAreaId();
    GUIWidget* const defend = Gui::Kit::createColorButton(
        isHere ? TRANSLATE("Защитить") : TRANSLATE("Перейти и защитить"), "Red", [=] {
            const PaidRoute route = PaidRoute::to(areaId);
            Vesko::Network::Default::Request::defendFarmPoint(farmPointId, route.cost, route.links);
        });
    GUILabel* const alarm = GUIMapPage::createLine("", 0, GUIMapPage::RedColor);
    alarm->setStringWithAlign(TRANSLATE("Ваши работники атакованы!"), getClientWidth(), Centre);
    Gui::Kit::stack(this,
                    {alarm, enemyLine,
                     GUIMapPage::createLine(TRANSLATE("Место") + ": " + (area ? area->title : "")), defend});
}
